#pragma once

#include <array>
#include <filesystem>
#include <string>

namespace salient {

/// Secrets by name, each sealed in a file of its own under a key that only the user's account can read.
/// A secret that has been tampered with, or whose key is lost, reads as absent.
class ProtectedStore {
public:
    /// Opens the store in `folder`, making the folder and the key at first use.
    explicit ProtectedStore(std::filesystem::path folder);

    /// Empty when there is no such secret.
    std::string get(const std::string& name) const;
    /// An empty value removes the secret.
    void set(const std::string& name, const std::string& value);

private:
    static constexpr size_t kKeyBytes = 32;

    std::filesystem::path fileOf(const std::string& name) const;

    std::filesystem::path folder_;
    std::array<unsigned char, kKeyBytes> key_{};
};

}  // namespace salient
