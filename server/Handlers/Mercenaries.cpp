// The mercenary camp. Guild mates post cards there, and generated players of about the hirer's level lend a card each.

#include "server/Game/Mercenaries.h"

#include <algorithm>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "common/Rules/GuildRules.h"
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

/// How far the next battle has come. Whoever is hired for it is paid when it begins. The client names no battle, so its
/// requests tell:
///
///     a hire                  begins at Agreed
///     a line-up is saved      Agreed becomes Ready; at any other stage it is another battle's, and the mercenary goes
///     a stage is entered      Ready becomes Fighting, and he is paid
///     a win is reported       he leaves, and his fee is final
///     the player enters anew  back to Agreed; who was Fighting is `missed`
enum class HireStage {
    Agreed,    ///< The line-up that he joins has yet to be saved.
    Ready,     ///< Nothing is left but to enter.
    Fighting,  ///< In a stage, perhaps for another attempt. Only a win is reported.
};

/// A player hires from each owner once a day.
struct Hires {
    static constexpr std::string_view kKey = "hires";
    std::vector<Id> lendersToday;
    std::optional<Posting> mercenary;
    HireStage stage = HireStage::Agreed;
    /// Who was paid for a battle that has perhaps been broken off. A win may still be reported until the next begins.
    std::optional<Posting> missed;
    /// Guild mates' cards that were paid for a battle that was broken off. Each comes once more for nothing.
    std::vector<Posting> owed;
    FIELDS(lendersToday, mercenary, stage, missed, owed)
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
    return coins(static_cast<int>(hirePrice(offer)));
}

void addIncome(Player& player, Id employID, int coins) {
    Guild* guild = guildOf(player);
    if (!guild) return;
    for (Posting& posted : guild->postings) {
        if (posted.offer.employID == employID) posted.offer.reward += coins;
    }
}

/// A generated lender gives the fee of a broken battle back. A guild mate keeps it, and owes his card once more.
void settleMissed(Player& player) {
    Hires& hires = player.state<Hires>();
    if (!hires.missed) return;
    const Posting missed = *std::exchange(hires.missed, std::nullopt);
    const Id ownerID = missed.offer.playerID;
    if (!isGenerated(ownerID)) return hires.owed.push_back(missed);
    grant(player, hireFee(missed.offer));
    std::erase(hires.lendersToday, ownerID);
}

void payHired(Player& player) {
    Hires& hires = player.state<Hires>();
    const EmploySnap& offer = hires.mercenary->offer;
    std::erase_if(hires.owed, [&](const Posting& owed) { return owed.offer.employID == offer.employID; });
    hires.lendersToday.push_back(offer.playerID);
    take(player, hireFee(offer));
    addIncome(player, offer.employID, hireFee(offer).num);
}

/// Refuses whoever will not have the fee when the battle begins. By then he may have got another one back.
void requireFee(Player& player, const EmploySnap& offer) {
    const int purse = player.record.money;
    const std::optional<Posting>& missed = player.state<Hires>().missed;
    if (missed && isGenerated(missed->offer.playerID)) grant(player, hireFee(missed->offer));
    take(player, hireFee(offer));
    player.record.money = purse;
}

/// All that the player can hire today: who has missed a battle, his guild mates' cards, and the lenders', whose offers
/// go by the id of their cards.
std::vector<Posting> hireable(Player& player) {
    const Hires& hires = player.state<Hires>();
    std::vector<Posting> postings = hires.owed;
    if (hires.missed) postings.push_back(*hires.missed);
    for (Posting& missed : postings) missed.offer.isPaid = !isGenerated(missed.offer.playerID);
    std::erase_if(postings, [](const Posting& lost) { return !DataManager::getRoleProperty(lost.offer.tempID); });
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
    const std::vector<Posting> postings =
        given(request.type) == kHireableOnly ? hireable(player) : ownGuild(player).postings;
    for (const Posting& posting : postings) reply.snaps.push_back(posting.offer);
    return reply;
}

SoldierReply hire(Player& player, const GuYongHireRequest& request) {
    for (const Posting& posting : hireable(player)) {
        if (posting.offer.employID != given(request.employID)) continue;
        requireFee(player, posting.offer);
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
    if (hires.stage != HireStage::Agreed) hires.mercenary.reset();
    hires.stage = HireStage::Ready;
}

void beginFight(Player& player, const StageEntered&) {
    Hires& hires = player.state<Hires>();
    if (hires.stage != HireStage::Ready) return;
    settleMissed(player);
    if (hires.mercenary) payHired(player);
    hires.stage = HireStage::Fighting;
}

void endFight(Player& player, const StageFinished&) {
    Hires& hires = player.state<Hires>();
    hires.missed.reset();
    if (hires.stage == HireStage::Fighting) hires.mercenary.reset();
}

/// The client has lost something, and may never have begun to fight, or no longer know of it.
void missSomething(Player& player, const Entering&) {
    Hires& hires = player.state<Hires>();
    const std::optional<Posting> mercenary = std::exchange(hires.mercenary, std::nullopt);
    // Older saves have a further stage for what is `missed` now.
    if (mercenary && hires.stage >= HireStage::Fighting) hires.missed = mercenary;
    hires.stage = HireStage::Agreed;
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
    const bool isWaiting = hires.stage != HireStage::Fighting;
    refuseUnless(hires.mercenary && isWaiting && hires.mercenary->offer.employID == employID, "该佣兵已被召回");
    settleMissed(player);
    payHired(player);
    return std::exchange(hires.mercenary, std::nullopt)->card;
}

}  // namespace salient::server
