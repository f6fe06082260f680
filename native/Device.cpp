/*
 * Builds an installation's identity from two random texts, for which the store gets a name and a
 * generator each, and from what `uname` tells of the system.
 */
#include "native/Device.h"

#include <fmt/format.h>
#include <sodium.h>
#include <sys/utsname.h>

#include <array>

#include "native/Bytes.h"
#include "native/ProtectedStore.h"

namespace salient {
namespace {

constexpr const char* kMacKey = "device-mac";

std::string randomId() {
    std::array<unsigned char, 16> id{};
    randombytes_buf(id.data(), id.size());
    return bytes::hex(id);
}

std::string randomMacAddress() {
    constexpr unsigned char kLocallyAdministered = 0x02;
    std::array<unsigned char, 6> address{};
    randombytes_buf(address.data(), address.size());
    // Replaces the whole byte: every address starts with 02, which marks it as locally
    // administered and not multicast, and five bytes stay random.
    address[0] = kLocallyAdministered;
    return fmt::format("{:02x}", fmt::join(address, ":"));
}

}  // namespace

Device Device::identify(ProtectedStore& store) {
    utsname system{};
    uname(&system);
    return {.uuid = store.keep(kIdKey, randomId),
            .macAddress = store.keep(kMacKey, randomMacAddress),
            .model = system.machine,
            .osName = system.sysname,
            .osVersion = system.release};
}

}  // namespace salient
