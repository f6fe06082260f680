#pragma once

#include "common/Data/Codes.h"
#include "common/Protocol/Basepack.h"
#include "common/Protocol/GuanKa.h"

namespace salient {

/// A run of the endless challenge.
struct UnlimitedRunSnap {
    int topID = 1;  ///< The floor to play next.
    int hp = 0;     ///< The bonuses gathered, in per cent.
    int attack = 0;
    int defense = 0;
    int speed = 0;
    bool isProp = false;  ///< A bonus waits to be chosen.
    FIELDS(topID, hp, attack, defense, speed, isProp)

    /// Adds to one of the four bonuses; any other attribute has none.
    void raise(Constant::CardProperty property, int amount) {
        switch (property) {
            case Constant::CardProperty::HP: hp += amount; break;
            case Constant::CardProperty::PHYSIC_ATTACK: attack += amount; break;
            case Constant::CardProperty::PHYSIC_DEFENSE: defense += amount; break;
            case Constant::CardProperty::ATTACK_SPEED: speed += amount; break;
            default: break;
        }
    }
};

/// A row of the endless challenge's own ranking.
struct UnlimitedRankSnap {
    int rank = 0;
    std::string name;
    int level = 0;
    int ceng = 0;  ///< The floor reached.
    int star = 0;
    int camp = 0;
    FIELDS(rank, name, level, ceng, star, camp)
};

/// A reward of the endless challenge.
struct RewardSnap {
    int type = 0;
    int id = 0;
    int number = 0;
    FIELDS(type, id, number)
};

/// The attempts left in one kind of daily copy.
struct DailyCopySnap {
    int type = 0;
    int left = 0;
    FIELDS(type, left)
};

/// Asks for the state of the endless challenge.
struct GetUnlimitedPassRequest : Basepack {
    static constexpr PackType kType{0x0A133001};

    struct Reply : ReplyRecord {
        int left = 0;  ///< Attempts left.
        int currentStar = 0;
        int totalStar = 0;
        int current = 0;
        std::optional<UnlimitedRunSnap> snap;
        FIELDS(left, currentStar, totalStar, current, snap)
    };
};

/// Takes one of the bonuses on offer.
struct ChoiceUnlimitedPropertyRequest : Basepack {
    static constexpr PackType kType{0x0A133002};
    std::optional<int> tempID;
    FIELDS(tempID)
};

/// Ends the current run.
struct LeftUnlimitedRequest : Basepack {
    static constexpr PackType kType{0x0A133004};
};

/// Reports a battle of the endless challenge.
struct FinishUnlimitedRequest : Basepack {
    static constexpr PackType kType{0x0A133005};
    std::optional<int> tempID;  ///< The floor.
    std::optional<int> type;    ///< The difficulty, 1 to 3.
    std::optional<bool> isWin;
    std::optional<int> pingJia;  ///< The stars earned.
    FIELDS(tempID, type, isWin, pingJia)

    struct Reply : ReplyRecord {
        int type = 0;  ///< Once the run has ended the new rank; 0 when unchanged, -1 when not ranked.
        FIELDS(type)
    };
};

/// Asks for the ranking of the endless challenge.
struct GetUnlimitedRankRequest : Basepack {
    static constexpr PackType kType{0x0A133006};

    struct Reply : ReplyRecord {
        std::vector<UnlimitedRankSnap> snaps;
        FIELDS(snaps)
    };
};

/// Starts a battle of the endless challenge.
struct UnlimitedBattleRequest : Basepack {
    static constexpr PackType kType{0x0A133007};
    std::optional<int> tempID;  ///< The floor.
    std::optional<int> type;    ///< The difficulty, 1 to 3.
    FIELDS(tempID, type)
};

/// Asks what the endless challenge has brought at the floor reached.
struct GetUnlimitedRewardRequest : Basepack {
    static constexpr PackType kType{0x0A133008};

    struct Reply : ReplyRecord {
        int fiveStar = 0;
        int moneyBill = 0;
        std::vector<RewardSnap> snaps;
        FIELDS(fiveStar, moneyBill, snaps)
    };
};

/// Asks for the three bonuses on offer at a floor.
struct GetUnlimitedPropertyRequest : Basepack {
    static constexpr PackType kType{0x0A133009};
    std::optional<int> ceng;
    FIELDS(ceng)

    struct Reply : ReplyRecord {
        std::vector<int> tempIds;
        FIELDS(tempIds)
    };
};

/// Enters a daily copy.
struct EnterCopyRequest : Basepack {
    static constexpr PackType kType{0x0A134001};
    std::optional<int> copyID;
    FIELDS(copyID)

    struct Reply : ReplyRecord {
        int result = 0;
        FIELDS(result)
    };
};

/// Reports a won daily copy.
struct CopyFinishRequest : Basepack {
    static constexpr PackType kType{0x0A134002};
    std::optional<int> copyID;
    std::optional<bool> isWin;
    std::optional<int> pickMoney;
    std::vector<int> pickBaoXiangIDs;
    std::vector<int> pickBaoXiangCounts;
    FIELDS(copyID, isWin, pickMoney, pickBaoXiangIDs, pickBaoXiangCounts)

    struct Reply : ReplyRecord {
        std::optional<GuanKaAwardSnap> guanKaAwardSnap;
        FIELDS(guanKaAwardSnap)
    };
};

/// Asks for the state of the daily copies.
struct OpenDailyCopyRequest : Basepack {
    static constexpr PackType kType{0x0A134004};

    struct Reply : ReplyRecord {
        std::int64_t currentTime = 0;  ///< Milliseconds since the epoch.
        std::vector<DailyCopySnap> dailyCopySnaps;
        FIELDS(currentTime, dailyCopySnaps)
    };
};

}  // namespace salient
