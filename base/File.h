#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace base {

/// The whole of a regular file, or nothing if it cannot be read.
std::optional<std::string> readFile(const std::filesystem::path& path);

enum class FileAccess { Anyone, OwnerOnly };

/// Replaces a file, making its folders. A kill at any moment leaves the old content or the new. Throws on failure.
void writeFile(const std::filesystem::path& path, std::string_view content, FileAccess access = FileAccess::Anyone);

/// The folder that holds this program's bin/ and the baked res/.
std::filesystem::path installFolder();

/// A new, empty folder that is removed again with all that is in it.
class TemporaryFolder {
public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::filesystem::path& path() const { return path_; }

private:
    std::filesystem::path path_;
};

}  // namespace base
