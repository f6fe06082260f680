#pragma once

#include "common/Data/RedPoint.h"
#include "common/Protocol/Basepack.h"
#include "common/Protocol/PlayerRecords.h"

namespace salient {

/// Creates the account's role on a game server.
struct CreateRoleRequest : Basepack {
    static constexpr PackType kType{0x0A112000};
    std::optional<std::string> token;
    std::optional<std::string> accountID;  ///< The user name of the token login.
    std::optional<std::string> name;
    std::optional<int> camp;
    std::optional<int> sex;
    std::optional<std::string> publishChannel;
    std::optional<int> leaderTempID;
    std::optional<std::string> imei;
    std::optional<std::string> mac;
    std::optional<int> zoneID;
    std::optional<std::string> zoneName;
    std::optional<std::string> berInvitCode;
    std::optional<std::string> headIcon;
    FIELDS(token, accountID, name, camp, sex, publishChannel, leaderTempID, imei, mac, zoneID, zoneName, berInvitCode,
           headIcon)

    struct Reply : ReplyRecord {
        int result = 0;  ///< 1 created; -1 token, -2 name taken, -3 commander, -4 role exists, -5 illegal name, -6 name
                         ///< too long.
        Id roleID;
        std::string name;
        FIELDS(result, roleID, name)
    };
};

/// Asks which role the account has on a game server.
struct RolesRequest : Basepack {
    static constexpr PackType kType{0x0A112002};
    std::optional<std::string> token;
    std::optional<std::string> username;
    std::optional<int> zoneID;
    std::optional<std::string> zoneName;
    FIELDS(token, username, zoneID, zoneName)

    struct Reply : ReplyRecord {
        int result = 0;            ///< 1 answered, 3 the token check failed.
        Id roleID;                 ///< None when the account has no role yet.
        bool lacksLeader = false;  ///< He was never confirmed, and the role has not been in the game.
        FIELDS(result, roleID, lacksLeader)
    };
};

/// Redeems a gift code.
struct CdKeyDuiHuanRequest : Deal {
    static constexpr PackType kType{0x0A112003};
    std::optional<std::string> key;
    FIELDS(key)

    struct Reply : ReplyRecord {
        int result = 0;
        std::string reward;  ///< An award string.
        FIELDS(result, reward)
    };
};

/// Asks for role names to offer.
struct GainRandomNamesRequest : Basepack {
    static constexpr PackType kType{0x0A112005};

    struct Reply : ReplyRecord {
        std::vector<std::string> randomNames;
        FIELDS(randomNames)
    };
};

/// Buys stamina for diamonds.
struct BuyPowerRequest : Deal {
    static constexpr PackType kType{0x0A112006};

    struct Reply : ReplyRecord {
        int result = 0;
        FIELDS(result)
    };
};

/// Fragment counts.
struct SplitListReply : ReplyRecord {
    std::vector<SplitSnap> splitSnapList;
    FIELDS(splitSnapList)
};

/// Asks for the commander fragments held.
struct LeaderSplitRequest : Basepack {
    static constexpr PackType kType{0x0A112007};

    using Reply = SplitListReply;
};

/// Asks for the troop fragments held.
struct SoldierSplitRequest : Basepack {
    static constexpr PackType kType{0x0A112008};

    using Reply = SplitListReply;
};

/// The state of the eight-day login reward.
struct KeepLoginReply : ReplyRecord {
    int lastReceiveDay = 0;  ///< The last day claimed, 0 to 8.
    int todayIsReceive = 0;  ///< 0 while today's reward is open.
    FIELDS(lastReceiveDay, todayIsReceive)
};

/// Asks for the state of the eight-day login reward.
struct KeepLoginRequest : Basepack {
    static constexpr PackType kType{0x0A112009};

    using Reply = KeepLoginReply;
};

/// Claims today's eight-day login reward.
struct KeepLoginReceiveAwardRequest : Deal {
    static constexpr PackType kType{0x0A112010};

    using Reply = KeepLoginReply;
};

/// Asks whether the town should open the login reward.
struct KeepPopUpRequest : Basepack {
    static constexpr PackType kType{0x0A112011};

    struct Reply : ReplyRecord {
        int isPop = 0;
        FIELDS(isPop)
    };
};

/// Changes the player's avatar.
struct ChoicePlayerIconRequest : Basepack {
    static constexpr PackType kType{0x0A112012};
    std::optional<std::string> playerIcon;
    FIELDS(playerIcon)

    struct Reply : ReplyRecord {
        std::optional<std::string> playerIcon;  ///< Present when it was changed.
        FIELDS(playerIcon)
    };
};

/// Asks for the raised red points, which come as RedPointNotify pushes.
struct RedPointRequest : Basepack {
    static constexpr PackType kType{0x0A112013};
};

/// Asks how long a stage buff lasts; the answer is a BuffNotify.
struct BuffRequest : Basepack {
    static constexpr PackType kType{0x0A139001};
    std::optional<int> buffType;
    FIELDS(buffType)
};

/// Whose value an AttributeChangeNotify changes.
enum class AttributeOwner {
    Player = 1,
    Soldier = 2,
    Leader = 3,
};

/// Which value an AttributeChangeNotify changes.
enum class Attribute {
    Money = 1,
    Gold = 2,
    LevelPoint = 3,
    TiLi = 4,
    SoldierPoint = 5,
    Exp = 6,
    Level = 7,
    BuyTiLi = 8,
    BuySoldierPoint = 9,
    JieDuan = 10,
    Renown = 12,
    Honor = 14,
};

/// One value of the player, a troop card or a commander changed.
struct AttributeChangeNotify : PushRecord {
    static constexpr PackType kType{0x0C112001};
    AttributeOwner owner{};
    Attribute xhpType{};
    int tar = 0;  ///< The new value.
    int src = 0;  ///< The old value.
    int add = 0;  ///< The difference.
    Id soldierID;
    Id leaderID;
    FIELDS(owner, xhpType, tar, src, add, soldierID, leaderID)
};

/// The player's fight value changed.
struct FightValueNotify : PushRecord {
    static constexpr PackType kType{0x0C112002};
    Count orgFightValue;
    Count curFightValue;
    FIELDS(orgFightValue, curFightValue)
};

/// Raises a red point.
struct RedPointNotify : PushRecord {
    static constexpr PackType kType{0x0C112003};
    std::optional<CommonRedPoint::Type> key;
    FIELDS(key)
};

/// What a fragment is a fragment of.
enum class SplitOwner {
    Leader = 1,
    Soldier = 2,
};

/// A fragment count changed.
struct SplitChangeNotify : PushRecord {
    static constexpr PackType kType{0x0C112004};
    SplitOwner owner{};
    int tempID = 0;
    Count curCount;
    Count orgCount;
    int isChange = 0;  ///< 1 when the fragments came in place of a card that the player had already.
    FIELDS(owner, tempID, curCount, orgCount, isChange)
};

/// How long a stage buff lasts.
struct BuffNotify : PushRecord {
    static constexpr PackType kType{0x0B139001};
    int buffType = 0;
    std::int64_t buffRemainTime = 0;
    FIELDS(buffType, buffRemainTime)
};

}  // namespace salient
