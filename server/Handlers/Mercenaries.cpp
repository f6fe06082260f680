// The mercenary camp. Guild mates post cards there, and generated players of about the hirer's level lend a card each.

#include "server/Game/Mercenaries.h"

#include <algorithm>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "common/Stats/CardStats.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"
#include "server/Game/Events.h"
#include "server/Game/Guilds.h"
#include "server/Game/OtherPlayers.h"
#include "server/Game/Stages.h"

namespace salient::server {
namespace {

constexpr std::size_t kLenders = 8;
constexpr std::int64_t kShortestGuardMs = 30 * 60'000;
constexpr std::ptrdiff_t kMostPosted = 2;
/// A hired card is at most so many levels above the hirer.
constexpr int kLevelsAbove = 10;

/// The `type` of a list: what the camp holds, or what may be hired for the next battle.
constexpr int kHireableOnly = 1;

/// How far the one who was hired last has come. He is paid when the battle begins.
enum class HireStage {
    Agreed,    ///< The line-up that he joins has yet to be saved.
    Ready,     ///< Nothing is left but to enter.
    Fighting,  ///< In a stage. Only a win is reported.
    Missed,    ///< The same, but the client has lost something since, and may never have begun.
};

/// A player hires from each owner once a day.
struct Hires {
    static constexpr std::string_view kKey = "hires";
    std::vector<Id> lendersToday;
    std::optional<Posting> mercenary;
    HireStage stage = HireStage::Agreed;
    FIELDS(lendersToday, mercenary, stage)
};

/// Those nearest in level. The line-up is saved after the hire, so the choice must not depend on it.
std::vector<const Account*> lendersFor(const Account& hirer) {
    return nearestPlayers(
        kLenders, [](const Account& other) { return other.record.level; }, hirer.record.level);
}

bool hasHiredFrom(Player& player, Id ownerID) {
    return std::ranges::count(player.state<Hires>().lendersToday, ownerID) > 0;
}

Award hireFee(const EmploySnap& offer) {
    return coins(static_cast<int>(hirePrice(offer.fightValue)));
}

void addIncome(Player& player, Id employID, int coins) {
    Guild* guild = guildOf(player);
    if (!guild) return;
    for (Posting& posted : guild->postings) {
        if (posted.offer.employID == employID) posted.offer.reward += coins;
    }
}

void payHired(Player& player) {
    Hires& hires = player.state<Hires>();
    const EmploySnap& offer = hires.mercenary->offer;
    take(player, hireFee(offer));
    addIncome(player, offer.employID, hireFee(offer).num);
    hires.lendersToday.push_back(offer.playerID);
}

/// Whoever may have been paid for nothing gives the money back, and can be hired again.
void settleMissed(Player& player) {
    Hires& hires = player.state<Hires>();
    if (!hires.mercenary || hires.stage != HireStage::Missed) return;
    const EmploySnap offer = std::exchange(hires.mercenary, std::nullopt)->offer;
    grant(player, hireFee(offer));
    addIncome(player, offer.employID, -hireFee(offer).num);
    std::erase(hires.lendersToday, offer.playerID);
}

/// All that the player can hire today: his guild mates' cards first. An offer of a lender goes by the id of its card.
std::vector<Posting> hireable(Player& player) {
    std::vector<Posting> postings;
    const auto offer = [&](const Posting& posting) {
        const Id ownerID = posting.offer.playerID;
        const bool isListed = std::ranges::any_of(
            postings, [&](const Posting& other) { return other.offer.soilderID == posting.offer.soilderID; });
        if (ownerID != player.record.playerID && !isListed && !hasHiredFrom(player, ownerID))
            postings.push_back(posting);
    };
    if (const Guild* guild = guildOf(player)) {
        for (const Posting& posting : guild->postings) {
            if (posting.card.level <= player.record.level + kLevelsAbove) offer(posting);
        }
    }
    for (const Account* lender : lendersFor(player)) {
        const SoldierSnap& card = cardLentBy(*lender);
        offer({offerOf(summaryOf(*lender), card, card.soldierID), card});
    }
    return postings;
}

HireListRequest::Reply listOffers(Player& player, const HireListRequest& request) {
    HireListRequest::Reply reply;
    const bool isForBattle = given(request.type) == kHireableOnly;
    if (isForBattle) settleMissed(player);
    const std::vector<Posting> postings = isForBattle ? hireable(player) : ownGuild(player).postings;
    for (const Posting& posting : postings) reply.snaps.push_back(posting.offer);
    return reply;
}

SoldierReply hire(Player& player, const GuYongHireRequest& request) {
    settleMissed(player);
    for (const Posting& posting : hireable(player)) {
        if (posting.offer.employID != given(request.employID)) continue;
        // He is paid later, but whoever cannot must hear it now.
        const Award price = hireFee(posting.offer);
        take(player, price);
        grant(player, price);
        Hires& hires = player.state<Hires>();
        hires.mercenary = posting;
        hires.stage = HireStage::Agreed;
        return {.snap = posting.card};
    }
    refuse("该佣兵已被召回，或今天已经雇佣过该玩家的部队");
}

/// A line-up that is saved without a hire before it is another battle's.
void joinLineUp(Player& player, const LineUpPicked&) {
    Hires& hires = player.state<Hires>();
    if (hires.stage == HireStage::Ready) hires.mercenary.reset();
    if (hires.stage == HireStage::Agreed) hires.stage = HireStage::Ready;
}

void beginFight(Player& player, const StageEntered&) {
    Hires& hires = player.state<Hires>();
    if (!hires.mercenary || hires.stage != HireStage::Ready) return;
    payHired(player);
    hires.stage = HireStage::Fighting;
}

void endFight(Player& player, const StageFinished&) {
    player.state<Hires>().mercenary.reset();
}

void missSomething(Player& player, const Entering&) {
    Hires& hires = player.state<Hires>();
    const bool isPaid = hires.stage == HireStage::Fighting || hires.stage == HireStage::Missed;
    if (!isPaid) hires.mercenary.reset();
    if (hires.mercenary) hires.stage = HireStage::Missed;
}

SoldierReply showMercenary(Player& player, const LookEmployRequest& request) {
    for (const Posting& posting : ownGuild(player).postings) {
        if (posting.offer.employID == given(request.employID)) return {.snap = posting.card};
    }
    refuse("该佣兵已被召回");
}

PostedReply ownPostings(Player& player) {
    PostedReply reply{.currentTime = base::Clock::nowMs()};
    for (const Posting& posting : ownGuild(player).postings) {
        if (posting.offer.playerID == player.record.playerID) reply.snaps.push_back(posting.offer);
    }
    return reply;
}

PostedReply showOwnPostings(Player& player, const HireRewardRequest&) {
    return ownPostings(player);
}

PostedReply post(Player& player, const SendHireRequest& request) {
    Guild& guild = ownGuild(player);
    const SoldierSnap& card = found(player.findSoldier(given(request.soilderID)), "部队不存在");
    const auto posted = ownPostings(player).snaps;
    refuseUnless(std::ssize(posted) < kMostPosted, "佣兵数量已达到上限!");
    refuseUnless(!findBy(posted, &EmploySnap::soilderID, card.soldierID), "该部队已经在佣兵营中");
    Posting& posting = guild.postings.emplace_back(Posting{offerOf(summaryOf(player), card, player.newId()), card});
    posting.offer.guildID = guild.id();
    posting.offer.sendTime = base::Clock::nowMs();
    guild.note(player.record.name + "向佣兵营派出了一支部队", posting.offer.sendTime);
    player.announce(DeedDone{Deed::PostMercenary});
    return ownPostings(player);
}

void callBack(Player& player, const RecycHireRequest& request) {
    const auto posted = ownPostings(player).snaps;
    const EmploySnap& offer = found(findBy(posted, &EmploySnap::employID, given(request.employID)), "该佣兵已被召回");
    refuseUnless(base::Clock::nowMs() - offer.sendTime >= kShortestGuardMs, "部队至少要在佣兵营守护30分钟");
    recall(player, ownGuild(player), offer.employID);
}

void forgetHires(Player& player, const DayBegan&) {
    player.state<Hires>().lendersToday.clear();
}

const Registration mercenariesHandlers{listOffers, hire,       showMercenary, showOwnPostings, post,       callBack,
                                       joinLineUp, beginFight, endFight,      missSomething,   forgetHires};

}  // namespace

SoldierSnap takeHired(Player& player, Id employID) {
    Hires& hires = player.state<Hires>();
    const bool isWaiting = hires.stage == HireStage::Agreed || hires.stage == HireStage::Ready;
    refuseUnless(hires.mercenary && isWaiting && hires.mercenary->offer.employID == employID, "该佣兵已被召回");
    payHired(player);
    return std::exchange(hires.mercenary, std::nullopt)->card;
}

}  // namespace salient::server
