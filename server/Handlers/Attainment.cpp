/*
 * Advances a player's achievements and pays for the finished ones. Deeds and account changes both
 * run through review, which holds the news against every row of the table and keeps the progress
 * in `player.attainments`. A record goes from unfinished to finished and then to claimed: claim
 * makes the last step, markClaims shows a red point while one is waiting, and wearTitle asks for a
 * claimed one that has a name.
 */
#include "common/Protocol/Attainment.h"

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Protocol/Notice.h"
#include "common/Protocol/Player.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/Goals.h"

namespace salient::server {
namespace {

/// A `reward2` that begins so is an award; any other is a bonus, which follows from the claim itself.
constexpr std::string_view kSecondAward = "2,";
/// The veteran has claimed the achievements worth up to this many points.
constexpr int kVeteranClaimedPoints = 20;

const Row& rowOf(int tempID) {
    return found(DataManager::getDataItem("ChengJiu", "tempID", tempID), "成就不存在");
}

AttainmentSnap* recordOf(Account& account, int tempID) {
    return findBy(account.attainments, &AttainmentSnap::tempID, tempID);
}

/// An achievement gets its record with its first progress.
template <class News>
void review(Player& player, const News& news) {
    for (const Row* row : DataManager::getTempData("ChengJiu")) {
        // A trial record: it is kept, and an ID spent on it, only when `advance` reports progress,
        // so untouched achievements have no record.
        AttainmentSnap fresh{.tempID = row->integer("tempID")};
        if (AttainmentSnap* record = recordOf(player, fresh.tempID)) {
            Goal(*row).advance(*record, news);
        } else if (Goal(*row).advance(fresh, news)) {
            fresh.attainmentID = player.newId();
            player.attainments.push_back(fresh);
        }
    }
}

AttainmentRewardRequest::Reply claim(Player& player, const AttainmentRewardRequest& request) {
    const Row& row = rowOf(given(request.tempID));
    AttainmentSnap* record = recordOf(player, *request.tempID);
    refuseUnless(record && record->finish == 1, "成就尚未达成");
    refuseUnless(record->reward == 0, "奖励已经领取");
    // Marked before anything is granted; `record` is not used after that, since review can append
    // to the list and so move its records.
    record->reward = 1;
    grant(player, row.text("reward"));
    if (const std::string_view second = row.text("reward2"); second.starts_with(kSecondAward)) {
        grant(player, second.substr(kSecondAward.size()));
    }
    if (!row.text("name").empty()) {
        player.push(NoticeNotify{.content = DataManager::requireItem("Notice", "place", "title").text("content"),
                                 .names = {player.record.name, row.text("name")}});
    }
    return {.isSuccess = 1};
}

ChoiceTitleRequest::Reply wearTitle(Player& player, const ChoiceTitleRequest& request) {
    // A title ID of 0 takes the title off and needs no check.
    if (const int tempID = given(request.tempID); tempID != 0) {
        const AttainmentSnap* record = recordOf(player, tempID);
        refuseUnless(record && record->reward == 1 && !rowOf(tempID).text("name").empty(), "尚未获得该称号");
    }
    player.titleID = *request.tempID;
    return {.isSuccess = 1};
}

void countDeed(Player& player, const DeedDone& done) {
    review(player, done);
}

void measureAccount(Player& player, const AccountChanged&) {
    // The account itself is the news here, for goals that measure a state instead of counting
    // deeds.
    review(player, player);
}

void markClaims(Player& player, const RedPointsWanted&) {
    const auto isClaimable = [](const AttainmentSnap& record) { return record.finish == 1 && record.reward == 0; };
    if (std::ranges::any_of(player.attainments, isClaimable))
        player.push(RedPointNotify{.key = CommonRedPoint::Type::Achievement});
}

void decorateVeteran(Player& player, const VeteranPrepared&) {
    for (AttainmentSnap& record : player.attainments) {
        // Overwrites every mark: a finished achievement of 20 points becomes claimed, one of 30
        // stays open to claim.
        record.reward = record.finish == 1 && rowOf(record.tempID).integer("rewardPoints") <= kVeteranClaimedPoints;
    }
}

const Registration attainmentHandlers{claim, wearTitle, countDeed, measureAccount, markClaims, decorateVeteran};

}  // namespace
}  // namespace salient::server
