/*
 * Runs the older endless challenge from one screen, around the last run state that the server
 * sent. Opening the screen, or a resync, asks for that state; its arrival redraws the figures and
 * decides whether the reward and the bonus offer are requested too. Fighting and buying a bonus
 * share one flag, so only one of them can be pending, and a state that arrives meanwhile is
 * dropped. The ranking takes the place of the run's table inside the same frame.
 */
#include "client/Layer/Legacy/Endless/WuXianLayer.h"

#include <algorithm>

#include "client/Com/Constant.h"
#include "client/Com/EventHelper.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Troops.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Overlay.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Scene/Transitions.h"

namespace salient {
namespace {

constexpr Color kGleam{197, 193, 43, 50};
// For half a turn, so the rays need 10 seconds to come full circle. The sign of the degrees picks
// the direction.
constexpr float kHalfTurnSeconds = 5;
constexpr float kRewardLift = 50;
constexpr float kIntoBattleSeconds = 0.5f;

constexpr Size kRankingSize{400, 300};
constexpr float kRankingRow = 60;
constexpr Vec2 kRankingPlace{15, 24};

// The panel at index i starts difficulty i + 1, so the order here matters.
constexpr const char* kDifficultyPanels[] = {"Image_6", "Image_6_0", "Image_6_1"};
// The button at index i sells the bonus at tempIds_[i], so both must have the same length and
// order.
constexpr const char* kBonusButtons[] = {"Button_5", "Button_5_0", "Button_5_1"};

/// A panel over a gleam that leaves the screen behind it usable, with a disc of rays that turns. It starts hidden.
std::unique_ptr<Node> gleamingPanel(std::string_view layout, const char* rays, float degrees, float lift = 0) {
    auto gleam = std::make_unique<engine::ColorLayer>(kGleam);
    Node* panel = gleam->add(csh::createNormal(layout));
    panel->setPosition(VisibleRect::center() + Vec2{0, lift});
    panel->find(rays)->run(act::forever(act::rotateBy(kHalfTurnSeconds, degrees)));
    // Hidden until a reply has filled it, so that the layout's own placeholder texts don't show.
    gleam->setVisible(false);
    return gleam;
}

/// The older challenge sends the same army against players of every level, and weakens all of its stats alike.
TroopArmyPlan olderEnemy(int floor, int difficulty, int playerLevel) {
    using enum Occupation;
    TroopArmyPlan plan = endlessEnemy(floor, difficulty, playerLevel);
    plan.occupations = {Infantry, Infantry, Infantry, Tank, Tank, Artillery};
    // The share is taken out first because the next line overwrites the whole record. If it is
    // 0.8, all four stats get 0.8.
    const double share = plan.percent.hpMax;
    plan.percent = {share, share, share, share};
    return plan;
}

}  // namespace

WuXianLayer::WuXianLayer() {
    setZ(OverlayZ::kPopup);
    swallowTouches();
    root_ = add(csh::create("res/ccsui/WuXianLayer.json"))->child(csh::kRootTag);
    info_ = root_->find("Image_3_0")->add(csh::createWidget("res/ccsui/WuXianTable.json"));
    ranking_ = root_->find("Image_3_0")
                   ->emplace<ListView1<UnlimitedRankSnap>>(ListOptions{
                       .size = kRankingSize, .pos = kRankingPlace, .spacing = kRankingRow, .closeDrawRunner = true});
    // Needs root_, info_ and ranking_, so it comes after all three are set.
    showRanking(false);

    root_->find<ui::Button>("Button_32_0")->onTap([this] { removeFromParent(); });
    root_->find<ui::Button>("Button_32_0_1")->onTap([this] { showsRanking_ ? showRanking(false) : getHerolist(); });
    root_->find<ui::Button>("Button_32_0_2")->onTap([this] { exitFight(); });
    for (int i = 0; i < std::ssize(kDifficultyPanels); ++i) {
        // The index is captured by value, since each button needs its own: the third panel has i =
        // 2 and asks for difficulty 3.
        root_->find(kDifficultyPanels[i])->find<ui::Button>("tiaozhanbtn")->onTap([this, i] { toFightScene(i + 1); });
    }

    offer_ = add(gleamingPanel("res/ccsui/WuXianPlushLayer.json", "Image_55_0", -180));
    for (std::size_t i = 0; i < std::size(kBonusButtons); ++i) {
        offer_->find<ui::Button>(kBonusButtons[i])->onTap([this, i] { sendPoroUp(i); });
    }
    reward_ = add(gleamingPanel("res/ccsui/WuXianJieSuanLayer.json", "Image_55", 180, kRewardLift));
    reward_->find<ui::Button>("Button_53")->onTap([this] { reward_->setVisible(false); });

    // After a resync the state held here may be out of date, so it is asked for again.
    EventHelper::addListener(this, Constant::Event::NET_RESYNCED, [this] { getOpen(); });
    // Comes last, as the reply draws into the panels built above.
    getOpen();
}

// The run

void WuXianLayer::getOpen() {
    NetworkManager::sendPack(this, GetUnlimitedPassRequest{}, Wait::None, [this](const WuXianLogic::PassState& pass) {
        // While a fight or a purchase is pending, its callback still counts on the present pass_.
        // A newer state could already contain the bought bonus, and sendPoroUp would then add it a
        // second time.
        if (pass.refused || isAsking_) return;
        pass_ = pass;
        isOpen_ = true;
        updateLeftPanel();
    });
}

void WuXianLayer::updateLeftPanel() {
    info_->find<engine::Label>("Label_2_0")->setText(fmt::format("第{}关", WuXianLogic::floorOf(pass_)));
    info_->find<engine::Label>("Label_49")->setText(std::to_string(pass_.currentStar));
    info_->find<engine::Label>("Label_50")->setText(std::to_string(pass_.totalStar));
    root_->find<engine::Label>("Label_31")->setText(fmt::format("剩余次数：{}/3", pass_.left));
    showBonuses();

    // An offer from an earlier state must not outlive it. It is hidden at once and comes back only
    // when plusPot gets a valid reply; the reward panel is left as it is.
    offer_->setVisible(false);
    if (WuXianLogic::hasReward(pass_)) JiangLi();
    if (WuXianLogic::hasOffer(pass_)) plusPot();
}

void WuXianLayer::showBonuses() {
    // Without a run on record, a default one stands in, so the four lines are still written.
    const UnlimitedRunSnap run = pass_.snap.value_or(UnlimitedRunSnap{});
    const auto write = [this](const char* label, const char* stat, int amount) {
        info_->find<engine::Label>(label)->setText(fmt::format("{}+{}%", stat, amount));
    };
    write("Label_2_3", "血量", run.hp);
    write("Label_2_4", "攻击", run.attack);
    write("Label_2_5", "防御", run.defense);
    write("Label_2_2", "速度", run.speed);
}

void WuXianLayer::exitFight() {
    // Until the first state has arrived there is no known run to give up, and the button does
    // nothing. The layer goes only when giveup calls back.
    if (isOpen_) WuXianLogic::giveup(this, pass_, [this] { removeFromParent(); });
}

// The fight

void WuXianLayer::toFightScene(int difficulty) {
    // The exchange raises the flag and returns its old value: the first tap reads false and goes
    // on, a second reads true and stops. The isOpen_ test stands first so that a tap that comes
    // too early leaves the flag down.
    if (!isOpen_ || std::exchange(isAsking_, true)) return;
    WuXianLogic::askToFight(this, pass_, difficulty, [this, difficulty](bool isGiven) {
        // Lowered before the answer is looked at, or a refusal would block every later fight and
        // purchase.
        isAsking_ = false;
        if (!isGiven) return;
        // Floor, bonuses and enemy are all taken from pass_ when leave is given. getOpen drops
        // states until then, so they describe the same run.
        const int floor = WuXianLogic::floorOf(pass_);
        Director::get().pushScene(
            WuXianLogic::battleScene(pass_, difficulty, Tool::createPlayerCard(WuXianLogic::bonusesOf(pass_)),
                                     olderEnemy(floor, difficulty, PlayerInfo::state.player.level)),
            transition::fadeUp(kIntoBattleSeconds));
    });
}

// The ranking

void WuXianLayer::getHerolist() {
    // The ranking is fetched anew each time it is opened. A refusal leaves the run's table on
    // show.
    NetworkManager::sendPack(this, GetUnlimitedRankRequest{}, Wait::None,
                             [this](const GetUnlimitedRankRequest::Reply& reply) {
                                 if (!reply.refused) createHeroList(reply.snaps);
                             });
}

void WuXianLayer::createHeroList(std::vector<UnlimitedRankSnap> rows) {
    const auto fill = [](Cell& cell, const UnlimitedRankSnap& row) {
        cell.find<engine::Label>("Image_2/Label_10")->setText(std::to_string(row.rank));
        cell.find<engine::Label>("Image_3/Label_4")->setText(row.name);
        cell.find<engine::Label>("Image_5/Label_6")->setText(std::to_string(row.star));
    };
    ranking_->setAdapter(
        {.array = std::move(rows), .build = cellLayout("res/ccsui/WuXianListItem.json"), .fill = fill});
    showRanking(true);
}

// Keeps the flag, the two views and the caption in step, so the ranking should be switched only
// through here. The caption names the view that is not on show: details while the ranking is up,
// ranking while the run is.
void WuXianLayer::showRanking(bool shown) {
    showsRanking_ = shown;
    info_->setVisible(!shown);
    ranking_->setVisible(shown);
    root_->find("Image_23")->setVisible(shown);
    root_->find<engine::Label>("Label_66")->setText(shown ? "详细" : "排行榜");
}

// What a floor offers, and what it has brought

void WuXianLayer::plusPot() {
    const auto show = [this](const GetUnlimitedPropertyRequest::Reply& reply) {
        // The offer stays hidden unless there is exactly one bonus for each button. This also
        // keeps the loop below within kBonusButtons.
        if (reply.refused || reply.tempIds.size() != std::size(kBonusButtons)) return;
        // Stored before the panel is shown, because a tap on it looks its bonus up here.
        tempIds_ = reply.tempIds;
        for (std::size_t i = 0; i < tempIds_.size(); ++i) {
            const Row& bonus = DataManager::requireItem("Jiacheng", "tempID", tempIds_[i]);
            const Node* button = offer_->find(kBonusButtons[i]);
            button->find<engine::Label>("Label_6")->setText(WuXianLogic::bonusText(bonus));
            button->find<engine::Label>("Label_10")->setText("X" + bonus.text("costStar"));
        }
        offer_->setVisible(true);
    };
    NetworkManager::sendPack(this, GetUnlimitedPropertyRequest{.ceng = WuXianLogic::floorOf(pass_)}, Wait::None, show);
}

void WuXianLayer::sendPoroUp(std::size_t index) {
    const Row& bonus = DataManager::requireItem("Jiacheng", "tempID", tempIds_[index]);
    // The price is tested before the flag is raised, so a bonus that costs too many stars leaves
    // the flag down and the offer open.
    if (!WuXianLogic::canBuy(bonus, pass_.totalStar) || std::exchange(isAsking_, true)) return;
    offer_->setVisible(false);
    // The lambda refers to the template row itself, not to a copy, so the row has to stay in place
    // until the reply.
    WuXianLogic::buyBonus(this, bonus, [this, &bonus](bool isBought) {
        isAsking_ = false;
        // Without a purchase the offer may still stand, and returns.
        if (!isBought) return getOpen();
        // The purchase is entered in the local state instead of asking for it again, and only the
        // four bonus lines are redrawn.
        WuXianLogic::addBonus(pass_, bonus);
        // The stars on show stay those that the floor was reached with.
        showBonuses();
    });
}

// Asks for what the floor has brought and opens the panel only once texts and prizes are filled
// in. A refusal shows nothing.
void WuXianLayer::JiangLi() {
    const auto show = [this](const GetUnlimitedRewardRequest::Reply& reply) {
        if (reply.refused) return;
        reward_->find<engine::Label>("Label_51")
            ->setText(fmt::format("星星{}  金币{}", reply.fiveStar, reply.moneyBill));
        WuXianLogic::showPrizes(*reward_->find("Image_47"), reply.snaps);
        reward_->setVisible(true);
    };
    NetworkManager::sendPack(this, GetUnlimitedRewardRequest{}, Wait::None, show);
}

}  // namespace salient
