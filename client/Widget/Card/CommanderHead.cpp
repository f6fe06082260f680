/*
 * Shows one commander in a loaded layout: name, flag and an avatar that is replaced only when the
 * commander changes. The name and the tint are renewed at each call of show.
 */
#include "client/Widget/Card/CommanderHead.h"

#include "base/Error.h"
#include "client/Global/Commanders.h"
#include "client/Widget/Card/CommanderAvatar.h"
#include "client/Widget/csh.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/Text/BitmapLabel.h"

namespace salient {
namespace {

constexpr int kPortraitTag = 100;
constexpr int kPortraitZ = 1;
constexpr Color kLockedTint{100, 100, 100};

std::string_view flagAnimation(int camp) {
    switch (static_cast<Constant::COUNTRY>(camp)) {
        case Constant::COUNTRY::GERMANY: return "d";
        case Constant::COUNTRY::RUSSIA: return "s";
        case Constant::COUNTRY::AMERICA: return "m";
        default: return "z";
    }
}

}  // namespace

CommanderHead::CommanderHead() : head_(add(csh::createNormal("res/ncsui/zhihuiguan_Big.json"))->child("img_head")) {}

void CommanderHead::show(int leaderTempID) {
    const CommanderEntry* commander = PlayerInfo::getCommanderByID(leaderTempID);
    // Comes before any change, so an unknown id leaves the portrait as it was.
    base::require(commander, "there is no commander {}", leaderTempID);
    head_->setVisible(true);
    head_->child<engine::BitmapLabel>("name")->setText(commander->name);

    // shown_ starts at 0, so the first commander's id counts as a change and the avatar looked up
    // below exists.
    if (std::exchange(shown_, leaderTempID) != leaderTempID) {
        head_->child<engine::Skeleton>("flag")->setAnimation(flagAnimation(commander->camp), true);
        head_->removeChild(kPortraitTag);
        head_->add(std::make_unique<CommanderAvatar>(AvatarDesc{.id = leaderTempID}), kPortraitZ, kPortraitTag);
    }
    // Worked out outside the branch above, so that showing the same commander again after he is
    // unlocked removes the grey.
    const bool isLocked = commander->isOpen && !commander->isUnLock;
    head_->child<CommanderAvatar>(kPortraitTag)->skeleton()->setColor(isLocked ? kLockedTint : Color::White);
}

}  // namespace salient
