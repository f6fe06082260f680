// What the generated players do in the guilds. Each has an hour of the day at which he acts.

#include <algorithm>
#include <ranges>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Player.h"
#include "common/Rules/GuildRules.h"
#include "server/Game/Guilds.h"
#include "server/Game/OtherPlayers.h"

namespace salient::server {
namespace {

// Times in these files are milliseconds since the epoch, so whole hours and days come from plain
// division and remainder.
constexpr std::int64_t kMinuteMs = 60'000;
constexpr std::int64_t kHourMs = 60 * kMinuteMs;
constexpr int kHoursPerDay = 24;
constexpr std::int64_t kAgeAtFirstSight = 30 * kHoursPerDay * kHourMs;
// liveOn replays at most the last 72 hours, the current one included, however long nobody looked.
constexpr int kMostHoursCaughtUp = 3 * kHoursPerDay;

constexpr int kDeputyContribution = 300;
// Once ten wait, sendApplicant brings nobody more until the leader has answered some.
constexpr std::size_t kMostApplicants = 10;
constexpr std::ptrdiff_t kPlacesForFriends = 4;  ///< The last ones, which generated players leave to real ones.
constexpr int kGreeters = 2;
constexpr std::int64_t kGreetingMs = 20'000;
// A generated leader lets an applicant wait half a minute before accepting him.
constexpr std::int64_t kAnswerMs = 30'000;
// The remainder of the guild's number picks the hour, so guild 10003 is visited in hours whose
// number ends in 3.
constexpr int kHoursPerApplicant = 10;

// The plan's joinRule becomes isAutoAgree: 1 lets applicants in at once, 0 makes them wait for an
// answer, and a negative value keeps generated applicants away. Its contribution is what the guild
// has to spend at the start.
struct GuildPlan {
    const char* name;
    int emblem;
    int level;
    int contribution;
    int joinRule;
    int joinLevel;
    const char* notice;
};
// The order matters, because settleGuilds uses a plan's position as the position of its guild in
// the hall.
constexpr GuildPlan kPlans[] = {
    {"钢铁雄狮", 1, 5, 900, 1, 13, "新兵老兵都欢迎，每天记得捐献军令。"},
    {"破晓之翼", 2, 3, 600, 1, 13, "黎明前集合，一起拿下军团副本！"},
    {"寒霜军团", 3, 4, 700, 0, 20, "按时上线的朋友，请提交申请。"},
    {"铁血同盟", 4, 6, 1100, -1, 40, "暂不招人，感谢关注。"},
    {"远山哨所", 5, 1, 300, 1, 13, "地方不大，大家都很熟。"},
};
/// Of each round of players one stays free, to apply to the guilds that real players found.
constexpr int kRound = std::size(kPlans) + 1;

int chanceOf(Player& player) {
    return player.random().between(1, 100);
}

// summaryOf stamps the present moment, which would be wrong for an hour that is being replayed, so
// the given time replaces it.
PlayerSnapDs summaryAt(const Account& account, std::int64_t time) {
    PlayerSnapDs snap = summaryOf(account);
    snap.lastOfflineTime = time;
    return snap;
}

// Needs an empty hall. Players are dealt out in rounds of six: the first round founds the five
// guilds, later ones join them. Player 13 has place 1 and joins the second guild; player 5 has
// place 5 and stays free.
void settleGuilds(GuildHall& hall) {
    const auto& players = otherPlayers();
    const std::int64_t now = base::Clock::nowMs();
    const std::int64_t founded = now - kAgeAtFirstSight;
    for (std::size_t i = 0; i < players.size(); ++i) {
        const std::size_t place = i % kRound;
        if (place == std::size(kPlans)) continue;
        // Spreads the last visits over a day: player 0 was here just now, player 23 was here 23
        // hours ago, player 24 again just now.
        const std::int64_t seen = now - static_cast<std::int64_t>(i % kHoursPerDay) * kHourMs;
        const PlayerSnapDs snap = summaryAt(players[i], seen);
        if (place < hall.guilds.size()) {
            Guild& guild = hall.guilds[place];
            // A player who finds his guild full is left without one and can still apply elsewhere
            // later. The first to join after the founder becomes deputy.
            if (!guild.isFull())
                guild.members.push_back(
                    {.snap = snap, .job = guild.deputies() == 0 ? GuildJob::ViceLeader : GuildJob::Member});
            continue;
        }
        const GuildPlan& plan = kPlans[place];
        Guild& guild =
            foundGuild(hall, plan.name, fmt::format("res/not_package/guild_icon/{}.png", plan.emblem), snap, founded);
        guild.record.level = plan.level;
        // foundGuild has filled in the limit of level 1, which would be too low for the members
        // who join in later rounds.
        guild.record.limitCount =
            DataManager::requireItem("GuildUpgradeTemp", "level", plan.level).integer("memberLimit");
        guild.record.currentExp = plan.contribution;
        guild.record.isAutoAgree = plan.joinRule;
        guild.record.joinMinLevel = plan.joinLevel;
        guild.record.notice = plan.notice;
    }
    // The members were added directly and not through enlist, so the count has to be brought up to
    // date here.
    for (Guild& guild : hall.guilds) guild.record.count = static_cast<int>(guild.members.size());
}

// The same gain goes to the guild, which spends it, and to the member, whose total is his
// standing. Two orders worth 10 each add 20 to both.
void donateOrders(Player& player, Guild& guild, GuildMember& member, std::int64_t time) {
    const int orders = player.random().between(1, 3);
    const int gain =
        orders * DataManager::requireItem("GuildMaterial", "tempID", Constant::kGuildOrderID).integer("contribution");
    guild.gain(gain);
    member.contribution += gain;
    guild.note(fmt::format("{}捐献了{}枚军令", member.snap.name, orders), time);
}

/// His share of the damage follows from his level, without a battle.
void strikeOpenBoss(Player& player, Guild& guild, const PlayerSnapDs& attacker, std::int64_t time) {
    const auto boss = std::ranges::find(guild.bosses, true, &GuildBoss::isOpen);
    if (boss == guild.bosses.end()) return;
    const Row& row = DataManager::requireItem("GuildBossTemp", "bossTempID", boss->tempID);
    // Level 30 against a boss meant for level 20 gives 1.5, and so does level 60. The cast keeps
    // the division from dropping the fraction.
    const double strength = std::min(1.5, static_cast<double>(attacker.level) / row.integer("playerLevel"));
    // A strike takes 1.5% to 3.5% of the full hit points, times strength: of 100000 at strength
    // 1.5, a draw of 0.02 takes 3000. It is at least 1, and strikeBoss cuts it to what is left.
    strikeBoss(player, guild, row, attacker,
               std::max(1, static_cast<int>(fullHp(row) * strength * player.random().real(0.015, 0.035))), time);
}

void postCard(Guild& guild, const Account& lender, std::int64_t time) {
    const SoldierSnap& card = cardLentBy(lender);
    // A generated lender's card is numbered by its soldier, so posting the same one again replaces
    // the old offer instead of adding a second.
    std::erase_if(guild.postings, [&](const Posting& posting) { return posting.offer.employID == card.soldierID; });
    Posting& posting = guild.postings.emplace_back(Posting{offerOf(summaryOf(lender), card, card.soldierID), card});
    // offerOf leaves the guild and the time open, as they belong to the posting and not to the
    // card.
    posting.offer.guildID = guild.id();
    posting.offer.sendTime = time;
}

/// A guild mate honours the real members above him, and hires one of their cards.
void meetRealMembers(Player& player, Guild& guild, const PlayerSnapDs& mate, std::int64_t time) {
    constexpr int kWorshipChance = 35;
    constexpr int kHireChance = 30;
    constexpr int kWorshipCoins = 2000;
    for (const GuildMember& member : guild.members) {
        const Id playerID = member.snap.playerID;
        // The roll comes last, so it is made only for real members of a strictly higher level.
        if (isGenerated(playerID) || member.snap.level <= mate.level || chanceOf(player) > kWorshipChance) continue;
        // The coins wait in the member's role, which exists apart from the guild, and do not go
        // into his purse here.
        guildRole(player, playerID).worshipCoins += kWorshipCoins;
        guild.note(fmt::format("{}膜拜了{}", mate.name, member.snap.name), time);
        player.pushTo(playerID, RedPointNotify{.key = CommonRedPoint::Type::GoldWind});
    }
    for (Posting& posting : guild.postings) {
        // An offer sent after the replayed moment could not have been hired then. Cards of
        // generated players are passed over, as nobody would collect the pay.
        if (isGenerated(posting.offer.playerID) || posting.offer.sendTime > time || chanceOf(player) > kHireChance)
            continue;
        posting.offer.reward += hirePrice(posting.offer);
        // One visit hires one card at most.
        return;
    }
}

void spendDay(Player& player, Guild& guild, GuildMember& member, std::int64_t time) {
    constexpr int kDiligence = 80;
    member.snap.lastOfflineTime = time;
    // Copied after the time is set, so that the boss and the worships see him as he is at that
    // moment.
    const PlayerSnapDs self = member.snap;
    // The three rolls are independent, so about half of the days (0.8 cubed) include all three
    // deeds.
    if (chanceOf(player) <= kDiligence) donateOrders(player, guild, member, time);
    if (chanceOf(player) <= kDiligence) strikeOpenBoss(player, guild, self, time);
    // The lookup cannot fail, because liveThrough picks only members whom isGenerated has found in
    // the same list.
    if (chanceOf(player) <= kDiligence) postCard(guild, *findOtherPlayer(self.playerID), time);
    meetRealMembers(player, guild, self, time);
}

/// Applies, or joins where anybody may. One who is already in a guild, or waits for another, does not come.
void sendApplicant(Player& player, GuildHall& hall, Guild& guild, std::int64_t time) {
    // With a limit of 30, a guild of 25 has five places and takes one more; at 26 the last four
    // are kept.
    const bool hasRoom = guild.record.limitCount - std::ssize(guild.members) > kPlacesForFriends;
    if (guild.record.isAutoAgree < 0 || !hasRoom || guild.applicants.size() >= kMostApplicants) return;
    std::vector<const Account*> free;
    for (const Account& other : otherPlayers()) {
        const Id playerID = other.record.playerID;
        const bool applies = std::ranges::any_of(hall.guilds, [&](const Guild& each) {
            return std::ranges::any_of(each.applicants,
                                       [&](const Applicant& one) { return one.snap.playerID == playerID; });
        });
        if (!applies && !hall.ofMember(playerID) && other.record.level >= guild.record.joinMinLevel)
            free.push_back(&other);
    }
    // There must be somebody to pick from. The visit is simply lost otherwise.
    if (free.empty()) return;
    const PlayerSnapDs snap = summaryAt(*player.random().pick(free), time);
    guild.record.isAutoAgree == 1 ? enlist(player, guild, snap, time) : addApplicant(player, guild, snap, time);
}

void acceptApplicants(Player& player, Guild& guild, std::int64_t time) {
    // A copy, because accept removes the newcomer from the applicants of every guild, this one
    // included, while the loop runs.
    const auto applicants = guild.applicants;
    for (const Applicant& applicant : applicants) {
        // Room is checked again for each, as the one before may have taken the last place. Whoever
        // is left out keeps waiting.
        if (time - applicant.time >= kAnswerMs && !guild.isFull()) accept(player, guild, applicant.snap, time);
    }
}

/// What a generated leader sees to whenever there is time.
void lead(Player& player, Guild& guild, std::int64_t time) {
    constexpr int kReserve = 400;  // for the next boss
    acceptApplicants(player, guild, time);
    // The cost is 0 at the highest level. A cost of 1000 needs 1400 in hand, and one call raises
    // one level at most.
    if (const int cost = nextLevelCost(guild); cost > 0 && guild.record.currentExp >= cost + kReserve) {
        raiseGuildLevel(guild, time);
    }
    if (std::ranges::none_of(guild.bosses, &GuildBoss::isOpen)) {
        // The strongest that is within reach.
        for (const Row* row : DataManager::getTempData("GuildBossTemp") | std::views::reverse) {
            // An empty answer means that the boss is open now. A refusal costs nothing, so the
            // next weaker one is tried.
            if (openBoss(guild, *row, guild.leader().snap.name, time).empty()) break;
        }
    }
    for (GuildMember& member : guild.members) {
        if (isGenerated(member.snap.playerID) || member.job != GuildJob::Member ||
            member.contribution < kDeputyContribution)
            continue;
        // Real members are promoted in the order of the list until the deputies' places are taken.
        if (guild.deputies() >= kDeputyPlaces) break;
        member.job = GuildJob::ViceLeader;
        guild.note(member.snap.name + "成为了副团长", time);
    }
}

// With no greeter yet it is 20 seconds after the founding, and 40 seconds after it with one.
std::int64_t nextGreeting(const Guild& guild) {
    return guild.record.createTime + kGreetingMs * (guild.greeters + 1);
}

void greet(Player& player, GuildHall& hall, Guild& guild, std::int64_t now) {
    if (isGenerated(guild.leader().snap.playerID)) return;
    // Visits that fell due meanwhile are made up for with the time they were due. The counter
    // rises even if nobody came, so a visit is not repeated.
    for (; guild.greeters < kGreeters && now >= nextGreeting(guild); ++guild.greeters)
        sendApplicant(player, hall, guild, nextGreeting(guild));
}

void liveThrough(Player& player, GuildHall& hall, std::int64_t hour) {
    for (Guild& guild : hall.guilds) {
        std::vector<std::pair<std::int64_t, Id>> acting;
        for (const GuildMember& member : guild.members) {
            const std::int64_t number = member.snap.playerID.value();
            // Player 30 acts in hours with remainder 6. His minute is 30 * 7 % 60 = 30 before the
            // hour, so he acts at half past five, and no deed lies later than the hour being
            // lived.
            if (isGenerated(member.snap.playerID) && number % kHoursPerDay == hour % kHoursPerDay)
                acting.emplace_back(hour * kHourMs - number * 7 % 60 * kMinuteMs, member.snap.playerID);
        }
        // The deeds have to run in the order of their times, which the guild's log and the boss's
        // last blow depend on.
        std::ranges::sort(acting);
        for (const auto& [time, playerID] : acting) spendDay(player, guild, *guild.find(playerID), time);
        // The founder decides here, whoever leads by now; greet goes by the leader.
        const bool isFoundedByRole = !isGenerated(guild.record.founderID);
        if (isFoundedByRole && hour % kHoursPerApplicant == guild.id().value() % kHoursPerApplicant)
            sendApplicant(player, hall, guild, hour * kHourMs);
    }
}

/// What was noted while the clock was ahead has happened now. Only the mercenaries' pay grows with the time since then.
void forgetFuture(GuildHall& hall, std::int64_t now) {
    // A founding time left in the future would hold back the greeters, and an applicant's time his
    // answer.
    const auto cut = [now](std::int64_t& time) { time = std::min(time, now); };
    for (Guild& guild : hall.guilds) {
        cut(guild.record.createTime);
        for (GuildMember& member : guild.members) cut(member.snap.lastOfflineTime);
        for (Applicant& applicant : guild.applicants) cut(applicant.time);
        for (Posting& posting : guild.postings) keepBegun(posting.offer.sendTime, posting.sentLater, now);
    }
}

/// A damaged save may have lost all of a guild's members, its level, or its leader, whom the next in rank follows.
void makeUpForLosses(GuildHall& hall) {
    // This comes first, since the steps below and leader() need at least one member.
    std::erase_if(hall.guilds, [](const Guild& guild) { return guild.members.empty(); });
    for (Guild& guild : hall.guilds) {
        if (!DataManager::getDataItem("GuildUpgradeTemp", "level", guild.record.level)) guild.record.level = 1;
        if (findBy(guild.members, &GuildMember::job, GuildJob::Leader)) continue;
        // The leader's rank has the smallest value, so the minimum is a deputy if there is one;
        // among equals the first in the list follows.
        std::ranges::min_element(guild.members, {}, &GuildMember::job)->job = GuildJob::Leader;
    }
}

/// The content may have lost troops, or what they wear, since they were posted.
void fitPostings(Player& player, Guild& guild) {
    // Goes through recallAll, so that a real owner still gets what his troop has earned.
    recallAll(player, guild, [](const EmploySnap& offer) { return !DataManager::getRoleProperty(offer.tempID); });
    for (Posting& posting : guild.postings) {
        std::erase_if(posting.card.soldierEquipslotList,
                      [](const BagGoodsSnap& piece) { return !DataManager::getGoodsData(piece.snap->goodsTempID); });
    }
}

}  // namespace

// Brings the guilds up to the present. The saved state is mended first, because everything after
// it relies on a leader and a known level. Then the hours not yet lived are replayed in order, and
// the time of the next event is left for catchUp.
void liveOn(Player& player, GuildHall& hall) {
    const std::int64_t now = base::Clock::nowMs();
    const std::int64_t hour = now / kHourMs;
    forgetFuture(hall, now);
    makeUpForLosses(hall);
    for (Guild& guild : hall.guilds) {
        fitPostings(player, guild);
        greet(player, hall, guild, now);
    }
    // The count of issued numbers tells a new hall from one whose guilds have all been dissolved.
    if (hall.guilds.empty() && hall.idsIssued == 0) {
        settleGuilds(hall);
        hall.hoursLived = hour - kHoursPerDay;  // so that each has a past
    }
    if (hall.hours.past.empty()) hall.hours.begin(hall.hoursLived);
    // At hour 500000 the replay starts no earlier than 499929. An hour that begin refuses is
    // passed over.
    for (std::int64_t next = std::max(hall.hours.before(hour), hour - kMostHoursCaughtUp + 1); next <= hour; ++next) {
        if (!hall.hours.begin(next)) continue;
        liveThrough(player, hall, next);
        // The leaders decide after the members of all guilds have acted, with what was donated in
        // that hour.
        for (Guild& guild : hall.guilds) {
            if (isGenerated(guild.leader().snap.playerID)) lead(player, guild, next * kHourMs);
        }
    }

    std::int64_t nextEvent = (hour + 1) * kHourMs;
    for (Guild& guild : hall.guilds) {
        if (isGenerated(guild.leader().snap.playerID)) {
            lead(player, guild, now);
            for (const Applicant& applicant : guild.applicants) {
                // In a full guild the applicant's answer would stay overdue, and the next event
                // would lie in the past for good.
                if (!guild.isFull()) nextEvent = std::min(nextEvent, applicant.time + kAnswerMs);
            }
        } else if (guild.greeters < kGreeters) {
            nextEvent = std::min(nextEvent, nextGreeting(guild));
        }
    }
    player.shared<GuildRoll>().nextEvent = nextEvent;
}

}  // namespace salient::server
