#pragma once

#include <cstddef>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

// Ciphers and digests. Bytes travel as std::string.

namespace engine {

std::string RandomBytes(std::size_t count);

/// The 16 bytes of the digest.
std::string Md5(std::string_view bytes);

/// Standard Base64, padded, without line breaks.
std::string ToBase64(std::string_view bytes);
/// None for anything but what ToBase64 writes.
std::optional<std::string> FromBase64(std::string_view text);

/// AES-128-CBC with PKCS#7 padding. None unless key and IV have 16 bytes each.
std::optional<std::string> EncryptAes(std::string_view plain, std::string_view key, std::string_view iv);
/// None too for what isn't whole blocks with sound padding.
std::optional<std::string> DecryptAes(std::string_view cipher, std::string_view key, std::string_view iv);

/// Guards secrets that are stored on this device, such as login tokens: sealed ones are of no use on
/// another device, and changed ones don't open.
class SecretBox {
public:
    virtual ~SecretBox() = default;

    /// The sealed form is plain ASCII text. None if the device has no place for its key.
    virtual std::optional<std::string> Seal(std::string_view secret) = 0;
    virtual std::optional<std::string> Open(std::string_view sealed) = 0;

    /// By default a box whose random key lies in an owner-only file of this installation.
    static SecretBox& Current();
    /// None brings back the default.
    static void Use(std::unique_ptr<SecretBox> box);
};

} // namespace engine
