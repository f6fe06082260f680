#pragma once

#include "client/Widget/Overlay.h"
#include "common/Data/Campaign.h"
#include "common/Protocol/GuanKa.h"

namespace salient {

/// The offer of a fight met on a chapter's map. An encounter with another player's army is played back from the
/// server's record; a field battle is a tactical map drawn by the player's level.
class EncounterEventLayer : public Veil {
public:
    /// `event` is one of those two. `closeBack` runs only if the offer is declined.
    EncounterEventLayer(int stageID, const UnknowEventRequest::Reply& event, OwnedCallback closeBack);

private:
    void describe(const UnknowEventRequest::Reply& event);
    EventRequest answer(bool isSelected) const;
    void decline();
    void accept();
    void playEncounter(const EventRequest::Reply& reply);
    void startFieldBattle();

    EventRequest request_;
    bool isFieldBattle_;
    OwnedCallback closeBack_;
    Node* bg_;
};

}  // namespace salient
