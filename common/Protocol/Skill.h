#pragma once

#include "common/Protocol/Basepack.h"

namespace salient {

/// A skill of a troop card or a commander.
struct SkillSnap {
    Id skillID;
    int tempID = 0;
    int skillLevel = 0;
    bool isUse = false;
    FIELDS(skillID, tempID, skillLevel, isUse)
};

/// Makes a troop card forget a skill.
struct ForgetSkillRequest : Basepack {
    static constexpr PackType kType{0x0A114001};
    std::optional<Id> skillID;
    std::optional<Id> soldierID;
    std::optional<Id> leaderID;
    FIELDS(skillID, soldierID, leaderID)
};

/// Puts one more point into a commander skill.
struct SkillAddPointRequest : Deal {
    static constexpr PackType kType{0x0A114002};
    std::optional<Id> leaderID;
    std::optional<Id> skillID;
    FIELDS(leaderID, skillID)

    struct Reply : ReplyRecord {
        int isSuccess = 0;
        FIELDS(isSuccess)
    };
};

/// Gives a commander his skill points back.
struct ClearLeaderSkillRequest : Deal {
    static constexpr PackType kType{0x0A114003};
    std::optional<Id> leaderID;
    FIELDS(leaderID)

    struct Reply : ReplyRecord {
        int isSuccess = 0;
        FIELDS(isSuccess)
    };
};

/// All the skills of the card or, when none is named, of the commander.
struct SkillChangeNotify : PushRecord {
    static constexpr PackType kType{0x0C114000};
    Id soldierID;
    Id leaderID;
    std::vector<SkillSnap> skillSnapList;
    FIELDS(soldierID, leaderID, skillSnapList)
};

}  // namespace salient
