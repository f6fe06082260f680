// The loading scene between the start screen and the town.

#include <fmt/format.h>

#include "client/Com/CacheManager.h"
#include "client/Com/Routes/Town.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Layer/Login/Entry.h"
#include "client/Widget/Transition/AsyncLoading.h"
#include "engine/Files/Preferences.h"
#include "engine/Render/Sheet.h"
#include "engine/Render/TextureCache.h"

namespace salient::Entry {
namespace {

namespace preferences = engine::preferences;

constexpr const char* kLoginCountKey = "loginTime";
constexpr std::array kSounds{"res/sound/step.mp3", "res/sound/tank_step.mp3"};
// Names without an ending: `loadSheets` adds `.plist` and derives the picture from that.
constexpr std::array kSheets{"res/ui_img/army_avatar", "res/ui_img/item_icon", "res/package/common_1",
                             "res/package/common_2"};
// The loading scene's bar stands here when the sheets begin.
constexpr float kStartPercent = 30;

// Loads one sheet and calls itself for the next from the callback, so the sheets come strictly one
// after another. The call with `next` equal to the number of sheets ends the loading.
void loadSheets(AsyncLoading& scene, const std::string& tip, size_t next) {
    if (next == kSheets.size()) return scene.loadingFinish();

    // Counts the sheet about to load as done: the first of four moves the bar to 30 + 0.25 * 70 =
    // 47.5, and the last to 100.
    const float share = static_cast<float>(next + 1) / kSheets.size();
    scene.setLoadingText(fmt::format("{}[{}/{}]", tip, next + 1, kSheets.size()));
    scene.setLoadingPrecent(kStartPercent + share * (100 - kStartPercent));
    const std::string sheet = fmt::format("{}.plist", kSheets[next]);
    // The callback runs after this call has returned, so it copies the texts. The scene is held by
    // reference and must still exist then.
    engine::TextureCache::loadAsync(&scene, engine::pictureOfSheet(sheet), [&scene, tip, next, sheet] {
        CacheManager::addSpriteFrames(sheet);
        loadSheets(scene, tip, next + 1);
    });
}

void preload(AsyncLoading& scene) {
    for (const char* sound : kSounds) SoundEffects::PreloadEffect(sound);
    ShowRedPoint::init();
    // Counted before the sheets load, so an entry broken off during loading counts too.
    preferences::setInteger(kLoginCountKey, loginCount() + 1);
    loadSheets(scene, std::string(AsyncLoading::getRndFunTxt()), 0);
}

}  // namespace

int loginCount() {
    return preferences::getInteger(kLoginCountKey);
}

void newLoadResource() {
    AsyncLoading::createAndRun({.outFunc = Routes::townScene, .loadingFunc = preload, .showLoadingBar = true});
}

}  // namespace salient::Entry
