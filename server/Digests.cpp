/*
 * Turns secrets into Base64 texts for storage and checks passwords against them. A digest has no
 * salt, so equal secrets give equal texts, while a password's text holds its random salt followed
 * by the scrypt hash. Hashing and checking share one scrypt step, and so its settings.
 */
#include "server/Digests.h"

#include "engine/base/Crypto.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>

#include <mutex>
#include <stdexcept>

namespace server {
namespace {

constexpr std::size_t kSaltSize = 16;
constexpr std::size_t kHashSize = 32;

std::string Scrypt(std::string_view password, std::string_view salt) {
    // scrypt needs about 128 * 8 * 16384 bytes, or 16 MB, so the limit of 32 MB must grow with
    // these numbers or the call fails. Changing the rounds, block size or parallelism makes stored
    // passwords stop matching.
    constexpr std::uint64_t rounds = 1 << 14, blockSize = 8, parallel = 1, memory = 32 << 20;
    // Each hash takes 16 MB and a processor, so a flood of passwords waits here and leaves the rest to other requests.
    static std::mutex oneAtATime;
    const std::lock_guard lock(oneAtATime);
    std::string hash(kHashSize, '\0');
    const int done = EVP_PBE_scrypt(password.data(), password.size(),
                                    reinterpret_cast<const unsigned char*>(salt.data()), salt.size(), rounds, blockSize,
                                    parallel, memory, reinterpret_cast<unsigned char*>(hash.data()), hash.size());
    if (done != 1) throw std::runtime_error("scrypt failed");
    return hash;
}

} // namespace

std::string Digest(std::string_view secret) {
    std::string digest(EVP_MAX_MD_SIZE, '\0');
    unsigned size = 0;
    EVP_Digest(secret.data(), secret.size(), reinterpret_cast<unsigned char*>(digest.data()), &size, EVP_sha256(),
               nullptr);
    digest.resize(size);
    return engine::ToBase64(digest);
}

std::string HashPassword(std::string_view password) {
    const std::string salt = engine::RandomBytes(kSaltSize);
    return engine::ToBase64(salt + Scrypt(password, salt));
}

bool IsPassword(std::string_view password, std::string_view hash) {
    const auto stored = engine::FromBase64(hash);
    // Anything but 48 decoded bytes is refused before the slow hash, which also keeps the reads
    // below in range.
    if (!stored || stored->size() != kSaltSize + kHashSize) return false;
    const std::string found = Scrypt(password, stored->substr(0, kSaltSize));
    // The comparison takes equally long wherever the first difference is.
    return CRYPTO_memcmp(found.data(), stored->data() + kSaltSize, kHashSize) == 0;
}

} // namespace server
