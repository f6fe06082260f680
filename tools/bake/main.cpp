/*
 * Bakes a content folder into the folder "res", or with --preview draws the images of an art
 * manifest into a PNG. A bake first compares a fingerprint of its inputs with the stamp of the
 * last good run, then updates the files and checks the contracts on the result. The stamp is
 * written only when no fault was found, so a failed bake is tried again next time.
 */
#include <CLI/CLI.hpp>

#include "base/Error.h"
#include "base/File.h"
#include "engine/Files/Files.h"
#include "tools/bake/Contract.h"
#include "tools/bake/Text.h"
#include "tools/bake/art/Preview.h"

namespace {

namespace fs = std::filesystem;

/// Changes whenever a source or the baker itself does, and costs no more than listing the sources.
std::string fingerprint(const fs::path& contentFolder) {
    std::string listing;
    const auto add = [&](const fs::path& path) {
        listing += fmt::format("{} {} {}\n", path.string(), fs::file_size(path),
                               fs::last_write_time(path).time_since_epoch().count());
    };
    // This link leads to the running program, so a rebuilt baker gives a new fingerprint even when
    // no source has changed.
    add(fs::canonical("/proc/self/exe"));
    for (const bake::Source& source : bake::Sources(contentFolder).list(".")) add(source.path);
    return bake::digest(listing);
}

int bakeAll(const fs::path& contentFolder, const fs::path& folder) {
    // Appending "" ends the path with a slash and parent_path() takes it off, so "out/res" and
    // "out/res/" both have the filename "res".
    const fs::path resFolder = (fs::absolute(folder) / "").parent_path();
    base::require(resFolder.filename() == "res", "{} is not named \"res\", as the game will ask for it",
                  folder.string());
    const fs::path stampFile = resFolder / ".stamp";
    const std::string stamp = fingerprint(contentFolder);
    // The stamp speaks only for the inputs, so the baked files are checked as well.
    if (base::readFile(stampFile) == stamp && bake::Bakery::isIntact(resFolder)) return EXIT_SUCCESS;
    // The old stamp goes before any output changes, so that a run that is cut short doesn't pass
    // for a finished one.
    fs::remove(stampFile);

    const bake::Bakery bakery(contentFolder);
    if (const int made = bakery.update(resFolder)) fmt::print("Baked {} files\n", made);

    engine::files::setSearchPaths({resFolder.parent_path()});
    bake::Content content(bakery);
    content.checkContracts();
    for (const std::string& fault : content.faults()) fmt::print(stderr, "error: {}\n", fault);
    if (!content.faults().empty()) return EXIT_FAILURE;

    base::writeFile(stampFile, stamp);
    return EXIT_SUCCESS;
}

}  // namespace

int main(int argc, char** argv) {
    CLI::App app("Turns the content folder into the game's resources. See docs/content.md.");
    std::string from;
    std::string to;
    bool preview = false;
    bake::PreviewOptions options;
    app.add_option("CONTENT_DIR", from, "The sources; with --preview, an art manifest")
        ->required()
        ->check(CLI::ExistingPath);
    app.add_option("RES_DIR", to, "The folder \"res\" to make; with --preview, a PNG file")->required();
    auto* previewFlag = app.add_flag("--preview", preview, "Draw a contact sheet of a manifest's images instead");
    app.add_option("--only", options.only, "Only images whose name contains this")->needs(previewFlag);
    app.add_option("--zoom", options.zoom, "Pixels per point")->needs(previewFlag)->check(CLI::Range(0.1, 8.0));
    // On --help or a bad argument this macro returns from main with the parser's exit code.
    CLI11_PARSE(app, argc, argv);

    try {
        if (!preview) return bakeAll(from, to);
        base::writeFile(fs::absolute(to), bake::drawPreview(from, options));
        return EXIT_SUCCESS;
    } catch (const std::exception& error) {
        fmt::print(stderr, "error: {}\n", error.what());
        return EXIT_FAILURE;
    }
}
