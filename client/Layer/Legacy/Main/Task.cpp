/*
 * Shows a carousel of levels and, for the current one, its goals, its rewards and a claim button.
 * `stateOf` joins two sources: `tasks_`, taken once when the screen is built, and `levels_`, which
 * the replies fill. Until the first reply, each level therefore counts as locked. Both the first
 * request and a claim pass their reply to `store`, which redraws the gallery, and the gallery's
 * listener fills the panel for the current cell.
 */
#include "client/Layer/Legacy/Main/Task.h"

#include <algorithm>

#include "base/Log.h"
#include "client/Com/Routes/Legacy.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/MainScene.h"
#include "client/Widget/Card/AwardShow.h"
#include "client/Widget/Card/CardRecord.h"
#include "client/Widget/Colors.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Older/MiniCard.h"
#include "client/Widget/Older/OlderScenery.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Scene/Transitions.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {
namespace {

constexpr int kGoalRows = 6;
constexpr int kRewardCards = 4;
constexpr int kRewardQuality = 3;
/// The `conditionID` of goals that are met or not, without a count.
constexpr const char* kUncounted = "302";

constexpr GalleryOptions kCarousel{.size = {600, 120}, .pos = {0, 0}, .spacing = 120};
constexpr int kHaloTag = 1;
constexpr float kEarthSpeed = 0.05f;

constexpr float kRewardScale = 0.92f;
constexpr Vec2 kFirstReward{88, 246};
constexpr Vec2 kRewardStep{124, -106};

// Keeps the level's rows of type `Level`, in the order of the lookup, which is also their order on
// the panel.
std::vector<const Row*> levelGoals(int level) {
    std::vector<const Row*> goals;
    for (const Row* row : DataManager::getDataInsertTable("TaskTemp", "level", level)) {
        if (TaskType{row->integer("Tasktype")} == TaskType::Level) goals.push_back(row);
    }
    return goals;
}

}  // namespace

Task::Task() : root_(add(csh::create("res/ccsui/vwk_task.json"))), tasks_(PlayerInfo::arrangeTask()) {
    UIScale::setUIScale(root_->find("panels"));
    // The cards are made once and hidden; `createAwardUI` finds them by name and fills them for
    // each level. Index 3 stands at (88 + 124, 246 - 106) = (212, 140).
    for (int index = 0; index < kRewardCards; ++index) {
        auto* card = root_->find("bg7")->find("bg")->emplace<MiniCard>(
            MiniCardDesc{.pos = kFirstReward + Vec2{index % 2 * kRewardStep.x, index / 2 * kRewardStep.y},
                         .starLv = kRewardQuality,
                         .scale = kRewardScale});
        card->setName(fmt::format("reward{}", index + 1));
        card->setVisible(false);
    }
    root_->find<ui::Button>("btn_back")->onTap([] {
        Director::get().replaceScene(Routes::olderMainScene(), engine::transition::fade(Loading::kFadeSeconds));
    });
    createGallery();
    // Sent after `createGallery`, because `store` uses `gallery_`.
    NetworkManager::sendPack(this, GetAttainmentAddRequest{}, Wait::None, [this](const auto& reply) { store(reply); });
}

void Task::createGallery() {
    std::vector<const Row*> levels = DataManager::getTempData("TaskReward");
    // A row without a level can't be matched to the player's progress, so it gets no cell.
    std::erase_if(levels, [](const Row* row) { return row->text("level").empty(); });
    gallery_ = root_->find("gallery_bg")->emplace<Gallery<const Row*>>(kCarousel);
    // Set before the items, so that it is in place when the first cell becomes current.
    gallery_->currentIndexListener([this](Cell& cell) {
        root_->find("img_ding")->setVisible(true);
        setPanelData(*gallery_->itemOf(cell));
    });
    gallery_->setAdapter({.array = std::move(levels),
                          .build = cellLayout("res/ccsui/vwk_task_level.json"),
                          .fill = [this](Cell& cell, const Row* level) { gallery_update(cell, *level); }});
}

// The order of the checks matters. A level missing from `levels_` is locked even if its tasks are
// finished, and a claimed one stays claimed whatever `tasks_` says. A reached level with finish
// values 1, 1, 0 is in progress; with 1, 1, 1 it is claimable. One without an entry in `tasks_` is
// in progress.
Task::State Task::stateOf(int level) const {
    const auto reached = levels_.find(level);
    if (reached == levels_.end()) return State::Locked;
    if (reached->second) return State::Claimed;
    const auto tasks = tasks_.find(level);
    const bool isDone = tasks != tasks_.end() &&
                        std::ranges::all_of(tasks->second, [](const auto& task) { return task.second.finish != 0; });
    return isDone ? State::Claimable : State::InProgress;
}

void Task::gallery_update(Cell& cell, const Row& row) const {
    const State state = stateOf(row.integer("level"));
    const bool isLocked = state == State::Locked;
    cell.find<ui::Image>("frame")->setImage(isLocked ? "button/rw_btn_dengjijiangli_weilingqu.png"
                                                     : "button/rw_btn_dengjijiangli_01.png");
    cell.find<ui::Image>("cup")->setImage(isLocked ? "icon/djrw_icon_jiangbei_heibai.png"
                                                   : "icon/djrw_icon_jiangbei.png");
    auto* number = cell.find<engine::Label>("level");
    number->setText(row.text("level"));
    number->setTextColor(isLocked ? COLOR_GREY : COLOR_YELLOW);

    Node* frame = cell.find("frame");
    // A cell is filled again after a reply and may have had a halo before. Without this a claimed
    // level would keep it, and a claimable one would get a second.
    frame->removeChild(kHaloTag);
    if (state != State::Claimable) return;
    auto* halo = frame->add(std::make_unique<engine::Skeleton>("res/ui_animation/t_guanghuan.json"), -1, kHaloTag);
    halo->setPosition(frame->size().center());
    halo->setAnimation("jiangli_unlock", true);
}

void Task::setPanelData(const Row& row) {
    const int level = row.integer("level");
    const State state = stateOf(level);
    const std::vector<const Row*> goals = levelGoals(level);
    const auto tasks = tasks_.find(level);
    // Any shown goal that is not met clears this. With no goals it stays true, so the button also
    // asks `stateOf`.
    bool isDone = true;
    for (int index = 0; index < kGoalRows; ++index) {
        Node* line = root_->find(fmt::format("bg{}", index + 1));
        line->setVisible(index < std::ssize(goals));
        if (!line->isVisible()) continue;

        const Row& goal = *goals[index];
        line->find<engine::Label>("lab_txt")->setText(goal.text("describe"));
        // A goal counts in one of two columns, and the progress is read from the same one as the
        // target. A goal with 0 and 5, whose task has 3 in `conditionTwo`, shows 3 and 5.
        const bool countsFirst = goal.integer("conditionOne") != 0;
        const TaskSnap* task = nullptr;
        if (tasks != tasks_.end()) {
            const auto held = tasks->second.find(goal.integer("tempID"));
            if (held != tasks->second.end()) task = &held->second;
        }
        // Without a snapshot of the task, the goal counts as met only if the level's rewards have
        // been claimed.
        const bool isMet = task ? task->finish == 1 : state == State::Claimed;
        isDone &= isMet;
        line->find("stamp")->setVisible(isMet);

        std::string progress, target;
        // These show 0 and 1 even when met; the stamp alone tells the difference. A counted goal
        // that is met but has no snapshot shows no numbers.
        if (goal.text("conditionID") == kUncounted) {
            progress = "0";
            target = "1";
        } else if (task || !isMet) {
            progress = std::to_string(!task ? 0 : countsFirst ? task->conditionOne : task->conditionTwo);
            target = goal.text(countsFirst ? "conditionOne" : "conditionTwo");
        }
        line->find<engine::Label>("lab_1")->setText(progress);
        line->find<engine::Label>("lab_3")->setText(target);
    }

    auto* button = root_->find<ui::Button>("btn_get");
    const bool isClaimable = isDone && state == State::Claimable;
    button->setImage(isClaimable ? "button/rw_btn_lingqu.png" : "button/rw_btn_lingqu_grey.png");
    button->find<engine::Label>("lab_txt")->setText(isDone && state == State::Claimed ? "已领取" : "领取奖励");
    // One button serves all levels, so its tap is bound to the row on show. The row is held by
    // reference and must live as long as the handler.
    button->onTap([this, &row] { net_award_request(row); });
    button->setTouchEnabled(isClaimable);
    createAwardUI(Tool::splitActivityAward(row.text("reward")));
}

void Task::createAwardUI(const std::vector<Award>& rewards) {
    for (int index = 0; index < kRewardCards; ++index) {
        auto* card = root_->find<MiniCard>(fmt::format("reward{}", index + 1));
        // Hidden first, so that nothing stays from the level shown before: after four rewards, a
        // level with two leaves the last two cards hidden. Rewards past the fourth are not shown.
        card->setVisible(false);
        if (index >= std::ssize(rewards)) continue;
        const Award& reward = rewards[index];
        const auto record = CardLookup::recordOf(Constant::TYPETAB::GOODS, reward.id, reward.num, {});
        if (!record) {
            base::log("无此奖品");
            // An unknown reward leaves its place empty; those after it don't move up.
            continue;
        }
        card->setVisible(true);
        card->initDate({.soldierID = reward.id,
                        .name = record->name,
                        .num = std::to_string(reward.num),
                        .img = record->iconName,
                        .starLv = kRewardQuality});
    }
}

void Task::net_award_request(const Row& row) {
    const int level = row.integer("level");
    NetworkManager::sendClaim(this, GetAttainmentRewardRequest{.level = level}, [this, &row, level](const auto& reply) {
        store(reply);
        // `store` has to run first, since `stateOf` reads what it wrote. The awards appear only if
        // the reply marks this level as claimed.
        if (reply.refused || stateOf(level) != State::Claimed) return;
        emplace<AwardShow>(Tool::splitActivityAward(row.text("reward")), "任务奖励");
    });
}

void Task::store(const AttainmentAddReply& reply) {
    // `taskType` is the level here. Levels that the reply leaves out keep their earlier entry.
    for (const AttainmentAddSnap& snap : reply.attainmentAddSnaps) levels_[snap.taskType] = snap.reward == 1;
    // Hidden until the gallery's listener reports a current cell and shows it again.
    root_->find("img_ding")->setVisible(false);
    gallery_->updateModify();
}

std::unique_ptr<Scene> Task1Layer::scene() {
    auto scene = std::make_unique<MainScene>();
    scene->isShowButtom(false);
    scene->hand()->showNewUI(false);
    scene->emplace<Task1Layer>();
    return scene;
}

Task1Layer::Task1Layer() {
    // Added before the `Task`, which belongs in front of it.
    addOlderScenery(*this, "earth", kEarthSpeed);
    emplace<Task>();
}

}  // namespace salient
