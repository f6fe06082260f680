#pragma once

#include <array>
#include <filesystem>
#include <string>

namespace salient {

/// Secrets by name, each sealed in a file of its own under a key that only the user's account can read.
class ProtectedStore {
public:
    /// Opens the store in `folder`, making the folder and the key at first use. Throws a `base::StartError` if the
    /// key of earlier secrets is lost or cannot be read.
    explicit ProtectedStore(std::filesystem::path folder);

    /// Empty when there is no such secret, or its file cannot be unsealed.
    std::string get(const std::string& name) const;
    /// A secret that the player cannot do without: drawn at first use, and never again. Throws a `base::StartError` if
    /// its file cannot be unsealed.
    std::string keep(const std::string& name, std::string (*draw)());
    /// An empty value removes the secret.
    void set(const std::string& name, const std::string& value);

private:
    static constexpr size_t kKeyBytes = 32;

    std::filesystem::path fileOf(const std::string& name) const;

    std::filesystem::path folder_;
    std::array<unsigned char, kKeyBytes> key_{};
};

}  // namespace salient
