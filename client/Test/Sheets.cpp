/*
 * Sheets are added to the sprite cache only if their file exists, and the unit sheets pass through
 * the same check one by one.
 */
#include "client/Test/Sheets.h"

#include "base/Log.h"
#include "client/Com/CacheManager.h"
#include "engine/Files/Files.h"

namespace salient {

void loadInstalledSheets(const std::vector<std::string_view>& sheets) {
    for (const std::string_view sheet : sheets) {
        if (engine::files::exists(sheet)) CacheManager::addSpriteFrames(sheet);
    }
}

void loadUnitSheets() {
    constexpr int kCount = 9;
    for (int number = 1; number <= kCount; ++number) {
        const std::string sheet = fmt::format("res/ui_img/ui_b_{}.plist", number);
        // Logged before the check, so the line does not prove that the sheet was there.
        base::log("loadimg {}", sheet);
        loadInstalledSheets({sheet});
    }
}

}  // namespace salient
