/*
 * Turns bytes into Base64 of AES ciphertext and back. Messages and marked texts both go through
 * EncryptWithDefaultKey and DecryptWithDefaultKey, which read the configured key at each call, so
 * SetKey has to run before them. A failure in any stage reaches the caller as an empty optional.
 */
#include "game/net/Cipher.h"

#include "engine/base/Crypto.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

#include <charconv>

namespace game {

using namespace engine;

// A static inside the function is built on first use, so the key exists even for callers that run
// during static initialization.
static std::string& ConfiguredKey() {
    static std::string key;
    return key;
}

void KeyGenerator::SetKey(std::string key) {
    ConfiguredKey() = std::move(key);
}
const std::string& KeyGenerator::GetDefaultKey() {
    return ConfiguredKey();
}

std::optional<std::string> AESEncryptedMessageParser::EncryptWithDefaultKey(std::string_view text) {
    const auto cipher = EncryptAes(text, KeyGenerator::GetDefaultKey(), KeyGenerator::GetDefaultIV());
    return cipher ? std::optional(ToBase64(*cipher)) : std::nullopt;
}

std::optional<std::string> AESEncryptedMessageParser::DecryptWithDefaultKey(std::string_view base64) {
    const auto cipher = FromBase64(base64);
    return cipher ? DecryptAes(*cipher, KeyGenerator::GetDefaultKey(), KeyGenerator::GetDefaultIV()) : std::nullopt;
}

std::optional<std::string> AESEncryptedMessageParser::ProcessBeforeSend(std::string_view bytes) {
    auto base64 = EncryptWithDefaultKey(bytes);
    if (base64) Log::Write(LogLevel::Log, "post data to send:" + *base64);
    return base64;
}

std::optional<std::string> AESEncryptedMessageParser::ProcessAfterReceive(std::string_view bytes) {
    return DecryptWithDefaultKey(bytes);
}

constexpr std::string_view kMark = "ENCR";

std::optional<std::string> Encryptor::Encrypt(std::string_view text) {
    auto base64 = AESEncryptedMessageParser::EncryptWithDefaultKey(text);
    if (base64) base64->insert(0, kMark);
    return base64;
}

std::optional<std::string> Encryptor::Decrypt(std::string_view text) {
    // The mark alone, with nothing behind it, counts as plain text.
    const bool isCiphered = text.size() > kMark.size() && text.starts_with(kMark);
    if (!isCiphered) return std::string(text);
    return AESEncryptedMessageParser::DecryptWithDefaultKey(text.substr(kMark.size()));
}

std::string Utils::GetMD5(std::string_view text) {
    std::string bytes;
    // The low byte goes first, so "A" is hashed as 41 00. Another order would change every digest.
    for (const char16_t unit : ToUtf16(text)) {
        bytes += char(unit & 0xFF);
        bytes += char(unit >> 8);
    }
    std::string digest;
    for (const char byte : Md5(bytes)) {
        char digits[2];
        // `to_chars` writes no leading zero and no terminator, hence the append up to its end
        // pointer: 0x0A gives "a", 0xFF gives "ff". Without the unsigned cast, bytes from 0x80 on
        // could come out negative.
        digest.append(digits, std::to_chars(digits, std::end(digits), std::uint8_t(byte), 16).ptr);
    }
    return digest;
}

} // namespace game
