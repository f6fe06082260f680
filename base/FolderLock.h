#pragma once

#include <filesystem>

namespace base {

/// Keeps a folder for one run of the program, by a lock on a file in it. The lock ends with the process, however that
/// ends.
class FolderLock {
public:
    /// Makes the folder. Throws a `std::system_error` if it cannot be written.
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

    /// False if another run has it.
    bool isHeld() const { return isHeld_; }

private:
    int file_;
    bool isHeld_;
};

}  // namespace base
