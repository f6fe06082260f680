/*
 * Records which sheets were loaded through here, so that a repeated load is skipped and an unload
 * touches no sheet that came in another way. A scene change walks two fixed lists; a recorded
 * sheet on neither of them stays until it is removed by its path or everything is reset.
 */
#include "client/Com/CacheManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>
#include <string>

#include "engine/Files/Files.h"
#include "engine/Render/Animation.h"
#include "engine/Render/FrameCache.h"
#include "engine/Render/TextureCache.h"
#include "engine/Skeleton/SkeletonData.h"
#include "engine/Text/BitmapFont.h"
#include "engine/UI/Layout.h"

namespace salient::CacheManager {
namespace {

constexpr std::string_view kFeatureSheets[] = {
    "budui_1",          "chengjiu_1",   "chouka_1",         "createrole_1",   "denglu_1",   "dianjinshou_1",
    "fenpingzhandou_1", "guankaditu_1", "jiesuanjiemian_1", "jingjichang_1",  "jingying_1", "juntuan_1",
    "shangdian_1",      "shijian_1",    "tujian_1",         "zhangjieditu_1", "zhanshu_1",  "zhihuiguan_1",
};

constexpr std::string_view kFurtherSheets[] = {
    "res/ChapterUI/chapter_1.plist",
    "res/CheckPointUI/checkpoint_1.plist",
    "res/yunyingUI/yunying_1.plist",
    "res/yunyingUI/yunying_2.plist",
};

std::set<std::string> cached;

std::string keyOf(std::string_view sheet) {
    return std::string(engine::files::shortName(sheet));
}

}  // namespace

void addSpriteFrames(std::string_view sheet) {
    if (cached.contains(keyOf(sheet))) return;
    engine::FrameCache::addSheet(sheet);
    // Recorded only after loading, so a sheet whose loading throws is tried again next time.
    cached.insert(keyOf(sheet));
}

void removeSpriteFramesFromFile(std::string_view sheet) {
    if (cached.erase(keyOf(sheet)) > 0) engine::FrameCache::removeSheet(sheet);
}

void unloadAllFrameCacheExcept(const std::vector<std::string_view>& keep) {
    for (const std::string_view name : kFeatureSheets) {
        // Compares bare names, so "zhanshu_1" in the list spares res/package/zhanshu_1.plist. The
        // further sheets below are not compared and go regardless.
        if (std::ranges::find(keep, name) == keep.end()) {
            removeSpriteFramesFromFile(fmt::format("res/package/{}.plist", name));
        }
    }
    for (const std::string_view sheet : kFurtherSheets) removeSpriteFramesFromFile(sheet);
    engine::AnimationCache::clear();
    // Comes last, when the sheets and animations have let go of their textures.
    engine::TextureCache::releaseUnused();
}

void reset() {
    // Must go together with the frame cache: a name left here would make addSpriteFrames skip a
    // sheet that is no longer loaded.
    cached.clear();
    engine::AnimationCache::clear();
    engine::FrameCache::reset();
    engine::SkeletonData::clearCache();
    engine::BitmapFont::clearCache();
    engine::ui::forgetLayouts();
}

}  // namespace salient::CacheManager
