/*
 * Ties the town's buildings to their skeletons, titles and entrances, and sells the black market.
 * The small functions before the tables are the openers and news checks that the table entries
 * refer to. A visit to the black market goes through the VIP level, then the purchase, and ends in
 * a notice, the shop or a question. Only an OK to that question sends the unlock request, and a
 * successful reply updates PlayerInfo before it tells the listeners.
 */
#include "client/Layer/Town/TownBuildings.h"

#include <fmt/format.h>

#include "client/Com/EventHelper.h"
#include "client/Com/Routes/Arena.h"
#include "client/Com/Routes/Campaign.h"
#include "client/Com/Routes/Daily.h"
#include "client/Com/Routes/Guild.h"
#include "client/Com/Routes/Mail.h"
#include "client/Com/Routes/MessageBox.h"
#include "client/Com/Routes/Rank.h"
#include "client/Com/Routes/Robbery.h"
#include "client/Com/Routes/Shop.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/CommanderRed.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Global/RedPointSystem/MailRed.h"
#include "client/Network/NetworkManager.h"
#include "client/Network/Tracking.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/Transition/CloudLoading.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Mall.h"
#include "common/Rules/Terms.h"

namespace salient {
namespace {

using CommonRedPoint::has;
using CommonRedPoint::Type;
using OpenControl::func;

constexpr int kArenaJump = 104;

void openArmsDealer() {
    Routes::openShop(Routes::ShopPage::ArmsDealer);
}

void flyToTheFront() {
    CloudLoading::createAndRun([] { return Routes::chapterScene(); });
}

std::unique_ptr<Scene> battlefieldPage() {
    return Routes::dailyScene(Routes::DailyPage::Battlefield);
}

// The red point alone is not enough: OpenControl must also answer yes for the shop's function.
bool hasFreeDraw() {
    return OpenControl::getData(func::shop) && has(Type::Shop);
}

bool hasRobberyNews() {
    return CommanderRed::isEquipMakeRed() || has(Type::RobResource);
}

bool hasArenaNews() {
    return has(Type::Arena);
}

void buyBlackMarket() {
    // The handler captures nothing, so the reply needs no layer that is still on the screen.
    NetworkManager::sendPack(Owner::none(), UnLockBlackRequest{}, [](const UnLockBlackRequest::Reply& reply) {
        const bool bought = reply.isSuccess == 1;
        ShowText::createAndRun(bought ? "购买成功" : "购买失败");
        if (!bought) return;
        // Noted before the event goes out, so that listeners which read PlayerInfo find the
        // purchase there.
        PlayerInfo::noteBlackMarketUnlocked();
        EventHelper::sendEvent(Constant::Event::NET_UPDATE_UNLOCK_BLACKSHOP, true);
    });
}

}  // namespace

// Plane names no function, so it sets its fields by name. Only Fuben has a task jump; the others
// leave taskJump empty.
const std::map<BuildingTag, TownBuilding> TownBuildingTable{
    {BuildingTag::Army, {"army", "军团", {func::guild, toScene(Routes::guildScene)}}},
    {BuildingTag::BlackMarket, {"blackmarket", "黑市", {func::shop2, BlackMarket::visit}}},
    {BuildingTag::Mailbox, {"mailbox", "邮箱", {func::mail, toScene(Routes::mailScene), MailRed::isHasRed}}},
    {BuildingTag::Supply, {"supply", "军营补给站", {func::shop, toScene(Routes::depotScene), hasFreeDraw}}},
    {BuildingTag::Shop, {"shop", "军火贩", {func::shop1, openArmsDealer}}},
    {BuildingTag::Leaderboard, {"leaderboard", "排行榜", {func::rank, toScene(Routes::rankScene)}}},
    {BuildingTag::Plane, {"plane", "出征", {.open = flyToTheFront, .trackingStep = Tracking::kChapters}}},
    {BuildingTag::Baolei, {"baolei", "战场", {func::event, toScene(battlefieldPage)}}},
    {BuildingTag::Duobao,
     {"duobao", "夺宝", {func::robResource, toScene([] { return Routes::robberyScene(); }), hasRobberyNews}}},
    {BuildingTag::Fuben,
     {"fuben", "竞技场", {func::sports, toScene(Routes::arenaScene), hasArenaNews, Tracking::kArena}, kArenaJump}},
};

const std::map<int, std::string_view> TownDecorTable{
    {1, "nest"}, {2, "mole"}, {3, "soldier"}, {4, "chicken"}, {5, "side_soldier"}, {6, "crab"}, {7, "squirrel"},
};

bool BlackMarket::isBought() {
    return PlayerInfo::state.unLock == 1;
}

bool BlackMarket::hasVipLevel() {
    return PlayerInfo::state.player.vipLevel >= Terms::kBlackMarketVip;
}

// The level is tested first, so a player who has bought the market but is below the level gets the
// notice and not the shop.
void BlackMarket::visit() {
    if (!hasVipLevel()) {
        Routes::showNotice(fmt::format("黑市VIP{}级开放解锁权!", Terms::kBlackMarketVip));
    } else if (isBought()) {
        Routes::openShop(Routes::ShopPage::BlackMarket);
    } else {
        // The price only fills in the question. buyBlackMarket() sends a request without an
        // amount.
        const int price = DataManager::getTempData("FirstRecharge").at(0)->integer("unlockShop");
        TipsWindow::create({.msg = fmt::format("是否花费{}钻石购买黑市功能?", price),
                            .style = TipsWindow::Style::OkCancel,
                            .callBackOk = buyBlackMarket});
    }
}

}  // namespace salient
