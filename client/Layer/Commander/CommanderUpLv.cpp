/*
 * Fills the promotion popup and sends the request for a promotion. `update` keeps the commander's
 * ID and looks up his present rank and the next one for `showRanks`. What the step takes stands in
 * the row of the present rank, so `showCosts` needs only that one. A change of the player's record
 * runs `update` again with the kept ID, and `promote` lets one request through at a time.
 */
#include "client/Layer/Commander/CommanderUpLv.h"

#include "base/Error.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CommanderHead.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/Popup/UpLvSuccess.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr Color kEnough{16, 247, 119};
constexpr Color kLacking{255, 0, 0};
constexpr int kLargeMedals = 7;
constexpr float kLargeMedalScale = 0.83f;

/// In the order of the layout's rows.
constexpr std::string_view kBonuses[] = {"physicAttackPer", "hpMaxPer", "physicDefensePer", "attackSpeedPer"};

void showMedal(engine::Skeleton& medal, int number) {
    const std::string shine = fmt::format("medal{}", number);
    // Setting the same animation again would start its loop over at every refresh.
    if (medal.animation() != shine) medal.setAnimation(shine, true);
    // Medal 7 keeps its full size, 8 is drawn at 0.83.
    medal.setScale(number > kLargeMedals ? kLargeMedalScale : 1);
}

/// The highest rank has nothing to ask for the next one.
bool isTopRank(const CommanderRow& rank) {
    // Any one of these zeros marks the top rank, but a price has to be zero in both currencies. A
    // row with 50 honor, no money, 20 gold and level 30 still leads on.
    return rank.integer("needCount") == 0 || (rank.integer("money") == 0 && rank.integer("gold") == 0) ||
           rank.integer("maxLevel") == 0;
}

}  // namespace

/// A line of what a promotion takes.
struct CommanderUpLv::Cost {
    std::string_view line;
    int held;
    int needed;
};

CommanderUpLv::CommanderUpLv() {
    const Node* layout = add(csh::createNormal("res/ncsui/zhihuiguan_jinjie.json"));
    setSize(layout->size());
    layout->child<ui::Button>("btn_close")->onTap([this] { CoverLayerManager::close(this); });
    panel_ = layout->child("panel");
    // Named here because `update` finds the head by "commander", not by the box that holds it.
    panel_->find("head")->emplace<CommanderHead>()->setName("commander");
    btn_up()->onTap([this] { promote(); });
    // The record can change before the first `update`, when the ID is still 0 and there is no
    // commander to look up.
    PlayerInfo::keepShown(this, [this] {
        if (leaderTempID_) update(leaderTempID_);
    });
}

void CommanderUpLv::update(int leaderTempID) {
    leaderTempID_ = leaderTempID;
    const CommanderEntry* commander = PlayerInfo::getCommanderByID(leaderTempID);
    base::require(commander, "there is no commander {}", leaderTempID);
    // Empty when there is no rank after this one. `showRanks` gets a pointer into this local,
    // which is good for the length of the call only.
    const auto next = CommanderDataManager::getIndexList(leaderTempID, commander->jieDuan + 1);
    panel_->setVisible(true);
    panel_->find<CommanderHead>("commander")->show(leaderTempID);
    showRanks(commander->row, next ? &*next : nullptr);

    // Read from the costs in the present row, not from whether `next` was found.
    const bool isTop = isTopRank(commander->row);
    panel_->child("costs")->setVisible(!isTop);
    btn_up()->setVisible(!isTop);
    panel_->child("lab_max")->setVisible(isTop);
    if (!isTop) showCosts(commander->row);
}

void CommanderUpLv::showRanks(const CommanderRow& current, const CommanderRow* next) {
    // Without a next rank both sides show the present one, so the arrow and the gains are hidden.
    const CommanderRow& after = next ? *next : current;
    panel_->child<engine::Label>("lab_rank")->setText("军衔: " + current.text("pingJieName"));
    panel_->child<engine::Label>("lab_next")->setText("军衔: " + after.text("pingJieName"));
    showMedal(*panel_->child<engine::Skeleton>("medal"), current.integer("img"));
    showMedal(*panel_->child<engine::Skeleton>("medalNext"), after.integer("img"));
    panel_->child("arrow")->setVisible(current.integer("img") != after.integer("img"));

    // The rows of the layout count from 1, in step with `kBonuses`. A bonus of 12 that becomes 15
    // reads "+12" and "(+3)".
    for (int row = 1; const std::string_view column : kBonuses) {
        const Node* line = panel_->find(fmt::format("bonus{}", row++));
        line->child<engine::Label>("lab_now")->setText("+" + current.text(column));
        auto* gain = line->child<engine::Label>("lab_gain");
        gain->setVisible(next != nullptr);
        if (next) gain->setText(fmt::format("(+{})", next->integer(column) - current.integer(column)));
    }
}

void CommanderUpLv::showCosts(const CommanderRow& current) {
    const TPlayer& player = PlayerInfo::state.player;
    auto* level = panel_->find<engine::Label>("lab_level");
    level->setText(current.text("maxLevel"));
    // Here `maxLevel` is the level the player must have reached: 30 is enough for 30, 29 shows
    // red.
    level->setTextColor(player.level >= current.integer("maxLevel") ? kEnough : kLacking);

    const int money = current.integer("money");
    showCost({"honor", player.honor, current.integer("needCount")});
    // Money goes before gold: a row with 500 money and 20 gold asks for 500 money, and gold counts
    // only when money is 0. The icon below follows the same test.
    showCost({"price", money > 0 ? player.money : player.gold, money > 0 ? money : current.integer("gold")});
    panel_->find<ui::Image>("img_price")->setImage(money > 0 ? "icon/jibi_xiao.png" : "icon/zuanshi_xiao.png");
}

void CommanderUpLv::showCost(const Cost& cost) {
    // `line` is the name of the layout node that holds both labels of this cost.
    const Node* line = panel_->find(cost.line);
    auto* held = line->child<engine::Label>("lab_held");
    held->setText(Tool::numberFormat(cost.held));
    held->setTextColor(cost.held >= cost.needed ? kEnough : kLacking);
    line->child<engine::Label>("lab_needed")->setText("/" + Tool::numberFormat(cost.needed));
}

void CommanderUpLv::promote() {
    const CommanderEntry* commander = PlayerInfo::getCommanderByID(leaderTempID_);
    // The commander is tested first, so a missing one does not leave the flag set. A second tap
    // finds it already true and sends nothing.
    if (!commander || std::exchange(isAsking_, true)) return;
    const auto answered = [this](const PingZhiUpLeaderRequest::Reply& reply) {
        // Cleared before the result is looked at, and in the last callback below as well. If it
        // stayed set, the button would do nothing from then on.
        isAsking_ = false;
        if (reply.refused || reply.isSuccess != 1) return;
        // The rank is read from the record again at the reply, not from the entry found before
        // sending.
        UpLvSuccess::open({leaderTempID_, PlayerInfo::getCommanderByID(leaderTempID_)->jieDuan});
        GuideHost::page().hideHelpLayer();
        HelpLogic::sendNewMsg(WeakGuide::Promotion);
    };
    NetworkManager::sendPack(this, PingZhiUpLeaderRequest{.leaderID = commander->leaderID}, answered,
                             [this] { isAsking_ = false; });
}

}  // namespace salient
