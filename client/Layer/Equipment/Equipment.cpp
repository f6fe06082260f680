/*
 * Keeps one piece current for a popup that shows its details beside either the level-up or the
 * advance panel. The popup is built through callbacks: fillInfo() makes the details and wires the
 * tabs, fillFunction() makes the panel of the open tab, and choose() asks for the other one.
 * Changes in the player's data lead to refresh(), which reads the piece again from the place where
 * it lies and hands it to the panels. Of levelUp_ and upgrade_ at most one is set, and a null one
 * means that its tab is not open.
 */
#include "client/Layer/Equipment/Equipment.h"

#include "client/Com/EventHelper.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Global/Tutorial.h"
#include "client/Layer/Equipment/Piece.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Guide/GuideHost.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Goods.h"

namespace salient {
namespace {

/// From this step on, the main tutorial has nothing to show here.
constexpr int kBeyondTutorial = 20;
constexpr Vec2 kTabRedPoint{118, 40};

}  // namespace

Equipment::Equipment(const GoodsSnap& piece, Options options) : snap_(piece), options_(options) {
    setTag(kTag);
    popup_ = runningScene().emplace<CoomonInfo>();
    // The popup is a child of the scene, not of this layer, so its closing has to take this layer
    // along.
    popup_->closeCallBack(this, [this] { removeFromParent(); });
    popup_->setInfoUI([this](Node& area, engine::Label& title) {
        title.setText("装备");
        return fillInfo(area);
    });
    popup_->setFunctionUI([this](Node& area, int) { return fillFunction(area); });
    // The details come first: fillFunction() calls refresh(), which needs info_.
    popup_->infoShow();
    popup_->funcitonShow(static_cast<int>(tab_));
}

void Equipment::onEnter() {
    using namespace Constant::Event;
    listeners_.add(PlayerInfo::keepShown(this, [this] {
        refresh();
        showRedPoints();
    }));
    // What a one-key run waits for may have been lost.
    const auto startAfresh = [this] {
        // A run left unfinished would keep refresh() from updating the panels.
        if (levelUp_) levelUp_->endOneKey();
    };
    listeners_.onAny(this, startAfresh, NET_RESYNCED);
}

CoomonInfo::WhenOpen Equipment::fillInfo(Node& area) {
    info_ = area.emplace<EquipmentInfo>(snap_);
    info_->setPosition(area.size().center());
    levelTab()->onTap([this] { choose(Tab::LevelUp); });
    advanceTab()->onTap([this] { choose(Tab::Advance); });

    const auto offer = [this](const char* name, bool isOffered, void (Equipment::*action)()) {
        auto* button = info_->find<ui::Button>(name);
        button->setVisible(isOffered);
        button->onTap([this, action] { (this->*action)(); });
    };
    offer("btn_change", options_.canChange, &Equipment::change);
    offer("takeOffBtn", options_.canTakeOff, &Equipment::takeOff);
    return nullptr;
}

CoomonInfo::WhenOpen Equipment::fillFunction(Node& area) {
    // Both are cleared before refresh(), which would otherwise update a panel that is being
    // replaced, or turn back at a one-key run of the old one.
    levelUp_ = nullptr;
    upgrade_ = nullptr;
    refresh();
    info_->find("selectBack_1")->setVisible(tab_ == Tab::Advance);
    info_->find("selectBack_2")->setVisible(tab_ == Tab::LevelUp);
    if (tab_ == Tab::Advance) {
        upgrade_ = area.emplace<EquipUpgrade>(snap_);
        upgrade_->setPosition(area.size().center());
    } else {
        // The first callback shows a step in the details without touching snap_; the second reads
        // the piece from the player's data again.
        levelUp_ = area.emplace<EquipUpLv>(
            snap_, [this](const GoodsSnap& step) { info_->update(step); }, [this] { refresh(); });
        levelUp_->setPosition(area.size().center());
    }
    showRedPoints();
    return [this] {
        if (tab_ == Tab::LevelUp && guideState.HELP_INDEXT < kBeyondTutorial) {
            GuideHost::layer().showHelpLayer(nullptr, levelUpButton());
        }
        if (tab_ == Tab::Advance && guideState.HELP_TROOP_BTNINDEXT == WeakGuide::EquipAdvance) {
            GuideHost::layer().showLocalHelpLayer(Cue::EquipAdvanceConfirm, advanceButton());
        }
    };
}

void Equipment::choose(Tab tab) {
    // tab_ is set before the popup is called, because fillFunction() reads it to decide what to
    // build. A tap on the open tab does nothing.
    if (std::exchange(tab_, tab) != tab) popup_->funcitonShow(static_cast<int>(tab));
}

void Equipment::refresh() {
    // Until a one-key run has been played, the panels show its steps.
    if (levelUp_ && levelUp_->isOneKey()) return;
    // The place identifies the piece, since an advance changes its template. If the place is empty
    // or holds another type of goods, the last known piece stays.
    if (const auto now = itemAt(whereaboutsOf(snap_)); now && now->goodsType == snap_.goodsType) snap_ = *now;
    info_->update(snap_);
    if (levelUp_) levelUp_->update(snap_);
    if (upgrade_) upgrade_->update(snap_);
}

void Equipment::showRedPoints() {
    const auto [soldierID, bodyPart] = std::pair(snap_.soldierID, snap_.slotNum);
    ShowRedPoint::LogicRed(advanceTab(), TroopRead::checkEquipJinjie(soldierID, bodyPart), kTabRedPoint);
    if (levelUp_) ShowRedPoint::LogicRed(levelUpButton(), TroopRead::checkEquipLv(soldierID, bodyPart), kTabRedPoint);
}

void Equipment::change() {
    // The place is copied into the callback, which then needs nothing of this layer when it runs.
    popup_->leave([place = whereaboutsOf(snap_)] {
        Routes::openTakeOnEquipment({.soldierID = place.soldierID, .bodyPart = place.slot});
    });
}

void Equipment::takeOff() {
    NetworkManager::sendPack(
        TakeOffEquipRequest{.slotNum = DataManager::getEquipByTemp(snap_.goodsTempID)->integer("bodypart"),
                            .equipTempID = snap_.goodsTempID,
                            .soldierID = snap_.soldierID,
                            .leaderID = Id{},
                            .locationType = Location::Soldier},
        Wait::AtOnce);
    // The popup goes without waiting to hear whether the piece came off.
    popup_->dismiss();
}

ui::Button* Equipment::closeButton() const {
    return popup_->btn_close();
}

ui::Button* Equipment::levelTab() const {
    return info_->find<ui::Button>("btn_uplv");
}

ui::Button* Equipment::levelUpButton() const {
    return levelUp_ ? levelUp_->helpBtn1() : nullptr;
}

ui::Button* Equipment::advanceTab() const {
    return info_->find<ui::Button>("btn_upgrade");
}

ui::Button* Equipment::advanceButton() const {
    return upgrade_ ? upgrade_->helpBtn1() : nullptr;
}

EquipmentPopup* Routes::openEquipment(const GoodsSnap& piece, EquipmentPopup::Options options) {
    return runningScene().emplace<Equipment>(piece, options);
}

}  // namespace salient
