#pragma once

#include <filesystem>
#include <string_view>

namespace base {

/// Keeps a folder for one run of the game or its server, by a lock on a file in it: two would overwrite each other's
/// settings, and take each other's ports. The lock ends with the process, however that ends.
class FolderLock {
public:
    /// Makes the folder. Throws a `StartError` if it cannot be written or another run has it, which names the option
    /// that chooses another folder.
    FolderLock(const std::filesystem::path& folder, std::string_view option);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int file_;
};

}  // namespace base
