/*
 * Shows the task list, sends the player to a task or claims its reward, and serves the tutorial
 * that points at its buttons. Rows pass through getDataByTaskList() before they reach the list
 * view, which builds cells once and has updateData() fill them. A change in the player's record
 * comes back through refresh(), which preserves the marks of new tasks. A claimed task leaves the
 * record first, then the list is shown anew beneath the award popup.
 */
#include "client/Layer/Task/NewTaskLayer.h"

#include <algorithm>

#include "client/Com/EventHelper.h"
#include "client/Com/Routes/Tasks.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/MsgQueue.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Records.h"
#include "client/Global/RedPointSystem/TaskRed.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/TaskManager.h"
#include "client/Widget/Card/AwardShow.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/JumpRouter.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/Popup/ModalLayer.h"
#include "client/Widget/csh.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

using Constant::TYPETAB;
using engine::Label;

constexpr int kCardTag = 100;
constexpr float kSmallCardScale = 0.38f;

// Until the tutorial has pointed at something, its player cannot touch the list.
constexpr int kLastCoveredCounter = 30;
constexpr float kLessonSeconds = 0.9f;
constexpr int kCoverZ = 1100;
constexpr int kCoverTag = 5201;

struct TypeLook {
    TaskType type;
    std::string_view icon;
};
/// In the order in which open tasks are listed.
constexpr std::array<TypeLook, 3> kTypes{
    {{TaskType::Main, "icon/zhu.png"}, {TaskType::Daily, "icon/ren.png"}, {TaskType::Side, "icon/zhi.png"}}};

/// Anything but a unit is drawn as the item of that id.
Award pictureOf(const Award& reward) {
    // A unit keeps its own type, because its id would otherwise be looked up among the goods.
    const bool isUnit =
        reward.type == TYPETAB::SOLDIER || reward.type == TYPETAB::ZHIHUIGUAN || reward.type == TYPETAB::SUIPIAN;
    return {isUnit ? reward.type : TYPETAB::GOODS, reward.id, 1};
}

void buildCell(Cell& cell) {
    cellLayout("res/ncsui/aTaskCell.json")(cell);
    // Both cards carry the same tag under different holders, and updateData() finds them by it.
    cell.find("card")->add(std::make_unique<CardManager>(GOODSCARD_TYPE), 0, kCardTag)->showClickTips();
    cell.find("smallCard")->add(std::make_unique<CardManager>(GOODSCARD_TYPE), 0, kCardTag)->setScale(kSmallCardScale);
}

void dropClaimedTask(int tempID) {
    // The record has to lose the task before the event goes out, so that whoever answers it no
    // longer finds the task there.
    PlayerInfo::dropTask(tempID);
    MsgQueue::removeMsg(tempID);
    EventHelper::sendEvent(Constant::Event::NET_NEWTASK_MAINLAYER_UPDATE);
    TaskRed::updateTask();
}

}  // namespace

NewTaskLayer::NewTaskLayer(const std::optional<std::vector<TaskSnap>>& taskSnaps)
    : root_(add(csh::createNormal("res/ncsui/newTaskLayer.json"))) {
    setSize(root_->size());
    root_->find<ui::Button>("closeBtn")->onTap([this] {
        PlayerInfo::forgetNewTasks();
        lesson_.end();
        CoverLayerManager::close(this);
    });
    taskView_ = root_->find("bg")->emplace<ListView1<TaskRow>>(
        ListOptions{.size = {540, 324}, .pos = {10, 10}, .spacing = 108});
    taskView_->setAdapter(
        {.build = buildCell, .fill = [this](Cell& cell, const TaskRow& task) { updateData(cell, task); }});

    // The rows come first: only the list that is being replaced knows which tasks are new.
    show(taskSnaps ? taskRowsOf(*taskSnaps) : currentTaskRows());
    if (taskSnaps) PlayerInfo::replaceTasks(*taskSnaps);
    PlayerInfo::keepShown(this, [this] { refresh(); });

    keepLessonTrue(this);
    // The cover is added to the parent, which this layer does not have yet while it is being
    // constructed.
    delay(0, [this] { addHelpCoverLayer(); });
    delay(kLessonSeconds, [this] {
        // The cover goes just before the lesson points at its button, which the player must be
        // able to tap.
        parent()->removeChild(kCoverTag);
        showHelpLayer();
    });
}

std::vector<TaskRow> NewTaskLayer::getDataByTaskList(std::vector<TaskRow> rows) {
    const auto placeOfType = [](const TaskRow& row) {
        return std::ranges::find(kTypes, row.taskType, &TypeLook::type) - kTypes.begin();
    };
    // A type missing from kTypes gets the place past the end, 3, and its row is removed, finished
    // or not.
    std::erase_if(rows, [&](const TaskRow& row) { return placeOfType(row) == std::ssize(kTypes); });
    // Finished tasks get -1 and come first. An open side task (2), a finished daily one (-1) and
    // an open main one (0) end up as daily, main, side. The sort is stable, so rows of equal place
    // keep their order.
    std::ranges::stable_sort(rows, {}, [&](const TaskRow& row) { return row.isFinish ? -1 : placeOfType(row); });
    return rows;
}

void NewTaskLayer::clickCloseBtn(Node& shrinking) {
    constexpr float kShrinkSeconds = 0.2f;
    // onClose_ is called only after the shrinking has ended.
    shrinking.run(act::sequence({act::scaleTo(kShrinkSeconds, 0), act::call([this] { onClose_(); })}));
}

void NewTaskLayer::showHelpLayer(Node*, Node* target) {
    lesson_.advance(target);
}

Node* NewTaskLayer::getHelpLayerButton(int number) {
    if (number == TaskLesson::kCloseButton) return root_->find("closeBtn");
    // An empty list has no first cell, and any other number has no button; both give null.
    const Cell* first = number == TaskLesson::kFirstButton ? taskView_->tableView()->cellAt(0) : nullptr;
    return first ? first->find("goOrGetAwardBtn") : nullptr;
}

void NewTaskLayer::onEnter() {
    IS_IN_TASKLAYER = true;
}

void NewTaskLayer::onExit() {
    IS_IN_TASKLAYER = false;
}

void NewTaskLayer::show(std::vector<TaskRow> rows) {
    // The count is read below from the filtered list, so the label for an empty list also appears
    // if every row was of an unlisted type.
    taskView_->setArray(getDataByTaskList(std::move(rows)));
    root_->find("lab_empty")->setVisible(taskView_->getCount() == 0);
}

void NewTaskLayer::refresh() {
    // The player's record has forgotten by now which tasks are new.
    std::vector<TaskRow> rows = getDataByTaskList(currentTaskRows());
    for (TaskRow& row : rows) {
        // The rows on display still know which tasks are new, so the mark is copied from them. The
        // search gives null for a task that was not listed before.
        const TaskRow* shown = findRecord(taskView_->array(), &TaskRow::tempID, row.tempID);
        if (shown && shown->isNew) row.isNew = true;
    }
    // Replaced only after the loop, which reads the old rows.
    taskView_->array() = std::move(rows);
    taskView_->updateModify();
    root_->find("lab_empty")->setVisible(taskView_->getCount() == 0);
}

// A cell may have shown another task before, so everything that depends on the task is set in both
// directions, such as the two marks and the button's image.
void NewTaskLayer::updateData(Cell& cell, const TaskRow& task) {
    cell.setName(fmt::format("task{}", task.tempID));
    auto* bg = cell.find<ui::Image>("bg");
    bg->setImage(task.isFinish ? "frame/tiao02.png" : "frame/tiao.png");
    // The rows have been filtered by the same table, so a look is found for each of them.
    if (const TypeLook* look = findRecord(kTypes, &TypeLook::type, task.taskType)) {
        bg->find<ui::Image>("Image_10")->setImage(look->icon);
    }
    bg->find("markNew")->setVisible(task.isNew);
    bg->find("markFinish")->setVisible(task.isFinish);
    bg->find<Label>("taskName")->setText(task.title);
    bg->find<Label>("taskTips")->setText(task.describe);
    bg->find<Label>("taskTime")->setText(fmt::format("{}/{}", task.progress, task.target));
    bg->find("taskTime")->setVisible(!task.isFinish);
    for (const char* holder : {"card", "smallCard"}) {
        auto* card = bg->find(holder)->child<CardManager>(kCardTag);
        card->resetData(pictureOf(task.reward));
        card->hideNum();
        card->setLocalNode(taskView_->tableView());
    }
    bg->find<Label>("rewardCount")->setText(fmt::format("x{}", task.reward.num));
    bg->find<Label>("rewardExp")->setText(fmt::format("x{}", task.getExp));

    auto* button = bg->find<ui::Button>("goOrGetAwardBtn");
    button->setImage(task.isFinish ? "button/btn_03_normal.png" : "button/btn_lvse.png");
    button->find<Label>("btnLabel")->setText(task.isFinish ? "领取奖励" : "前往");
    // The task is captured by value, since the list's array is replaced on every refresh.
    button->onTap([this, task] { task.isFinish ? claim(task) : go(task); });
}

void NewTaskLayer::go(const TaskRow& task) {
    // Following a task counts as having seen the list, just like the close button.
    PlayerInfo::forgetNewTasks();
    CoverLayerManager::close(this);
    JumpRouter::follow(task, JumpCaller::TaskList);
}

void NewTaskLayer::claim(const TaskRow& task) {
    NetworkManager::sendClaim(Owner::none(), GetTaskRewardRequest{.tempID = task.tempID},
                              [self = Ref(this), task](const GetTaskRewardRequest::Reply& reply) {
                                  // Any result but 1 leaves the task in the list, where it can be
                                  // claimed again.
                                  if (reply.result != 1) return;
                                  dropClaimedTask(task.tempID);
                                  if (self) self->showReward(task);
                              });
}

void NewTaskLayer::showReward(const TaskRow& task) {
    // The claimed task has left the record by now, so building the rows again removes it from the
    // list.
    show(currentTaskRows());
    auto* popup = parent()->emplace<AwardShow>(std::vector{task.reward}, "任务奖励", task.tempID);
    popup->setHelpTap(this, [this] { showHelpLayer(); });
    // The lesson moves on to the popup's button, and a tap there advances it once more without a
    // target.
    showHelpLayer(nullptr, popup->find(/*given*/ "btn_ok"));
}

void NewTaskLayer::addHelpCoverLayer() {
    // A counter of 30 still gets the cover, 31 does not.
    if (guideState.HELP_INDEXT <= kLastCoveredCounter)
        parent()->add(std::make_unique<ModalLayer>(), kCoverZ, kCoverTag);
}

void Routes::openTaskList(const std::optional<std::vector<TaskSnap>>& taskSnaps, Node* parent) {
    // The tutorial's list covers the bars, too, which would lead the player away from his lesson.
    const bool isBelowBars = parent && HelpLogic::isBeyond(Lesson::Last);
    // Without a parent the list opens on the running scene, and then always at popup height.
    auto* host = CoverLayerManager::create(parent ? *parent : runningScene(), isBelowBars ? 0 : OverlayZ::kPopup);
    host->setOutTouchEnabled(false);
    host->setCurrentBg(std::make_unique<NewTaskLayer>(taskSnaps));
}

}  // namespace salient
