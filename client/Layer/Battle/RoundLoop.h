#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "client/Layer/Battle/CommanderStrike.h"

namespace salient {

/// How a simulated battle was decided.
struct Verdict {
    Side winner = Side::Left;
    bool byRoundLimit = false;
    bool lastOneIsRunMonster = false;  ///< The last enemy fled.
};

/// The rounds of a simulated battle. In each, every unit acts once, fastest first, and between two turns a commander
/// skill may be released. Animations and delays drive it; it stops for good when the battle is decided.
class RoundLoop : public Node {
public:
    struct Rules {
        int maxRound = 0;
        /// The stars as the battle stands. A battle that gives none, such as a daily copy, does without it.
        std::function<StarStanding()> stars;
        /// The saved line-up, whose camps say who lends a commander skill its power.
        std::vector<LineUpTroop> playerOnFightData;
    };

    RoundLoop(Battlefield& field, FightHud& hud, Rules rules, std::function<void(const Verdict&)> decided);

    /// Shows the stars as the battle stands, if it has any.
    void updateStars();
    /// Begins the first round.
    void RoundStart();
    /// The rounds completed, the one in which the battle was decided included.
    int game_fight_round() const { return rounds_; }

private:
    /// One step: the end of the battle or the round, a commander skill, or the next unit's turn.
    void step();
    void stepAfter(float seconds);
    std::optional<Verdict> CheckGameEnd() const;
    void RoundEnd();
    void countDownRunaways();

    void takeTurn(BattleUnit& unit);
    void UnitAttack(BattleUnit& unit);
    void castSkill(BattleUnit& unit);
    void RoundLoopEnd(BattleUnit& unit);

    void queueCommanderSkill(const CommanderSkill& skill);
    void releaseCommanderSkill(const CommanderSkill& skill);
    void strike(const CommanderSkill& skill);

    /// `attacker` is null for a commander.
    void RoleDamageCallback(BattleUnit* attacker, Side struck, const HitRecord& hit);
    /// The player collects a runaway's coins as it loses health, and has them all when it falls.
    void shedCoins(BattleUnit& runaway);
    void endAction();

    Battlefield& field_;
    FightHud& hud_;
    CommanderStrike& strike_;
    Rules rules_;
    std::function<void(const Verdict&)> decided_;

    UnitList fightQueue_;  ///< Those yet to act in this round, the next one last.
    Ref<BattleUnit> acting_;
    const CommanderSkill* queuedSkill_ = nullptr;
    bool isInCommanderSkill_ = false;  ///< A skill is queued, or in its skill time.
    int rounds_ = 0;
    int roundsBefore_;  ///< Those played on the tactical map that the battle was pushed over.
    bool lastOneIsRunMonster_ = false;
};

}  // namespace salient
