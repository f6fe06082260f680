/*
 * Takes an exclusive lock on a file inside the folder and holds it through an open descriptor
 * until the object goes. Failure to make the file, or a lock held elsewhere, becomes a StartError
 * for the user.
 */
#include "base/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>

#include "base/StartError.h"

namespace base {

FolderLock::FolderLock(const std::filesystem::path& folder, std::string_view option) {
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    // A browser that the game opens must not inherit the lock.
    file_ = ::open((folder / "lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644);
    if (file_ < 0) {
        // A failure to make the folder is the better explanation; only without one is the failed
        // open named.
        if (!error) error.assign(errno, std::generic_category());
        throw StartError("The folder {} cannot be written: {}. Choose another one with {}.", folder.string(),
                         error.message(), option);
    }
    // Does not wait for the other holder. The destructor does not run when a constructor throws,
    // so the descriptor is closed here.
    if (::flock(file_, LOCK_EX | LOCK_NB) != 0) {
        ::close(file_);
        throw StartError(
            "The game or its server is running already on the folder {}. Close it first, or choose another folder "
            "with {}.",
            folder.string(), option);
    }
}

FolderLock::~FolderLock() {
    ::close(file_);
}

}  // namespace base
