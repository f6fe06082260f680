/*
 * Packs the files with libzip into a temporary archive and returns its bytes.
 */
#include "server/Frame/UpdatePackage.h"

#include <zip.h>

#include "base/Error.h"
#include "base/File.h"

namespace salient::server {

std::string makeUpdatePackage(const std::map<std::string, std::string>& files) {
    base::require(!files.empty(), "an update needs at least one file");
    const base::TemporaryFolder folder;
    const std::filesystem::path file = folder.path() / "package.zip";
    std::unique_ptr<zip_t, void (*)(zip_t*)> archive(zip_open(file.c_str(), ZIP_CREATE, nullptr), zip_discard);
    base::require(archive, "cannot create {}", file.string());
    for (const auto& [path, content] : files) {
        // The 0 leaves the buffer with the caller. libzip reads it only in `zip_close`, so `files`
        // must stay unchanged until then.
        zip_source_t* source = zip_source_buffer(archive.get(), content.data(), content.size(), 0);
        if (zip_file_add(archive.get(), path.c_str(), source, ZIP_FL_ENC_UTF_8) < 0) {
            // libzip takes over the source only when adding succeeds.
            zip_source_free(source);
            base::fail("cannot pack {}: {}", path, zip_strerror(archive.get()));
        }
    }
    base::require(zip_close(archive.get()) == 0, "cannot write {}", file.string());
    // A successful close has freed the archive already, so discarding it too would free it twice.
    static_cast<void>(archive.release());
    return base::readFile(file).value();
}

}  // namespace salient::server
