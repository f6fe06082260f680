/*
 * Drives a command through its rounds by continuations: every animation or delay gets a function
 * that starts the next stage, and nothing waits in place. Walking repeats through mianLogic() and
 * closeStep(), attacking through checkPlayerAtkNpc() and autoStart(), and both go through
 * autoNpcMoveOne() for the enemies' answer. phase_ keeps out a second command meanwhile, and
 * movePaht_ holds the rest of the walk. A continuation that is dropped or called twice would hang
 * the loop or run two rounds at once.
 */
#include "client/Layer/TacticalMap/TurnLoop.h"

#include "client/Com/Constant.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RunState.h"
#include "client/Layer/TacticalMap/Board/Block.h"
#include "client/Layer/TacticalMap/Board/Item.h"
#include "client/Layer/TacticalMap/MainMapLayer.h"
#include "client/Layer/TacticalMap/MapState.h"
#include "client/Layer/TacticalMap/MinMapUIPanel.h"
#include "client/Widget/Popup/ShowText.h"

namespace salient {
namespace {

constexpr float kMineToastSeconds = 0.5f;
/// Until the player has done this step of the tutorial, nothing stops his units.
constexpr int kFirstGuideStep = 1;

bool isRunOver() {
    // In this phase heroGo() takes no command and checkPlayerEndAutoAtk() lets no further round
    // begin.
    return mapState.PLAY_ACTION == MapPhase::PLAY_TOBOSS;
}

/// Enemies act one after another.
float turnOf(std::size_t place) {
    return static_cast<float>(place) * Constant::NPC_ACTION_TIME;
}

/// Whether an enemy can still do what he was about to: he may have fallen since.
bool isUp(const Ref<ExpandNpc>& enemy) {
    return enemy && !enemy->isDown();
}

/// Gives what each of so many actors calls when it is done. The last of them brings `next`; without any it comes now.
std::function<void()> afterAll(std::size_t actors, const std::function<void()>& next) {
    if (actors == 0) next();
    // The copies of the returned function share one counter. With three actors it goes 3, 2, 1, 0,
    // and only the last call goes on. Every actor must therefore report exactly once, even one
    // that does nothing.
    return [next, busy = std::make_shared<std::size_t>(actors)] {
        if (--*busy == 0) next();
    };
}

}  // namespace

void TurnLoop::open() {
    map_.ranges().showAtkFrame(map_.activeUnit());
    phase_ = Phase::Idle;
    if (mapState.GAME_AOTU_PLAY || isRunOver()) return;
    // The empty round also brings the phase in mapState to PLAY_PLAYMOVE, which roundEnd() sets
    // only after a roundStart().
    roundStart();
    roundEnd();
    gamePause();
}

void TurnLoop::heroGo() {
    if (!isIdle() || isRunOver()) return;
    map_.guide().hideHelp();
    movePaht_ = map_.preview().takePath();
    if (movePaht_.empty()) return;

    phase_ = Phase::Walking;
    mapState.GAME_HERO_STAND = false;
    // A path of just the unit's own cell means attacking from where it stands. No roundStart()
    // comes before moveEnd() here, so an old stop request has to be dropped by hand, or it would
    // prevent the attack.
    if (movePaht_ == Path{toCell(map_.activeTile())}) {
        dropStopRequest();
        moveEnd();
    } else {
        map_.activeUnit().Run();
        mianLogic();
    }
}

void TurnLoop::gamePause() {
    phase_ = Phase::Idle;
    mapState.GAME_HERO_STAND = true;
    map_.camera().zoomOut();
    map_.display().resetOpactity(true);
    map_.guide().noticeTurn();
    map_.delay(0, [this] { map_.display().afterTalk([this] { map_.startWantedAuto(); }); });
}

// Walking

void TurnLoop::mianLogic() {
    roundStart();
    // Nothing in this class takes the walked cell off movePaht_, so the loop relies on
    // npcMoveOne() to shorten it.
    map_.mover().npcMoveOne(map_.activeUnit(), movePaht_, [this] {
        clearMineThen([this] {
            // After a jump or without fuel the enemies get no answer to this step, but the round
            // is still closed.
            if (!playerRCheck()) return closeStep(false);
            autoNpcMoveOne([this] { closeStep(NpcRCheck()); });
        });
    });
    map_.preview().showStepTaken(movePaht_.empty());
}

void TurnLoop::clearMineThen(Next next) {
    Item* mine = map_.activeUnit().isToolSol() ? map_.field().standInMine() : nullptr;
    if (!mine) return next();
    map_.field().clearMine(*mine);
    map_.activeUnit().digWin([next = std::move(next)] {
        ShowText::createAndRun("扫雷成功", kMineToastSeconds);
        next();
    });
}

// The results are kept in variables and not chained, since every part has to happen even when an
// earlier one has already ended the walk.
bool TurnLoop::playerRCheck() {
    const bool hasJumped = map_.field().takeStairs();
    map_.field().checkTalk();
    const bool hasPaid = map_.fuel().oilReduce();
    map_.field().collectPickups();
    map_.lineUp().gatherFollowers();
    return hasPaid && !hasJumped;
}

bool TurnLoop::NpcRCheck() {
    // The death check stands first because it has effects of its own, which must not be skipped
    // when the path is empty.
    return checPlayerDie() && !movePaht_.empty() && checkPlayerEndAutoAtk();
}

void TurnLoop::closeStep(bool walksOn) {
    roundEnd();
    // Asked again, since roundEnd() judges the stage and may have ended the run.
    if (walksOn && checkPlayerEndAutoAtk()) return mianLogic();
    moveEnd();
}

void TurnLoop::moveEnd() {
    // A walk that was cut short leaves cells behind, which must not be carried into the next
    // command.
    movePaht_.clear();
    map_.field().agePickups();
    // A mine whose time was up may have killed.
    checPlayerDie();
    map_.noteStanding();

    ExpandNpc& unit = map_.activeUnit();
    if (unit.ani_state() != AniState::Win) unit.Stand();
    map_.preview().clear();
    map_.ranges().showAtkFrame(unit);
    map_.display().showTurn();
    map_.display().resetOpactity(true);
    if (!checkPlayerEndAutoAtk()) return gamePause();

    phase_ = Phase::Attacking;
    // Starts a frame later, so the attack is not nested in the callbacks of the walk.
    const auto attack = [this] { map_.delay(0, [this] { checkPlayerAtkNpc(); }); };
    mapState.GAME_AOTU_PLAY ? map_.autoPlayer().changeHero(attack) : attack();
}

// Attacking

void TurnLoop::checkPlayerAtkNpc() {
    // A frame has passed since the last round, and in it the player may have asked to stop.
    if (!checkPlayerEndAutoAtk()) return gamePause();
    std::vector<TargetRef> targets = map_.ranges().targets();
    // Looked up before fuel is paid, so only an attack with a target costs any. A buff cast here
    // belongs to no round.
    if (targets.empty()) return acts_.runBuff(map_.activeUnit(), [this] { finishCommand(); });
    if (!map_.fuel().oilReduce()) {
        // No round is under way whose end would notice that the fuel is spent.
        if (map_.goal().wantsFuelSpent()) map_.gameWin();
        return gamePause();
    }
    map_.camera().zoomIn();
    autoStart(std::move(targets));
}

void TurnLoop::autoStart(std::vector<TargetRef> targets) {
    roundStart();
    for (const TargetRef& target : targets) {
        // Targets that are not an ExpandNpc are still shot at but have no stance to change.
        auto* enemy = dynamic_cast<ExpandNpc*>(&target->node());
        if (!enemy) continue;
        // isStartAction lets countSkillRounds() advance this enemy's cooldown from now on.
        enemy->Attack = enemy->isStartAction = true;
        enemy->Stand();
    }
    acts_.runShoot(map_.activeUnit(), std::move(targets), [this] {
        autoNpcMoveOne([this] {
            roundEnd();
            map_.delay(0, [this] { checkPlayerAtkNpc(); });
        });
    });
}

void TurnLoop::finishCommand() {
    if (!mapState.GAME_AOTU_PLAY) return gamePause();
    const auto goOn = [this] {
        // Auto-play is tested a second time because it may have been switched off during the talk.
        // Until then phase_ is not Idle, so heroGo() refuses commands.
        if (!mapState.GAME_AOTU_PLAY) return gamePause();
        phase_ = Phase::Idle;
        map_.display().resetOpactity(true);
        map_.autoPlayer().startAotu();
    };
    map_.delay(0, [this, goOn] { map_.display().afterTalk(goOn); });
}

// The enemies' turn

void TurnLoop::autoNpcMoveOne(Next next) {
    for (const Ref<ExpandNpc>& enemy : map_.pieces().npclist) enemy->hitAtk = false;
    // The delay matters even without enemies: next would then be called at once, and pursue()
    // would read reAtkPath before playerAiDefault() has run.
    autoNpcAtkPlayer([this, next = std::move(next)] { map_.delay(0, [this, next] { pursue(next); }); });
    map_.mover().playerAiDefault(map_.pieces().npclist, map_.activeUnit());
}

void TurnLoop::autoNpcAtkPlayer(const Next& next) {
    const std::vector<Ref<ExpandNpc>>& enemies = map_.pieces().npclist;
    const Next done = afterAll(enemies.size(), next);
    for (std::size_t place = 0; place < enemies.size(); ++place) {
        const Ref<ExpandNpc>& enemy = enemies[place];
        if (!map_.ranges().checkAtkInNpcOne(*enemy)) {
            acts_.runBuff(*enemy, done);
            continue;
        }
        enemy->hitAtk = enemy->isStartAction = true;
        // The place counts every enemy, including those that do not fire. If only the first and
        // third are in range, they fire at 0 and 2 * NPC_ACTION_TIME.
        map_.delay(turnOf(place), [this, enemy, done] { isUp(enemy) ? enemyFires(*enemy, done) : done(); });
    }
}

void TurnLoop::enemyFires(ExpandNpc& enemy, Next done) {
    // Remembered until the round ends, so that checPlayerDie() can let these enemies cheer.
    roundAttackers_.emplace_back(&enemy);
    map_.display().redBlink();
    acts_.runShoot(enemy, {map_.activeUnit()}, std::move(done));
}

void TurnLoop::pursue(const Next& next) {
    // A copy, because enemies without a move are struck out of it and the real list must keep
    // them.
    std::vector<Ref<ExpandNpc>> movers = map_.pieces().npclist;
    // Of two whose next step is the same, the second waits.
    std::vector<MapCell> taken;
    // The earlier in the list wins a cell. If three enemies want (4,2), (4,2) and (5,2), the first
    // and third move, and their turns follow each other without a gap.
    std::erase_if(movers, [&](const Ref<ExpandNpc>& enemy) {
        if (enemy->reAtkPath.empty() || enemy->isStande()) return true;
        const MapCell step = enemy->reAtkPath.front();
        if (std::ranges::count(taken, step) > 0) return true;
        taken.push_back(step);
        return false;
    });
    const Next done = afterAll(movers.size(), next);
    for (std::size_t place = 0; place < movers.size(); ++place) {
        // The reference is copied into the callback, as the local list is gone when the delay
        // ends.
        map_.delay(turnOf(place), [this, enemy = movers[place], done] {
            isUp(enemy) ? map_.mover().npcMoveOne(*enemy, enemy->reAtkPath, done) : done();
        });
    }
}

// Rounds

void TurnLoop::roundStart() {
    mapState.PLAY_ACTION = MapPhase::PLAY_PLAYATK;
    mapState.GAME_HERO_STAND = false;
    // A stop request therefore only counts in the round in which it was made, and is read between
    // that round's end and the next start.
    dropStopRequest();

    const MapPieces& pieces = map_.pieces();
    for (const Ref<Block>& block : pieces.blocklist) block->roundStart();
    for (const Ref<ExpandNpc>& enemy : pieces.npclist) {
        enemy->BuffRoundStart();
        enemy->updateSuppress(Formula::Restriction::None);
    }
    for (const Ref<ExpandNpc>& unit : pieces.herolist) {
        if (!unit->isDown()) unit->BuffRoundStart();
    }
    map_.display().resetOpactity(false);
    map_.display().showTurn();
}

void TurnLoop::roundEnd() {
    ++runState.GAME_PLAY_ROUND;
    // Any other phase was set during the round, such as the end of the run, and has to survive.
    if (mapState.PLAY_ACTION == MapPhase::PLAY_PLAYATK) mapState.PLAY_ACTION = MapPhase::PLAY_PLAYMOVE;

    map_.field().sweep();
    // Comes before roundAttackers_ is cleared below, since it needs to know who fired.
    checPlayerDie();
    map_.judgeStage();
    map_.field().checkTalk();
    map_.field().refreshOccupancy();

    countSkillRounds();
    roundAttackers_.clear();
    map_.noteStanding();

    map_.lineUp().updateHpProg();
    map_.lineUp().takeTerrain();
    map_.lineUp().revealFog();
    map_.ranges().updateNpcFrames();
    // Attack rounds are a frame apart, in which the stop control must neither flicker nor lose a finger.
    if (phase_ != Phase::Attacking) map_.display().resetOpactity(true);
}

void TurnLoop::countSkillRounds() {
    for (const Ref<ExpandNpc>& unit : map_.pieces().herolist) {
        // A skill sets the count to 0 and the end of the same attack round makes it 1. With a
        // cooldown of 2 the next round brings a shot and the one after it the skill again.
        if (!unit->isDown()) ++unit->skillRound;
        unit->BuffRoundEnd();
    }
    for (const Ref<ExpandNpc>& enemy : map_.pieces().npclist) {
        if (enemy->isStartAction) ++enemy->skillRound;
        enemy->BuffRoundEnd();
    }
    map_.lineUp().updateSkillBar();
}

bool TurnLoop::checkPlayerEndAutoAtk() const {
    return !isRunOver() && !(isStopRequested_ && PlayerInfo::getHelpIndext(kFirstGuideStep));
}

bool TurnLoop::checPlayerDie() {
    ExpandNpc& unit = map_.activeUnit();
    // The exchange marks the death as handled, so the several calls within a round deal with it
    // only once.
    if (!unit.isDown() || std::exchange(unit.isCheckDie, true)) return true;

    for (const Ref<ExpandNpc>& enemy : roundAttackers_) {
        if (isUp(enemy)) enemy->PlayEmoticon(Emote::Cheerful);
    }
    se::PlayEffect("res/sound/a_die.mp3");
    ++runState.GAME_END_ISDIE;
    // Auto-play ends here too, but lets the next unit finish the fight.
    if (!mapState.GAME_AOTU_PLAY) stopMoveAction();
    map_.endAutoPlay();

    const ExpandNpc* heir = map_.lineUp().firstLiving();
    map_.display().mapTopUi().showMood(heir ? MapTopUi::Mood::Shock : MapTopUi::Mood::Die);
    if (!heir) {
        map_.gameOver();
        return true;
    }
    // The heir has to be active before roundEnd(), which asks for the active unit again and would
    // otherwise meet the fallen one.
    map_.display().change(heir->changeIndext);
    roundEnd();
    return false;
}

}  // namespace salient
