/*
 * Shows the starting commanders side by side and sends the one the player settles on. A commander
 * is passed around as a place in `CommanderIDArray`, and panel names, offers and the id for the
 * server are derived from it. A tap on a panel goes to `selectCommander`, which moves the speech
 * and relights the panels if the choice has changed. OK sends the id, and the answer opens the
 * welcome layer in its reentry form.
 */
#include "client/Layer/Login/CreateAccount_SelectCommander.h"

#include <fmt/format.h>

#include "base/Random.h"
#include "client/Com/Constant.h"
#include "client/Global/ChosenServer.h"
#include "client/Layer/Login/Entry.h"
#include "client/Layer/Login/WelcomeLayer.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CommanderAvatar.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Leader.h"
#include "engine/Files/Preferences.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

using Constant::CreateRole::CommanderIDArray;
using engine::Label;

struct Offer {
    const char* flag;
    const char* title;
    const char* arm;
};

// In the order of `CommanderIDArray`.
constexpr std::array<Offer, CommanderIDArray.size()> kOffers{{
    {"zhongguoguoqi", "CHN", "步兵"},
    {"meiguoguoqi", "USA", "坦克"},
    {"sulianguoqi", "USSR", "火炮"},
}};

// The order fixes the label: the first column goes to `property_1`, the last to `property_4`.
constexpr std::array kStatColumns{"physicAttackPer", "physicDefensePer", "hpMaxPer", "attackSpeedPer"};

constexpr float kPortraitScale = 0.7F;
constexpr float kTitleOutline = 2;
constexpr Color kSelectedTitle{255, 255, 0};
constexpr float kInfoShownY = 65;
constexpr float kInfoHiddenY = 222;
constexpr float kSlideSeconds = 0.1F;

// The layout counts from 1 and the code from 0, so commander 0 is `panel_1`.
std::string panelName(size_t commander) {
    return fmt::format("panel_{}", commander + 1);
}

std::string infoName(size_t commander) {
    return fmt::format("panel_info_{}", commander + 1);
}

// Picks one of two lines anew on each call, so the same commander may answer a second tap
// differently.
std::string drawSpeech(size_t commander) {
    const auto& name =
        DataManager::requireItem("ZhiHuiGuanTemp", "leaderTempID", CommanderIDArray[commander]).text("name");
    const char* arm = kOffers[commander].arm;
    const std::array lines{fmt::format("我最擅长指挥{}作战！", arm), fmt::format("我对{}的加成最高！", arm)};
    return fmt::format("我是{}，\n{}", name, base::Random::cosmetics().pick(lines));
}

}  // namespace

CreateAccount_SelectCommander::CreateAccount_SelectCommander(size_t selectedCommander) {
    Entry::loadCreationSheets();
    add(csh::create("res/ncsui/CreateRole_SelectCommander.json"));
    for (size_t commander = 0; commander < kOffers.size(); ++commander) fillPanel(commander);
    find<ui::Button>("btn_ok")->onTap([this] { onOkTouched(); });
    // Has to happen here: it gives `currentSelected_` its first value, which `onOkTouched` reads
    // without a check.
    selectCommander(selectedCommander);
    Entry::watchConnection(this);
}

void CreateAccount_SelectCommander::fillPanel(size_t commander) {
    const int tempID = CommanderIDArray[commander];
    auto* panel = find<ui::Image>(panelName(commander));
    panel->child<ui::Image>("flag")->setImage(fmt::format("createrole/{}.png", kOffers[commander].flag));
    panel->child("portrait")->emplace<CommanderAvatar>(AvatarDesc{.id = tempID, .scale = kPortraitScale});
    panel->child<Label>("title")->setText(kOffers[commander].title);
    panel->onTap([this, commander] {
        if (!onAct_) selectCommander(commander);
    });

    const Row& stats = DataManager::requireItem("ZhiHuiGuanPinJieProperty", "leaderTempID", tempID, "pingJie", 1);
    for (size_t stat = 0; stat < kStatColumns.size(); ++stat) {
        find(infoName(commander))
            ->child<Label>(fmt::format("property_{}", stat + 1))
            ->setText(stats.text(kStatColumns[stat]));
    }
}

void CreateAccount_SelectCommander::selectCommander(size_t commander) {
    find("word_bg")->setX(find(panelName(commander))->x());
    find<Label>("word")->setText(drawSpeech(commander));
    // The speech above is renewed even for the commander already chosen, but the rest stops here,
    // so that a repeated tap does not restart the animation. On the first call the old value is
    // empty, which equals no place, so every panel gets its look.
    if (std::exchange(currentSelected_, commander) == commander) return;
    for (size_t each = 0; each < kOffers.size(); ++each) light(each, each == commander);
}

void CreateAccount_SelectCommander::light(size_t commander, bool isSelected) {
    Node* panel = find(panelName(commander));
    auto* selection = panel->child<engine::Skeleton>("selection");
    // `dark` loops by itself, while `bright` plays once and hands over to `bright_loop`, queued
    // behind it.
    selection->setAnimation(isSelected ? "bright" : "dark", !isSelected);
    if (isSelected) selection->addAnimation("bright_loop", true);

    auto* title = panel->child<Label>("title");
    title->setTextColor(isSelected ? kSelectedTitle : Color::White);
    title->setOutline(Color::Black, isSelected ? 0 : kTitleOutline);

    Node* info = find(infoName(commander));
    // Ends a slide still under way, so that quick taps do not leave two moves pulling the panel to
    // different heights. Only the height changes; the panel keeps its own x.
    info->stopAllActions();
    info->run(act::moveTo(kSlideSeconds, {info->x(), isSelected ? kInfoShownY : kInfoHiddenY}));
}

void CreateAccount_SelectCommander::onOkTouched() {
    // Reads and raises the guard in one step, so a second tap sends nothing. It is lowered only by
    // the last callback below; after an answer it stays up, as the screen is being left.
    if (std::exchange(onAct_, true)) return;
    ChooseLeaderRequest request;
    request.accountID = engine::preferences::getString(Constant::KEY_GAME_USERNAME);
    request.zoneID = chosenServer.GAME_CUR_SERVER_ID;
    request.leaderTempID = CommanderIDArray[*currentSelected_];
    NetworkManager::sendPack(
        this, request, Wait::AtOnce, [](const auto&) { WelcomeLayer::open(WelcomeLayer::Form::Reentry); },
        [this] { onAct_ = false; });
}

}  // namespace salient
