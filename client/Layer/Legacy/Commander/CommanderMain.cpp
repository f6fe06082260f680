/*
 * Joins the pages of cards to the panel of details and sends the player's requests to the server.
 * The pages own the selection, and showSelected refills the panel from it after a change.
 * Unlocking and advancing share one flag from the tap to the answer. On success the local fragment
 * count is lowered first and the panel refilled afterwards, because the panel reads that count.
 */
#include "client/Layer/Legacy/Commander/CommanderMain.h"

#include "client/Com/Routes/Legacy.h"
#include "client/Com/Routes/MessageBox.h"
#include "client/Layer/Legacy/Commander/UnlockCommanderSuccess.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Popup/ShowText.h"

namespace salient {
namespace {

constexpr float kWelcomeDelay = 0.5f;
constexpr float kLimitDelay = 1.7f;

}  // namespace

std::unique_ptr<Scene> Routes::olderCommanderScene(const std::vector<SplitSnap>& fragments) {
    auto scene = std::make_unique<NewMainScene>();
    scene->backToTown();
    scene->emplace<CommanderMain>(fragments);
    return scene;
}

CommanderMain::CommanderMain(std::vector<SplitSnap> fragments) : fragments_(std::move(fragments)) {
    // Drawn at -1, beneath the panel that is added after it.
    auto* ground =
        add(Sprite::create({.img = "res/not_package/zhihuiguanzhuye/bg.png", .pos = VisibleRect::center()}), -1);
    UIScale::setBmgScaleFill(ground);
    panel_ = emplace<OfficerPanel>();
    panel_->actionButton()->onTap([this] { onUnlockOrAdvanceBtnClicked(); });
    panel_->fightButton()->onTap([this] { setSelectedCardFight(); });
    // Building the pages does not run this callback, only a tap on another card does. The first
    // filling therefore needs its own call below.
    pages_ = panel_->pagesPlace()->emplace<CommanderPages>([this] { showSelected(); });
    showSelected();
}

void CommanderMain::onEnter() {
    using namespace Constant::Event;
    // Without a record the event only tells who is in use.
    listeners_.add(EventHelper::addListener(this, NET_COMMANDER_UPDATE, [this](const auto& change) {
        if (change) showSelected();
    }));
    // Levels take part in the order of the cards, so the pages are rebuilt here and not just
    // redrawn. That also returns the selection to the commander in use.
    listeners_.onAny(
        this,
        [this] {
            pages_->initCommanderList();
            showSelected();
        },
        NET_COMMANDER_EXPORLV_UPDATE);
    // An equipment event runs this listener and the next one: the first redraws the card, the
    // second refills the panel.
    listeners_.onAny(
        this, [this] { pages_->redrawSelected(); }, NET_COMMANDER_UPGRADE_RED_UPDATE, NET_COMMANDER_EQUIP_RED_UPDATE);
    listeners_.onAny(
        this, [this] { showSelected(); }, NET_COMMANDER_EQUIP_RED_UPDATE, NET_COMMANDER_EQUIPMAKE_RED_UPDATE);
}

const CommanderEntry& CommanderMain::selected() const {
    return *PlayerInfo::getCommanderByID(pages_->selected());
}

void CommanderMain::showSelected() {
    panel_->initDetailData(selected(), fragments_);
}

void CommanderMain::onUnlockOrAdvanceBtnClicked() {
    // The exchange sets the flag and gives its old value, so a second tap before the answer does
    // nothing. Both callbacks of each request clear it again, otherwise the button would stay
    // dead.
    if (std::exchange(isAsking_, true)) return;
    selected().isUnLock ? advance(selected()) : unlock(selected().leaderTempID);
}

void CommanderMain::unlock(int leaderTempID) {
    const auto answered = [this, leaderTempID](const DuiHuanLeaderRequest::Reply& reply) {
        isAsking_ = false;
        if (reply.isSuccess == 1) unlocked(leaderTempID);
    };
    NetworkManager::sendPack(this, DuiHuanLeaderRequest{.tempID = leaderTempID}, answered,
                             [this] { isAsking_ = false; });
}

void CommanderMain::unlocked(int leaderTempID) {
    // Reads medal directly, because priceOf turns to needCount as soon as the record says that he
    // is unlocked.
    fragments_.spend(leaderTempID, PlayerInfo::getCommanderByID(leaderTempID)->row.integer("medal"));
    // Comes before showSelected, as the panel compares this id when it writes the experience.
    panel_->setNewcomer(leaderTempID);
    // Unlocking moves him up in the order, so the pages are rebuilt, with him selected instead of
    // the one in use.
    pages_->initCommanderList(leaderTempID);
    showSelected();
    delay(kWelcomeDelay, [this, leaderTempID] { emplace<UnlockCommanderSuccess>(leaderTempID); });
}

void CommanderMain::advance(const CommanderEntry& commander) {
    // Held by reference, so that advanced sees the rank as it stands when the answer arrives. The
    // entry must stay in its place until then.
    const auto answered = [this, &commander](const PingZhiUpLeaderRequest::Reply& reply) {
        isAsking_ = false;
        if (reply.isSuccess == 1) advanced(commander);
    };
    NetworkManager::sendPack(this, PingZhiUpLeaderRequest{.leaderID = commander.leaderID}, answered,
                             [this] { isAsking_ = false; });
}

/// The push that raises his rank has come before.
void CommanderMain::advanced(const CommanderEntry& commander) {
    const int id = commander.leaderTempID;
    // The price belongs to the rank he has left: if he now stands at 3, the needCount of the row
    // for 2 is spent. If there is no such row, the count stays as it was.
    if (const auto left = CommanderDataManager::getIndexList(id, commander.jieDuan - 1)) {
        fragments_.spend(id, left->integer("needCount"));
    }
    pages_->redrawAll();
    showSelected();
    // The player may have selected another commander while the request was out, and the effect
    // belongs to the one shown.
    if (pages_->selected() == id) panel_->celebrate();
    // The limit is read now, from the row of the new rank, and kept until the text appears.
    delay(kLimitDelay, [limit = commander.row.text("maxLevel")] {
        ShowText::createAndRun(fmt::format("指挥官等级上限提高到{}级", limit));
    });
}

void CommanderMain::setSelectedCardFight() {
    if (!selected().isUnLock) {
        Routes::showNotice("未解锁指挥官无法上阵");
        return;
    }
    if (selected().isFight) return;
    NetworkManager::sendPack(this, ExchangeLeaderRequest{.leaderID = selected().leaderID}, Wait::None,
                             [this](const ExchangeLeaderRequest::Reply& reply) {
                                 // An answer without a leader changes nothing.
                                 if (!reply.leaderID) return;
                                 // The record changes before the redraw, since each card reads
                                 // isFight from it.
                                 PlayerInfo::updateInUseCommander(*reply.leaderID);
                                 pages_->redrawAll();
                             });
}

}  // namespace salient
