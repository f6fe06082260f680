/*
 * Checks that what the client believes about the player is what the local server has saved. Each
 * side is first brought into the same Picture and then flattened into Facts, so that a single
 * comparison of labelled numbers covers everything and each difference can be read as a phrase. A
 * second check holds the texts of the shop and guild screens against the saved data. Both are
 * listings that return an empty text on agreement, and await repeats them until they do or the
 * time is up.
 */
#include "tools/drive/monkey/Mirror.h"

#include <map>

#include "base/Error.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "server/Game/Events.h"
#include "server/Game/Guilds.h"
#include "server/Game/Post.h"
#include "server/Game/Stalls.h"
#include "server/Game/Welfare.h"
#include "server/Server.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Target.h"

using namespace salient;

namespace drive {
namespace {

/// Numbers by what they count. One that is missing is 0.
using Facts = std::map<std::string, std::int64_t>;

/// What the client knows of a player.
struct Picture {
    // The client's side fills this only in part and leaves the rest at its defaults, so factsOf
    // may compare only what clientPicture sets.
    server::Account account;
    std::vector<TaskSnap> tasks;
    int blackMarket = 0;
    int unreadMail = 0;
    std::vector<CommonRedPoint::Type> rewards;  ///< The red points of those that wait to be claimed.
};

// The client is asked about these alone. A type that the server counts has to be listed here or
// erased in serverPicture, or else it would remain a difference.
constexpr CommonRedPoint::Type kRewards[] = {CommonRedPoint::Type::Activity,      CommonRedPoint::Type::DaliySign,
                                             CommonRedPoint::Type::Shop,          CommonRedPoint::Type::OnlineReward,
                                             CommonRedPoint::Type::Recharge,      CommonRedPoint::Type::Levelpack,
                                             CommonRedPoint::Type::Monthcard,     CommonRedPoint::Type::FirstRecharge,
                                             CommonRedPoint::Type::EightDayLogin, CommonRedPoint::Type::VipAward};

// Puts the client's global state into the server's own account type, so that factsOf can serve
// both sides. A field that is to be compared must be copied here first.
Picture clientPicture() {
    using namespace PlayerInfo;
    server::Account account{.record = state.player,
                            .fightValue = state.fightValue,
                            .pointsInUse = state.currentPoint,
                            .titleID = state.titleID,
                            .soldierSplits = state.soldierSplitSnapList,
                            .leaderSplits = state.leaderSplitSnapList,
                            .formation = state.formationGridSnapList,
                            .bag = state.bagGridList,
                            .fragments = state.commanderEquipSplictList,
                            .stages = state.guanKaSnapList,
                            .attainments = state.attainmentSnaps};
    for (const auto& [soldierID, card] : state.soldierSnapList) account.soldiers.push_back(card);
    for (const CommanderEntry& commander : state.commanderList) {
        // The client's list also holds commanders that are still locked, and these do not belong
        // among the account's leaders.
        if (!commander.isUnLock) continue;
        account.leaders.push_back({.tempID = commander.leaderTempID,
                                   .jieDuan = commander.jieDuan,
                                   .isUse = commander.isFight,
                                   .skillPoint = commander.skillPoint,
                                   .skillSnapList = commander.skillSnapList,
                                   .leaderEquipslotList = commander.equipSnapList,
                                   .level = commander.level,
                                   .exp = commander.exp});
    }
    std::vector<CommonRedPoint::Type> rewards;
    std::ranges::copy_if(kRewards, std::back_inserter(rewards), CommonRedPoint::has);
    return {account,
            {state.newTaskSnaps.begin(), state.newTaskSnaps.end()},
            state.unLock,
            state.mailUnreadNum,
            std::move(rewards)};
}

// Gathers the server's side by announcing events that carry references to local variables, which
// the handlers fill in. The results must therefore be read after the announcements. The list named
// attainmentSnapList supplies the tasks here, while the achievements come from the account itself.
Picture serverPicture(server::Player& player) {
    EnterGameRequest::Reply features;
    player.announce(server::Entering{features});
    std::vector<CommonRedPoint::Type> rewards;
    player.announce(server::RewardsCounted{rewards});
    // The client keeps the mark of a missed meal until its tab is opened.
    std::erase(rewards, CommonRedPoint::Type::EatChicken);
    return {player, features.attainmentSnapList, features.unLock, server::countUnreadMail(player), std::move(rewards)};
}

// Adds to the fact instead of setting it, so that things with the same label are summed and their
// order does not matter. Two cards of troop 7 at levels 10 and 15 give "levels of troop 7" the
// value 25 on either side.
void count(Facts& facts, std::string_view what, int id, int amount) {
    facts[fmt::format("{} {}", what, id)] += amount;
}

/// Each piece that a troop or commander wears, with its growth.
void countWorn(Facts& facts, std::string_view wearer, int wearerID, const std::vector<BagGoodsSnap>& worn) {
    for (const BagGoodsSnap& place : worn) {
        if (!place.snap) continue;
        // The wearer is part of the label, so a piece that has moved from one troop to another
        // shows up as a difference. The id that count adds at the end is not needed for these
        // labels and is always 0.
        const std::string piece = fmt::format("item {} on {} {}", place.snap->goodsTempID, wearer, wearerID);
        count(facts, "body part of " + piece, 0, place.slotIndex);
        count(facts, "level of " + piece, 0, place.snap->level);
        count(facts, "experience of " + piece, 0, place.snap->equipExp);
    }
}

void countSkills(Facts& facts, std::string_view owner, int ownerID, const std::vector<SkillSnap>& skills) {
    for (const SkillSnap& skill : skills) {
        // The 1 makes a skill at level 0 differ from one that is missing, since a missing fact
        // reads as 0.
        count(facts, fmt::format("level of {} {}'s skill", owner, ownerID), skill.tempID, 1 + skill.skillLevel);
    }
}

void countArmy(Facts& facts, const server::Account& account) {
    for (const SoldierSnap& card : account.soldiers) {
        count(facts, "levels of troop", card.tempID, card.level);
        count(facts, "experience of troop", card.tempID, card.exp);
        count(facts, "stars of troop", card.tempID, card.star);
        count(facts, "advance stage of troop", card.tempID, card.jieDuan);
        countWorn(facts, "troop", card.tempID, card.soldierEquipslotList);
        countSkills(facts, "troop", card.tempID, card.skillSnapList);
    }
    // The label uses the card's own id and not the troop's, so two cards of the same troop that
    // trade places are told apart.
    for (const FormationGridSnap& slot : account.formation)
        facts[fmt::format("slot of card {}", slot.soldierID.text())] += slot.serial;
    for (const LeaderSnap& leader : account.leaders) {
        count(facts, "rank of commander", leader.tempID, leader.jieDuan);
        count(facts, "level of commander", leader.tempID, leader.level);
        count(facts, "experience of commander", leader.tempID, leader.exp);
        // This is a flag that counts as 1 or 0, so a change of the commander in use gives two
        // differences, one for each of them.
        count(facts, "use of commander", leader.tempID, leader.isUse);
        count(facts, "skill points of commander", leader.tempID, leader.skillPoint);
        countWorn(facts, "commander", leader.tempID, leader.leaderEquipslotList);
        countSkills(facts, "commander", leader.tempID, leader.skillSnapList);
    }
}

void countGoods(Facts& facts, const server::Account& account) {
    for (const SplitSnap& split : account.soldierSplits)
        count(facts, "fragments of troop", split.tempID, split.splitCount);
    for (const SplitSnap& split : account.leaderSplits)
        count(facts, "fragments of commander", split.tempID, split.splitCount);
    // Amounts are summed by item over both lists. How an item is split into stacks, or which place
    // it lies in, makes no difference.
    for (const auto* places : {&account.bag, &account.fragments}) {
        for (const BagGoodsSnap& place : *places) {
            if (place.snap) count(facts, "item", place.snap->goodsTempID, place.count);
        }
    }
}

void countProgress(Facts& facts, const Picture& picture) {
    for (const GuanKaSnap& stage : picture.account.stages) {
        // A stage that is open but has no stars yet would otherwise look the same as one that is
        // missing.
        count(facts, "openness of stage", stage.guanKaTempID, 1);
        count(facts, "stars of stage", stage.guanKaTempID, stage.maxPassStar);
        count(facts, "attempts at stage", stage.guanKaTempID, stage.passTimesDay);
        count(facts, "markers on stage", stage.guanKaTempID, stage.goldTan + stage.silverTan + stage.redTan);
    }
    for (const AttainmentSnap& achievement : picture.account.attainments)
        count(facts, "state of achievement", achievement.tempID, achievement.finish + achievement.reward);
    for (const TaskSnap& task : picture.tasks) {
        // As with skills, the 1 keeps an unfinished task apart from one that is not in the list.
        count(facts, "state of task", task.tempID, 1 + task.finish);
        count(facts, "progress of task", task.tempID, task.conditionOne + task.conditionTwo);
    }
}

// Both sides pass through here, so a label always means the same sum on each. A new fact has to be
// available in both pictures before it is added.
Facts factsOf(const Picture& picture) {
    const server::Account& account = picture.account;
    const TPlayer& record = account.record;
    Facts facts{{"level", record.level},
                {"experience", record.exp},
                {"coins", record.money},
                {"diamonds", record.gold},
                {"merit", record.honor},
                {"renown", record.renown},
                {"stamina", record.tiLi + record.buyTiLi},
                {"VIP level", record.vipLevel},
                {"avatar", Tool::toInt(record.headIcon)},
                {"title", account.titleID},
                {"fight value", account.fightValue},
                {"command points", record.levelPoint},
                {"command points in use", account.pointsInUse},
                {"black market", picture.blackMarket},
                {"unread mail", picture.unreadMail}};
    // A waiting reward counts 1 and an absent one reads as 0, so a red point that only one side
    // has becomes a difference.
    for (const CommonRedPoint::Type reward : picture.rewards) count(facts, "reward", static_cast<int>(reward), 1);
    countArmy(facts, account);
    countGoods(facts, account);
    countProgress(facts, picture);
    return facts;
}

/// Empty when there are none.
std::string listDifferences(Driver& driver) {
    // Being out of the game counts as a difference, so await goes on waiting for the player to
    // enter instead of taking the empty state for agreement.
    if (!driver.server().hasPlayer()) return "; it is not in the game";
    Facts saved;
    // The facts are worked out inside the callback, where the player may be read, and only the
    // finished numbers leave it.
    driver.readPlayer([&](server::Player& player) { saved = factsOf(serverPicture(player)); });
    Facts known = factsOf(clientPicture());

    // Labels that only the client has are added with the value 0, so that the loop below meets
    // every label of either side. An item 5 of which the client has 2 and the server none is then
    // reported as "item 5 is 2, not 0".
    for (const auto& [what, value] : known) saved.try_emplace(what);
    std::string differences;
    for (const auto& [what, value] : saved) {
        // The client's value comes first and the saved one second. Looking up a label that the
        // client lacks yields 0.
        if (known[what] != value) differences += fmt::format("; {} is {}, not {}", what, known[what], value);
    }
    return differences;
}

std::vector<std::string> textsOf(std::string_view target) {
    std::vector<std::string> texts;
    for (const Node* node : findTarget(target)) texts.push_back(node->visibleText());
    // Sorting makes the comparison independent of the order in which the nodes are found. The
    // result is empty when the target is not on the screen.
    std::ranges::sort(texts);
    return texts;
}

// Tells whether the shop on the screen could be this stall: the same prices in any order, and as
// many sold-out marks as the stall has goods sold out.
bool isOnShow(const server::Stall& stall, const std::vector<std::string>& prices) {
    std::vector<std::string> saved;
    for (const int id : stall.goods) saved.push_back(DataManager::requireItem("MallTemp", "maillID", id).text("price"));
    // Prices are sorted as texts, with 100 before 20. That does no harm, because textsOf sorts in
    // the same way.
    std::ranges::sort(saved);
    return saved == prices && stall.soldOut.size() == findTarget("NewShopLayer>售罄").size();
}

std::string listDifferencesOnScreen(Driver& driver) {
    const std::vector<std::string> prices = textsOf("NewShopLayer>priceLabel");
    const std::vector<std::string> members = textsOf("GuildLayer>lab_count");
    // With neither screen open, or no player on the server, there is nothing to compare, and that
    // counts as agreement. This is unlike listDifferences, which reports a missing player.
    if ((prices.empty() && members.empty()) || !driver.server().hasPlayer()) return "";
    std::string differences;
    driver.readPlayer([&](server::Player& player) {
        const auto& stalls = player.state<server::Stalls>();
        // The screen does not tell here which of the two stalls it shows, so a match with either
        // will do.
        if (!prices.empty() && !isOnShow(stalls.dealer, prices) && !isOnShow(stalls.market, prices))
            differences += fmt::format("; the shop's prices are {}", fmt::join(prices, " "));
        // This leaves only the callback, and it has to come after the shop's check, which may
        // apply while no guild is on show.
        if (members.empty()) return;
        const server::Guild* guild = server::guildOf(player);
        // The text has to equal the client's label to the letter: 12 members of at most 30 give
        // 成员：12/30. A player without a guild gives "none", which no such label equals, so an open
        // guild screen is then reported.
        const std::string saved =
            guild ? fmt::format("成员：{}/{}", guild->record.count, guild->record.limitCount) : "none";
        if (members.front() != saved)
            differences += fmt::format("; the guild shows {}, not {}", members.front(), saved);
    });
    return differences;
}

// Lists the differences at once and again after each pause, since the client may still be waiting
// for news from the server. With 0 seconds there is a single check.
void await(Driver& driver, double seconds, std::string (*list)(Driver&)) {
    std::string differences = list(driver);
    for (double waited = 0; !differences.empty() && waited < seconds; differences = list(driver)) {
        // The pauses grow with the time already waited, but the last is cut to what remains: 10
        // seconds are spent as 1, 2, 4 and 3. The listing runs once more after the last pause, so
        // the whole time counts.
        const double pause = std::min(1 + waited, seconds - waited);
        driver.wait(pause);
        waited += pause;
    }
    // Throws with the differences of the latest listing only. Each begins with a semicolon, so
    // they follow straight on from the sentence.
    base::require(differences.empty(), "the client differs from the server{}", differences);
}

}  // namespace

// Compares the stored state of both sides, whatever screen is open.
void awaitAgreement(Driver& driver, double seconds) {
    await(driver, seconds, listDifferences);
}

// Compares what the open shop or guild screen has drawn, which can be out of date even when the
// client's stored state is right.
void awaitAgreementOnScreen(Driver& driver, double seconds) {
    await(driver, seconds, listDifferencesOnScreen);
}

}  // namespace drive
