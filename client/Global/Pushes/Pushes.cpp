/*
 * Registers a listener for each push and holds the smaller handlers. Wrapped by handle, a handler
 * edits playerState(), while passOn merely turns a push into an event; both end with
 * announceChange, so it runs after the state has been written. Handlers that do several things
 * store the data first, then have red points worked out, and send their event last, so that later
 * steps can read the new state. Cards and commanders are looked up by ID before they are edited,
 * and a change to one that isn't held is dropped.
 */
#include "client/Global/Pushes/Pushes.h"

#include "client/Com/Routes/Toast.h"
#include "client/Global/PlayerState.h"
#include "client/Global/Records.h"
#include "client/Global/RedPointSystem/CommanderRed.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Global/RedPointSystem/GuildRed.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Global/Resync.h"
#include "client/Global/ShowPowerChange.h"
#include "client/Network/NetworkManager.h"
#include "common/Protocol/Goods.h"
#include "common/Protocol/Guild.h"
#include "common/Protocol/Mail.h"
#include "common/Protocol/Mall.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Vip.h"
#include "common/Protocol/Vitality.h"

namespace salient::PlayerInfo {
namespace {

using namespace Constant::Event;
using EventHelper::sendEvent;

// The `type`s of a SoldierRemoveNotify that remove anything.
constexpr int kRemoveFromLineUpToo = 1;
constexpr int kRemoveCardOnly = 3;

// Shared by onRedPoint and onLeaderChange, either of which can affect unlocking, upgrading and
// points at once.
void updateCommanderMarks() {
    CommanderRed::updateUnLockInfo();
    CommanderRed::updateUpgradeInfo();
    CommanderRed::updatePointInfo();
}

void onFightValue(const FightValueNotify& push) {
    playerState().fightValue = push.curFightValue;
    // The second argument is the difference: going from 1000 to 1200 passes 1000 and 200, and a
    // loss gives a negative number.
    ShowPowerChange::show(push.orgFightValue, push.curFightValue - push.orgFightValue);
}

void onRedPoint(const RedPointNotify& push) {
    // The key is optional, and a push without one changes nothing.
    if (!push.key) return;
    CommonRedPoint::add(*push.key);
    if (push.key == CommonRedPoint::Type::Commander) updateCommanderMarks();
    // With a new day there is something to sign in for.
    if (push.key == CommonRedPoint::Type::DaliySign && !areRedPointsRepeated()) {
        // Called before the event, and only if areRedPointsRepeated() was false. While that is
        // true, a sign-in point is still added but doesn't begin a day.
        expectRepeats();
        sendEvent(NET_DAY_BEGAN);
    }
}

// The count is the new total, not an increase, so it replaces the stored one: 12 held and a push
// of 15 gives 15. A count of 0 stays in the list as a record. An unknown owner is skipped.
void onSplitChange(const SplitChangeNotify& push) {
    const SplitSnap fragments{push.tempID, push.curCount};
    if (push.owner == SplitOwner::Leader) {
        storeRecord(playerState().leaderSplitSnapList, &SplitSnap::tempID, fragments);
        CommanderRed::updateUnLockInfo();
    } else if (push.owner == SplitOwner::Soldier) {
        storeRecord(playerState().soldierSplitSnapList, &SplitSnap::tempID, fragments);
        TroopRead::updateZhaoMu();
        TroopRead::updateStar();
    }
}

void onSkillChange(const SkillChangeNotify& push) {
    // A soldierID other than 0 means the skills belong to a card; only with 0 is leaderID looked
    // at. The list is replaced as a whole, and the event is sent even if no holder was found.
    if (push.soldierID) {
        if (SoldierSnap* card = storedCard(push.soldierID)) card->skillSnapList = push.skillSnapList;
    } else if (CommanderEntry* commander = storedOwnedCommander(push.leaderID)) {
        commander->skillSnapList = push.skillSnapList;
    }
    sendEvent(NET_SKILL_UPDATE, push);
}

void onUnreadMail(const UnreadMailNotify& push) {
    playerState().mailUnreadNum = push.number;
    sendEvent(NET_MAIL_NUM_UPDATE, push);
}

void onLevelPoint(const LevelPointNotify& push) {
    playerState().allPoint = push.levelPoint;
    playerState().currentPoint = push.totalConsume;
    sendEvent(NET_PLAYER_UPDATE);
}

/// Such a record carries neither hit points, skills nor equipment, so the card keeps its own.
void changeValues(SoldierSnap values) {
    // Takes the record by value so that it can be completed from the stored card and then moved
    // over it.
    SoldierSnap* card = storedCard(values.soldierID);
    if (!card) return;
    values.hpMax = card->hpMax;
    // Moving out of the stored card is fine only because the whole card is overwritten right
    // afterwards.
    values.skillSnapList = std::move(card->skillSnapList);
    values.soldierEquipslotList = std::move(card->soldierEquipslotList);
    *card = std::move(values);
}

void onSoldierChange(const SoldierChangeNotify& push) {
    for (const SoldierSnap& record : push.soldierSnapList) {
        switch (record.cardStatus) {
            case CardStatus::Added:
            // Both write the full record under its soldierID, so an Added card that is already
            // held is overwritten, not doubled.
            case CardStatus::Replaced: playerState().soldierSnapList[record.soldierID] = record; break;
            case CardStatus::Removed: playerState().soldierSnapList.erase(record.soldierID); break;
            case CardStatus::ValuesChanged: changeValues(record); break;
            default: break;
        }
    }
    // Skill additions and red points are worked out once, after all records are in, instead of
    // once per card.
    updateSkillAddtions();
    TroopRead::updateJinjie();
    TroopRead::updateZhaoMu();
    sendEvent(NET_CARD_UPDATE);
}

// Type 1 takes the card and its place in the formation, type 3 the card alone. With another type
// the lists stay as they are, though the event is still sent.
void onSoldierRemove(const SoldierRemoveNotify& push) {
    for (Id soldierID : push.soldierIDs) {
        if (push.type == kRemoveFromLineUpToo || push.type == kRemoveCardOnly)
            playerState().soldierSnapList.erase(soldierID);
        // eraseRecords removes every formation place that names the card, and does nothing if
        // there is none.
        if (push.type == kRemoveFromLineUpToo)
            eraseRecords(playerState().formationGridSnapList, &FormationGridSnap::soldierID, soldierID);
    }
    updateSkillAddtions();
    sendEvent(NET_CARD_UPDATE);
}

void onLeaderChange(const LeaderChangeNotify& push) {
    // The records are merged before the marks are worked out, since those depend on the commanders
    // held.
    organizeCommanderData(push.leaderSnaps);
    updateCommanderMarks();
    sendEvent(NET_COMMANDER_UPDATE, push);
}

void onVipChange(const VipChangeNotify& push) {
    playerState().player.sumCharge = push.pay;
    playerState().player.vipLevel = push.vipLevel;
    sendEvent(NET_VIP_UPDATE);
}

void onGuanKaChange(const GuanKaChangeNotify& push) {
    changeGuanka(push.guanKaSnapList);
}

void onKickOut(const KickOutNotify&) {
    CommonRedPoint::removeGuild();
}

void onGuildBossHp(const GuildBossHpNotify& push) {
    // Asks only once the boss is at 0 and a guild mark is showing; without a mark there is nothing
    // to recheck.
    if (push.curHp == 0 && CommonRedPoint::has(CommonRedPoint::Type::Guild)) GuildRed::ask();
}

void onUseGoods(const UseGoodsNotify&) {
    Routes::showToast("使用成功!");
}

// Push is deduced from the handler's parameter, so the handler's signature alone decides which
// push it is registered for.
template <class Push>
void handle(void (*handler)(const Push&)) {
    NetworkManager::addPushListener<Push>(Owner::none(), [handler](const Push& push) {
        handler(push);
        announceChange();
    });
}

/// For a push that changes nothing here, and is only news for the screens.
template <class Push, class Data>
void passOn(EventName<Data> event) {
    // Push is named by the caller, and Data comes from the event. They are separate parameters
    // because different pushes may feed one event, as the two vitality pushes do with
    // NET_ACTIVITY_UPDATE.
    NetworkManager::addPushListener<Push>(Owner::none(), [event](const Push& push) {
        sendEvent(event, push);
        announceChange();
    });
}

}  // namespace

// A new handler takes effect only once it is listed here, whichever file it lives in.
void addPushHandlers() {
    handle(onAttributeChange);
    handle(onFightValue);
    handle(onRedPoint);
    handle(onSplitChange);
    handle(onSkillChange);
    handle(onUnreadMail);
    handle(onGuanKaChange);
    handle(onLevelPoint);
    handle(onSoldierChange);
    handle(onSoldierRemove);
    handle(onLeaderChange);
    handle(onBagChange);
    handle(onUseGoods);
    handle(onKickOut);
    handle(onGuildBossHp);
    handle(onAttainmentChange);
    handle(onTaskChange);
    handle(onVipChange);

    passOn<NewMailNotify>(NET_MAIL_UPDATE);
    passOn<DepotTimeResetNotify>(NET_DEPOTTIME_RESET);
    passOn<VitalityNotify>(NET_ACTIVITY_UPDATE);
    passOn<VitalityItemNotify>(NET_ACTIVITY_UPDATE);
    passOn<VipUpdateNotify>(NET_VIP_UPDATE);
    passOn<BuffNotify>(NET_BUFFER_UPDATE);
}

}  // namespace salient::PlayerInfo
