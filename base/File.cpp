/*
 * Reads whole files, replaces files in one step, and finds or makes folders. writeFile fills a
 * draft beside the target and renames it over the target at the end, so readers see either the old
 * file or the complete new one. Failed reads come back as an empty optional, failed writes as a
 * StartError with the system's reason.
 */
#include "base/File.h"

#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <fstream>

#include "base/Error.h"
#include "base/StartError.h"

namespace fs = std::filesystem;

namespace base {
namespace {

// One write may take only part of the content, so the rest is tried again until nothing is left. A
// call interrupted by a signal is repeated too.
bool writeAll(int file, std::string_view content) {
    while (!content.empty()) {
        const ssize_t written = ::write(file, content.data(), content.size());
        if (written < 0 && errno != EINTR) return false;
        if (written > 0) content.remove_prefix(written);
    }
    return true;
}

StartError unwritable(const fs::path& path, int reason) {
    return StartError("The file {} cannot be written: {}.", path.string(), std::strerror(reason));
}

}  // namespace

std::optional<std::string> readFile(const fs::path& path) {
    std::error_code error;
    const auto size = fs::file_size(path, error);
    if (error) return std::nullopt;
    std::string content(size, '\0');
    // Fails as well if the file has shrunk since its size was taken, so a partial text is never
    // returned.
    if (!std::ifstream(path, std::ios::binary).read(content.data(), std::ssize(content))) return std::nullopt;
    return content;
}

void writeFile(const fs::path& path, std::string_view content, FileAccess access) {
    std::error_code ignored;  // a folder that cannot be made shows as a file that cannot be opened
    fs::create_directories(path.parent_path(), ignored);

    // In the target's own folder, because a rename replaces a file in one step only within one
    // file system.
    std::string draft = path.string() + ".XXXXXX";
    const int file = ::mkstemp(draft.data());
    if (file < 0) throw unwritable(path, errno);
    // mkstemp makes the draft readable by its owner alone, so wider access must be granted
    // explicitly.
    const bool written = ::fchmod(file, access == FileAccess::OwnerOnly ? 0600 : 0644) == 0 && writeAll(file, content);
    if (::close(file) == 0 && written && std::rename(draft.c_str(), path.c_str()) == 0) return;

    // Saved first, since removing the draft may overwrite errno.
    const int reason = errno;
    fs::remove(draft, ignored);
    throw unwritable(path, reason);
}

fs::path installFolder() {
    // A program at /opt/game/bin/game yields /opt/game.
    return fs::read_symlink("/proc/self/exe").parent_path().parent_path();
}

TemporaryFolder::TemporaryFolder() {
    std::string name = fs::temp_directory_path() / "salient-XXXXXX";
    require(::mkdtemp(name.data()), "cannot make a temporary folder: {}", std::strerror(errno));
    path_ = name;
}

TemporaryFolder::~TemporaryFolder() {
    std::error_code ignored;
    fs::remove_all(path_, ignored);
}

}  // namespace base
