#include "client/Global/LevelUp.h"

#include "client/Com/EventHelper.h"
#include "client/Global/Celebrations.h"
#include "client/Global/LoginState.h"
#include "client/Global/PlayerInfo.h"
#include "common/Data/DataManager.h"

namespace salient::PlayerInfo {

bool& POP_LVUP_LAYER = LoginState::make<bool>(true);
int& WIPE_OUT_TIMES = LoginState::make<int>();

namespace {

constexpr int kPopupTag = 9191;
constexpr int kWaitTag = 9192;
constexpr int kPopupZ = 2001;
constexpr float kPopupSeconds = 10;

/// The popup that waits for its turn, and its news.
Ref<Node> queued;
LevelUpInfo queuedInfo;

int lineUpSlots(int level) {
    constexpr int kFirstSlots = 3;
    constexpr std::array kSlotLevels{20, 25, 30};
    return kFirstSlots +
           static_cast<int>(std::ranges::count_if(kSlotLevels, [=](int opens) { return opens <= level; }));
}

/// One piece of news for two rises, of which the first has not been told.
LevelUpInfo joined(const LevelUpInfo& first, LevelUpInfo second) {
    second.lastlv = first.lastlv;
    second.lastOnBattle = first.lastOnBattle;
    second.lastControl = first.lastControl;
    return second;
}

/// Seconds that the results of the sweep in flight take to play out.
float sweepSeconds() {
    switch (WIPE_OUT_TIMES) {
        case 1: return 3;
        case 3: return 6;
        default: return 0;
    }
}

}  // namespace

int expNeededAt(int level) {
    const Row* row = DataManager::getDataItem("PlayerUpgradeTemp", "level", level);
    return row ? row->integer("exp") : 0;
}

LevelUpInfo describeLevelUp(int oldLevel, int newLevel) {
    int gained = 0;
    for (const Row* row : DataManager::getTempData("PlayerUpgradeTemp")) {
        const int level = row->integer("level");
        if (level > oldLevel && level <= newLevel) gained += row->integer("levelPointInc");
    }
    return {oldLevel, newLevel, lineUpSlots(oldLevel), lineUpSlots(newLevel), state.allPoint, state.allPoint + gained};
}

void showLvUpLayer(Node& host, const LevelUpInfo& info, std::function<void()> closed) {
    host.removeChild(kPopupTag);
    LevelUpPopup* popup = host.add(Routes::levelUpPopup(info), kPopupZ, kPopupTag);
    Celebrations::begin(*popup);
    const auto close = [popup, closed = std::move(closed)] {
        popup->removeFromParent();
        closed();
    };
    const auto onTap = [popup, close](const Touch&) { popup->isAnimating() ? popup->quickEndAnimation() : close(); };
    popup->listenToTouches({.swallow = true, .ended = onTap});
    // Not an action of the popup's, which ending the animation may stop.
    Director::get().scheduler().after(popup, kPopupSeconds, close);
}

void popLvUpLayer(int oldLevel, int newLevel) {
    Scene* scene = Director::get().runningScene();
    if (!scene) return;
    Node* wait = scene->add(std::make_unique<Node>(), 0, kWaitTag);
    // Described at once: by the time that the popup shows, the new command points may have been pushed already.
    wait->delay(sweepSeconds(), [scene, wait, news = describeLevelUp(oldLevel, newLevel)] {
        wait->removeFromParent();
        // The news of an earlier level is out of date.
        scene->removeChild(kPopupTag);
        queuedInfo = queued ? joined(queuedInfo, news) : news;
        if (queued) queued->removeFromParent();
        queued = Celebrations::queue([scene] {
            if (!POP_LVUP_LAYER) return;
            showLvUpLayer(*scene, queuedInfo, [] { EventHelper::sendEvent(Constant::Event::NET_LEVEL_UPDATE_CLOSE); });
        });
    });
}

}  // namespace salient::PlayerInfo
