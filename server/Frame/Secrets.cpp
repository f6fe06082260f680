/*
 * Makes the hashes and the random tokens of the server with libsodium, both written as 64
 * hexadecimal digits for 32 bytes.
 */
#include "server/Frame/Secrets.h"

#include <sodium.h>

#include <array>

#include "base/Error.h"

namespace salient::server {
namespace {

using Digest = std::array<unsigned char, crypto_hash_sha256_BYTES>;

std::string toHex(const Digest& digest) {
    return fmt::format("{:02x}", fmt::join(digest, ""));
}

}  // namespace

std::string sha256(std::string_view bytes) {
    Digest digest;
    crypto_hash_sha256(digest.data(), reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    return toHex(digest);
}

std::string randomToken() {
    // Calling this again is harmless: libsodium returns 1 when it is already set up and a negative
    // number only on failure.
    base::require(sodium_init() >= 0, "there is no source of random bytes");
    Digest bytes;
    randombytes_buf(bytes.data(), bytes.size());
    return toHex(bytes);
}

}  // namespace salient::server
