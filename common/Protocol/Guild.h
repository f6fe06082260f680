#pragma once

#include "common/Protocol/Basepack.h"
#include "common/Protocol/BattleRecord.h"
#include "common/Protocol/PlayerRecords.h"
#include "common/Protocol/Soldier.h"

namespace salient {

/// A guild.
struct GuildSnap {
    std::string name;
    std::string icon;
    int level = 0;
    std::string chairmanName;
    std::string desc;
    int count = 0;
    int limitCount = 0;
    int joinMinLevel = 0;
    Id guildID;
    int guildCode = 0;
    std::string founder;
    Id founderID;
    int type = 0;
    std::string notice;
    std::int64_t currentExp = 0;
    int isAutoAgree = 0;          ///< -1 closed, 0 by approval, 1 open to all.
    std::int64_t createTime = 0;  ///< Milliseconds since the epoch.
    int dayGetExp = 0;
    FIELDS(name, icon, level, chairmanName, desc, count, limitCount, joinMinLevel, guildID, guildCode, founder,
           founderID, type, notice, currentExp, isAutoAgree, createTime, dayGetExp)
};

/// A member or an applicant.
struct MemberSnap {
    PlayerSnapDs snap;
    bool isOnline = false;
    int jobWeight = 0;  ///< 1 leader, 2 deputy, 3 member.
    FIELDS(snap, isOnline, jobWeight)
};

/// The player's standing in his guild.
struct GuildDataSnap {
    int totalContri = 0;
    int mobaiReward = 0;  ///< Coins earned by being worshipped.
    int dayMobaiTimes = 0;
    FIELDS(totalContri, mobaiReward, dayMobaiTimes)
};

/// A line of the guild log.
struct GuildTraceSnap {
    Id traceID;
    Id guildID;
    std::string trace;
    std::int64_t createTime = 0;  ///< Milliseconds since the epoch.
    FIELDS(traceID, guildID, trace, createTime)
};

/// A boss copy of the guild.
struct BossSnap {
    int guanKaBossTempID = 0;
    int monsterTempID = 0;
    int bossTimes = 0;  ///< Attempts used.
    bool isOpenAttack = false;
    int curHp = 0;  ///< 0 for one that was slain today, and can't be opened again before tomorrow.
    int totalHp = 0;
    int myHarm = 0;
    int myHarmDouPercent = 0;  ///< In hundredths of a per cent.
    FIELDS(guanKaBossTempID, monsterTempID, bossTimes, isOpenAttack, curHp, totalHp, myHarm, myHarmDouPercent)
};

/// A battle against a guild boss.
struct BattleSnap {
    int curHp = 0;
    int totalHp = 0;
    int harm = 0;
    int harmDouPercent = 0;  ///< In hundredths of a per cent.
    int money = 0;
    std::optional<VObj> vobj;
    FIELDS(curHp, totalHp, harm, harmDouPercent, money, vobj)
};

/// A troop card posted as a mercenary.
struct EmploySnap {
    Id employID;
    Id playerID;
    Id guildID;
    std::int64_t sendTime = 0;  ///< Milliseconds since the epoch.
    int reward = 0;             ///< Earned so far.
    Id soilderID;               ///< The card posted.
    std::string name;
    int tempID = 0;
    Id soldierID;
    int exp = 0;
    int expOfUpgrade = 0;
    int level = 0;
    int soldierCount = 0;
    int jieDuan = 0;
    int fightValue = 0;
    int star = 0;
    bool isPaid = false;  ///< By the player who may hire it, for a battle that was broken off.
    FIELDS(employID, playerID, guildID, sendTime, reward, soilderID, name, tempID, soldierID, exp, expOfUpgrade, level,
           soldierCount, jieDuan, fightValue, star, isPaid)
};

/// Founds a guild.
struct CreateGuildRequest : Deal {
    static constexpr PackType kType{0x0A141001};
    std::optional<std::string> name;
    std::optional<std::string> icon;
    FIELDS(name, icon)

    struct Reply : ReplyRecord {
        int isSuccess = 0;
        FIELDS(isSuccess)
    };
};

/// Finds a guild by its number.
struct SearchGuildRequest : Basepack {
    static constexpr PackType kType{0x0A141002};
    std::optional<int> guildCode;
    FIELDS(guildCode)

    struct Reply : ReplyRecord {
        std::optional<GuildSnap> snap;
        FIELDS(snap)
    };
};

/// Asks for the player's guild or, when he has none, for guilds to join.
struct GuildRequest : Basepack {
    static constexpr PackType kType{0x0A141003};

    struct Reply : ReplyRecord {
        int isIn = 0;
        std::vector<GuildSnap> suildSnapList;  ///< The own guild comes first.
        std::vector<MemberSnap> memberCfmSnapList;
        int totalContri = 0;
        FIELDS(isIn, suildSnapList, memberCfmSnapList, totalContri)
    };
};

/// Applies to a guild, or joins one that is open to all.
struct AppJoinGuildRequest : Basepack {
    static constexpr PackType kType{0x0A141004};
    std::optional<Id> guildID;
    FIELDS(guildID)

    struct Reply : ReplyRecord {
        int isSuccess = 0;
        FIELDS(isSuccess)
    };
};

/// Accepts an applicant.
struct AgreeJoinGuildRequest : Basepack {
    static constexpr PackType kType{0x0A141005};
    std::optional<Id> playerID;
    FIELDS(playerID)
};

/// Turns an applicant down.
struct RefuseJoinGuildRequest : Basepack {
    static constexpr PackType kType{0x0A141006};
    std::optional<Id> playerID;
    FIELDS(playerID)
};

/// Expels a member.
struct KickOutGuildRequest : Basepack {
    static constexpr PackType kType{0x0A141007};
    std::optional<Id> kickPlayerID;
    FIELDS(kickPlayerID)
};

/// Leaves the guild.
struct QuitGuildRequest : Basepack {
    static constexpr PackType kType{0x0A141008};
};

/// Worships a member of a higher level.
struct MobaiRequest : Deal {
    static constexpr PackType kType{0x0A141009};
    std::optional<Id> berID;
    std::optional<int> type;  ///< 1 to 3.
    FIELDS(berID, type)
};

/// Asks for the open applications.
struct LookAppListRequest : Basepack {
    static constexpr PackType kType{0x0A141010};

    struct Reply : ReplyRecord {
        std::vector<MemberSnap> snaps;
        FIELDS(snaps)
    };
};

/// Disbands the guild.
struct KillGuildRequest : Basepack {
    static constexpr PackType kType{0x0A141011};
};

/// Raises the guild's level.
struct LevelupGuildRequest : Deal {
    static constexpr PackType kType{0x0A141012};
};

/// Donates guild orders.
struct ContriRequest : Deal {
    static constexpr PackType kType{0x0A141013};
    std::optional<int> number;
    FIELDS(number)
};

/// Collects the coins earned by being worshipped.
struct MobaiRecRewardsRequest : Deal {
    static constexpr PackType kType{0x0A141014};
};

/// Replaces the guild's notice.
struct ModifyNoticeRequest : Basepack {
    static constexpr PackType kType{0x0A141015};
    std::optional<std::string> notice;
    FIELDS(notice)
};

/// Gives a member a job.
struct SetJobRequest : Basepack {
    static constexpr PackType kType{0x0A141016};
    std::optional<Id> berID;
    std::optional<int> job;  ///< 1 hands over the lead, 2 deputy, 3 member.
    FIELDS(berID, job)
};

/// Asks for the guild log.
struct ViewGuildTraceRequest : Basepack {
    static constexpr PackType kType{0x0A141017};

    struct Reply : ReplyRecord {
        std::vector<GuildTraceSnap> snaps;
        FIELDS(snaps)
    };
};

/// Sets the emblem and who may join.
struct GuildSetRequest : Basepack {
    static constexpr PackType kType{0x0A141018};
    std::optional<std::string> icon;
    std::optional<int> isAgree;  ///< As isAutoAgree of GuildSnap.
    std::optional<int> lessLevel;
    FIELDS(icon, isAgree, lessLevel)
};

/// Asks for the player's standing.
struct ViewGuildDataRequest : Basepack {
    static constexpr PackType kType{0x0A141019};

    struct Reply : ReplyRecord {
        std::optional<GuildDataSnap> snap;
        FIELDS(snap)
    };
};

/// Opens a guild boss, or fights one that is open.
struct AttackBossRequest : Basepack {
    static constexpr PackType kType{0x0A141020};
    std::optional<int> guanKaBossTempID;
    FIELDS(guanKaBossTempID)

    struct Reply : ReplyRecord {
        int suc = 0;
        int isEnterBattle = 0;  ///< 1 when a battle was fought.
        std::optional<BattleSnap> battleSnap;
        FIELDS(suc, isEnterBattle, battleSnap)
    };
};

/// Asks for the guild's boss copies.
struct BossListRequest : Basepack {
    static constexpr PackType kType{0x0A141021};

    struct Reply : ReplyRecord {
        std::vector<BossSnap> bossSnapList;
        FIELDS(bossSnapList)
    };
};

/// Resets the attempts at a boss for contribution.
struct ResetBossTimesRequest : Deal {
    static constexpr PackType kType{0x0A141023};
    std::optional<int> guanKaBossTempID;
    FIELDS(guanKaBossTempID)

    struct Reply : ReplyRecord {
        int suc = 0;
        FIELDS(suc)
    };
};

/// The player's own mercenaries.
struct PostedReply : ReplyRecord {
    std::vector<EmploySnap> snaps;
    std::int64_t currentTime = 0;  ///< Milliseconds since the epoch.
    FIELDS(snaps, currentTime)
};

/// Posts a troop card as a mercenary.
struct SendHireRequest : Basepack {
    static constexpr PackType kType{0x0A141024};
    std::optional<Id> soilderID;
    FIELDS(soilderID)

    using Reply = PostedReply;
};

/// Asks for the mercenaries on offer.
struct HireListRequest : Basepack {
    static constexpr PackType kType{0x0A141025};
    std::optional<int> type;  ///< 0 all of the camp, 1 those that may be hired.
    FIELDS(type)

    struct Reply : ReplyRecord {
        std::vector<EmploySnap> snaps;
        FIELDS(snaps)
    };
};

/// Calls a mercenary back.
struct RecycHireRequest : Deal {
    static constexpr PackType kType{0x0A141026};
    std::optional<Id> employID;
    FIELDS(employID)
};

/// Hires a mercenary for the coming battle.
struct GuYongHireRequest : Deal {
    static constexpr PackType kType{0x0A141027};
    std::optional<Id> employID;
    FIELDS(employID)

    using Reply = SoldierReply;
};

/// Asks for the player's mercenaries and their earnings.
struct HireRewardRequest : Basepack {
    static constexpr PackType kType{0x0A141028};

    using Reply = PostedReply;
};

/// Asks for a mercenary's card.
struct LookEmployRequest : Basepack {
    static constexpr PackType kType{0x0A120029};
    std::optional<Id> employID;
    FIELDS(employID)

    using Reply = SoldierReply;
};

/// The player's guild changed: its record, its applicants or its mercenaries.
struct GuildSnapNotify : PushRecord {
    static constexpr PackType kType{0x0C141001};
    std::optional<GuildSnap> snap;
    FIELDS(snap)
};

/// The members changed.
struct GuildMemberNotify : PushRecord {
    static constexpr PackType kType{0x0C141002};
    int type = 0;  ///< 1 when the whole list follows.
    std::vector<MemberSnap> snaps;
    FIELDS(type, snaps)
};

/// A guild boss was hurt.
struct GuildBossHpNotify : PushRecord {
    static constexpr PackType kType{0x0C141003};
    int guanKaBossTempID = 0;
    int curHp = 0;
    FIELDS(guanKaBossTempID, curHp)
};

/// A boss the player attacked was killed.
struct GuildBossDieNotify : PushRecord {
    static constexpr PackType kType{0x0C141004};
};

/// The player's membership changed.
struct KickOutNotify : PushRecord {
    static constexpr PackType kType{0x0C141005};
};

/// The player's standing changed.
struct GuildContriNotify : PushRecord {
    static constexpr PackType kType{0x0C141006};
    std::optional<GuildDataSnap> snap;
    FIELDS(snap)
};

}  // namespace salient
