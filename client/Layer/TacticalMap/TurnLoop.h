#pragma once

#include <functional>
#include <vector>

#include "client/Layer/TacticalMap/SkillManage.h"
#include "common/Rules/Grid.h"

namespace salient {

/// Plays the rounds of the tactical map. A command is a walk and then a chain of attacks; every step and every attack
/// is one round, in which the enemies answer:
///
///     Idle -> Walking:    roundStart, the step, what lies on the tile, the enemies' turn, roundEnd; again while a path
///                         is left
///          -> Attacking:  roundStart, the act, the enemies' turn, roundEnd; again while something is in range
///          -> Idle
///
/// A request to stop, a death, an empty tank and the end of the stage are heeded between rounds.
class TurnLoop {
public:
    enum class Phase { Opening, Idle, Walking, Attacking };

    explicit TurnLoop(MinMapUIPanel& map) : map_(map), acts_(map) {}

    bool isOpening() const { return phase_ == Phase::Opening; }
    /// Waiting for a command of the player or of auto-play.
    bool isIdle() const { return phase_ == Phase::Idle; }
    /// Carrying one out, also between two of its rounds.
    bool isBusy() const { return phase_ == Phase::Walking || phase_ == Phase::Attacking; }

    /// Ends the opening. Unless auto-play is on already, an empty round passes and the player may move.
    void open();
    /// Carries out the previewed move, if there is one and no other is under way.
    void heroGo();
    void stopMoveAction() { isStopRequested_ = true; }
    void dropStopRequest() { isStopRequested_ = false; }
    /// The active unit waits for the player.
    void gamePause();

    /// Closes a round: clears away the dead, judges the stage and redraws.
    void roundEnd();

private:
    using Next = std::function<void()>;

    // Walking
    void mianLogic();
    void clearMineThen(Next next);
    bool playerRCheck();
    bool NpcRCheck();
    void closeStep(bool walksOn);
    void moveEnd();

    // Attacking
    void checkPlayerAtkNpc();
    void autoStart(std::vector<TargetRef> targets);
    void finishCommand();

    // The enemies' turn
    void autoNpcMoveOne(Next next);
    void autoNpcAtkPlayer(const Next& next);
    void enemyFires(ExpandNpc& enemy, Next done);
    void pursue(const Next& next);

    // Rounds
    void roundStart();
    void countSkillRounds();
    bool checkPlayerEndAutoAtk() const;
    /// Deals with the death of the active unit. False if another unit has taken over, which closes the round.
    bool checPlayerDie();

    MinMapUIPanel& map_;
    SkillManage acts_;
    Phase phase_ = Phase::Opening;
    Path movePaht_;  ///< The cells still to walk.
    bool isStopRequested_ = false;
    std::vector<Ref<ExpandNpc>> roundAttackers_;
};

}  // namespace salient
