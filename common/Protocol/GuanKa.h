#pragma once

#include "common/Protocol/Basepack.h"
#include "common/Protocol/BattleRecord.h"
#include "common/Protocol/PlayerRecords.h"

namespace salient {

/// The player's state in a campaign stage.
struct GuanKaSnap {
    Id guanKaID;
    int guanKaTempID = 0;
    std::int64_t lastReceiveTime = 0;  ///< When its tax was last collected, in seconds since the epoch.
    bool isPass = false;
    int passTimesDay = 0;   ///< Attempts used today.
    int maxPassStar = 0;    ///< 0 to 3.
    int vipResetTimes = 0;  ///< Attempt resets bought today.
    int goldTan = 0;        ///< 1 while the first marker place holds a map event.
    int silverTan = 0;      ///< Likewise the second.
    int redTan = 0;         ///< Likewise the third.
    FIELDS(guanKaID, guanKaTempID, lastReceiveTime, isPass, passTimesDay, maxPassStar, vipResetTimes, goldTan,
           silverTan, redTan)
};

/// One of the three lucky cards shown after a battle.
struct GuanKaRandomSnap {
    int type = 0;
    int ID = 0;
    int count = 0;
    bool isOpen = false;
    bool isRandomTarget = false;  ///< The one the player wins.
    FIELDS(type, ID, count, isOpen, isRandomTarget)
};

/// An encounter with another player on the stage map.
struct FuckVsSnap {
    bool isWin = false;
    std::string name;
    int level = 0;
    int fightValue = 0;
    std::string headImage;
    std::optional<VObj> vobj;
    int baoXiangTempID = 0;  ///< The chest won, when the encounter follows a stage.
    FIELDS(isWin, name, level, fightValue, headImage, vobj, baoXiangTempID)
};

/// Everything won in one stage, sweep or daily copy. Lists of one prefix pair by position.
struct GuanKaAwardSnap {
    std::vector<GuanKaRandomSnap> guanKaRandomSnapList;
    std::vector<int> splitTypes;
    std::vector<int> splitIDs;
    std::vector<int> splitCounts;
    std::vector<int> baoXiangIDs;
    std::vector<int> baoXiangCounts;
    std::vector<int> runMonsterAwardTypes;
    std::vector<int> runMonsterAwardIDs;
    std::vector<int> runMonsterAwardCounts;
    std::vector<int> goodsIDs;
    std::vector<int> goodsCounts;
    std::vector<GuanKaSnap> guanKaSnapList;
    std::optional<PlayerExpSnap> playerExpSnap;
    int shareTime = 0;
    std::vector<int> fixBonusTypes;
    std::vector<int> fixBonusIDs;
    std::vector<int> fixBonusCounts;
    std::optional<FuckVsSnap> fuckVsSnap;  ///< An encounter on offer.
    FIELDS(guanKaRandomSnapList, splitTypes, splitIDs, splitCounts, baoXiangIDs, baoXiangCounts, runMonsterAwardTypes,
           runMonsterAwardIDs, runMonsterAwardCounts, goodsIDs, goodsCounts, guanKaSnapList, playerExpSnap, shareTime,
           fixBonusTypes, fixBonusIDs, fixBonusCounts, fuckVsSnap)
};

/// A star chest of a chapter.
struct StarsAwardSnap {
    int chapterID = 0;
    int diff = 0;
    int star = 0;  ///< The stars it takes.
    bool isReceive = false;
    FIELDS(chapterID, diff, star, isReceive)
};

/// Enters a stage, before its map or battle.
struct EnterGuanKaRequest : Basepack {
    static constexpr PackType kType{0x0A116001};
    std::optional<int> guanKaTempID;
    FIELDS(guanKaTempID)

    struct Reply : ReplyRecord {
        int result = 0;
        FIELDS(result)
    };
};

/// Reports a won stage and what was picked up in it.
struct GuanKaFinishRequest : Basepack {
    static constexpr PackType kType{0x0A116002};
    std::optional<int> guanKaTempID;
    std::optional<bool> isWin;
    std::optional<int> starLevel;
    std::optional<int> pickMoney;
    std::vector<int> pickSplitType;
    std::vector<int> pickSplitIDs;
    std::vector<int> pickSplitCounts;
    std::vector<int> pickBaoXiangIDs;
    std::vector<int> pickBaoXiangCounts;
    std::vector<int> pickGoodsIDs;
    std::vector<int> pickGoodsCounts;
    std::optional<int> runMonsterID;
    FIELDS(guanKaTempID, isWin, starLevel, pickMoney, pickSplitType, pickSplitIDs, pickSplitCounts, pickBaoXiangIDs,
           pickBaoXiangCounts, pickGoodsIDs, pickGoodsCounts, runMonsterID)

    struct Reply : ReplyRecord {
        std::optional<GuanKaAwardSnap> guanKaAwardSnap;
        FIELDS(guanKaAwardSnap)
    };
};

/// Collects the tax of a stage.
struct GuanKaTaxRequest : Deal {
    static constexpr PackType kType{0x0A116003};
    std::optional<int> guanKaTempID;
    FIELDS(guanKaTempID)

    struct Reply : ReplyRecord {
        int money = 0;
        std::vector<GuanKaSnap> guanKaSnapList;
        FIELDS(money, guanKaSnapList)
    };
};

/// Claims a star chest.
struct StarsAwardRequest : Deal {
    static constexpr PackType kType{0x0A116004};
    std::optional<int> chapterID;
    std::optional<int> diff;
    std::optional<int> star;
    FIELDS(chapterID, diff, star)

    struct Reply : ReplyRecord {
        int result = 0;
        FIELDS(result)
    };
};

/// Asks which star chests of a chapter are claimed.
struct StarAwardStatusRequest : Basepack {
    static constexpr PackType kType{0x0A116005};
    std::optional<int> chapterID;
    std::optional<int> diff;
    FIELDS(chapterID, diff)

    struct Reply : ReplyRecord {
        std::vector<StarsAwardSnap> starsAwardSnap;
        FIELDS(starsAwardSnap)
    };
};

/// Sweeps a passed stage.
struct WipeOutRequest : Deal {
    static constexpr PackType kType{0x0A116006};
    std::optional<int> guanKaTempID;
    std::optional<int> times;
    FIELDS(guanKaTempID, times)

    struct Reply : ReplyRecord {
        std::vector<GuanKaAwardSnap> guanKaAwardSnapList;  ///< One per sweep.
        FIELDS(guanKaAwardSnapList)
    };
};

/// Buys a reset of a stage's attempts.
struct BuyResetTimesRequest : Deal {
    static constexpr PackType kType{0x0A116007};
    std::optional<int> guanKaTempID;
    FIELDS(guanKaTempID)

    struct Reply : ReplyRecord {
        std::optional<int> usedTimes;  ///< What is absent has not changed.
        std::optional<int> usedVipResetTimes;
        FIELDS(usedTimes, usedVipResetTimes)
    };
};

/// Takes on or declines a map event.
struct EventRequest : Basepack {
    static constexpr PackType kType{0x0A116008};
    std::optional<int> guanKaTempID;
    std::optional<Byte> event;       ///< 4 encounter, 8 investigation, 16 field battle.
    std::optional<bool> isSelected;  ///< False declines it.
    std::optional<bool> isP;         ///< This and the next two repeat the revealed event's.
    std::optional<std::string> name;
    std::optional<std::string> eID;
    FIELDS(guanKaTempID, event, isSelected, isP, name, eID)

    struct Reply : ReplyRecord {
        int res = 0;
        std::optional<FuckVsSnap> fuckVsSnap;
        std::vector<int> awardTypes;
        std::vector<int> awardTempIDs;
        std::vector<int> awardCounts;
        FIELDS(res, fuckVsSnap, awardTypes, awardTempIDs, awardCounts)
    };
};

/// Asks for the sweep cool-down.
struct WipeOutTimeRequest : Basepack {
    static constexpr PackType kType{0x0A116009};

    struct Reply : ReplyRecord {
        std::int64_t leftTime = 0;  ///< Milliseconds.
        FIELDS(leftTime)
    };
};

/// Reveals the map event of a stage marker.
struct UnknowEventRequest : Basepack {
    static constexpr PackType kType{0x0A116011};
    std::optional<int> guanKaTempID;
    FIELDS(guanKaTempID)

    struct Reply : ReplyRecord {
        std::optional<int> event;  ///< Absent when nothing was revealed.
        bool isP = true;
        std::string name;
        std::string eID;
        int fightValue = 0;
        int level = 1;
        FIELDS(event, isP, name, eID, fightValue, level)
    };
};

/// Reports a field battle.
struct RunEventRequest : Basepack {
    static constexpr PackType kType{0x0A116012};
    std::optional<int> guanKaTempID;
    std::optional<bool> isWin;
    std::optional<int> starLevel;
    std::optional<int> pickMoney;
    FIELDS(guanKaTempID, isWin, starLevel, pickMoney)

    struct Reply : ReplyRecord {
        std::vector<int> awardTypes;
        std::vector<int> awardTempIDs;
        std::vector<int> awardCounts;
        FIELDS(awardTypes, awardTempIDs, awardCounts)
    };
};

/// Stages were reached or changed.
struct GuanKaChangeNotify : PushRecord {
    static constexpr PackType kType{0x0C116001};
    std::vector<GuanKaSnap> guanKaSnapList;
    FIELDS(guanKaSnapList)
};

}  // namespace salient
