/*
 * Builds the commander's medallion in one go in the constructor: a layout file supplies the named
 * nodes, which are then filled from the player's state. Nothing here refreshes it later, so
 * another commander or rank shows only in a newly made icon.
 */
#include "client/Layer/Town/CommanderHomePageIcon.h"

#include "base/Error.h"
#include "client/Com/Routes/Commander.h"
#include "client/Global/Lookups.h"
#include "client/Global/PlayerInfo.h"
#include "client/Widget/Card/CommanderAvatar.h"
#include "client/Widget/Transition/Loading.h"
#include "client/Widget/csh.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr float kFigureScale = 0.78f;

constexpr CommanderHomePageIcon::Medal kMedals[] = {
    {"medal1", 0.95f}, {"medal2", 0.85f}, {"medal3", 0.85f}, {"medal4", 0.8f}, {"medal5", 0.75f},
    {"medal6", 0.7f},  {"medal7", 0.55f}, {"medal8", 0.55f}, {"medal9", 0.5f}, {"medal10", 0.5f},
};

}  // namespace

CommanderHomePageIcon::Medal CommanderHomePageIcon::getSpriteNameByJieDuan(int rank) {
    // Rank 1 reads entry 0 and rank 10 entry 9; ranks such as 0, -1 or 11 fall back to entry 0,
    // which is medal1 at scale 0.95.
    return kMedals[rank >= 1 && rank <= std::ssize(kMedals) ? rank - 1 : 0];
}

CommanderHomePageIcon::CommanderHomePageIcon() {
    // Must come before the reference below, which dereferences the pointer.
    base::require(PlayerInfo::state.currentLeader, "no commander is in use");
    const CommanderEntry& commander = *PlayerInfo::state.currentLeader;
    const Node* layout = add(csh::createNormal("res/ncsui/homeLayerCommander.json"));

    auto* flag = layout->find<ui::Button>("countryBg");
    flag->setImage(Tool::getGuojiBackground(commander.camp));
    // Captures nothing, so the flag and the plinth can both hold it after the constructor has
    // returned.
    const auto openPage = [] { Loading::goTo(Routes::commanderScene); };
    flag->onTap(openPage);
    layout->find<ui::Widget>("plinth")->onTap(openPage);

    layout->find("figure")->emplace<CommanderAvatar>(AvatarDesc{.id = commander.leaderTempID, .scale = kFigureScale});
    layout->find<engine::Label>("name")->setText(commander.name);

    const Medal medal = getSpriteNameByJieDuan(commander.jieDuan);
    auto* skeleton = layout->find<engine::Skeleton>("medal");
    skeleton->setScale(medal.scale);
    skeleton->setAnimation(medal.animation, true);
}

}  // namespace salient
