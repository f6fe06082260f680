/*
 * Handles small requests about the player's own account: stamina, gift codes, the avatar and
 * fragment lists. The handlers work directly on the player's record and state. A red point request
 * has no reply of its own here: it becomes a RedPointsWanted event, which greet in Notice.cpp is
 * one of the handlers to receive.
 */
#include "common/Protocol/Player.h"

#include <algorithm>
#include <cctype>

#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Rules/StaminaOffer.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"
#include "server/Game/Events.h"
#include "server/Game/Purchases.h"
#include "server/Game/Roles.h"

namespace salient::server {
namespace {

struct RedeemedCodes {
    static constexpr std::string_view kKey = "giftCodes";
    std::vector<std::string> codes;
    FIELDS(codes)
};

BuyPowerRequest::Reply buyStamina(Player& player, const BuyPowerRequest&) {
    int& count = player.state<Purchases>().stamina;
    // With an allowance of 3, counts 0, 1 and 2 may buy and 3 is refused, before anything is paid.
    refuseUnless(count < vipAllowance(player, "buyPhysical"), staminaSoldOut(player.record.vipLevel));
    payForNext(player, count, "buyPhysical");
    player.record.buyTiLi += Constant::kStaminaPerPurchase;
    player.announce(DeedDone{Deed::BuyStamina});
    return {.result = 1};
}

CdKeyDuiHuanRequest::Reply redeemCode(Player& player, const CdKeyDuiHuanRequest& request) {
    std::string code = Tool::StringReomve(given(request.key), ' ');
    // Input such as "ab 12" becomes "AB12", the form that is both looked up and remembered, so
    // retyping a code differently does not redeem it twice. The cast is needed because toupper is
    // undefined for negative char values.
    for (char& c : code) c = static_cast<char>(std::toupper(static_cast<unsigned char>(c)));
    const Row* gift = DataManager::getDataItem("GiftCode", "code", code);
    std::vector<std::string>& redeemed = player.state<RedeemedCodes>().codes;
    // An unknown or used code gets an empty reply instead of a refusal.
    if (!gift || std::ranges::count(redeemed, code) > 0) return {};
    redeemed.push_back(code);
    grant(player, gift->text("reward"));
    return {.result = 1, .reward = gift->text("reward")};
}

ChoicePlayerIconRequest::Reply chooseAvatar(Player& player, const ChoicePlayerIconRequest& request) {
    if (!isAvatar(given(request.playerIcon))) return {};
    player.record.headIcon = *request.playerIcon;
    return {.playerIcon = request.playerIcon};
}

SplitListReply listLeaderFragments(Player& player, const LeaderSplitRequest&) {
    return {.splitSnapList = player.leaderSplits};
}

SplitListReply listSoldierFragments(Player& player, const SoldierSplitRequest&) {
    return {.splitSnapList = player.soldierSplits};
}

void raiseRedPoints(Player& player, const RedPointRequest&) {
    player.announce(RedPointsWanted{});
}

const Registration playerHandlers{buyStamina,          redeemCode,           chooseAvatar,
                                  listLeaderFragments, listSoldierFragments, raiseRedPoints};

}  // namespace
}  // namespace salient::server
