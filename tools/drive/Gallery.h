#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "tools/drive/Driver.h"

namespace salient {
struct SoldierSnap;
}

namespace drive {

/// A screen or popup of the gallery, which scripts can also `open`. Defining one at namespace scope registers it.
///
///     const Exhibit tasks{"NewTaskLayer", "veteran", [](Driver&) { Routes::openTaskList(); }};
struct Exhibit {
    using Opener = std::function<void(Driver&)>;

    /// `name` is the class, followed by "-" and a word if it is shown in several states. `account` is logged in
    /// first; without one the exhibit opens on an empty scene. The picture is taken `settle` seconds after opening.
    Exhibit(std::string_view name, std::string_view account, Opener opener, float settle = 1.5f);
    Exhibit(const Exhibit&) = delete;

    /// Throws if there is none of that name.
    static const Exhibit& find(std::string_view name);
    /// In the order of their names.
    static std::vector<const Exhibit*> all();
    void open(Driver& driver) const;

    std::string_view name;
    std::string_view account;
    Opener opener;
    float settle;
};

/// The player's first card of a troop. Throws if he has none, as somebody other than the exhibit's account may.
const salient::SoldierSnap& requireCard(int tempID);

/// Which pictures to take.
struct GallerySelection {
    std::vector<std::string> patterns;  ///< of names; none means all
    std::vector<engine::Size> shapes;   ///< in pixels; none means 3:2, 16:9 and 4:3
    int shard = 1;  ///< takes every `shards`th exhibit, so that several processes can share the work
    int shards = 1;
};

/// Opens each exhibit in a fresh game and writes the pictures and index.html into `folder`. False if any failed.
bool makeGallery(const std::filesystem::path& folder, const GallerySelection& selection, DriverOptions options);

}  // namespace drive
