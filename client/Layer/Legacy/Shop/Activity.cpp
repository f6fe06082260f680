/*
 * Lists the daily tasks with their points and lets the player claim the reward of each tier. The
 * constructor lays out what doesn't change; `DailyLiveness::follow` is then given `state_` and
 * `show`, which redraws the counts, the bar and the tiers. A tap on a task leads to the place
 * where it is done. A claim writes the new step into `state_` and redraws through `show` as well.
 */
#include "client/Layer/Legacy/Shop/Activity.h"

#include <algorithm>

#include "client/Com/Routes/Arena.h"
#include "client/Com/Routes/Legacy.h"
#include "client/Com/Routes/Profile.h"
#include "client/Com/Routes/Troop.h"
#include "client/Layer/Welfare/PanelParts.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Transition/Loading.h"
#include "client/Widget/csh.h"
#include "common/Rules/LivenessTiers.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

using DailyLiveness::Tier;
using LivenessTiers::kOfOlderScreens;

constexpr Color kActivityTint{26, 244, 253, 150};
constexpr int kActivityRows = 10;
constexpr int kMainScreenTag = 2101;
constexpr int kFullBar = 100;

/// Where a task is done; nothing for one that leads nowhere.
SceneMaker sceneOf(int taskID) {
    // An id without a case gives an empty maker, and `goToTask` then does nothing.
    switch (taskID) {
        case 102:
        case 103:
        case 105: return [] { return Routes::troopScene(); };
        case 104:
        case 106: return Routes::olderChapterScene;
        case 107: return Routes::olderShopScene;
        case 108: return Routes::arenaScene;
        default: return nullptr;
    }
}

void goToTask(int taskID) {
    // The profile is opened by a call of its own and not through a scene maker, so it is handled
    // before the lookup.
    if (taskID == 109) return Routes::openProfile();
    if (const SceneMaker scene = sceneOf(taskID)) Loading::goTo(scene);
}

}  // namespace

Activity::Activity() : ColorLayer(kActivityTint) {
    // Keeps touches from reaching the screen below.
    swallowTouches();
    panel_ = add(csh::create("res/ccsui/vwk_activity.json"));
    panel_->find<ui::Button>(kMainScreenTag)->onTap([] { Loading::goTo(Routes::olderMainScene); });
    showTasks();
    for (int tier = 1; tier <= std::ssize(kOfOlderScreens); ++tier) {
        Node* goods =
            panel_->find(fmt::format("tier{}", tier))->add(csh::createNormal("res/ccsui/vwk_activity_goods.json"));
        // The tier shows its first reward only; after a claim `showAwards` gets them all.
        const Award reward = DailyLiveness::rewardsOf(tier).at(0);
        goods->find<ui::Image>("icon")->setImage(fmt::format("itemico_s/{}.png", reward.id));
        goods->find<engine::Label>("count")->setText(fmt::format("x{}", reward.num));
        // Tiers count from 1 and the array from 0, so tier 1 reads entry 0.
        goods->find<engine::Label>("points")->setText(std::to_string(kOfOlderScreens[tier - 1]));
        goods->find<ui::Button>("btn_claim")->onTap([this, tier] { claim(tier); });
    }

    // Comes last, because `show` needs the rows and the tiers' nodes to exist.
    DailyLiveness::follow(this, state_, [this] { show(); });
}

void Activity::showTasks() {
    // An empty state is enough here: only ids, titles and scores are used, and `show` fills in the
    // counts.
    const std::vector<DailyLiveness::Task> tasks = DailyLiveness::tasks({});
    for (int place = 1; place <= kActivityRows; ++place) {
        Node* row = panel_->find(fmt::format("bg{}", place));
        // Tasks past the tenth get no row and no entry in `rows_`.
        row->setVisible(place <= std::ssize(tasks));
        if (!row->isVisible()) continue;
        const DailyLiveness::Task& task = tasks[place - 1];
        // Kept by id, so that `show` finds the row whatever the order of its task list.
        rows_[task.tempID] = row;
        row->find<engine::Label>("lab_title")->setText(task.title);
        auto* button = row->find<ui::Button>("btn");
        button->find<ui::Image>("img")->setImage(fmt::format("activityico/{}.png", task.tempID));
        button->find<engine::Label>("lab_val")->setText(std::to_string(task.score));
        button->onTap([id = task.tempID] { goToTask(id); });
    }
}

void Activity::show() {
    for (const DailyLiveness::Task& task : DailyLiveness::tasks(*state_)) {
        const auto row = rows_.find(task.tempID);
        // Skips a task that got no row.
        if (row == rows_.end()) continue;
        row->second->find<engine::Label>("lab_count")
            ->setText(fmt::format("{}/{}", task.finishTimes, task.totalNumber));
        row->second->find("finish")->setVisible(task.isFinished());
    }
    // A score of 130 fills the bar just as 100 does.
    panel_->find<ui::LoadingBar>("progress")->setPercent(std::min(state_->totalScore, kFullBar));
    for (int tier = 1; tier <= std::ssize(kOfOlderScreens); ++tier) showTier(tier);
}

void Activity::showTier(int tier) {
    // A collected tier shows its mark and no button. An uncollected one has the halo and a button
    // that takes touches. In any other state the button is visible but can't be tapped.
    const Tier state = DailyLiveness::tierState(*state_, kOfOlderScreens, tier);
    const Node* goods = panel_->find(fmt::format("tier{}", tier));
    goods->find("claimed")->setVisible(state == Tier::collected);
    goods->find("halo")->setVisible(state == Tier::uncollected);
    auto* button = goods->find<ui::Button>("btn_claim");
    button->setVisible(state != Tier::collected);
    button->setTouchEnabled(state == Tier::uncollected);
    button->setImage(state == Tier::uncollected ? "button/hyd_btn_weilingqu_yellow.png"
                                                : "button/hyd_btn_weilingqu_yellow_orange.png");
}

void Activity::claim(int tier) {
    NetworkManager::sendClaim(this, GetVitalityRewardRequest{.levelStep = tier},
                              [this, tier](const GetVitalityRewardRequest::Reply& reply) {
                                  // A refusal leaves `state_` and the screen as they were.
                                  if (reply.refused) return;
                                  // Written before `show`, which works out the tiers from it, so
                                  // the claimed tier changes at once.
                                  state_->levelStep = reply.levelStep;
                                  show();
                                  PanelParts::showAwards(DailyLiveness::rewardsOf(tier), "活跃度奖励");
                              });
}

}  // namespace salient
