#pragma once

#include <string>

namespace salient {

class ProtectedStore;

/// How this installation introduces itself to the servers. The id and the MAC address are drawn at random at the
/// first start, so they tell nothing about the machine.
struct Device {
    /// The id's name in the protected storage. It is a secret: the one-key login knows an account by it.
    static constexpr const char* kIdKey = "device-id";

    std::string uuid;
    std::string macAddress;
    std::string model;
    std::string osName;
    std::string osVersion;

    static Device identify(ProtectedStore& store);
};

}  // namespace salient
