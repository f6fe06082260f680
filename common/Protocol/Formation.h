#pragma once

#include "common/Protocol/Basepack.h"
#include "common/Protocol/Soldier.h"

namespace salient {

/// One slot of a line-up.
struct FormationGridSnap {
    Byte serial = 0;                  ///< 1 to 9.
    Id soldierID;                     ///< None for an empty slot.
    std::optional<SoldierSnap> snap;  ///< The card, when another player's line-up is shown.
    FIELDS(serial, soldierID, snap)
};

/// Saves the whole line-up.
struct ChangeFormationRequest : Basepack {
    static constexpr PackType kType{0x0A117001};
    std::vector<FormationGridSnap> formationGridSnaps;
    FIELDS(formationGridSnaps)

    struct Reply : ReplyRecord {
        int result = 0;
        FIELDS(result)
    };
};

/// The line-up after a change.
struct FormationReply : ReplyRecord {
    int result = 0;
    std::vector<FormationGridSnap> formationGridSnaps;
    FIELDS(result, formationGridSnaps)
};

/// Saves the cards of the line-up strip, in its order.
struct FilterFormationRequest : Basepack {
    static constexpr PackType kType{0x0A117003};
    std::vector<Id> soldierIDs;
    FIELDS(soldierIDs)

    using Reply = FormationReply;
};

/// Takes a card off the line-up.
struct OffFormationRequest : Basepack {
    static constexpr PackType kType{0x0A117004};
    std::optional<Id> soldierID;
    FIELDS(soldierID)

    using Reply = FormationReply;
};

/// Puts a card on the line-up.
struct OnFormationRequest : Basepack {
    static constexpr PackType kType{0x0A117005};
    std::optional<Id> soldierID;
    FIELDS(soldierID)

    using Reply = FormationReply;
};

/// Swaps a card of the line-up for another.
struct ExchangeFormationRequest : Basepack {
    static constexpr PackType kType{0x0A117006};
    std::optional<Id> onSoldierID;
    std::optional<Id> offSoldierID;
    FIELDS(onSoldierID, offSoldierID)

    using Reply = FormationReply;
};

/// The command points changed.
struct LevelPointNotify : PushRecord {
    static constexpr PackType kType{0x0C117002};
    int levelPoint = 0;    ///< Available.
    int totalConsume = 0;  ///< In use.
    FIELDS(levelPoint, totalConsume)
};

}  // namespace salient
