#include "client/Layer/TacticalMap/MainMapLayer.h"

#include "client/Com/Routes/TacticalMap.h"
#include "client/Global/HelpLogic.h"
#include "client/Layer/TacticalMap/Item.h"
#include "client/Layer/TacticalMap/MinMapUIPanel.h"
#include "client/Scene/FightScene.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Overlay.h"

namespace salient {
namespace {

using Deed = MainMapLayer::Deed;

/// The result screen has the sub-steps after it.
constexpr int kLastSubStep = 14;
constexpr int kAutoButtonSubStep = 2;
constexpr float kAfterKillSeconds = 0.5f;

/// The sub-steps that wait for a deed.
constexpr std::pair<int, Deed> kAwaited[] = {
    {3, Deed::ChoseUnit},      {4, Deed::PreviewedAttack}, {5, Deed::ConfirmedAttack},
    {6, Deed::ChoseUnit},      {7, Deed::PreviewedWalk},   {8, Deed::ConfirmedWalk},
    {10, Deed::PreviewedWalk}, {11, Deed::ChoseUnit},      {13, Deed::ConfirmedWalk},
};

// The lower left corners of the guide's holes, each from what it points at. An enemy's own space is mirrored.
constexpr Vec2 kOnCard{-50, -60};
constexpr Vec2 kOnEnemy{50, -25};
constexpr Vec2 kOnPickup{-30, -25};
constexpr Vec2 kFromRightEdge{-260, -15};
constexpr Vec2 kFromTopLeft{100, -100};

}  // namespace

std::unique_ptr<Scene> Routes::tacticalMapScene(int stageID) {
    return MainMapLayer::scene(DataManager::requireItem("GuanKaTemp", "tempID", stageID));
}

std::unique_ptr<Scene> MainMapLayer::scene(const Row& stage) {
    auto scene = std::make_unique<FightScene>(FightSceneOptions{.uifiles = {"res/package/zhanshu_1.plist"}});
    scene->emplace<MainMapLayer>(stage);
    return scene;
}

MainMapLayer::MainMapLayer(const Row& stage) {
    runState.HELP_LOCK_MAP = false;
    runState.HELP_LOCALINDEXT = 0;
    mapBmu_ = add(std::make_unique<MinMapUIPanel>(stage, *this), 0, kPanelTag);
}

bool MainMapLayer::isGuided() {
    return runState.HELP_INDEXT == kGuideStep - 1;
}

void MainMapLayer::showHelpLayer() {
    const int subStep = runState.HELP_LOCALINDEXT + 1;
    if (!isGuided() || runState.PLAY_ACTION != MapPhase::PLAY_PLAYMOVE || subStep > kLastSubStep) return;
    help_.show({.step = kGuideStep,
                .subStep = subStep,
                .point = targetOf(subStep),
                .parent = &runningScene(),
                .onTap = [this] { showHelpLayer(); }});
}

const Node* MainMapLayer::pieceOf(int subStep) const {
    const MapPieces& pieces = mapBmu_->pieces();
    switch (subStep) {
        case 4:
        case 5: return pieces.npclist.empty() ? nullptr : pieces.npclist.back().get();
        case 7:
        case 8: return pieces.itemlist.empty() ? nullptr : pieces.itemlist.front().get();
        default: return nullptr;
    }
}

std::optional<Tile> MainMapLayer::pointedTile() const {
    const Node* piece = isGuided() ? pieceOf(runState.HELP_LOCALINDEXT) : nullptr;
    if (!piece) return std::nullopt;
    return mapBmu_->board().getTankInTitle(*piece);
}

Vec2 MainMapLayer::targetOf(int subStep) const {
    const Node* piece = pieceOf(subStep);
    const auto onCard = [this](Occupation occupation) {
        return mapBmu_->display().card(mapBmu_->lineUp().getSoldierIndext(occupation)).toWorld(kOnCard);
    };
    switch (subStep) {
        case 3: return onCard(Occupation::Tank);
        case 4:
        case 5: return piece ? piece->toWorld(kOnEnemy) : Vec2{};
        case 6: return onCard(Occupation::Artillery);
        case 7:
        case 8: return piece ? piece->worldPosition() + kOnPickup : Vec2{};
        case 9: return VisibleRect::leftTop() + kFromTopLeft;
        case 11: return onCard(Occupation::Infantry);
        case 13:
        case 14: return VisibleRect::right() + kFromRightEdge;
        default: return {};
    }
}

void MainMapLayer::hideHelp() {
    if (isGuided() && help_) help_->hideLayer();
}

void MainMapLayer::notice(Deed deed) {
    if (!isGuided() || std::ranges::count(kAwaited, std::pair{runState.HELP_LOCALINDEXT, deed}) == 0) return;
    showHelpLayer();
    if (deed == Deed::ConfirmedAttack || deed == Deed::ConfirmedWalk) runState.HELP_LOCK_MAP = true;
}

void MainMapLayer::noticeKill() {
    delay(kAfterKillSeconds, [this] {
        runState.HELP_LOCK_MAP = false;
        showHelpLayer();
    });
}

void MainMapLayer::showLocalHelpLayer(int subStep) {
    if (!HelpLogic::getLocalHelpIsAction(WeakGuide::AutoPlay)) return closeLocalHelp();
    runState.HELP_TROOP_BTNINDEXT = WeakGuide::AutoPlay;
    const bool points = subStep == kAutoButtonSubStep;
    localHelp_.show({.step = WeakGuide::AutoPlay,
                     .subStep = subStep,
                     .point = points ? GuidePoint(mapBmu_->display().mapTopUi().aotuImg()) : GuidePoint(),
                     .parent = &runningScene(),
                     .onTap = [this, subStep] { showLocalHelpLayer(subStep + 1); }});
}

void MainMapLayer::closeLocalHelp() {
    if (!localHelp_) return;
    HelpLayer::save(WeakGuide::AutoPlay);
    localHelp_.remove();
}

}  // namespace salient
