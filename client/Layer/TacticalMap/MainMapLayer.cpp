/*
 * Builds the tactical map's scene and leads a new player through his first map. showHelpLayer()
 * puts up the cue that is due, the map reports the player's deeds to notice(), and a deed the
 * shown cue waits for brings the next one. While a confirmed move plays out, HELP_LOCK_MAP holds
 * the map until noticeKill() or noticeTurn() releases it through goOn(). A separate hint about
 * auto-play runs beside this with its own layer and saved state.
 */
#include "client/Layer/TacticalMap/MainMapLayer.h"

#include "client/Com/Routes/TacticalMap.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RunState.h"
#include "client/Layer/TacticalMap/Board/Item.h"
#include "client/Layer/TacticalMap/MapState.h"
#include "client/Layer/TacticalMap/MinMapUIPanel.h"
#include "client/Scene/FightScene.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Overlay.h"

namespace salient {
namespace {

using Deed = MainMapLayer::Deed;

/// The result screen has the cues after it.
constexpr Cue kLastCue = Cue::MapContinue;
constexpr float kAfterKillSeconds = 0.5f;

/// The cues that wait for a deed.
constexpr std::pair<Cue, Deed> kAwaited[] = {
    {Cue::ChooseTank, Deed::ChoseUnit},           {Cue::PreviewAttack, Deed::PreviewedAttack},
    {Cue::ConfirmAttack, Deed::ConfirmedAttack},  {Cue::ChooseArtillery, Deed::ChoseUnit},
    {Cue::PreviewPickup, Deed::PreviewedWalk},    {Cue::ConfirmPickup, Deed::ConfirmedWalk},
    {Cue::AnnounceInfantry, Deed::PreviewedWalk}, {Cue::ChooseInfantry, Deed::ChoseUnit},
    {Cue::WalkToGoal, Deed::ConfirmedWalk},
};

// The lower left corners of the guide's holes, each from what it points at. An enemy's own space is mirrored.
constexpr Vec2 kOnCard{-50, -60};
constexpr Vec2 kOnEnemy{50, -25};
constexpr Vec2 kOnPickup{-30, -25};
constexpr Vec2 kOnFlag{-50, -50};
constexpr Vec2 kFromRightEdge{-260, -15};
constexpr Vec2 kFromTopLeft{100, -100};

}  // namespace

std::unique_ptr<Scene> Routes::tacticalMapScene(int stageID) {
    return MainMapLayer::scene(DataManager::requireItem("GuanKaTemp", "tempID", stageID));
}

std::unique_ptr<Scene> Routes::tacticalMapAgain() {
    // The flag is carried across the building of the new scene, so a restart keeps the value it
    // had. GAME_LAST_MAP must hold a stage by now.
    const bool isTicketSpent = runState.PASS_AOTU_ITEM;
    auto scene = tacticalMapScene(runState.GAME_LAST_MAP.value());
    runState.PASS_AOTU_ITEM = isTicketSpent;
    return scene;
}

std::unique_ptr<Scene> MainMapLayer::scene(const Row& stage) {
    auto scene = std::make_unique<FightScene>(FightSceneOptions{.uifiles = {"res/package/zhanshu_1.plist"}});
    scene->emplace<MainMapLayer>(stage);
    return scene;
}

MainMapLayer::MainMapLayer(const Row& stage) {
    // The guide's state is global and outlives a scene: a lock left from an earlier map would keep
    // the cards from taking touches here.
    guideState.HELP_LOCK_MAP = false;
    guideState.HELP_LOCALINDEXT = 0;
    // The panel gets this layer while mapBmu_ isn't set yet, so its constructor must not call back
    // into methods that use the panel.
    mapBmu_ = add(std::make_unique<MinMapUIPanel>(stage, *this), 0, kPanelTag);
}

// Asked anew at each step, so the guide falls silent as soon as the stage is passed or the lesson
// is off. A stage without a record counts as not passed.
bool MainMapLayer::isGuided() {
    const GuanKaSnap* stage = PlayerInfo::findGuanka(HelpLogic::kMapLessonStage);
    return runState.PLAY_MAPID == HelpLogic::kMapLessonStage && !(stage && stage->isPass) &&
           HelpLogic::isOn(Lesson::TacticalMap);
}

void MainMapLayer::showHelpLayer() {
    if (!isGuided() || mapState.PLAY_ACTION != MapPhase::PLAY_PLAYMOVE) return;
    while (!isInReach(HelpLogic::dueCue())) HelpLogic::passOver();
    const Cue cue = HelpLogic::dueCue();
    if (cue > kLastCue) return;
    help_.show({.cue = cue, .point = targetOf(cue), .parent = &runningScene(), .onTap = [this] { showHelpLayer(); }});
}

// Attack cues mean the last enemy of the list and pickup cues the first item. isInReach(),
// pointedTile() and targetOf() all ask here, so the hole, the permitted tile and the reach test
// agree on one piece.
const Node* MainMapLayer::pieceOf(Cue cue) const {
    const MapPieces& pieces = mapBmu_->pieces();
    switch (cue) {
        case Cue::PreviewAttack:
        case Cue::ConfirmAttack: return pieces.npclist.empty() ? nullptr : pieces.npclist.back().get();
        case Cue::PreviewPickup:
        case Cue::ConfirmPickup: return pieces.itemlist.empty() ? nullptr : pieces.itemlist.front().get();
        case Cue::WalkToGoal:
        case kLastCue: return flagInView();
        default: return nullptr;
    }
}

const Node* MainMapLayer::flagInView() const {
    const Node* flag = mapBmu_->board().endMarker();
    // Subtracting kOnFlag tests the point 50 right of and 50 above the flag: at (600, 300) it is
    // (650, 350) that must be visible. Otherwise there is no piece, and targetOf() points to the
    // right edge.
    return flag && VisibleRect::getVisibleRect().contains(flag->worldPosition() - kOnFlag) ? flag : nullptr;
}

bool MainMapLayer::isInReach(Cue cue) const {
    const bool isAttack = cue == Cue::PreviewAttack || cue == Cue::ConfirmAttack;
    if (!isAttack && cue != Cue::PreviewPickup && cue != Cue::ConfirmPickup) return true;
    const Node* piece = pieceOf(cue);
    if (!piece) return false;
    const Tile from = mapBmu_->activeTile();
    const Tile tile = mapBmu_->board().getTankInTitle(*piece);
    // A pickup needs a path to its own tile; an enemy only needs a tile from which the active
    // unit's attack range covers it.
    if (!isAttack) return !mapBmu_->aStar().findPath(from, tile).empty();
    return mapBmu_->mover().findMovePos(mapBmu_->activeUnit().range().atkRect, from, tile).has_value();
}

// While a cue is up, only points inside its hole count as commands. If the cue waits for the
// choice of a unit, its hole lies over a card, and the map takes none at all.
bool MainMapLayer::mayCommand(Vec2 point) const {
    if (!isGuided() || !help_ || !help_->isVisible()) return true;
    const bool isForCards = std::ranges::count(kAwaited, std::pair{HelpLogic::shownCue(), Deed::ChoseUnit}) > 0;
    return !isForCards && help_->hole().contains(point);
}

std::optional<Tile> MainMapLayer::pointedTile() const {
    const Node* piece = isGuided() && help_ && help_->isVisible() ? pieceOf(HelpLogic::shownCue()) : nullptr;
    if (!piece) return std::nullopt;
    return mapBmu_->board().getTankInTitle(*piece);
}

Vec2 MainMapLayer::targetOf(Cue cue) const {
    const Node* piece = pieceOf(cue);
    const auto onCard = [this](Occupation occupation) {
        return mapBmu_->display().card(mapBmu_->lineUp().getSoldierIndext(occupation)).toWorld(kOnCard);
    };
    switch (cue) {
        case Cue::ChooseTank: return onCard(Occupation::Tank);
        case Cue::PreviewAttack:
        case Cue::ConfirmAttack: return piece ? piece->toWorld(kOnEnemy) : Vec2{};
        // Goes through the enemy's own mirrored space, so the 50 to the right in kOnEnemy falls to
        // its left on the screen. Pickups and the flag are offset in world coordinates instead.
        case Cue::ChooseArtillery: return onCard(Occupation::Artillery);
        case Cue::PreviewPickup:
        case Cue::ConfirmPickup: return piece ? piece->worldPosition() + kOnPickup : Vec2{};
        case Cue::ExplainFuel: return VisibleRect::leftTop() + kFromTopLeft;
        case Cue::ChooseInfantry: return onCard(Occupation::Infantry);
        case Cue::WalkToGoal:
        case kLastCue: return piece ? piece->worldPosition() + kOnFlag : VisibleRect::right() + kFromRightEdge;
        default: return {};
    }
}

void MainMapLayer::hideHelp() {
    if (isGuided() && help_) help_->hideLayer();
}

void MainMapLayer::notice(Deed deed) {
    // Compares with the cue on show, so a deed done out of turn, such as choosing a unit during an
    // attack cue, doesn't move the lesson on.
    if (!isGuided() || std::ranges::count(kAwaited, std::pair{HelpLogic::shownCue(), deed}) == 0) return;
    showHelpLayer();
    const bool isMove = deed == Deed::ConfirmedAttack || deed == Deed::ConfirmedWalk;
    // Locks only if the loop has really started on the move. Without a running move no kill or
    // turn might follow to lift the lock.
    if (isMove && mapBmu_->loop().isBusy()) guideState.HELP_LOCK_MAP = true;
}

void MainMapLayer::noticeKill() {
    delay(kAfterKillSeconds, [this] { goOn(); });
}

void MainMapLayer::noticeTurn() {
    if (!guideState.HELP_LOCK_MAP) return;
    delay(kAfterKillSeconds, [this] {
        // Asked again after the wait, because a kill in the same half second may have unlocked the
        // map and gone on already.
        if (guideState.HELP_LOCK_MAP) goOn();
    });
}

void MainMapLayer::goOn() {
    guideState.HELP_LOCK_MAP = false;
    showHelpLayer();
}

void MainMapLayer::showLocalHelpLayer(Cue cue) {
    // Once the hint is no longer wanted, a tap or a new call closes it rather than showing the
    // next cue.
    if (!HelpLogic::getLocalHelpIsAction(WeakGuide::AutoPlay)) return closeLocalHelp();
    guideState.HELP_TROOP_BTNINDEXT = WeakGuide::AutoPlay;
    // Only this cue points at something, the auto-play control; the others have an empty point.
    const bool points = cue == Cue::AutoPlayButton;
    localHelp_.show({.cue = cue,
                     .point = points ? GuidePoint(mapBmu_->display().mapTopUi().aotuImg()) : GuidePoint(),
                     .parent = &runningScene(),
                     .onTap = [this, cue] { showLocalHelpLayer(cueAfter(cue)); }});
}

void MainMapLayer::closeLocalHelp() {
    // Saved only if the hint was really up, since each release of the auto-play control ends here.
    // withdrawLocalHelp() alone takes it down without saving.
    if (localHelp_) HelpLayer::save(WeakGuide::AutoPlay);
    withdrawLocalHelp();
}

void MainMapLayer::withdrawLocalHelp() {
    if (!localHelp_) return;
    localHelp_.remove();
    guideState.HELP_LOCALINDEXT = 0;  // The town may offer the next hint.
}

}  // namespace salient
