#pragma once

#include <cstddef>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

// Ciphers and digests. Bytes are passed as std::string.

namespace engine {

std::string RandomBytes(std::size_t count);

/// Returns the 16 bytes of the digest.
std::string Md5(std::string_view bytes);

/// Standard Base64, padded, without line breaks.
std::string ToBase64(std::string_view bytes);
/// Returns nothing unless the text is Base64 as ToBase64 writes it.
std::optional<std::string> FromBase64(std::string_view text);

/// AES-128-CBC with PKCS#7 padding. Returns nothing unless key and IV have 16 bytes each.
std::optional<std::string> EncryptAes(std::string_view plain, std::string_view key, std::string_view iv);
/// Also returns nothing for a partial block or invalid padding.
std::optional<std::string> DecryptAes(std::string_view cipher, std::string_view key, std::string_view iv);
/// The same, but leaves the padding at the end, valid or not.
std::optional<std::string> DecryptAesWithPadding(std::string_view cipher, std::string_view key, std::string_view iv);
/// Returns how many bytes of padding end the text, or 0 if they are invalid.
std::size_t AesPadding(std::string_view padded);

/// Encrypts secrets that are stored on this device, such as login tokens. A sealed secret can't be opened on another
/// device, or after it has been changed.
class SecretBox {
public:
    virtual ~SecretBox() = default;

    /// Returns the sealed secret as ASCII text, or nothing if the key can't be stored.
    virtual std::optional<std::string> Seal(std::string_view secret) = 0;
    virtual std::optional<std::string> Open(std::string_view sealed) = 0;

    /// Returns the box in use. The default one keeps a random key in an owner-only file of this installation.
    static SecretBox& Current();
    /// Passing null restores the default box.
    static void Use(std::unique_ptr<SecretBox> box);
};

} // namespace engine
