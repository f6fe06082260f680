#pragma once

#include "client/Com/Routes/Result.h"
#include "client/Widget/Overlay.h"

namespace salient {

/// The result of a map event, with its rewards and the way back to the stage map.
class EncounterEndLayer : public Veil {
public:
    struct FieldBattle {
        FightOutcome isWin = FightOutcome::Unknown;
        int star = 1;
    };

    /// An encounter with another player: the winner is named on the left.
    explicit EncounterEndLayer(const EncounterEndArgs& args);
    /// A field battle, which it reports. The rewards come with the reply.
    explicit EncounterEndLayer(const FieldBattle& battle);

private:
    explicit EncounterEndLayer(bool isWin);

    void showName(const char* plate, const std::string& name, Color color);
    void showFieldResult(bool isWin, int star);
    void createListView(std::vector<Award> awards);
    void onNextButtonClicked();
};

}  // namespace salient
