#pragma once

#include <optional>
#include <string>
#include <string_view>

// The one cipher of the game. It guards the messages between game and server, the saved game on the
// device and the packaged maps: AES-128-CBC, written as Base64. The key comes from the settings and is
// the same for all three, so whoever changes it can no longer read the saved games on the device.

namespace game {

/// The configured cipher key. It serves as the IV, too.
class KeyGenerator {
public:
    /// The key must have 16 ASCII characters. With any other, encrypting and decrypting fail.
    static void SetKey(std::string key);
    static const std::string& GetDefaultKey();
    static const std::string& GetDefaultIV() { return GetDefaultKey(); }
};

/// Encodes and decodes the bytes of a message for a transport. Both return nothing on failure.
class IMessageParser {
public:
    virtual ~IMessageParser() = default;
    virtual std::optional<std::string> ProcessBeforeSend(std::string_view bytes) = 0;
    virtual std::optional<std::string> ProcessAfterReceive(std::string_view bytes) = 0;
};

class AESEncryptedMessageParser : public IMessageParser {
public:
    std::optional<std::string> ProcessBeforeSend(std::string_view bytes) override;
    std::optional<std::string> ProcessAfterReceive(std::string_view bytes) override;

    static std::optional<std::string> EncryptWithDefaultKey(std::string_view text);
    static std::optional<std::string> DecryptWithDefaultKey(std::string_view base64);
};

class UnEncryptedMessageParser : public IMessageParser {
public:
    std::optional<std::string> ProcessBeforeSend(std::string_view bytes) override { return std::string(bytes); }
    std::optional<std::string> ProcessAfterReceive(std::string_view bytes) override { return std::string(bytes); }
};

/// Encrypts and decrypts texts in files. An encrypted text starts with a marker; Decrypt returns a text without it
/// unchanged.
class Encryptor {
public:
    static std::optional<std::string> Encrypt(std::string_view text);
    static std::optional<std::string> Decrypt(std::string_view text);
};

inline namespace Utils {
/// Returns the digest that is sent for a password, and that names cached web pictures. It is the MD5 of the text's
/// UTF-16 units, each byte in hexadecimal without a leading zero: 16 to 32 characters.
std::string GetMD5(std::string_view text);
} // namespace Utils

} // namespace game
