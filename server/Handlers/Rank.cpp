/*
 * Builds the ranking boards on request from the other players' accounts and the asking player's
 * own. The endless board comes ready from endlessRanking, while the others are described by
 * kBoards, which pairs each type with its reply list and its way of valuing an account. rank
 * collects and sorts the rows, then publish finds the player's place and shortens the list.
 * rankRuns sends the endless ranking in a different row format.
 */
#include "common/Protocol/Rank.h"

#include <algorithm>
#include <ranges>

#include "common/Data/DataManager.h"
#include "common/Protocol/ActivityCopy.h"
#include "server/Game/Awards.h"
#include "server/Game/Endless.h"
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
        // A player with records earns points only for goals whose reward has been taken, so a goal
        // merely reached adds nothing.
        if (isGenerated ? Goal(*row).isMetBy(account) : record && record->reward == 1) {
            points += row->integer("rewardPoints");
        }
    }
    return points;
}

// A new board needs only a row in kBoards; a type without one is refused by rank.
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

/// Puts a board's best rows into the reply, with the player's own place.
template <class Line>
void publish(RankRequest::Reply& reply, std::vector<Line> RankRequest::Reply::*board, std::vector<Line> rows,
             Id player) {
    // The place is found before the rows are cut, so a player in 73rd place still gets myRank 73
    // though only 50 rows are sent. A player without a row leaves myRank unset here.
    if (const Line* own = findBy(rows, &Line::playerID, player)) reply.myRank = static_cast<int>(own - rows.data()) + 1;
    rows.resize(std::min(rows.size(), kRowsShown));
    reply.*board = std::move(rows);
}

RankRequest::Reply rank(Player& player, const RankRequest& request) {
    RankRequest::Reply reply;
    // The daily hub opens before the other boards do, and shows this one.
    if (given(request.type) == RankType::Unlimit) {
        publish(reply, &RankRequest::Reply::unlimitRankDataList, endlessRanking(player), player.record.playerID);
        return reply;
    }
    requireOpen(player, OpenControl::func::rank);
    const auto board = std::ranges::find(kBoards, *request.type, &Board::type);
    refuseUnless(board != std::end(kBoards), "该榜单暂未开放");

    std::vector<RankData> rows;
    const auto enter = [&](const Account& account) {
        const TPlayer& who = account.record;
        const int value = board->valueOf(account);
        // Accounts with nothing to show are left off, the player's own included.
        if (value > 0) rows.push_back({who.camp, who.playerID, value, who.name, who.level, who.headIcon});
    };
    for (const Account& other : otherPlayers()) enter(other);
    enter(player);
    // The player was entered last and the sort is stable, so on equal values the others stand
    // above the player.
    std::ranges::stable_sort(rows, std::greater{}, &RankData::value);

    publish(reply, board->rows, std::move(rows), player.record.playerID);
    return reply;
}

GetUnlimitedRankRequest::Reply rankRuns(Player& player, const GetUnlimitedRankRequest&) {
    GetUnlimitedRankRequest::Reply reply;
    for (const UnlimitRankData& row : endlessRanking(player) | std::views::take(kRowsShown)) {
        // Places follow the order of endlessRanking and start at 1, as the size is read before the
        // row is added.
        const int place = static_cast<int>(reply.snaps.size()) + 1;
        reply.snaps.push_back({place, row.name, row.level, row.value, row.star, row.camp});
    }
    return reply;
}

const Registration rankHandlers{rank, rankRuns};

}  // namespace
}  // namespace salient::server
