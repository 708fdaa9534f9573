/*
 * Draws random digits and turns texts into keyed or salted hashes by way of OpenSSL. Both kinds of
 * hash end as 64 hex characters, which sameSecret can compare.
 */
#include "server/api/secrets.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <array>
#include <cstdint>
#include <stdexcept>

namespace server {
namespace {

// Another count gives another hash for the same password and salt, so hashes made earlier would no
// longer match.
constexpr int passwordRounds = 100'000;
using Digest = std::array<unsigned char, 32>;

std::string hex(const Digest& digest) {
    std::string text;
    // The high half comes first: byte 0xa7 gives a7.
    for (unsigned char byte : digest) text += {"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
    return text;
}

const unsigned char* bytes(const std::string& text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

}  // namespace

std::string randomDigits(int count) {
    std::string digits;
    while (int(digits.size()) < count) {
        std::uint32_t number = 0;
        if (RAND_bytes(reinterpret_cast<unsigned char*>(&number), sizeof number) != 1)
            throw std::runtime_error("no random numbers");
        digits += char('0' + number % 10);
    }
    return digits;
}

std::string seal(const std::string& text, const std::string& key) {
    Digest digest;
    HMAC(EVP_sha256(), key.data(), int(key.size()), bytes(text), text.size(), digest.data(), nullptr);
    return hex(digest);
}

std::string passwordHash(const std::string& password, const std::string& salt) {
    Digest digest;
    PKCS5_PBKDF2_HMAC(password.data(), int(password.size()), bytes(salt), int(salt.size()), passwordRounds,
                      EVP_sha256(), int(digest.size()), digest.data());
    return hex(digest);
}

bool sameSecret(const std::string& a, const std::string& b) {
    // CRYPTO_memcmp needs equal lengths, and takes the same time wherever the first difference
    // lies.
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

}  // namespace server
