#pragma once

#include "common/Protocol/Basepack.h"

namespace salient {

/// The leaderboards.
enum class RankType {
    FightValue = 1,
    Money = 2,
    GuanKa = 3,
    Unlimit = 5,
    Chengjiu = 7,
};

/// A row of a leaderboard; all boards but the endless challenge's have this layout.
struct RankData {
    int camp = 0;
    Id playerID;
    int value = 0;
    std::string name;
    int level = 0;
    std::string headIcon;
    FIELDS(camp, playerID, value, name, level, headIcon)
};

using FightValueRankData = RankData;
using MoneyRankData = RankData;
using GuanKaRankData = RankData;
using ChengjiuRankData = RankData;

/// A row of the endless challenge's leaderboard.
struct UnlimitRankData {
    int camp = 0;
    int star = 0;
    Id playerID;
    int value = 0;  ///< The floor that the run came to.
    std::string name;
    int level = 0;
    std::string headIcon;
    FIELDS(camp, star, playerID, value, name, level, headIcon)
};

/// Asks for one leaderboard. Only its list is filled, best first.
struct RankRequest : Basepack {
    static constexpr PackType kType{0x0A135005};
    std::optional<RankType> type;
    FIELDS(type)

    struct Reply : ReplyRecord {
        int myRank = 0;  ///< 0 when the player is not on the board.
        std::vector<FightValueRankData> fightValueRankDataList;
        std::vector<MoneyRankData> moneyRankDataList;
        std::vector<GuanKaRankData> guanKaRankDataList;
        std::vector<UnlimitRankData> unlimitRankDataList;
        std::vector<ChengjiuRankData> chengjiuRankDataList;
        FIELDS(myRank, fightValueRankDataList, moneyRankDataList, guanKaRankDataList, unlimitRankDataList,
               chengjiuRankDataList)
    };
};

}  // namespace salient
