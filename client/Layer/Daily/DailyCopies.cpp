/*
 * Fills three panels on a board it is given, fills a window of three entries, and sends the
 * request that leads into a battle. The pages share the same panels, so showPanels first resets
 * what another page may have left and the page then adds its own texts and taps. The window
 * belongs to the advance page and reads the group chosen last from group_. Attempts come in
 * separately through setAttempts, and a change of the player redraws only what is on display.
 */
#include "client/Layer/Daily/DailyCopies.h"

#include "client/Com/Constant.h"
#include "client/Com/Routes/Battle.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Troops.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Taps.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Scene/Transitions.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr int kWindowZ = 200;
constexpr Color kLockedTint{28, 28, 28};
constexpr float kIntoBattleSeconds = 0.5f;
constexpr int kUnknownAttempts = 100;

constexpr const char* kPanels[] = {"Image_6", "Image_6_0", "Image_6_1"};
constexpr const char* kEntries[] = {"Image_4", "Image_4_0", "Image_4_1"};

constexpr int kExperienceKind = 4;
// One copy for each panel, matched by index with kPanels and with the days below: the second panel
// enters copy 111 and shows the second text.
constexpr int kExperienceCopies[] = {110, 111, 112};
constexpr const char* kExperienceDays[] = {"每周 二 四 六 开启", "每周 三 五 日 开启", "每周 一 三 五 开启"};

/// One branch of the army: its copies by rising difficulty, and the kind whose attempts they share.
struct Group {
    int copies[3];
    int kind;
};
// The index is the panel's, and also picks the window's picture. The kinds do not follow it: the
// second panel opens copies 107 to 109, whose attempts are counted under kind 3.
constexpr Group kGroups[] = {{{104, 105, 106}, 2}, {{107, 108, 109}, 3}, {{101, 102, 103}, 1}};

const Row& copyRow(int copyID) {
    return DataManager::requireItem("dailyFuben", "fuBenID", copyID);
}

void showLimit(engine::Label* limit, Node* picture, int copyID) {
    const int openLevel = copyRow(copyID).integer("openLevel");
    // The level itself is still closed, as the text says "after": with an openLevel of 20, a
    // player of level 20 sees the lock and one of level 21 does not.
    const bool isClosed = openLevel >= PlayerInfo::state.player.level;
    limit->setText(fmt::format("{}级后开启", openLevel));
    limit->setVisible(isClosed);
    picture->setColor(isClosed ? kLockedTint : Color::White);
}

}  // namespace

DailyCopies::DailyCopies(Node& board)
    : board_(board), window_(add(csh::createWidget("res/ccsui/DailyCopy_window.json"), kWindowZ)) {
    window_->setVisible(false);
    UIScale::place(window_);
    setTap(window_->find<ui::Button>("Button_3"), [this] { window_->setVisible(false); });
    for (std::size_t i = 0; i < std::size(kEntries); ++i) {
        // The handler looks up group_ when tapped, not when it is set, so this one wiring serves
        // whichever group the window shows.
        setTap(window_->find(kEntries[i])->find<ui::Button>("Button_7"),
               [this, i] { enterCopy(kGroups[group_].copies[i]); });
    }
    // The locks depend on the player's level, so both views that show them are drawn again. The
    // advance panels have no lock and are left alone.
    PlayerInfo::keepShown(this, [this] {
        if (showsExperience_) showExperience();
        if (window_->isVisible()) refreshWindow();
    });
}

void DailyCopies::setAttempts(std::vector<DailyCopySnap> snaps) {
    // Redraws the window only. The count on the experience page changes when the hub calls
    // updateAll right after this.
    dailyCopySnaps_ = std::move(snaps);
    if (window_->isVisible()) refreshWindow();
}

int DailyCopies::attemptsOf(int kind) const {
    for (const DailyCopySnap& snap : dailyCopySnaps_) {
        if (snap.type == kind) return snap.left;
    }
    return kUnknownAttempts;
}

void DailyCopies::hide() {
    // Without this, the next change of the player would bring the experience panels back over the
    // page that replaced them.
    showsExperience_ = false;
    for (const char* panel : kPanels) board_.find(panel)->setVisible(false);
    window_->setVisible(false);
}

// Needs a name for each of the three panels, since `names` is indexed without a check. The limit
// label and the tint are reset because the experience page may have left a panel locked.
void DailyCopies::showPanels(const std::vector<std::string>& names) {
    showsExperience_ = false;
    for (std::size_t i = 0; i < std::size(kPanels); ++i) {
        Node* panel = board_.find(kPanels[i]);
        panel->setVisible(true);
        panel->find<engine::Label>(/*given*/ "Label_9")->setText(names[i]);
        panel->find(/*given*/ "Label_42")->setVisible(false);
        panel->find(/*given*/ "Image_9")->setColor(Color::White);
    }
}

void DailyCopies::showDifficulties() {
    showPanels({"普通", "困难", "噩梦"});
}

void DailyCopies::showExperience() {
    std::vector<std::string> names;
    for (int copyID : kExperienceCopies) names.push_back(copyRow(copyID).text("fuBenName"));
    showPanels(names);
    // Has to follow showPanels, which clears the flag.
    showsExperience_ = true;
    for (std::size_t i = 0; i < std::size(kPanels); ++i) {
        Node* panel = board_.find(kPanels[i]);
        const int copyID = kExperienceCopies[i];
        showLimit(panel->find<engine::Label>(/*given*/ "Label_42"), panel->find(/*given*/ "Image_9"), copyID);
        panel->find<engine::Label>(/*given*/ "Label_34")->setText(kExperienceDays[i]);
        setTap(panel->find<ui::Button>(/*given*/ "tiaozhanbtn"), [this, copyID] { enterCopy(copyID); });
    }
    auto* attempts = board_.find<engine::Label>(/*given*/ "Label_31");
    attempts->setText(fmt::format("次数({}/ 1)", attemptsOf(kExperienceKind)));
    attempts->setVisible(true);
}

void DailyCopies::showAdvance() {
    std::vector<std::string> names;
    for (const Group& group : kGroups) names.push_back(copyRow(group.copies[0]).text("fuBenName"));
    showPanels(names);
    for (std::size_t i = 0; i < std::size(kPanels); ++i) {
        Node* panel = board_.find(kPanels[i]);
        panel->find<engine::Label>(/*given*/ "Label_34")->setText("每周 一 开启");
        setTap(panel->find<ui::Button>(/*given*/ "tiaozhanbtn"), [this, i] { openWindow(i); });
    }
    board_.find(/*given*/ "Label_31")->setVisible(false);
}

void DailyCopies::openWindow(std::size_t group) {
    // Set before the refresh, which reads the copies, the kind and the picture from it.
    group_ = group;
    window_->setVisible(true);
    refreshWindow();
}

void DailyCopies::refreshWindow() {
    const Group& group = kGroups[group_];
    window_->find<engine::Label>("Label_29")->setText(fmt::format("次数({}/ 20)", attemptsOf(group.kind)));
    for (std::size_t i = 0; i < std::size(kEntries); ++i) {
        Node* entry = window_->find(kEntries[i]);
        entry->find<engine::Label>("name")->setText(copyRow(group.copies[i]).text("fuBenName"));
        auto* picture = entry->find<ui::Image>("Image_5");
        picture->setImage(fmt::format("richanghuodong/copy_{}.png", group_ + 1));
        showLimit(entry->find<engine::Label>("Label_10"), picture, group.copies[i]);
    }
}

void DailyCopies::enterCopy(int copyID) {
    // The exchange returns the old value, so a second tap is dropped while the first request is
    // under way. Both the reply and the failure handler release the lock.
    if (std::exchange(isEntering_, true)) return;
    const auto unlock = [this] { isEntering_ = false; };
    const auto onReply = [copyID, unlock](const EnterCopyRequest::Reply& reply) {
        // Released before the result is checked, so that a copy the server turns down can be tried
        // again.
        unlock();
        if (reply.result != Constant::Network::CODE_SUCCESS) return;
        auto battle = Routes::battleScene(
            {.bossID = copyRow(copyID).integer("boss"), .copyID = copyID, .playCard = Tool::createPlayerCard()});
        Director::get().pushScene(std::move(battle), transition::fadeUp(kIntoBattleSeconds));
    };
    NetworkManager::sendPack(this, EnterCopyRequest{.copyID = copyID}, Wait::None, onReply, unlock);
}

}  // namespace salient
