/*
 * Wraps OpenSSL's ciphers, digest and random bytes, and adds Base64 and a box for secrets kept on
 * the device. AES-128-CBC goes through RunAes in both directions; decryption leaves the padding
 * there, and DecryptAes then checks it with AesPadding and cuts it off. The default box reads its
 * key from a file on each call and writes its result with ToBase64, which Open undoes with
 * FromBase64 before it splits off nonce and tag. Bad input and failed cipher calls give an empty
 * optional, while RandomBytes throws.
 */
#include "engine/base/Crypto.h"

#include "engine/base/Files.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <array>
#include <cstdint>
#include <stdexcept>

namespace engine {

namespace {

constexpr std::size_t kAesBlock = 16;

const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* Bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}

using Context = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

/// Adds the padding when it encrypts, and leaves it when it decrypts.
std::optional<std::string> RunAes(std::string_view input, std::string_view key, std::string_view iv, int encrypt) {
    if (key.size() != kAesBlock || iv.size() != kAesBlock) return std::nullopt;
    const Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes, so one spare block is enough: 16 bytes of input encrypt to 32.
    std::string output(input.size() + kAesBlock, '\0');
    int size = 0, last = 0;
    // The flag for the direction also switches the padding. With padding off, the final call fails
    // unless the input consists of whole blocks.
    if (!EVP_CipherInit_ex(context.get(), EVP_aes_128_cbc(), nullptr, Bytes(key), Bytes(iv), encrypt) ||
        !EVP_CIPHER_CTX_set_padding(context.get(), encrypt) ||
        !EVP_CipherUpdate(context.get(), Bytes(output), &size, Bytes(input), static_cast<int>(input.size())) ||
        !EVP_CipherFinal_ex(context.get(), Bytes(output) + size, &last))
        return std::nullopt;
    output.resize(size + last);
    return output;
}

constexpr char kBase64Digits[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
// Bit 31 lies above the six bits of a digit, so it can be ORed over all digits and tested once at
// the end.
constexpr std::uint32_t kNoDigit = 0x80000000;

constexpr auto kBase64Values = [] {
    std::array<std::uint32_t, 256> values{};
    values.fill(kNoDigit);
    for (std::uint32_t i = 0; i < 64; ++i) values[static_cast<unsigned char>(kBase64Digits[i])] = i;
    return values;
}();

/// Encrypts with AES-256-GCM under a random key, which is created when the first secret is sealed. A sealed secret is
/// the nonce, the tag and the cipher text, as Base64.
class InstallationBox : public SecretBox {
public:
    std::optional<std::string> Seal(std::string_view secret) override {
        std::string key = StoredKey();
        if (key.empty()) {
            key = RandomBytes(kKeySize);
            // Stored before it is used, since a secret sealed under a lost key could not be opened
            // again.
            if (!Files::Write(kKeyFile, key, Files::OwnerOnly)) return std::nullopt;
        }
        // GCM must not use a nonce twice with one key, so each secret gets a new one. The same
        // secret therefore seals to a different text each time.
        const std::string nonce = RandomBytes(kNonceSize);
        const Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
        std::string cipher(secret.size(), '\0'), tag(kTagSize, '\0');
        int size = 0;
        if (!EVP_EncryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, Bytes(key), Bytes(nonce)) ||
            !EVP_EncryptUpdate(context.get(), Bytes(cipher), &size, Bytes(secret), static_cast<int>(secret.size())) ||
            !EVP_EncryptFinal_ex(context.get(), Bytes(cipher) + size, &size) ||
            !EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, kTagSize, tag.data()))
            return std::nullopt;
        // Open cuts the bytes apart in this order. A secret of 20 bytes gives 12 + 16 + 20 = 48
        // bytes, or 64 characters.
        return ToBase64(nonce + tag + cipher);
    }

    std::optional<std::string> Open(std::string_view sealed) override {
        const std::string key = StoredKey();
        const std::optional<std::string> bytes = FromBase64(sealed);
        if (key.empty() || !bytes || bytes->size() < kNonceSize + kTagSize) return std::nullopt;
        const std::string nonce = bytes->substr(0, kNonceSize);
        std::string tag = bytes->substr(kNonceSize, kTagSize);
        const std::string_view cipher = std::string_view(*bytes).substr(kNonceSize + kTagSize);
        const Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
        std::string secret(cipher.size(), '\0');
        int size = 0;
        // The tag must be set before the final call, which checks it. Until then the decrypted
        // bytes are unverified; a changed text or another key ends here with nothing.
        if (!EVP_DecryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, Bytes(key), Bytes(nonce)) ||
            !EVP_DecryptUpdate(context.get(), Bytes(secret), &size, Bytes(cipher), static_cast<int>(cipher.size())) ||
            !EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, kTagSize, tag.data()) ||
            !EVP_DecryptFinal_ex(context.get(), Bytes(secret) + size, &size))
            return std::nullopt;
        return secret;
    }

private:
    static constexpr std::string_view kKeyFile = "InstallationKey";
    // 12 bytes is OpenSSL's default nonce length for GCM, so no call has to set it. Other sizes
    // here would make existing sealed texts unreadable.
    static constexpr int kKeySize = 32, kNonceSize = 12, kTagSize = 16;

    /// Returns an empty text if the key file is missing or has the wrong size.
    static std::string StoredKey() {
        // A key of the wrong size counts as none, so the next Seal creates a new one, and texts
        // sealed before can't be opened with it.
        const std::optional<std::string> key = Files::Read(kKeyFile);
        return key && key->size() == kKeySize ? *key : std::string();
    }
};

// Empty until Current is first called, and again after Use was given null.
std::unique_ptr<SecretBox> currentBox;

} // namespace

std::string RandomBytes(std::size_t count) {
    std::string bytes(count, '\0');
    if (RAND_bytes(Bytes(bytes), static_cast<int>(count)) != 1)
        throw std::runtime_error("the system gives no random bytes");
    return bytes;
}

std::string Md5(std::string_view bytes) {
    std::string digest(16, '\0');
    EVP_Digest(bytes.data(), bytes.size(), Bytes(digest), nullptr, EVP_md5(), nullptr);
    return digest;
}

std::string ToBase64(std::string_view bytes) {
    // Filled with '=' beforehand, so the tail writes only its digits. 4 bytes take (4 + 2) / 3 * 4
    // = 8 characters, the last two being '='.
    std::string text((bytes.size() + 2) / 3 * 4, '=');
    char* to = text.data();
    const unsigned char* from = Bytes(bytes);
    std::size_t left = bytes.size();
    for (; left >= 3; left -= 3, from += 3) {
        const std::uint32_t group = from[0] << 16 | from[1] << 8 | from[2];
        *to++ = kBase64Digits[group >> 18];
        *to++ = kBase64Digits[group >> 12 & 63];
        *to++ = kBase64Digits[group >> 6 & 63];
        *to++ = kBase64Digits[group & 63];
    }
    if (left > 0) {
        const std::uint32_t group = from[0] << 16 | (left == 2 ? from[1] << 8 : 0);
        *to++ = kBase64Digits[group >> 18];
        *to++ = kBase64Digits[group >> 12 & 63];
        if (left == 2) *to = kBase64Digits[group >> 6 & 63];
    }
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    if (text.size() % 4 != 0) return std::nullopt;
    const std::size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    std::string bytes(text.size() / 4 * 3, '\0');
    unsigned char* to = Bytes(bytes);
    std::uint32_t wrong = 0;
    const auto readGroup = [&](const unsigned char* digits) {
        const std::uint32_t group = kBase64Values[digits[0]] << 18 | kBase64Values[digits[1]] << 12 |
                                    kBase64Values[digits[2]] << 6 | kBase64Values[digits[3]];
        // The shifts above lose the mark of the first three digits, so the values are collected
        // unshifted.
        wrong |=
            kBase64Values[digits[0]] | kBase64Values[digits[1]] | kBase64Values[digits[2]] | kBase64Values[digits[3]];
        *to++ = static_cast<unsigned char>(group >> 16);
        *to++ = static_cast<unsigned char>(group >> 8);
        *to++ = static_cast<unsigned char>(group);
    };

    // Only the last group may hold padding. A '=' anywhere else has no value in the table and
    // fails like any wrong character.
    const std::size_t whole = text.size() - (padding > 0 ? 4 : 0);
    for (std::size_t at = 0; at < whole; at += 4) readGroup(Bytes(text) + at);
    if (padding > 0) {
        std::string last(text.substr(whole));
        // Puts 'A', the digit 0, in place of each '=', so that the group decodes to three bytes,
        // of which the surplus ones are dropped below.
        last.replace(4 - padding, padding, padding, kBase64Digits[0]);
        readGroup(Bytes(last));
        // The last digits before the padding have spare bits, which must be 0.
        for (std::size_t i = 0; i < padding; ++i) {
            // "QQ==" decodes to 41 00 00 and leaves one byte. "QR==" decodes to 41 10 00 and is
            // refused, so no two texts give the same bytes.
            if (bytes.back() != 0) return std::nullopt;
            bytes.pop_back();
        }
    }
    if (wrong & kNoDigit) return std::nullopt;
    return bytes;
}

std::optional<std::string> EncryptAes(std::string_view plain, std::string_view key, std::string_view iv) {
    return RunAes(plain, key, iv, 1);
}

std::optional<std::string> DecryptAes(std::string_view cipher, std::string_view key, std::string_view iv) {
    std::optional<std::string> plain = DecryptAesWithPadding(cipher, key, iv);
    // Encryption adds at least one byte, so 0 can only mean a failed decryption or invalid
    // padding.
    const std::size_t padding = plain ? AesPadding(*plain) : 0;
    if (padding == 0) return std::nullopt;
    plain->resize(plain->size() - padding);
    return plain;
}

std::optional<std::string> DecryptAesWithPadding(std::string_view cipher, std::string_view key, std::string_view iv) {
    return RunAes(cipher, key, iv, 0);
}

// The last byte tells the count, and that many bytes must equal it: an end of 03 03 03 gives 3,
// but 02 03 03 gives 0.
std::size_t AesPadding(std::string_view padded) {
    const std::size_t count = padded.empty() ? 0 : static_cast<unsigned char>(padded.back());
    if (count > kAesBlock || count > padded.size()) return 0;
    const std::string_view padding = padded.substr(padded.size() - count);
    return padding.find_first_not_of(static_cast<char>(count)) == padding.npos ? count : 0;
}

SecretBox& SecretBox::Current() {
    if (!currentBox) currentBox = std::make_unique<InstallationBox>();
    return *currentBox;
}

// Destroys the box in use, so a reference from Current must not be kept across this call.
void SecretBox::Use(std::unique_ptr<SecretBox> box) {
    currentBox = std::move(box);
}

} // namespace engine
