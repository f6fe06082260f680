/*
 * Builds one run of a tactical map, steers it from the opening march to the result, and leaves it
 * again. The constructor resets the run state, lays out the board and plays the march; then
 * beginPlay opens the turn loop. In each frame the camera and the progress follow the active unit.
 * judgeStage turns a met goal into endStage, which waits, lets the talk finish and shows the
 * result. The shared phase PLAY_ACTION guards all this: once it is PLAY_TOBOSS, endStage and
 * aotuFigthStart return at once. onEnter serves both the first entry and the return from a battle,
 * told apart by NEED_RETURN_MAP.
 */
#include "client/Layer/TacticalMap/MinMapUIPanel.h"

#include "base/Random.h"
#include "client/Com/Routes/Campaign.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/BattleField.h"
#include "client/Global/BattleOptions.h"
#include "client/Global/RunState.h"
#include "client/Layer/TacticalMap/Board/OverlayDepths.h"
#include "client/Layer/TacticalMap/MainMapLayer.h"
#include "client/Layer/TacticalMap/MapState.h"
#include "client/Layer/TacticalMap/OpeningMarch.h"
#include "client/Layer/TacticalMap/WayAhead.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/WeatherLayer.h"

namespace salient {
namespace {

// The result lies over the display, hence the higher number below.
constexpr int kDisplayZ = 1;
constexpr int kResultZ = 2;
/// After the actions, so that the camera sees where they have put the unit.
constexpr int kUpdatePriority = 1;
constexpr Vec2 kRaceBarDrop{0, -115};

constexpr int kStageEndAction = 1;
constexpr float kStageEndSeconds = 1;
constexpr float kLeaveSeconds = 0.1f;
constexpr float kRaceResumeSeconds = 2;

constexpr std::array kTunes{"fight_bgm1", "fight_bgm1_1", "fight_bgm1_2"};
// Matches a stage's mapType: 5 gives Battlefield, while 4, which has no entry, gives None, and
// resultMode then treats the run as an ordinary stage.
constexpr std::pair<int, MapModel> kModels[] = {{1, MapModel::Plain},
                                                {2, MapModel::Gold},
                                                {3, MapModel::Boss},
                                                {5, MapModel::Battlefield},
                                                {7, MapModel::FieldBattle}};

/// The map whose run the run state describes. During a retry the old map leaves only after the new one has begun.
Ref<Node> livePanel;

bool isRace() {
    return mapState.GAME_MAP_MODEL == MapModel::Battlefield;
}

/// For the result, the chapter's map or a battle.
bool isLeaving() {
    return mapState.PLAY_ACTION == MapPhase::PLAY_TOBOSS;
}

MapModel modelOf(const Row& stage) {
    for (const auto& [mapType, model] : kModels) {
        if (mapType == stage.integer("mapType")) return model;
    }
    return MapModel::None;
}

ResultMode resultMode(MapModel model) {
    switch (model) {
        case MapModel::Battlefield: return ResultMode::Battlefield;
        case MapModel::FieldBattle: return ResultMode::FieldBattle;
        default: return ResultMode::Stage;
    }
}

/// Begins a run of the stage, which it hands back.
const Row& beginRun(const Row& stage) {
    const MapModel model = modelOf(stage);
    runState.begin(MapType::TacticalMap, resultMode(model), stage.integer("tempID"));
    // A whole new value is assigned, so each field that isn't named here falls back to its default
    // and nothing of the last map lingers.
    mapState = {.GAME_MAP_MODEL = model,
                .PLAY_ACTION = MapPhase::PLAY_PLAYMOVE,
                .GAME_AOTU_PLAY = model == MapModel::Battlefield};
    return stage;
}

}  // namespace

// The fields are built in the order in which the header declares them. So beginRun resets the run
// state before the board or any helper exists, and board_ is set before the fog, the goal and the
// mover, which need it.
MinMapUIPanel::MinMapUIPanel(const Row& stage, MainMapLayer& guide)
    : mapTempData_(beginRun(stage)),
      guide_(guide),
      camera_(emplace<MapCamera>(std::make_unique<TitleMap>(mapTempData_))),
      board_(&camera_->board()),
      fog_(board_->add(std::make_unique<TitleMapTop>(mapTempData_, config()), MapDepth::kTop)) {
    livePanel = this;
    field_.placeObjects();
    firstColumn_ = lineUp_.startCell().x;
    if (mapState.GAME_MAP_MODEL == MapModel::Gold) board_->addGoldLine(goal_.goldLineColumn());

    // display_ is null until here, so nothing that runs earlier, the helpers' constructors
    // included, may call display().
    display_ = add(std::make_unique<TybeChangeLayer>(*this), kDisplayZ);
    display_->createHero();
    if (isRace()) addRaceBar();
    emplace<WeatherLayer>(mapTempData_.integer("guanKaWeather"));

    followArmy();
    lineUp_.revealFog();
    enableUpdate(kUpdatePriority);
    playOpeningMarch(*this, [this] { beginPlay(); });
}

// Without race data the bar is made for zero battles. The usual display is only hidden, because
// showProgress, endStage and others go on calling it.
void MinMapUIPanel::addRaceBar() {
    const auto& race = PlayerInfo::BattleFieldData;
    const int bossCount = race && race->a ? static_cast<int>(race->a->videos.size()) : 0;
    runState.BOSS_MAXINDEXT = bossCount;
    display_->setVisible(false);
    raceBar_ = add(Routes::raceBar(bossCount), kDisplayZ);
    raceBar_->setPosition(VisibleRect::top() + kRaceBarDrop);
}

// Called when the opening march is over. A race goes straight to auto-play and shows neither help
// layer.
void MinMapUIPanel::beginPlay() {
    loop_.open();
    if (isRace()) return aotuFigthStart();
    guide_.showHelpLayer();
    guide_.showLocalHelpLayer(Cue::ExplainAutoPlay);
}

// Coming and going

void MinMapUIPanel::onEnter() {
    // Taking the wish out also clears it, so it is obeyed only once. Leaving is put off by a
    // moment, and the phase set here keeps auto-play and a result from starting meanwhile.
    if (const auto wish = std::exchange(runState.GAME_MAP_NEEDREPLACE, std::nullopt)) {
        mapState.PLAY_ACTION = MapPhase::PLAY_TOBOSS;
        return delay(kLeaveSeconds, [this, wish] {
            wish == MapExit::Retry ? leaveFor(Routes::tacticalMapAgain, 0) : replaceToPointScene(0);
        });
    }
    // OilBoss::summon left the phase at PLAY_TOBOSS. Unless it is reset first, auto-play could not
    // go on and no outcome would count.
    mapState.PLAY_ACTION = MapPhase::PLAY_PLAYMOVE;
    if (runState.NEED_RETURN_MAP) {
        oilBoss_.returnFromBattle();
        // The rounds played so far stop counting towards the limit. If the boss fell in round 12,
        // judgeStage passes 15 - 12 = 3 to isLost in round 15.
        roundsBeforeLimit_ = runState.GAME_PLAY_ROUND;
        if (isRace()) resumeRace();
    }
    loop_.roundEnd();
    // Spent now, so that a later entry does not bring the units back from the same battle twice.
    runState.NEED_RETURN_MAP = false;
}

void MinMapUIPanel::onEnterTransitionFinish() {
    // Not before, because the scene that leaves stops the music when it has gone.
    if (isLeaving()) return;
    se::PlayMusic(fmt::format("res/sound/{}.mp3", base::Random::cosmetics().pick(kTunes)), true);
}

void MinMapUIPanel::resumeRace() {
    // The number of the beaten battle is passed on before it grows: at 2 the bar marks battle 2,
    // and the next one fought is 3.
    raceBar_->showBossBeaten(runState.BOSS_INDEXT++);
    delay(kRaceResumeSeconds, [this] { aotuFigthStart(); });
    showProgress();
}

void MinMapUIPanel::onExit() {
    // Calls off the wait that endStage has begun, so that no result is added to a map that has
    // left.
    stopAction(kStageEndAction);
    touch_.unLongPress();
    // In a retry the new panel has already set the shared mapState. The old one must not touch its
    // phase or switch off its auto-play.
    if (livePanel != this) return;
    mapState.PLAY_ACTION = MapPhase::PLAY_PLAYMOVE;
    endAutoPlay();
}

void MinMapUIPanel::replaceToPointScene(float fadeSeconds) {
    leaveFor(Routes::lastStageMapScene, fadeSeconds);
}

void MinMapUIPanel::leaveFor(SceneMaker next, float fadeSeconds) {
    mapState.PLAY_ACTION = MapPhase::PLAY_TOBOSS;
    // Takes back the flag that OilBoss::summon may have set, since the battle it announced is one
    // of the waits stopped below.
    runState.NEED_RETURN_MAP = false;
    guide_.withdrawLocalHelp();
    // Neither a result nor a battle may begin while the scenes change.
    stopAllActions();
    Tool::setInitGameSpeed();
    Loading::goTo(std::move(next), fadeSeconds);
}

// Each frame

void MinMapUIPanel::onUpdate(float) {
    if (mapState.PLAY_ACTION != MapPhase::PLAY_PLAYMOVE && mapState.PLAY_ACTION != MapPhase::PLAY_TOBOSS) {
        field_.allZOrder();
        field_.cull();
        showProgress();
    }
    // The camera follows in every phase, unlike the sorting, culling and progress above, until the
    // player drags it away.
    if (!touch_.isObserving()) followArmy();
}

void MinMapUIPanel::followArmy() {
    Vec2 point = activeUnit().position();
    // The army marches in on three rows, and all of them must stay clear of the bars.
    if (loop_.isOpening()) point.y = config().getTitleToPos(lineUp_.startCell()).y;
    camera_->follow(point);
}

// Shows how far the active unit has come, as a share of the way to the last boss line or, in a
// race or without such a line, of the whole map. With tiles 100 wide, a road from column 0 and a
// boss line at column 9, the distance is (9 - 0 + 1) * 100 = 1000, so x = 550 shows 55. Nothing
// changes before x = 100. Once the share reaches 1, hasArrived_ keeps the bar full even if the
// unit steps back.
void MinMapUIPanel::showProgress() {
    const float tile = config().TitledWidth;
    const auto start = static_cast<float>(firstColumn_);
    if (hasArrived_ || activeUnit().x() < (start + 1) * tile) return;

    const std::optional<int> bossLine = isRace() ? std::nullopt : goal_.lastBossLine();
    const float distance = bossLine ? (static_cast<float>(*bossLine) - start + 1) * tile : config().MapWidth();
    const float ratio = activeUnit().x() / distance;
    hasArrived_ = ratio >= 1;
    display_->mapTopUi().updateBattleBar(std::min(ratio, 1.0f) * 100);
    if (raceBar_ && ratio <= 1) raceBar_->showProgress(ratio);
}

void MinMapUIPanel::rangeTank(double amount) {
    activeUnit().OnNormalDamage(amount);
    lineUp_.updateHpProg();
}

// Auto-play

void MinMapUIPanel::pressAuto() {
    // A press while auto-play runs stops it. Otherwise the press notes a wish, and a second press
    // withdraws it. The wish starts at once if the unit stands, or else stays until
    // startWantedAuto is called again.
    if (mapState.GAME_AOTU_PLAY) return autoPass();
    isAutoWanted_ = !isAutoWanted_ && Tool::mayAutoFight();
    display_->mapTopUi().setAotuImg(isAutoWanted_);
    startWantedAuto();
}

void MinMapUIPanel::startWantedAuto() {
    if (!isAutoWanted_ || !mapState.GAME_HERO_STAND || isLeaving()) return;
    // Spent before the checks below, so that a refusal does not come up again on the next turn.
    isAutoWanted_ = false;
    // Nobody pays for what can't be won, or for what he has to do by himself.
    const bool canHelp = !isHopeless_ && autoPlayer_.hasMove();
    // canAutoFight is asked only if auto-play can help at all. If it refuses, the button goes back
    // without a word from tellNoWay.
    if (canHelp && Tool::canAutoFight()) return aotuFigthStart();
    display_->mapTopUi().setAotuImg(false);
    if (!canHelp) AotuFigthManage::tellNoWay();
}

void MinMapUIPanel::aotuFigthStart() {
    if (isLeaving()) return;
    touch_.hideInfo();
    loop_.dropStopRequest();
    display_->mapTopUi().setAotuImg(true);
    autoPlayer_.startAotu();
}

void MinMapUIPanel::endAutoPlay() {
    isAutoWanted_ = false;
    mapState.GAME_AOTU_PLAY = false;
    display_->mapTopUi().setAotuImg(false);
}

void MinMapUIPanel::autoPass() {
    endAutoPlay();
    loop_.stopMoveAction();
    if (loop_.isIdle()) loop_.gamePause();
}

std::vector<MapCell> MinMapUIPanel::endCells() const {
    if (!goal_.wantsFuelSpent()) return goal_.endCells();
    // Whoever holds out burns his fuel by stepping up and down, and goes on only where he must.
    const auto [x, y] = toCell(activeTile());
    return {{x, y + 1}, {x, y - 1}, {x + 1, y}};
}

bool MinMapUIPanel::findTouchTitlePath(Tile from, Tile to, const ExpandNpc& walker) {
    return preview_.findTouchTitlePath(from, to, walker);
}

bool MinMapUIPanel::findTouchNpcPath(Tile from, Tile target, const ExpandNpc& walker, const AttackRange& range) {
    return preview_.findTouchNpcPath(from, target, walker, range);
}

// The end

void MinMapUIPanel::judgeStage() {
    const StageGoal::Standing standing{.isCleared = field_.isCleared(),
                                       .enemiesLeft = static_cast<int>(pieces_.npclist.size()),
                                       .enemiesPassed = field_.enemiesPassed(),
                                       .killNpcPoint = field_.killNpcPoint(),
                                       .isOutOfFuel = !fuel_.canPay()};
    if (goal_.isInEndArea(toCell(activeTile()))) display_->onEnterDangerousAreaTalk([this] { gameWin(); });
    // If isWon and isLost both hold, the win counts, because endStage ignores every call after the
    // first. Entering the end area wins only when the talk calls back.
    if (goal_.isWon(standing)) gameWin();
    if (goal_.isLost(runState.GAME_PLAY_ROUND - roundsBeforeLimit_)) gameOver();
    if (!loop_.isOpening() && !isLeaving()) setHopeless(goal_.whyHopeless(standing, WayAhead(*this)));
}

/// No reason takes it back, since a blast may yet fell whoever was left behind.
void MinMapUIPanel::setHopeless(std::string_view why) {
    // Goes on only when the state changes. With isHopeless_ false and a reason given, both sides
    // are false and the warning is shown; a second, different reason then finds true against false
    // and is dropped.
    if (isHopeless_ != why.empty()) return;
    isHopeless_ = !why.empty();
    display_->tellHopeless(why);
}

void MinMapUIPanel::noteStanding() {
    runState.GAME_END_HP = lineUp_.totalHp();
    runState.GAME_NPC_SIZE = static_cast<int>(pieces_.npclist.size());
    runState.enemiesPassed = field_.enemiesPassed();
    runState.pickupsPassed = field_.pickupsPassed();
    // A summoned boss also sets PLAY_TOBOSS, so that phase alone does not mean the end.
    // NEED_RETURN_MAP tells a battle from a final result, which is why showResult clears it first.
    if (!loop_.isOpening()) display_->checkStart(isLeaving() && !runState.NEED_RETURN_MAP);
}

void MinMapUIPanel::endStage(FightOutcome outcome) {
    if (isLeaving()) return;
    mapState.PLAY_ACTION = MapPhase::PLAY_TOBOSS;
    endAutoPlay();
    guide_.withdrawLocalHelp();
    display_->withdrawQuestion();
    touch_.unLongPress();
    if (outcome == FightOutcome::Won) {
        activeUnit().Win();
        setHopeless({});
    }
    // The wait carries a tag so that onExit can stop it alone.
    delay(
        kStageEndSeconds, [this, outcome] { display_->afterTalk([this, outcome] { showResult(outcome); }); },
        kStageEndAction);
}

void MinMapUIPanel::showResult(FightOutcome outcome) {
    runState.NEED_RETURN_MAP = false;
    noteStanding();
    add(Routes::fightResult({.v = outcome}), kResultZ);
}

}  // namespace salient
