/*
 * Shows the daily liveness tab: the points, a reward panel for each tier and the list of tasks.
 * The constructor builds the fixed parts, then follows the shared liveness state, and show redraws
 * everything from state_ when it changes. Tapping a panel whose reward is uncollected claims it;
 * the reply updates state_ and goes through show again. Task buttons hand over to the liveness
 * jumps.
 */
#include <algorithm>
#include <optional>

#include "client/Global/DailyLiveness.h"
#include "client/Layer/Welfare/LivenessJumps.h"
#include "client/Layer/Welfare/PanelParts.h"
#include "client/Layer/Welfare/Panels.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/csh.h"
#include "common/Rules/LivenessTiers.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

using DailyLiveness::Task;
using DailyLiveness::Tier;
using LivenessTiers::kOfTab;

constexpr ListOptions kLivenessTasks{
    .size = {490, 130}, .pos = {56, 16}, .spacing = 45, .drawRunnerPra = {.pos = {{46, 16}}}};
constexpr float kTaskScale = 0.9f;
constexpr int kGrowingRows = 3;
constexpr float kGrowDelay = 0.1f;
constexpr float kGrowSeconds = 0.2f;

constexpr int kTierCardTag = 1;
constexpr float kTierCardScale = 0.9f;
constexpr float kCoverWide = 0.85f;
constexpr float kCoverNarrow = 0.75f;
constexpr float kCoverSeconds = 0.1f;
constexpr int kMostPoints = 100;

/// The tab of the daily liveness.
class Liveness : public Node {
public:
    Liveness();

private:
    void buildTier(int tier);
    void buildTasks();
    void show();
    void showTier(int tier);
    void showTasks(std::vector<Task> tasks);
    void claim(int tier);

    // Tiers count from 1, as the panel names do, while kOfTab is indexed from 0.
    Node* panelOf(int tier) const { return layout_->child(fmt::format("panel{}", tier)); }

    // Empty until the first state arrives. show and showTier read it without a test, so they may
    // run only after that.
    std::optional<DailyLiveness::State> state_;
    Ref<Node> layout_;
    Ref<ListView1<Task>> tasks_;
};

Liveness::Liveness() {
    layout_ = add(csh::createNormal("res/yunyingUI/ActivityTwo.json"));
    for (int tier = 1; tier <= LivenessTiers::kCount; ++tier) buildTier(tier);
    buildTasks();
    // Comes last, because show needs the panels and the list to exist.
    DailyLiveness::follow(this, state_, [this] { show(); });
}

void Liveness::buildTier(int tier) {
    Node* panel = panelOf(tier);
    // The panel has room for one card, so it shows the first reward; claim shows the full list.
    // at(0) throws if a tier has no reward.
    const Award reward = DailyLiveness::rewardsOf(tier).at(0);
    auto* card = panel->find("card")->add(
        Tool::createGoodsCard({.tybe = reward.type, .id = reward.id, .num = reward.num}), 0, kTierCardTag);
    card->setScale(kTierCardScale);
    card->showClickTips();
    // The pulse runs from the start without end. showTier merely shows or hides the cover and need
    // not start or stop it.
    panel->find("img_cover")
        ->run(act::forever(
            act::sequence({act::scaleTo(kCoverSeconds, kCoverWide), act::scaleTo(kCoverSeconds, kCoverNarrow)})));
    panel->find<engine::Label>("lab_points")->setText(std::to_string(kOfTab[tier - 1]));
    panel->as<ui::Widget>()->onTap([this, tier] {
        // The state is looked up at the moment of the tap, so the handler set here once stays
        // right after claims and updates. Taps before the first state do nothing.
        if (state_ && DailyLiveness::tierState(*state_, kOfTab, tier) == Tier::uncollected) claim(tier);
    });
}

void Liveness::buildTasks() {
    tasks_ = emplace<ListView1<Task>>(kLivenessTasks);
    const auto build = [layout = cellLayout("res/yunyingUI/ActivityItem.json")](Cell& row) {
        layout(row);
        // The layout must be applied first, as it adds the child that is scaled here.
        Node* body = row.children().front();
        body->setScale(kTaskScale);
        if (row.index() >= kGrowingRows) return;
        body->setScale(0);
        // The first three rows pop up one after another, starting after 0.2, 0.3 and 0.4 seconds.
        // This belongs to building a row, so filling it again with new data does not replay the
        // growth.
        body->run(act::sequence({act::delay(kGrowDelay * static_cast<float>(row.index() + 2)),
                                 act::scaleTo(kGrowSeconds, kTaskScale).eased(Ease::BackOut)}));
    };
    tasks_->setAdapter({.build = build, .fill = [](Cell& row, const Task& task) {
                            row.find<engine::Label>("lab_title")->setText(task.title);
                            row.find<engine::Label>("lab_num")->setText(
                                fmt::format("{}/{}", task.finishTimes, task.totalNumber));
                            row.find<engine::Label>("lab_count")->setText(std::to_string(task.score));
                            auto* go = row.find<ui::Button>("img_btn");
                            // The button is left out for finished tasks and for those with no jump
                            // from this screen, where a tap would lead nowhere.
                            go->setVisible(!task.isFinished() && hasLivenessJump(task.tempID, LivenessScreen::Tab));
                            // Copies the ID, since the task reference is good only during the
                            // fill.
                            go->onTap([taskID = task.tempID] { goToLivenessTask(taskID, LivenessScreen::Tab); });
                            row.find("done")->setVisible(task.isFinished());
                        }});
}

void Liveness::show() {
    std::vector<Task> tasks = DailyLiveness::tasks(*state_);
    int points = 0;
    // Only finished tasks count, each with its full score; partial progress adds nothing.
    for (const Task& task : tasks) points += task.isFinished() ? task.score : 0;
    layout_->find<engine::Label>("lab_current")->setText(std::to_string(points));
    // Points are used directly as a percentage, so 100 fills the bar. The label above shows the
    // sum without this cap.
    layout_->find<ui::LoadingBar>("progressBar")->setPercent(std::min(points, kMostPoints));

    // Finds the first threshold above the total score, which needs kOfTab in ascending order. If
    // the thresholds were 30 and 60, a score of 30 would already be past the first and 30 short of
    // the second. Beyond the last one nothing is lacking.
    const auto next = std::ranges::upper_bound(kOfTab, state_->totalScore);
    const int lacking = next == kOfTab.end() ? 0 : *next - state_->totalScore;
    layout_->find<engine::Label>("lab_live")->setText(std::to_string(lacking));

    for (int tier = 1; tier <= LivenessTiers::kCount; ++tier) showTier(tier);
    showTasks(std::move(tasks));
}

void Liveness::showTier(int tier) {
    const Tier state = DailyLiveness::tierState(*state_, kOfTab, tier);
    Node* panel = panelOf(tier);
    for (const char* part : {"img_cover", "img_claim"}) panel->find(part)->setVisible(state == Tier::uncollected);
    panel->find("Image_12")->setVisible(state == Tier::collected);
    // A tap on the reward that can be claimed is for the panel.
    panel->find("card")->child<CardManager>(kTierCardTag)->showClickTips(state != Tier::uncollected);
}

void Liveness::showTasks(std::vector<Task> tasks) {
    // The first tasks are handed over with setArray. Later ones replace the data and refresh the
    // list in place.
    if (tasks_->getCount() == 0) return tasks_->setArray(std::move(tasks));
    tasks_->array() = std::move(tasks);
    tasks_->updateModify();
}

void Liveness::claim(int tier) {
    const auto claimed = [this, tier](const GetVitalityRewardRequest::Reply& reply) {
        if (reply.refused) return;
        // The reply's step goes into state_ before show, so that tierState no longer reports this
        // tier as uncollected and a second tap does not claim it.
        state_->levelStep = reply.levelStep;
        show();
        PanelParts::showAwards(DailyLiveness::rewardsOf(tier), "活跃度奖励");
        PanelParts::clearMark(ActivityTab::huoYue);
    };
    NetworkManager::sendClaim(this, GetVitalityRewardRequest{.levelStep = tier}, claimed);
}

}  // namespace

std::unique_ptr<Node> createHuoYue() {
    return std::make_unique<Liveness>();
}

}  // namespace salient
