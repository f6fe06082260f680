#include "common/Protocol/Rank.h"

#include <algorithm>

#include "common/Data/DataManager.h"
#include "server/Game/Awards.h"
#include "server/Game/Goals.h"
#include "server/Game/OtherPlayers.h"

namespace salient::server {
namespace {

constexpr std::size_t kRowsShown = 50;

/// Generated players keep no records: they count as having claimed whatever they have reached.
int achievementPoints(const Account& account) {
    const bool isGenerated = findOtherPlayer(account.record.playerID) != nullptr;
    int points = 0;
    for (const Row* row : DataManager::getTempData("ChengJiu")) {
        const AttainmentSnap* record = findBy(account.attainments, &AttainmentSnap::tempID, row->integer("tempID"));
        if (isGenerated ? Goal(*row).isMetBy(account) : record && record->reward == 1) {
            points += row->integer("rewardPoints");
        }
    }
    return points;
}

struct Board {
    RankType type;
    std::vector<RankData> RankRequest::Reply::*rows;
    int (*valueOf)(const Account&);
};
constexpr Board kBoards[] = {
    {RankType::FightValue, &RankRequest::Reply::fightValueRankDataList, [](const Account& a) { return a.fightValue; }},
    {RankType::Money, &RankRequest::Reply::moneyRankDataList, [](const Account& a) { return a.record.money; }},
    {RankType::GuanKa, &RankRequest::Reply::guanKaRankDataList, stagesPassed},
    {RankType::Chengjiu, &RankRequest::Reply::chengjiuRankDataList, achievementPoints}};

RankRequest::Reply rank(Player& player, const RankRequest& request) {
    requireOpen(player, OpenControl::func::rank);
    const auto board = std::ranges::find(kBoards, given(request.type), &Board::type);
    refuseUnless(board != std::end(kBoards), "该榜单暂未开放");

    std::vector<RankData> rows;
    const auto enter = [&](const Account& account) {
        const TPlayer& who = account.record;
        const int value = board->valueOf(account);
        if (value > 0) rows.push_back({who.camp, who.playerID, value, who.name, who.level, who.headIcon});
    };
    for (const Account& other : otherPlayers()) enter(other);
    enter(player);
    std::ranges::stable_sort(rows, std::greater{}, &RankData::value);

    RankRequest::Reply reply;
    if (const RankData* own = findBy(rows, &RankData::playerID, player.record.playerID)) {
        reply.myRank = static_cast<int>(own - rows.data()) + 1;
    }
    rows.resize(std::min(rows.size(), kRowsShown));
    reply.*board->rows = std::move(rows);
    return reply;
}

const Registration rankHandlers{rank};

}  // namespace
}  // namespace salient::server
