// The chests that a chapter's stars open.

#include <algorithm>

#include "common/Data/Campaign.h"
#include "common/Data/DataManager.h"
#include "server/Game/Awards.h"

namespace salient::server {
namespace {

// Holds claimed chests only; one that is absent is still to be claimed.
struct ClaimedChests {
    static constexpr std::string_view kKey = "starChests";
    std::vector<StarsAwardSnap> chests;
    FIELDS(chests)
};

/// A chapter has one set of chests, whatever difficulty a screen names.
std::vector<StarsAwardSnap> claimedIn(Player& player, int chapterID) {
    // Filters a copy, so that the claims of other chapters stay in the player's state.
    std::vector<StarsAwardSnap> chests = player.state<ClaimedChests>().chests;
    std::erase_if(chests, [=](const auto& chest) { return chest.chapterID != chapterID; });
    return chests;
}

// Stages without a record add nothing: records of 3 and 2 stars beside an unplayed stage make 5,
// enough for a chest at 5 but not for one at 6.
int starsIn(const Account& account, int chapterID) {
    int stars = 0;
    for (const Row* stage : DataManager::getDataInsertTable("GuanKaTemp", "chapterID", chapterID)) {
        if (const GuanKaSnap* record = account.findStage(stage->integer("tempID"))) stars += record->maxPassStar;
    }
    return stars;
}

StarAwardStatusRequest::Reply listChests(Player& player, const StarAwardStatusRequest& request) {
    return {.starsAwardSnap = claimedIn(player, given(request.chapterID))};
}

StarsAwardRequest::Reply claimChest(Player& player, const StarsAwardRequest& request) {
    const StarsAwardSnap chest{given(request.chapterID), given(request.diff), given(request.star), true};
    const std::vector<Award> awards = Campaign::chestAwards(chest.chapterID, chest.star);
    // No awards means that the chapter has no chest at this number of stars, so nothing is
    // recorded for a made-up one.
    refuseUnless(!awards.empty());
    refuseUnless(starsIn(player, chest.chapterID) >= chest.star, "星数不足");
    // Compares the stars alone. The difficulty is stored with the chest but does not make it a
    // different one.
    refuseUnless(std::ranges::count(claimedIn(player, chest.chapterID), chest.star, &StarsAwardSnap::star) == 0,
                 "奖励已经领取");
    player.state<ClaimedChests>().chests.push_back(chest);
    grant(player, awards);
    return {.result = 1};
}

const Registration starChestsHandlers{listChests, claimChest};

}  // namespace
}  // namespace salient::server
