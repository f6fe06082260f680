/*
 * Reads the command line, then either plays one script or takes the gallery's pictures, and turns
 * the outcome into the exit code. Options go straight into the driver's options and the gallery's
 * selection where they can; the size, the shard and the rasterising period are worked in after
 * parsing. The size has to be settled before the rasteriser is made, because that keeps a copy of
 * it.
 */
#include <fmt/format.h>

#include <CLI/CLI.hpp>
#include <iostream>

#include "client/App/App.h"
#include "engine/Audio/Audio.h"
#include "engine/Host/Offscreen.h"
#include "engine/Host/Window.h"
#include "tools/drive/Gallery.h"

namespace {

bool play(const std::filesystem::path& script, const drive::DriverOptions& options) {
    drive::Driver driver(options);
    // A script from a file is attempted under the file's stem, so that scripts/fight.txt is called
    // fight. Standard input is read to its end before the first command runs.
    if (script != "-") return driver.attempt(script.stem().string(), [&] { driver.runFile(script); });
    return driver.attempt("script", [&] { driver.run(std::string(std::istreambuf_iterator(std::cin), {})); });
}

/// What the game's window opens with, so that scripts see what players see.
engine::Size usualScreen() {
    const engine::PixelSize window = engine::WindowOptions{}.size;
    return {window.width, window.height};
}

/// Keeps as many textures in use as a window would.
auto rasteriser(int period, engine::Size screen) {
    // The closure holds copies of the period and the size, since it outlives this call. The period
    // divides the frame number and so must not be 0; main calls this only for a positive one.
    const engine::PixelSize pixels{static_cast<int>(screen.width), static_cast<int>(screen.height)};
    return [=](engine::Director& director) {
        // With a period of 3, frames 0, 3 and 6 are shown.
        if (director.frame() % period == 0) engine::Offscreen::show(director, pixels);
    };
}

}  // namespace

int main(int argc, char** argv) try {
    drive::DriverOptions options{.size = usualScreen()};
    drive::GallerySelection selection;
    std::filesystem::path script;
    std::filesystem::path gallery;
    std::string size;
    std::pair<int, int> shard{1, 1};
    int period = 0;

    CLI::App cli("Plays Salient without a display, by script.");
    // Exactly one of the script and the gallery must be given, so an empty gallery path later
    // means that there is a script.
    auto* work = cli.add_option_group("What to do")->require_option(1);
    work->add_option("script", script, "The script to play; - reads standard input");
    auto* pictures = work->add_option("--gallery", gallery, "Takes a picture of every screen into this folder");
    cli.add_option("--only", selection.patterns, "Only the exhibits whose names fit; * stands for anything");
    // An argument of 2/5 is split at the slash into the pair 2 and 5. The default of 1/1 takes
    // every exhibit.
    cli.add_option("--shard", shard, "K/N: only the Kth of every N exhibits")
        ->delimiter('/')
        ->check(CLI::PositiveNumber);
    cli.add_option("--seed", options.seed, "Seeds all chance");
    cli.add_option("--size", size, "The screen in pixels, as WxH; by default the window's, and three for the gallery");
    // Each exhibit wants its account as it is made, and not as the one before has left it.
    cli.add_option("--home", options.home, "The writable folder; by default a temporary one")->excludes(pictures);
    cli.add_option("--server", options.server, "HOST:PORT of a root server; by default the local one");
    cli.add_option("--shots", options.shots, "The folder for pictures");
    cli.add_option("--rasterise", period, "Rasterises every Nth frame and plays the sounds, to measure memory")
        ->check(CLI::PositiveNumber);
    cli.footer("Script commands:\n" + drive::Command::help());
    CLI11_PARSE(cli, argc, argv);

    // One size given by hand serves both the driver and the gallery, whose list of shapes shrinks
    // to that one. Without it, the selection keeps its own shapes.
    if (!size.empty()) selection.shapes = {options.size = salient::parseScreenSize(size)};
    if (period > 0) {
        options.afterFrame = rasteriser(period, options.size);
        engine::audio::open();
    }
    std::tie(selection.shard, selection.shards) = shard;
    const bool passed = gallery.empty() ? play(script, options) : makeGallery(absolute(gallery), selection, options);
    engine::audio::close();
    return passed ? EXIT_SUCCESS : EXIT_FAILURE;
} catch (const std::exception& error) {
    fmt::print(stderr, "salient-drive: {}\n", error.what());
    return EXIT_FAILURE;
}
