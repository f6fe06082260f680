/*
 * Gathers the steps of an endless run: fetching the pass, reading the floor from it, buying a
 * bonus, starting the battle and reporting its result. It keeps no state, so callers hold the
 * PassState and update their copy with addBonus once buyBonus has succeeded. The battle scene
 * carries floor, stars and difficulty along in a WuxianInfo, from which finishEndless builds its
 * report.
 */
#include "client/Layer/Daily/WuXianLogic.h"

#include "client/Com/Constant.h"
#include "client/Com/Routes/Battle.h"
#include "client/Com/Routes/Daily.h"
#include "client/Com/Routes/Endless.h"
#include "client/Com/Routes/MessageBox.h"
#include "client/Global/BattleOptions.h"
#include "client/Global/Recovery.h"
#include "client/Global/Reports.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/FightScene.h"
#include "client/Widget/Older/ItemCard.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/Transition/Loading.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

constexpr float kCardPitch = 112;

/// Of the bonus codes 1 to 4.
constexpr const char* kBonusNames[] = {"血量", "攻击", "防御", "速度"};

}  // namespace

// A refused reply is dropped and `callback` is not called, so a caller must not leave its screen
// waiting for it.
void WuXianLogic::getPass(Owner owner, std::function<void(const PassState&)> callback) {
    NetworkManager::sendPack(std::move(owner), GetUnlimitedPassRequest{}, Wait::AtOnce,
                             [callback = std::move(callback)](const PassState& reply) {
                                 if (!reply.refused) callback(reply);
                             });
}

void WuXianLogic::giveup(Owner owner, const PassState& pass, std::function<void()> done) {
    // Does not wait for an answer: `done` runs as soon as the request has been handed over.
    const auto end = [done = std::move(done)] {
        NetworkManager::sendPack(LeftUnlimitedRequest{});
        done();
    };
    const int passed = floorOf(pass) - 1;
    // On floor 1 nothing would be lost, so the run ends without a question. On floor 4 the player
    // is asked first and told of 3 floors.
    if (passed == 0) return end();
    TipsWindow::create({.msg = fmt::format("本轮已闯过{}关。放弃后，下一轮将从第1关开始。是否确定放弃？", passed),
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk = end,
                        .owner = std::move(owner),
                        .fontSize = 20});
}

int WuXianLogic::floorOf(const PassState& pass) {
    // A pass without a snap has no run under way, and the next battle is on floor 1.
    return pass.snap ? pass.snap->topID : 1;
}

MainStats WuXianLogic::bonusesOf(const PassState& pass) {
    const UnlimitedRunSnap run = pass.snap.value_or(UnlimitedRunSnap{});
    return {static_cast<double>(run.hp), static_cast<double>(run.attack), static_cast<double>(run.defense),
            static_cast<double>(run.speed)};
}

bool WuXianLogic::hasReward(const PassState& pass) {
    // A floor without a row counts as having no reward. In the table, the text "0" stands for no
    // item.
    const Row* floor = DataManager::getDataItem("WuXianTiaoZhanTemp", "tempID", floorOf(pass));
    return floor && floor->text("item") != "0";
}

bool WuXianLogic::hasOffer(const PassState& pass) {
    const Row& floor = DataManager::requireItem("WuXianTiaoZhanTemp", "tempID", floorOf(pass));
    // isProp is cleared by addBonus, so a floor's offer ends with the purchase. A reward on the
    // same floor takes precedence over the offer.
    return floor.integer("guanKaEvent") == 1 && pass.snap && pass.snap->isProp && !hasReward(pass);
}

std::string WuXianLogic::bonusText(const Row& bonus) {
    // The codes start at 1, so prop must lie between 1 and 4: prop 2 with a propNum of 10 gives
    // "攻击+10%".
    return fmt::format("{}+{}%", kBonusNames[bonus.integer("prop") - 1], bonus.text("propNum"));
}

bool WuXianLogic::canBuy(const Row& bonus, int stars) {
    // Having exactly the price is enough. Otherwise the notice is shown from here, and callers
    // need no message of their own.
    if (stars >= bonus.integer("costStar")) return true;
    Routes::showNotice("星星不足");
    return false;
}

// A refusal and a failed request both reach `done` as false. Nothing is deducted here; that is
// left to addBonus.
void WuXianLogic::buyBonus(Owner owner, const Row& bonus, std::function<void(bool)> done) {
    NetworkManager::sendPack(
        std::move(owner), ChoiceUnlimitedPropertyRequest{.tempID = bonus.integer("tempID")}, Wait::None,
        [done](const ReplyRecord& reply) { done(!reply.refused); }, [done] { done(false); });
}

// Needs a pass with a snap, which hasOffer has checked. With 20 stars in total and a cost of 6, 14
// remain.
void WuXianLogic::addBonus(PassState& pass, const Row& bonus) {
    pass.totalStar -= bonus.integer("costStar");
    pass.snap->isProp = false;
    pass.snap->raise(Constant::CardProperty{bonus.integer("prop")}, bonus.integer("propNum"));
}

void WuXianLogic::askToFight(Owner owner, const PassState& pass, int difficulty, std::function<void(bool)> done) {
    NetworkManager::sendPack(
        std::move(owner), UnlimitedBattleRequest{.tempID = floorOf(pass), .type = difficulty}, Wait::None,
        [done](const ReplyRecord& reply) { done(!reply.refused); }, [done] { done(false); });
}

std::unique_ptr<Scene> WuXianLogic::battleScene(const PassState& pass, int difficulty, PlayCard army,
                                                const TroopArmyPlan& enemy) {
    // The result layer adds the battle's gain to `star` and uses `type` as its factor, so
    // difficulty 2 counts the stars won twice.
    return Routes::battleScene({.mode = Constant::FightMode::WUXIAN,
                                .playCard = std::move(army),
                                .rightCard = rollTroopArmy(enemy),
                                .wuxianInfo = WuxianInfo{.snap = pass.snap.value_or(UnlimitedRunSnap{}),
                                                         .total = pass.totalStar,
                                                         .star = pass.currentStar,
                                                         .level = floorOf(pass),
                                                         .type = difficulty}});
}

void WuXianLogic::showPrizes(Node& strip, const std::vector<RewardSnap>& prizes) {
    strip.removeAllChildren();
    // Centres the row: three cards start 112 left of the middle, two start 56 left. An empty list
    // just leaves the strip cleared.
    Vec2 place = strip.size().center() - Vec2{static_cast<float>(prizes.size() - 1) / 2 * kCardPitch, 0};
    for (const RewardSnap& prize : prizes) {
        strip.emplace<ItemCard>(ItemCardDesc{Constant::TYPETAB{prize.type}, prize.id, prize.number, place});
        place.x += kCardPitch;
    }
}

void WuXianLogic::toTaskLayer() {
    Loading::createAndRun([] {
        Tool::setInitGameSpeed();
        leaveBattleFor(Routes::dailyScene());
    });
}

void Routes::finishEndless(Owner owner, const WuxianInfo& run, std::function<void(int)> done) {
    const FinishUnlimitedRequest request{
        .tempID = run.level, .type = run.type, .isWin = run.isWin, .pingJia = run.fightStar};
    // Shared, because the callbacks are copied and must all see the same flag. Once giveWay has
    // cleared it, a late reply no longer calls `done` and the hub is not opened twice.
    const auto isAwaited = std::make_shared<bool>(true);
    const auto giveWay = [=] {
        if (owner.isAlive() && std::exchange(*isAwaited, false)) WuXianLogic::toTaskLayer();
    };
    const auto onReply = [=](const FinishUnlimitedRequest::Reply& reply) {
        if (reply.refused) return giveWay();
        if (owner.isAlive() && *isAwaited) done(reply.type);
    };
    // The player can't go anywhere without a connection, and waits for the result until he has one.
    PlayerInfo::reportUntilServed<FinishUnlimitedRequest>(request, onReply, [giveWay] {
        // A failure while connected ends the wait and returns to the hub. Without a connection the
        // flag stays set, so a later reply can still reach `done`.
        if (PlayerInfo::isConnected()) giveWay();
    });
}

}  // namespace salient
