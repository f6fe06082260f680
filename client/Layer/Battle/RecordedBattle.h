#pragma once

#include "client/Layer/Battle/FightLayer.h"
#include "client/Layer/Battle/RecordPlayer.h"

namespace salient {

class OpeningScript;

/// A battle that is played back: one that the server has fought, or the opening battle.
class RecordedBattle : public FightLayer {
public:
    explicit RecordedBattle(FightArgs fight);

private:
    const VObj& record() const { return *args().recordjson; }
    void CreateRoles(Side side, const VCamp& camp);
    HudOptions hudOptions();
    void begin();
    void openFire();
    /// Lets the opening battle's script have its say first; in any other battle it just calls back.
    void executePerformance(std::function<void()> callback);

    void RecordEnd(const RecordPlayer::Ending& ending);
    void closeOut(FightOutcome outcome);
    std::unique_ptr<Node> resultScreen(FightOutcome outcome) const;

    RecordPlayer* player_ = nullptr;
    OpeningScript* script_ = nullptr;
};

}  // namespace salient
