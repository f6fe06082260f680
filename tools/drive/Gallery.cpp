/*
 * Keeps a registry of exhibits by name and takes pictures of them. An Exhibit enters itself as it
 * is constructed; `makeGallery` then walks the registry in name order, filters by pattern and
 * shard, and takes one picture per shape, each with a new Driver. `Exhibit::open` prepares the
 * scene, runs the opener and steps once, but leaves the `settle` wait to its caller.
 */
#include "tools/drive/Gallery.h"

#include <algorithm>
#include <map>

#include "base/Error.h"
#include "client/Global/Troops.h"
#include "client/Scene/NoticeMarquee.h"
#include "tools/drive/Target.h"

namespace drive {
namespace {

const std::vector<engine::Size> kShapes{{960, 640}, {1136, 640}, {1024, 768}};

// A static inside a function is built at its first use, so an exhibit in another file can register
// before this file's own globals exist. The keys are views, so the text of a name must outlive the
// map, as a string literal does.
std::map<std::string_view, const Exhibit*>& exhibits() {
    static std::map<std::string_view, const Exhibit*> all;
    return all;
}

std::string pictureName(const Exhibit& exhibit, engine::Size shape) {
    return fmt::format("{}-{}x{}.png", exhibit.name, shape.width, shape.height);
}

bool photograph(const Exhibit& exhibit, const std::filesystem::path& folder, const DriverOptions& options) {
    Driver driver(options);
    return driver.attempt(exhibit.name, [&] {
        exhibit.open(driver);
        driver.wait(exhibit.settle);
        driver.shot(folder / pictureName(exhibit, options.size));
    });
}

void writeIndex(const std::filesystem::path& folder) {
    std::string page =
        "<!doctype html><meta charset=utf-8><title>Salient gallery</title>\n"
        "<style>body{background:#2b333b;color:#d9c9a0;font-family:sans-serif}img{height:320px;margin:4px}</style>\n";
    // The page covers the whole registry in the default shapes, whatever was selected, so shards
    // that share a folder write the same page.
    for (const auto& [name, exhibit] : exhibits()) {
        page += fmt::format("<h2>{}</h2>\n", name);
        for (const engine::Size shape : kShapes) {
            page += fmt::format("<a href='{0}'><img src='{0}' loading=lazy></a>\n", pictureName(*exhibit, shape));
        }
    }
    base::writeFile(folder / "index.html", page);
}

}  // namespace

Exhibit::Exhibit(std::string_view name, std::string_view account, Opener opener, float settle)
    : name(name), account(account), opener(std::move(opener)), settle(settle) {
    base::require(exhibits().emplace(name, this).second, "the exhibit \"{}\" is defined twice", name);
}

const Exhibit& Exhibit::find(std::string_view name) {
    const auto found = exhibits().find(name);
    base::require(found != exhibits().end(), "there is no exhibit \"{}\"", name);
    return *found->second;
}

std::vector<const Exhibit*> Exhibit::all() {
    std::vector<const Exhibit*> list;
    for (const auto& [name, exhibit] : exhibits()) list.push_back(exhibit);
    return list;
}

void Exhibit::open(Driver& driver) const {
    if (account.empty()) {
        driver.showEmptyScene();
    } else {
        driver.run(fmt::format("login {}", account));
        // The server's greeting would scroll across every picture of a popup.
        if (auto* marquee = driver.scene().tryChild(salient::NoticeMarquee::kTag)) marquee->setVisible(false);
    }
    opener(driver);
    driver.step();
}

const salient::SoldierSnap& requireCard(int tempID) {
    const salient::SoldierSnap* card = salient::Tool::cardOfTroop(tempID);
    base::require(card, "the player has no card of troop {}", tempID);
    return *card;
}

bool makeGallery(const std::filesystem::path& folder, const GallerySelection& selection, DriverOptions options) {
    int count = 0;
    bool allWell = true;
    for (const auto& [name, exhibit] : exhibits()) {
        const auto fits = [name = name](const std::string& pattern) { return matches(pattern, name); };
        if (!selection.patterns.empty() && std::ranges::none_of(selection.patterns, fits)) continue;
        // Counts matching exhibits even if another shard takes them: with `shards` 3 and `shard`
        // 2, the counts 1, 4 and 7 pass, so this process takes the second, fifth and eighth match.
        // `shards` must not be 0.
        if (count++ % selection.shards != selection.shard - 1) continue;
        for (const engine::Size shape : selection.shapes.empty() ? kShapes : selection.shapes) {
            options.size = shape;
            // `&=` evaluates its right side even when `allWell` is already false, so the remaining
            // pictures are still taken after a failure.
            allWell &= photograph(*exhibit, folder, options);
        }
    }
    base::require(count > 0, "no exhibit has such a name");
    writeIndex(folder);
    return allWell;
}

}  // namespace drive
