/*
 * Sets up the frame that older screens share and keeps its menu up to date. A tap goes from a
 * button to the table entry of the same tag, whose Entrance checks the gate, reports the visit and
 * opens the feature. Two separate marks sit on the buttons: resetButtonState() sets tint and red
 * point when the player information listener fires, while network_activity() and network_task()
 * ask the server and hand the answer to showAction(), which adds or removes a glitter.
 */
#include "client/Scene/MainScene.h"

#include <algorithm>
#include <map>

#include "client/Com/Routes/Arena.h"
#include "client/Com/Routes/Commander.h"
#include "client/Com/Routes/Daily.h"
#include "client/Com/Routes/Equipment.h"
#include "client/Com/Routes/Guild.h"
#include "client/Com/Routes/Legacy.h"
#include "client/Com/Routes/Troop.h"
#include "client/Com/Routes/Welfare.h"
#include "client/Global/DailyLiveness.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/CommanderRed.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Network/NetworkManager.h"
#include "client/Network/Tracking.h"
#include "client/Scene/Entrance.h"
#include "client/Scene/NoticeMarquee.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Overlay.h"
#include "client/Widget/csh.h"
#include "common/Protocol/Attainment.h"
#include "common/Rules/LivenessTiers.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {
namespace {

using CommonRedPoint::has;
using CommonRedPoint::Type;
using OpenControl::func;

constexpr Color kLockedTint{100, 100, 100};
constexpr float kMarqueeY = 482;
constexpr int kMenuZ = 1;

// Tags of two rows of kEntries, so they must change along with the table and the layout.
constexpr int kLivenessEntry = 5;
constexpr int kGuildEntry = 7;
constexpr int kGlitterTag = 101;
constexpr float kGlitterScale = 0.5f;
constexpr Vec2 kGlitterPlace{86, 70};

/// By the tag of its button.
const std::map<int, Entrance> kEntries{
    {1, {.open = toScene(Routes::olderMainScene)}},
    {2, {func::commander, toScene(Routes::commanderScene), CommanderRed::isHasRed}},
    {3, {func::troop, toScene([] { return Routes::troopScene(); }), TroopRead::isHasRed}},
    {4, {func::warehouse, toScene(Routes::warehouseScene)}},
    {5, {func::activity, Routes::openLiveness, [] { return has(Type::Activity); }}},
    {6, {func::sports, toScene(Routes::arenaScene), [] { return has(Type::Arena); }, Tracking::kArena}},
    {7, {func::guild, toScene(Routes::guildScene), [] { return has(Type::Guild) || has(Type::GoldWind); }}},
    {8, {func::event, toScene([] { return Routes::dailyScene(); })}},
    {9, {func::selectChapter, toScene(Routes::olderChapterScene), nullptr, Tracking::kChapters}},
};

}  // namespace

MainScene::MainScene()
    : hand_(add(std::make_unique<PlayerInfoLayer>(), OverlayZ::kTopBar, HeadBar::kTag)),
      menu_(add(csh::createNormal("res/ncsui/MainMenu.json"), kMenuZ)) {
    UIScale::place(menu_.get(), {UIScale::posCenter.x, 0});
    // The layout needs a button for each tag in the table. The handlers refer to the table's own
    // entries, which are constant and outlive the scene.
    for (const auto& [tag, entry] : kEntries) menu_->child<ui::Button>(tag)->onTap([&entry = entry] { entry.enter(); });
    add(std::make_unique<NoticeMarquee>(), OverlayZ::kDetail)->setPosition({VisibleRect::left().x, kMarqueeY});
}

void MainScene::backTo(SceneMaker next) {
    // A later call replaces the target.
    hand_->backBtn()->onTap([next = std::move(next)] { Loading::goTo(next); });
}

void MainScene::network_activity() {
    const auto show = [this](const DailyLiveness::State& state) {
        showAction(kLivenessEntry, DailyLiveness::hasUncollected(state, LivenessTiers::kOfOlderScreens));
    };
    NetworkManager::sendPack(this, GetAllVitalityRequest{}, Wait::None, show);
}

void MainScene::network_task() {
    const auto show = [this](const AttainmentAddReply& reply) {
        // A level's reward waits when finish is not 0 and reward is still 0; one such level is
        // enough, and an empty list gives no glitter.
        showAction(kGuildEntry, std::ranges::any_of(reply.attainmentAddSnaps, [](const AttainmentAddSnap& level) {
                       return level.finish != 0 && level.reward == 0;
                   }));
    };
    NetworkManager::sendPack(this, GetAttainmentAddRequest{}, Wait::None, show);
}

void MainScene::showAction(int entry, bool waits) {
    Node* button = menu_->child(entry);
    // The old glitter goes first, so repeated replies never stack two, and a reply with nothing
    // waiting simply clears it.
    button->removeChild(kGlitterTag);
    if (!waits) return;
    auto* glitter = button->add(std::make_unique<engine::Skeleton>("res/ui_animation/t_tishi.json", kGlitterScale), {},
                                kGlitterTag);
    glitter->setPosition(kGlitterPlace);
    glitter->setAnimation("jiangli_unlock", true);
}

void MainScene::onEnter() {
    // onExit() drops this listener, so it is added at each enter.
    listeners_.add(PlayerInfo::keepShown(this, [this] { resetButtonState(); }));
}

void MainScene::resetButtonState() {
    for (const auto& [tag, entry] : kEntries) {
        Node* button = menu_->child(tag);
        // Lets the tint reach the button's children as well.
        button->setCascadeColor(true);
        // isOpen() is asked with the silent tip, so a refresh explains nothing; a locked button is
        // only tinted, and a tap on it still gives the reason.
        button->setColor(entry.isOpen() ? Color::White : kLockedTint);
        ShowRedPoint::LogicRed(button, entry.hasRedPoint(), button->size().at({0.9, 0.9}));
    }
}

}  // namespace salient
