/*
 * Builds a new resource folder out of the installed one and a zip package, then swaps it in by
 * renaming. The constructor clears the stage, the caller saves the archive at `package()`,
 * `unpack` checks and extracts it, and `commit` may follow only if that returned true. All the
 * work happens in "update" within the same folder, which also holds the old resources during the
 * swap. The destructor runs `recover`, which drops the stage or puts the old resources back.
 */
#include "native/UpdateStage.h"

#include <sys/stat.h>
#include <zip.h>

#include <algorithm>
#include <array>
#include <fstream>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

namespace salient {
namespace {

namespace fs = std::filesystem;

constexpr const char* kResources = "res";
constexpr const char* kStage = "update";
constexpr const char* kPrevious = "previous";

using Archive = std::unique_ptr<zip_t, decltype(&zip_discard)>;
using ArchiveFile = std::unique_ptr<zip_file_t, decltype(&zip_fclose)>;

struct Entry {
    zip_uint64_t index;
    fs::path path;
    std::uint64_t size;
};

bool staysInResources(std::string_view name) {
    const fs::path path(name);
    // "res/a.png" passes, while "res/../a" is refused for its "..". Backslashes and colons are
    // refused because Windows reads them as parts of a path.
    return name.starts_with("res/") && name.find_first_of("\\:") == std::string_view::npos &&
           std::ranges::none_of(path, [](const fs::path& part) { return part == ".."; });
}

bool isFileOrFolder(zip_t* archive, zip_uint64_t index) {
    zip_uint8_t system = 0;
    zip_uint32_t attributes = 0;
    if (zip_file_get_external_attributes(archive, index, 0, &system, &attributes) != 0) return false;
    // Unix archives keep the file mode in the upper 16 bits. A kind of 0 means that no type was
    // recorded; symbolic links and devices are refused.
    const unsigned kind = (attributes >> 16) & S_IFMT;
    return system != ZIP_OPSYS_UNIX || kind == 0 || kind == S_IFREG || kind == S_IFDIR;
}

// The files of the archive; nothing if any entry is unsafe.
std::optional<std::vector<Entry>> listFiles(zip_t* archive) {
    const auto count = static_cast<zip_uint64_t>(zip_get_num_entries(archive, 0));
    if (count > UpdateStage::kMaxEntries) return std::nullopt;

    std::vector<Entry> files;
    std::uint64_t room = UpdateStage::kMaxUnpackedBytes;
    for (zip_uint64_t index = 0; index < count; ++index) {
        zip_stat_t entry;
        if (zip_stat_index(archive, index, 0, &entry) != 0) return std::nullopt;
        const std::string_view name = entry.name;
        // `room` is what the earlier entries have left of the total limit. Comparing before
        // subtracting keeps the unsigned number from wrapping around.
        if (!staysInResources(name) || !isFileOrFolder(archive, index) || entry.size > room) return std::nullopt;
        room -= entry.size;
        // Folders need no entry of their own, since `extract` makes the parents of each file.
        if (!name.ends_with('/')) files.push_back({index, name, entry.size});
    }
    return files;
}

// Returns false for a bad package or a stop, but throws when the disk fails, so that the caller
// can tell the two apart.
bool extract(zip_t* archive, const Entry& entry, const fs::path& target, const std::stop_token& stop) {
    const ArchiveFile in(zip_fopen_index(archive, entry.index, 0), zip_fclose);
    if (!in) return false;
    fs::create_directories(target.parent_path());
    fs::remove(target);
    std::ofstream out(target, std::ios::binary);

    std::array<char, size_t{1} << 16> buffer{};
    std::uint64_t written = 0;
    // Zero ends the loop at the end of the entry. A read error is negative, so it enters the loop
    // and is caught before anything is written.
    while (const zip_int64_t size = zip_fread(in.get(), buffer.data(), buffer.size())) {
        // The size limit was checked against what the entry declares, so it must not hold more.
        written += static_cast<std::uint64_t>(size);
        if (size < 0 || written > entry.size || stop.stop_requested()) return false;
        out.write(buffer.data(), size);
    }
    // Closing flushes the last bytes, so a disk that is full only now still shows in the check
    // below.
    out.close();
    if (!out) throw fs::filesystem_error("cannot write", target, std::make_error_code(std::errc::io_error));
    return written == entry.size;
}

}  // namespace

void UpdateStage::recover(const fs::path& folder) {
    const fs::path previous = folder / kStage / kPrevious;
    // The old folder without an installed one means that `commit` stopped between its two renames.
    // If both exist, the new one is in place and the old goes with the stage. The rename must come
    // first, as the old folder lies inside what is removed next.
    if (fs::exists(previous) && !fs::exists(folder / kResources)) fs::rename(previous, folder / kResources);
    fs::remove_all(folder / kStage);
}

UpdateStage::UpdateStage(fs::path folder) : folder_(std::move(folder)) {
    recover(folder_);
    fs::create_directories(folder_ / kStage / kResources);
}

UpdateStage::~UpdateStage() {
    try {
        recover(folder_);
    } catch (const fs::filesystem_error&) {
        // What is left over is cleared away at the next start.
    }
}

fs::path UpdateStage::package() const {
    return folder_ / kStage / "package.zip";
}

bool UpdateStage::unpack(const std::stop_token& stop) {
    const Archive archive(zip_open(package().c_str(), ZIP_RDONLY, nullptr), zip_discard);
    const auto files = archive ? listFiles(archive.get()) : std::nullopt;
    if (!files) return false;

    const fs::path stage = folder_ / kStage;
    // The installed files are copied first, so that the package's files replace them and those it
    // does not mention are carried over. A first installation has nothing to copy.
    if (fs::exists(folder_ / kResources)) {
        fs::copy(folder_ / kResources, stage / kResources,
                 fs::copy_options::recursive | fs::copy_options::skip_symlinks);
    }
    return std::ranges::all_of(
        *files, [&](const Entry& file) { return extract(archive.get(), file, stage / file.path, stop); });
}

void UpdateStage::commit() {
    const fs::path installed = folder_ / kResources;
    // A folder cannot be renamed onto one that has files in it, so the old one moves aside first,
    // to where `recover` looks for it.
    if (fs::exists(installed)) fs::rename(installed, folder_ / kStage / kPrevious);
    fs::rename(folder_ / kStage / kResources, installed);
}

}  // namespace salient
