#include "tools/drive/monkey/Mirror.h"

#include <map>

#include "base/Error.h"
#include "client/Global/PlayerInfo.h"
#include "server/Game/Player.h"
#include "tools/drive/Driver.h"

using namespace salient;

namespace drive {
namespace {

/// Numbers by what they count. One that is missing is 0.
using Facts = std::map<std::string, std::int64_t>;

/// The client's state, in the server's shape.
server::Account clientAccount() {
    using namespace PlayerInfo;
    server::Account account{.record = player,
                            .fightValue = fightValue,
                            .pointsInUse = currentPoint,
                            .soldierSplits = soldierSplitSnapList,
                            .bag = bagGridList,
                            .stages = guanKaSnapList,
                            .attainments = attainmentSnaps};
    for (const auto& [soldierID, card] : soldierSnapList) account.soldiers.push_back(card);
    return account;
}

/// The line-up, the title and the avatar are left out: only a reply tells of their change, so a lost one leaves the
/// client behind until it next saves them. It saves the line-up before every battle.
Facts factsOf(const server::Account& account) {
    const TPlayer& record = account.record;
    Facts facts{{"level", record.level},
                {"experience", record.exp},
                {"coins", record.money},
                {"diamonds", record.gold},
                {"merit", record.honor},
                {"stamina", record.tiLi + record.buyTiLi},
                {"VIP level", record.vipLevel},
                {"fight value", account.fightValue},
                {"command points in use", account.pointsInUse}};
    const auto count = [&](std::string_view what, int id, int amount) {
        facts[fmt::format("{} {}", what, id)] += amount;
    };
    for (const SoldierSnap& card : account.soldiers) {
        count("levels of troop", card.tempID, card.level);
        count("experience of troop", card.tempID, card.exp);
    }
    for (const SplitSnap& split : account.soldierSplits) count("fragments of", split.tempID, split.splitCount);
    for (const BagGoodsSnap& place : account.bag) {
        if (place.snap) count("item", place.snap->goodsTempID, place.count);
    }
    for (const GuanKaSnap& stage : account.stages) {
        count("openness of stage", stage.guanKaTempID, 1);
        count("stars of stage", stage.guanKaTempID, stage.maxPassStar);
        count("attempts at stage", stage.guanKaTempID, stage.passTimesDay);
        count("markers on stage", stage.guanKaTempID, stage.goldTan + stage.silverTan + stage.redTan);
    }
    for (const AttainmentSnap& achievement : account.attainments)
        count("state of achievement", achievement.tempID, achievement.finish + achievement.reward);
    return facts;
}

}  // namespace

void requireClientMirrorsServer(Driver& driver) {
    Facts saved;
    driver.editPlayer([&](server::Player& player) { saved = factsOf(player); });
    Facts known = factsOf(clientAccount());

    for (const auto& [what, value] : known) saved.try_emplace(what);
    std::string differences;
    for (const auto& [what, value] : saved) {
        if (known[what] != value) differences += fmt::format("; {} is {}, not {}", what, known[what], value);
    }
    base::require(differences.empty(), "the client differs from the server{}", differences);
}

}  // namespace drive
