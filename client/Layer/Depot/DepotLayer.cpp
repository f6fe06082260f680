#include "client/Layer/Depot/DepotLayer.h"

#include "client/Com/Routes/Shop.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Layer/Depot/ShowDepotLayer.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"
#include "common/Protocol/Mall.h"
#include "common/Rules/Terms.h"

namespace salient {
namespace {

constexpr int kPools = 3;
constexpr int kBackgroundZ = -1;
/// By when the scene shell has put its listeners up.
constexpr float kTakeOverSeconds = 0.8f;

/// The middles of the pools that show, from the panel's.
constexpr float kPlaces[2][kPools] = {{-160, 160}, {-306, 0, 306}};

}  // namespace

std::unique_ptr<Scene> Routes::depotScene() {
    auto scene = std::make_unique<NewMainScene>(HubOptions{.uifiles = {"res/package/chouka_1.plist"}});
    scene->backToTown();
    scene->add(std::make_unique<DepotLayer>(), 0, GuideHost::kPageTag);
    return scene;
}

DepotLayer::DepotLayer() {
    auto* background =
        add(Sprite::create({.img = "tongyong/beijingtu_1.jpg", .pos = VisibleRect::center()}), kBackgroundZ);
    UIScale::setBmgScaleFill(background);

    Node* root = add(csh::createNormal("res/ncsui/showDepotLayer.json"));
    UIScale::place(root);
    for (int type = 1; type <= kPools; ++type) {
        dataTable_.emplace_back(type);
        const PoolPanel& panel = panels_.emplace_back(root->find(fmt::format("panel/bg{}", type)));
        panel.hide();
        const auto opened = [this, type] {
            if (type == DrawPool::kCoins) pointAt(Cue::DrawCard, getHelpLayerButton(kDrawOne));
        };
        panel.wire(opened, [this, type](int times) { drawAndShow(type, times); });
    }
    getDataFromServer();
}

void DepotLayer::onEnter() {
    using namespace Constant::Event;
    HelpLogic::resumeLessons(GuidePage::SupplyStation);
    listeners_.add(EventHelper::addListener(this, NET_DEPOTTIME_RESET,
                                            [this](const DepotTimeResetNotify& push) { setTimes(push.leftTimes); }));
    listeners_.add(PlayerInfo::keepShown(this, [this] { updateAll(); }));
    delay(kTakeOverSeconds, [this] { quietenShell(); });
}

/// The reveal alone shows what a draw brings, and no task may interrupt it.
void DepotLayer::quietenShell() {
    auto* shell = parent()->as<NewMainScene>();
    shell->removeCardListener();
    shell->topBar()->removeTaskEvent();
}

void DepotLayer::getDataFromServer() {
    const auto show = [this](const GetExtractCardRequest::Reply& reply) {
        setTimes(reply.leftTimes);
        dataTable_[DrawPool::kCoins - 1].freeTime = reply.freeTime;
        DrawPool& elite = dataTable_[DrawPool::kElite - 1];
        elite.hotCard.clear();
        for (const std::string& award : reply.hotCard) elite.hotCard.push_back(Tool::splitGoods1(award));
        panels_[DrawPool::kElite - 1].showHotCards(elite);
        updateAll();
        beginLesson();
    };
    freshness_.cancel();
    freshness_ = NetworkManager::keepFresh(this, GetExtractCardRequest{},
                                           countdown_.isActive() ? Wait::None : Wait::AtOnce, show);
}

void DepotLayer::setTimes(const std::vector<int>& leftTimes) {
    if (leftTimes.size() < DrawPool::kDiamonds) return;
    for (int type = DrawPool::kCoins; type <= DrawPool::kDiamonds; ++type) {
        dataTable_[type - 1].time = leftTimes[type - 1];
    }
    // Whole seconds from now, or a draw would look free before the server gives it away.
    countdown_.cancel();
    countdown_ = Director::get().scheduler().every(
        this, 1, [this] { tick(); }, TimeBase::Real);
}

void DepotLayer::tick() {
    for (int type = DrawPool::kCoins; type <= DrawPool::kDiamonds; ++type) --dataTable_[type - 1].time;
    updateAll();
    // Whoever has used up the day's free draws waits for midnight, which brings new ones.
    if (const DrawPool& coins = pool(DrawPool::kCoins); coins.time == 0 && coins.freeTime <= 0) getDataFromServer();
}

void DepotLayer::updateAll() {
    if (!countdown_.isActive()) return;
    const bool showsElite = PlayerInfo::state.player.vipLevel >= Terms::kEliteDrawVip;
    bool hasFreeDraw = false;
    for (int i = 0; i < kPools; ++i) {
        panels_[i].show(dataTable_[i]);
        if (dataTable_[i].type == DrawPool::kElite && !showsElite) {
            panels_[i].hide();
        } else {
            panels_[i].place(UIScale::posCenter.x + kPlaces[showsElite ? 1 : 0][i]);
        }
        hasFreeDraw = hasFreeDraw || dataTable_[i].isFree();
    }
    hasFreeDraw ? CommonRedPoint::add(CommonRedPoint::Type::Shop) : CommonRedPoint::remove(CommonRedPoint::Type::Shop);
}

void DepotLayer::recruit(int type, int times, std::function<void(std::optional<Draw>)> done) {
    const bool usesFreeTime = type == DrawPool::kCoins && times == 1 && pool(type).isFree();
    drawCards(this, type, times, [=, this](std::optional<Draw> drawn) {
        if (drawn && usesFreeTime) --dataTable_[type - 1].freeTime;
        if (drawn) updateAll();
        done(std::move(drawn));
    });
}

void DepotLayer::drawAndShow(int type, int times) {
    quietenShell();  // for a player who is quicker than the delay
    recruit(type, times, [this](std::optional<Draw> drawn) {
        if (!drawn) return;
        if (HelpLogic::dueCue() == Cue::MeetTroop) {
            // The lesson must not come back, but has the reveal still to explain.
            HelpLogic::reportEarly();
            visibleHelp(false);
        }
        reveal().update(std::move(*drawn));
    });
}

ShowDepotLayer& DepotLayer::reveal() {
    if (!reveal_) {
        reveal_ = parent()->add(std::make_unique<ShowDepotLayer>(*this), OverlayZ::kPopup, ShowDepotLayer::kTag);
    }
    return *reveal_;
}

void DepotLayer::visibleHelp(bool show) {
    if (help_) show ? help_->showLayer() : help_->hideLayer();
}

Node* DepotLayer::getHelpLayerButton(int number) {
    const PoolPanel& coins = panels_[DrawPool::kCoins - 1];
    switch (number) {
        case kOpenPool: return coins.openButton();
        case kDrawOne: return coins.oneButton();
        default: return nullptr;
    }
}

/// Does nothing unless that cue is due, so what happens twice does not move the guide on twice.
void DepotLayer::pointAt(Cue cue, const Node* control) {
    if (HelpLogic::dueCue() != cue) return;
    help_.show({.cue = cue, .point = control, .parent = parent()});
    visibleHelp(true);
}

/// For whenever the server has told the free draws, as it does after a loss.
void DepotLayer::beginLesson() {
    if (!HelpLogic::isOn(Lesson::Supply) || (reveal_ && reveal_->isVisible())) return;
    if (!pool(DrawPool::kCoins).isFree()) {
        // The player has made his free draw, but did not get to see what it brought.
        HelpLogic::reportEarly();
        return endLesson();
    }
    pointAt(Cue::OpenPool, getHelpLayerButton(kOpenPool));
}

void DepotLayer::endLesson() {
    help_.remove();
    HelpLogic::begin(Lesson::Stamina);
    GuideHost::scene().showHelpLayer(parent());
}

void DepotLayer::showHelpLayer(Node*, Node*) {
    if (!reveal_) return;
    const Node* presented = reveal_->presentedButton();
    // A draw that was repeated after a lost reply may bring no troop to present.
    if (!presented && HelpLogic::dueCue() == Cue::MeetTroop) HelpLogic::passOver();

    if (HelpLogic::dueCue() == Cue::MeetTroop) {
        pointAt(Cue::MeetTroop, presented);
    } else if (HelpLogic::dueCue() == Cue::LeaveReveal) {
        pointAt(Cue::LeaveReveal, reveal_->confirmButton());
    } else if (HelpLogic::dueCue() == Cue::SupplyDone) {
        endLesson();
    }
}

}  // namespace salient
