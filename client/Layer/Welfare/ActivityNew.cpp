/*
 * Shows the day's tasks with their progress, and a row of reward tiers that open with the points
 * earned. The constructor lays out what does not change, such as titles, scores and rewards, and
 * then follows the shared liveness state, whose callback `show` writes counts, the bar and the
 * tiers. A claim sends the tier to the server and on success redraws only the tiers from the new
 * `levelStep`. `show` and `showTiers` read through `state_`, so they may run only once it is
 * filled.
 */
#include "client/Layer/Welfare/ActivityNew.h"

#include <algorithm>

#include "base/Error.h"
#include "client/Com/Routes/Welfare.h"
#include "client/Layer/Welfare/LivenessJumps.h"
#include "client/Layer/Welfare/PanelParts.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CardParts.h"
#include "client/Widget/Card/GoodsDetail.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "common/Data/DataManager.h"
#include "common/Rules/LivenessTiers.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

using DailyLiveness::Tier;
using LivenessTiers::kOfPopup;

// The layout has this many task rows, named `bg1` onward.
constexpr int kTaskRows = 10;
constexpr int kFullBar = 100;
constexpr Vec2 kTierDetail{-110, -160};

struct TierLook {
    const char* caption;
    const char* button;
    bool isOpen = false;
};

// Gives caption, picture and whether the tier can be claimed; of the three states only
// `uncollected` opens the button. `unfinish` leaves the switch and takes the last return.
TierLook lookOf(Tier state) {
    switch (state) {
        case Tier::collected: return {"已领取", "tongyong/weilingqu.png"};
        case Tier::uncollected: return {"领取", "tongyong/yilingqu.png", true};
        case Tier::unfinish: break;
    }
    return {"未达成", "tongyong/weilingqu.png"};
}

}  // namespace

void Routes::openLiveness() {
    CoverLayerManager::create()->setCurrentBg(std::make_unique<ActivityNew>());
}

ActivityNew::ActivityNew() {
    CardParts::adoptLayout(*this, "res/ccsui/vwk_activity_0.json");
    setAnchor(Anchor::Center);
    find<ui::Button>("btn_close")->onTap([this] { CoverLayerManager::close(this); });
    bar_ = find("bar_bg");
    // Fills `rows_`, which `show` needs to find a task's row, so it comes before the state is
    // followed.
    showTasks();
    for (int tier = 1; tier <= LivenessTiers::kCount; ++tier) {
        Node* box = bar_->child(fmt::format("bg_{}", tier));
        // Tiers are numbered from 1 in the layout and in the claim, but the table of points starts
        // at 0.
        box->find<engine::Label>("bg_num/lab_points")->setText(std::to_string(kOfPopup[tier - 1]));
        box->find<ui::Button>("btn_confirm")->onTap([this, tier] { claim(tier); });
        showReward(*box, tier);
    }

    DailyLiveness::follow(this, state_, [this] { show(); });
}

void ActivityNew::showTasks() {
    // An empty state is enough here, as only the fixed parts of a task are read; the progress is
    // written by `show`.
    const std::vector<DailyLiveness::Task> tasks = DailyLiveness::tasks({});
    for (int place = 1; place <= kTaskRows; ++place) {
        auto* row = find<ui::Image>(fmt::format("bg{}", place));
        // Rows past the last task are hidden: seven tasks leave rows 8 to 10 out of sight.
        row->setVisible(place <= std::ssize(tasks));
        if (!row->isVisible()) continue;
        const DailyLiveness::Task& task = tasks[place - 1];
        rows_[task.tempID] = row;
        row->find<engine::Label>("lab_title")->setText(task.title);
        row->find<engine::Label>("lab_all")->setText(fmt::format("/{}", task.totalNumber));
        row->find<engine::Label>("lab_val")->setText(std::to_string(task.score));
        row->find<ui::Image>("img1")->setImage(fmt::format("activityico/{}.png", task.tempID));
        // The id is captured by value, because `tasks` is gone when the tap comes.
        row->onTap([taskID = task.tempID] { goToLivenessTask(taskID, LivenessScreen::Popup); });
    }
}

void ActivityNew::show() {
    for (const DailyLiveness::Task& task : DailyLiveness::tasks(*state_)) {
        const auto row = rows_.find(task.tempID);
        // A task that found no place among the rows is skipped.
        if (row == rows_.end()) continue;
        row->second->find<engine::Label>("lab_val_count")->setText(std::to_string(task.finishTimes));
        row->second->find("img_show")->setVisible(task.isFinished());
        // A finished task no longer leads anywhere, so its row stops taking taps.
        row->second->as<ui::Image>()->setTouchEnabled(!task.isFinished());
    }
    // The bar stops at its full length while the label goes on counting: 130 points fill it and
    // still read 130.
    bar_->child<ui::LoadingBar>("progress")->setPercent(std::min(state_->totalScore, kFullBar));
    bar_->find<engine::Label>("bg_num/lab_score")->setText(std::to_string(state_->totalScore));
    showTiers();
}

void ActivityNew::showTiers() {
    for (int tier = 1; tier <= LivenessTiers::kCount; ++tier) {
        // The popup's own points decide here; the tab has another table, which is used below for
        // the mark.
        const TierLook look = lookOf(DailyLiveness::tierState(*state_, kOfPopup, tier));
        Node* box = bar_->child(fmt::format("bg_{}", tier));
        auto* button = box->find<ui::Button>("btn_confirm");
        button->setImage(look.button);
        button->setTouchEnabled(look.isOpen);
        box->find<engine::Label>("lab_name")->setText(look.caption);
        box->find("img_show")->setVisible(look.isOpen);
    }
    // The mark leads to the tab, whose tiers open at other points.
    if (!DailyLiveness::hasUncollected(*state_, LivenessTiers::kOfTab)) PanelParts::clearMark(ActivityTab::huoYue);
}

void ActivityNew::showReward(Node& box, int tier) {
    // The box has room for one award, so only the first is shown, while a claim shows them all. An
    // empty list throws here, and a reward without goods data fails in the check below.
    const Award reward = DailyLiveness::rewardsOf(tier).at(0);
    const Row* item = DataManager::getGoodsData(reward.id);
    base::require(item, "the reward of tier {} is no item", tier);
    const bool isItem = reward.type == Constant::TYPETAB::GOODS;
    box.find<ui::Image>("img_bg/icon")->setImage("itemico_s/" + item->text("img"));
    box.find<engine::Label>("lab_num")->setText(fmt::format("{}{}", isItem ? "x " : "", reward.num));
    box.find<engine::Label>("lab_title")->setText(item->text("name"));
    // Holding the box by reference works because the box itself owns this handler. Its position is
    // read at the tap, so the detail opens beside where the box then stands.
    box.as<ui::Image>()->onTap([&box, id = reward.id] {
        GoodsDetail::open(id, Constant::TYPETAB::GOODS, {}, box.worldPosition() + kTierDetail);
    });
}

void ActivityNew::claim(int tier) {
    const auto claimed = [this, tier](const GetVitalityRewardRequest::Reply& reply) {
        // A refused claim leaves the state and the buttons as they were.
        if (reply.refused) return;
        // Must be stored before `showTiers`, which works out every tier from `state_`.
        state_->levelStep = reply.levelStep;
        showTiers();
        PanelParts::showAwards(DailyLiveness::rewardsOf(tier), "活跃度奖励");
        PanelParts::clearMark(ActivityTab::huoYue);
    };
    NetworkManager::sendClaim(this, GetVitalityRewardRequest{.levelStep = tier}, claimed);
}

}  // namespace salient
