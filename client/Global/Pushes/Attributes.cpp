// A single value of the player, a card or a commander has changed.

#include "client/Com/EventHelper.h"
#include "client/Global/LevelUp.h"
#include "client/Global/PlayerState.h"
#include "client/Global/Pushes/Pushes.h"
#include "client/Global/RedPointSystem/CommanderRed.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Player.h"

namespace salient::PlayerInfo {
namespace {

using namespace Constant::Event;

// `balance` refers to a field of the player's state, and `value` is the new balance, not a
// difference. It is written first so that the red points are worked out from the new amount.
void changeCurrency(int& balance, int value) {
    balance = value;
    TroopRead::updateJinjie();
    TroopRead::updateStar();
    TroopRead::updateEquip();
    CommanderRed::updateUpgradeInfo();
}

void changeLevel(int level) {
    // The popup needs the old level, so this comes before the write. A push from 9 to 10 asks for
    // the popup with 9 and 10; a repeated push of 10 asks for none.
    if (level != state.player.level) popLvUpLayer(state.player.level, level);
    playerState().player.level = level;
    // For a level without a row, `expOfUpgrade` keeps the figure of the level before.
    if (const Row* row = DataManager::getDataItem("PlayerUpgradeTemp", "level", level)) {
        playerState().player.expOfUpgrade = row->integer("exp");
    }
    // These checks follow the write so that they see the new level.
    TroopRead::checkFormation();
    TroopRead::updateEquip();
    CommanderRed::updateUpgradeInfo();
}

void changeHonor(int honor) {
    playerState().player.honor = honor;
    CommanderRed::updateUpgradeInfo();
}

// `tar` is the new value of the attribute, so each case assigns it and adds nothing up. Money,
// gold, level and honor have functions of their own because red points are worked out again after
// them.
void changePlayer(const AttributeChangeNotify& push) {
    switch (push.xhpType) {
        case Attribute::Money: changeCurrency(playerState().player.money, push.tar); break;
        case Attribute::Gold: changeCurrency(playerState().player.gold, push.tar); break;
        case Attribute::Level: changeLevel(push.tar); break;
        case Attribute::Honor: changeHonor(push.tar); break;
        case Attribute::Renown: playerState().player.renown = push.tar; break;
        // Goes to the `levelPoint` of `player`. The `allPoint` of the state is a separate field,
        // which this push leaves alone.
        case Attribute::LevelPoint: playerState().player.levelPoint = push.tar; break;
        case Attribute::TiLi: playerState().player.tiLi = push.tar; break;
        case Attribute::SoldierPoint: playerState().player.soldierPoint = push.tar; break;
        case Attribute::Exp: playerState().player.exp = push.tar; break;
        case Attribute::BuyTiLi: playerState().player.buyTiLi = push.tar; break;
        case Attribute::BuySoldierPoint: playerState().player.buySoldierPoint = push.tar; break;
        case Attribute::JieDuan: break;  // only cards have it
    }
    // Sent for every attribute, and after the switch, so that a listener which reads the state
    // finds the new value.
    EventHelper::sendEvent(NET_PLAYER_UPDATE, push);
}

bool isGrowth(Attribute attribute) {
    return attribute == Attribute::Exp || attribute == Attribute::Level;
}

void changeCard(const AttributeChangeNotify& push) {
    // For a card that the player doesn't have nothing is stored, but the red points and the event
    // below still follow.
    if (SoldierSnap* card = storedCard(push.soldierID)) {
        if (push.xhpType == Attribute::Exp) card->exp = push.tar;
        if (push.xhpType == Attribute::Level) card->level = push.tar;
        if (push.xhpType == Attribute::JieDuan) card->jieDuan = push.tar;
    }
    if (push.xhpType == Attribute::JieDuan) TroopRead::updateJinjie();
    // A change of `jieDuan` is stored and updates its red points, but sends no card event.
    if (isGrowth(push.xhpType)) EventHelper::sendEvent(NET_CARD_UPDATE, push);
}

void changeCommander(const AttributeChangeNotify& push) {
    if (CommanderEntry* commander = storedOwnedCommander(push.leaderID)) {
        if (push.xhpType == Attribute::Exp) commander->exp = push.tar;
        // Experience is simply assigned, but a level goes through `setCommanderLevel`; keep to
        // that function when changing a level elsewhere.
        if (push.xhpType == Attribute::Level) setCommanderLevel(*commander, push.tar);
    }
    if (isGrowth(push.xhpType)) EventHelper::sendEvent(NET_COMMANDER_EXPORLV_UPDATE, push);
}

}  // namespace

// A push carries one attribute of one owner. `owner` decides which id counts: `soldierID` for a
// card, `leaderID` for a commander, and neither for the player.
void onAttributeChange(const AttributeChangeNotify& push) {
    switch (push.owner) {
        case AttributeOwner::Player: changePlayer(push); break;
        case AttributeOwner::Soldier: changeCard(push); break;
        case AttributeOwner::Leader: changeCommander(push); break;
    }
}

}  // namespace salient::PlayerInfo
