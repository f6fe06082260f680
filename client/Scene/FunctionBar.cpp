/*
 * Builds the drop-down menu of features and leads from a tapped row to its feature. The
 * constructor turns the static table, minus the names in disbtn, into list rows; toggle() then
 * slides the list down or up over a dimming cover. Taps count only while state_ is at rest, and it
 * is Moving from the start of a slide until its last step. A chosen row starts closing the list
 * and goes through its Entrance, except for the tasks and the town, which the bar opens itself.
 * The guide host hears of the list opening, and of its closing unless a change of scene follows.
 */
#include "client/Scene/FunctionBar.h"

#include <algorithm>
#include <cmath>

#include "client/Com/Constant.h"
#include "client/Com/Routes/Commander.h"
#include "client/Com/Routes/Equipment.h"
#include "client/Com/Routes/Tasks.h"
#include "client/Com/Routes/Town.h"
#include "client/Com/Routes/Troop.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/CommanderRed.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Global/RedPointSystem/TaskRed.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/Entrance.h"
#include "client/Scene/TaskManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/csh.h"
#include "common/Protocol/Task.h"
#include "engine/Text/Label.h"

namespace salient {

// The name is both the label and the key: disbtn filters by it, and choose() compares it with
// kTasks and kHome.
struct FunctionBar::Entry {
    std::string_view icon;
    std::string_view name;
    Entrance entrance;
};

namespace {

constexpr std::string_view kTasks = "任务";
constexpr std::string_view kHome = Constant::MenuButtonID::MainPage;

/// The bar opens the tasks and the town itself.
const FunctionBar::Entry FunctionBarEntryTable[] = {
    {"icon/budui.png",
     "部队",
     {OpenControl::func::troop, toScene([] { return Routes::troopScene(); }, 0), TroopRead::isHasRed}},
    {"icon/cangku.png", "仓库", {.open = toScene(Routes::warehouseScene, 0)}},
    {"icon/zhihuiguan.png", "指挥官", {.open = toScene(Routes::commanderScene, 0), .isMarked = CommanderRed::isHasRed}},
    {"icon/renwu.png", kTasks, {.isMarked = TaskRed::isHasRed}},
    {"icon/icon_tujian.png", "图鉴", {.open = toScene([] { return Routes::atlasScene(); }, 0)}},
    {"icon/zhuye.png", kHome, {}},
};

constexpr Vec2 kPlace{950, 530};
constexpr int kDimTag = 10;

constexpr int kFullEntries = 5;
constexpr Size kListSize{90, 460};
constexpr Vec2 kListPlace{0, 5};
constexpr float kEntryHeight = 90;
constexpr float kSpacing = 85;
constexpr float kDownY = 20;
constexpr float kUpY = 550;
constexpr float kSlideSeconds = 0.5f;
constexpr float kTapSlop = 5;

constexpr Vec2 kButtonRedPoint{85, 60};
constexpr Vec2 kCellRedPoint{75, 75};

/// A screen's own guide follows the list only below this step.
constexpr int kScreenGuidesEnd = 20;

}  // namespace

std::unique_ptr<Node> Routes::functionBar(const FunctionBarOptions& options) {
    return std::make_unique<FunctionBar>(options);
}

FunctionBar::FunctionBar(const FunctionBarOptions& options) {
    Node* layout = add(csh::createNormal("res/ncsui/FunctionBar.json"), 1, 1);
    UIScale::place(layout, kPlace);
    btn_function_ = layout->find<ui::Button>("btn_function");
    btn_function_->onTap([this] { toggle(); });
    list_bg_ = layout->find("bg/bg/bg");

    // Pointers into the static table, so the cells' handlers may keep them for as long as they
    // live.
    std::vector<const Entry*> entries;
    for (const Entry& entry : FunctionBarEntryTable) {
        if (std::ranges::count(options.disbtn, entry.name) == 0) entries.push_back(&entry);
    }
    buildList(std::move(entries));
}

void FunctionBar::buildList(std::vector<const Entry*> entries) {
    // Three entries leave out two rows of 90, so distance_ is 180: the list is 280 high instead of
    // 460 and stops at y 200 instead of 20. Six entries would give a negative number, which the
    // clamp turns into 0, and the list scrolls instead.
    distance_ = kEntryHeight * static_cast<float>(std::max(kFullEntries - static_cast<int>(entries.size()), 0));
    list_bg_->setSize({list_bg_->width(), list_bg_->height() - distance_});
    listView_ =
        list_bg_->emplace<ListView1<const Entry*>>(ListOptions{.size = {kListSize.width, kListSize.height - distance_},
                                                               .pos = kListPlace,
                                                               .spacing = kSpacing,
                                                               .closeDrawRunner = true});

    const auto fill = [this](Cell& cell, const Entry* entry) {
        auto* face = cell.find<ui::Widget>("bg");
        face->find<ui::Image>("Image_3")->setImage(entry->icon);
        face->find<engine::Label>("Label_5")->setText(std::string(entry->name));
        ShowRedPoint::LogicRed(face, entry->entrance.hasRedPoint(), kCellRedPoint);
        face->onTouch([this, entry](ui::TouchPhase phase, const Touch& touch) {
            // A finger that moved more than 5 up or down was scrolling the list, not choosing a
            // row.
            if (phase == ui::TouchPhase::Ended && std::abs(touch.travel().y) <= kTapSlop) choose(*entry);
        });
    };
    listView_->setAdapter(
        {.array = std::move(entries), .build = cellLayout("res/ncsui/FunctionBarItem.json"), .fill = fill});
}

Node* FunctionBar::helpListItem(int place) const {
    // Places count from 1, cells from 0.
    return state_ == State::Open ? listView_->tableView()->cellAt(place - 1) : nullptr;
}

void FunctionBar::onEnter() {
    // onExit() clears the listeners, so each enter registers anew.
    listeners_.add(PlayerInfo::keepShown(this, [this] { updateRead(); }));
}

void FunctionBar::updateRead() {
    const bool isMarked =
        std::ranges::any_of(FunctionBarEntryTable, [](const Entry& entry) { return entry.entrance.hasRedPoint(); });
    ShowRedPoint::LogicRed(btn_function_.get(), isMarked, kButtonRedPoint);
    listView_->updateModify();
}

// While the list slides neither branch applies, so a second tap on the button or the cover is
// ignored.
void FunctionBar::toggle() {
    if (state_ == State::Closed) {
        // Z order 0 puts the cover below the menu layout at 1, so rows and button stay within
        // reach and a tap elsewhere closes the list.
        add(std::make_unique<CoverLayer>(), 0, kDimTag)->setTap([this](Vec2) { toggle(); });
        createListAction();
    } else if (state_ == State::Open) {
        removeListAction();
        GuideHost::of(parent()).menuClosed();
    }
}

void FunctionBar::createListAction() {
    btn_function_->child<ui::Image>("Image_6")->setImage("frame/sanjiao.png");
    list_bg_->setVisible(true);
    // A guide points at the upper entries.
    listView_->tableView()->scrollToPercent(0);
    slideList(kDownY + distance_, Ease::BackOut, [this] {
        // Comes before the guides, since helpListItem() gives null unless the state is Open.
        state_ = State::Open;
        advanceGuides();
    });
}

// Without a callback the cover goes at once; with one it stays until the slide ends, just before
// closed() runs.
void FunctionBar::removeListAction(std::function<void()> closed) {
    // Nothing is to be tapped before what the entry opens is there.
    if (!closed) removeChild(kDimTag);
    btn_function_->child<ui::Image>("Image_6")->setImage("frame/sanjiao2.png");
    slideList(kUpY, Ease::BackIn, [this, closed = std::move(closed)] {
        state_ = State::Closed;
        list_bg_->setVisible(false);
        removeChild(kDimTag);
        if (closed) closed();
    });
}

// Leaves the state at Moving, in which taps do nothing, so each done must set the next state.
void FunctionBar::slideList(float y, Ease ease, std::function<void()> done) {
    state_ = State::Moving;
    list_bg_->run(act::sequence({act::moveTo(kSlideSeconds, {0, y}).eased(ease), act::call(std::move(done))}));
}

void FunctionBar::advanceGuides() {
    GuideHost::of(parent()).showHelpLayer();
    if (guideState.HELP_INDEXT < kScreenGuidesEnd) GuideHost::layer().showHelpLayer();
}

void FunctionBar::choose(const Entry& entry) {
    if (state_ != State::Open) return;
    if (entry.name == kTasks) {
        removeListAction([this] { openTasks(); });
    } else {
        removeListAction();
        if (entry.name == kHome) return goHome();
        if (entry.entrance.enter()) return;
    }
    // Reached for the tasks and for a locked entry; a change of scene has returned before.
    GuideHost::of(parent()).menuClosed();
}

void FunctionBar::goHome() {
    // Run when the town is made, so the guide moves on then and not at the tap.
    const auto town = [host = Ref(parent())] {
        GuideHost::of(host.get()).showHelpLayer();
        return Routes::townScene();
    };
    Loading::goTo(town, 0);
}

void FunctionBar::openTasks() {
    if (IS_IN_TASKLAYER) return;
    NetworkManager::sendPack(this, GetAllTaskRequest{}, Wait::AtOnce, [](const GetAllTaskRequest::Reply& reply) {
        // Checked again, because the task list may have been opened while the request was under
        // way.
        if (!reply.refused && !IS_IN_TASKLAYER) Routes::openTaskList(reply.taskSnaps);
    });
}

}  // namespace salient
