/*
 * Starts libsodium, for which being initialised already counts as success, and writes bytes as
 * hexadecimal text.
 */
#include "native/Bytes.h"

#include <fmt/format.h>
#include <sodium.h>

#include "base/Error.h"

namespace salient::bytes {

void prepareSodium() {
    base::require(sodium_init() >= 0, "libsodium could not start");
}

std::string hex(std::span<const unsigned char> data) {
    return fmt::format("{:02x}", fmt::join(data, ""));
}

}  // namespace salient::bytes
