/*
 * Keeps the guilds that all players share, and tells their members what a request has changed. The
 * first call of guildHall in a request copies the guilds into the roll and lets the generated
 * players catch up; when the request commits, tellEverybody compares that copy with the present
 * state and pushes the differences. A real player's membership stands in two places, the guild's
 * member list and the guildID of his GuildRole, and enlist and discharge change both. What
 * concerns a player who is not the one asking, such as mail, waits in his role until catchUp runs
 * for him.
 */
#include "server/Game/Guilds.h"

#include <algorithm>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Player.h"
#include "common/Rules/GuildRules.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"
#include "server/Game/Events.h"
#include "server/Game/OtherPlayers.h"
#include "server/Game/Post.h"

namespace salient::server {
namespace {

constexpr std::size_t kLogLength = 100;
// The counter is raised before it is added, so the first guild gets 10001.
constexpr int kFirstGuildNumber = 10'000;
constexpr int kFoundersContribution = 100;
constexpr int kFirstJoinLevel = 20;
// How often a member's summary is renewed. memberSnaps counts on this pace to tell who is online.
constexpr std::int64_t kSeenEveryMs = 300'000;
constexpr std::int64_t kLongestWaitMs = 3'600'000;  ///< The generated players act every hour.

// Times are milliseconds, while the clock numbers its days by seconds.
std::int64_t dayOf(std::int64_t time) {
    return base::Clock::dayNumber(time / 1000);
}

const Row& guildLevelRow(int level) {
    return DataManager::requireItem("GuildUpgradeTemp", "level", level);
}

/// Fills in what follows from the members.
void refreshRecord(Guild& guild) {
    // The count, the limit and the leader's name are derived, so they go stale whenever members,
    // ranks or the level change. tellChanges refreshes them once more before it compares.
    guild.record.count = static_cast<int>(guild.members.size());
    guild.record.limitCount = guildLevelRow(guild.record.level).integer("memberLimit");
    // leader() needs a leader in the list, which a guild without members cannot have.
    if (!guild.members.empty()) guild.record.chairmanName = guild.leader().snap.name;
}

/// The player himself gets these before the reply, which he may act on.
template <class Push>
void tellMembers(Player& player, const Guild& guild, const Push& push) {
    for (const GuildMember& member : guild.members) {
        const Id playerID = member.snap.playerID;
        if (isGenerated(playerID)) continue;
        playerID == player.record.playerID ? player.push(push) : player.pushTo(playerID, push);
    }
}

// Compares who is in, in which rank and in which order. A new level or a fresh last visit does not
// count, or the whole list would be sent at every renewed summary.
bool hasSameMembers(const Guild& before, const Guild& after) {
    return std::ranges::equal(before.members, after.members, [](const GuildMember& a, const GuildMember& b) {
        return a.snap.playerID == b.snap.playerID && a.job == b.job;
    });
}

template <class T>
bool isSame(const T& before, const T& after) {
    return reflect::equal(reflect::valueOf(before), reflect::valueOf(after));
}

/// An attacker gets these after his reply, or they would give the battle away.
void tellBosses(Player& player, const Guild& before, const Guild& after) {
    for (const GuildBoss& boss : after.bosses) {
        // Null for a boss that had no entry when the request began.
        const GuildBoss* former = findBy(before.bosses, &GuildBoss::tempID, boss.tempID);
        // bossOf adds a closed entry at a mere lookup, so a new boss is news only if it is open. A
        // known one is news if it opened, closed or lost hit points.
        if (former ? former->isOpen == boss.isOpen && former->hp == boss.hp : !boss.isOpen) continue;
        const bool hasOpened = boss.isOpen && !(former && former->isOpen);
        for (const GuildMember& member : after.members) {
            if (isGenerated(member.snap.playerID)) continue;
            player.pushTo(member.snap.playerID, GuildBossHpNotify{.guanKaBossTempID = boss.tempID, .curHp = boss.hp});
            if (hasOpened) player.pushTo(member.snap.playerID, RedPointNotify{.key = CommonRedPoint::Type::Guild});
        }
    }
}

void tellChanges(Player& player, const Guild& before, Guild& after) {
    // Must come before the comparison, which would otherwise miss a changed count or leader.
    refreshRecord(after);
    const bool sameMembers = hasSameMembers(before, after);
    if (!sameMembers) tellMembers(player, after, GuildMemberNotify{.type = 1, .snaps = memberSnaps(after)});
    // The open lists of applicants and mercenaries ask again with the record.
    if (!sameMembers || !isSame(before.record, after.record) || !isSame(before.applicants, after.applicants) ||
        !isSame(before.postings, after.postings)) {
        tellMembers(player, after, GuildSnapNotify{.snap = after.record});
    }
    tellBosses(player, before, after);
}

/// Whoever did not leave by himself hears that he is out.
void tellRemoved(Player& player, const Guild& before, const Guild* after) {
    for (const GuildMember& member : before.members) {
        const Id playerID = member.snap.playerID;
        // A missing guild has been dissolved, so all its former members except the one who asked
        // are told.
        if (playerID != player.record.playerID && !(after && after->find(playerID)))
            player.pushTo(playerID, KickOutNotify{});
    }
}

void tellEverybody(Player& player, const Committing&) {
    GuildRoll& roll = player.shared<GuildRoll>();
    // Without the copy nobody has gone through guildHall in this request, and there is nothing to
    // compare.
    if (!roll.known) return;
    GuildHall& hall = player.shared<GuildHall>();
    // Goes by the guilds of the old copy, so one founded in this request sends nothing here.
    for (const Guild& before : *roll.known) {
        Guild* after = hall.find(before.id());
        if (after) tellChanges(player, before, *after);
        tellRemoved(player, before, after);
    }
    // Lets the next guildHall take a new copy and run liveOn again.
    roll.known = nullptr;
}

/// Keeps the guild's summary of a real member fresh.
void noteSummary(Player& player) {
    // A player without a guild, or missing from its list, is passed over.
    Guild* guild = guildOf(player);
    GuildMember* member = guild ? guild->find(player.record.playerID) : nullptr;
    if (member) member->snap = summaryOf(player);
}

void catchUp(Player& player, const TimePassed&) {
    GuildRoll& roll = player.shared<GuildRoll>();
    // It stays 0 until liveOn has run once, so time alone does not settle the guilds.
    if (roll.nextEvent == 0) return;
    const std::int64_t now = base::Clock::nowMs();
    // liveOn sets the next event an hour ahead at most, so a longer wait than that cannot be a
    // real one. The call is made for its effect, the catching up.
    if (waitLeft(roll.nextEvent, now, kLongestWaitMs) == 0) guildHall(player);
    GuildRole* role = findBy(roll.roles, &GuildRole::roleID, player.record.playerID);
    if (!role) return;
    // Times noted while the clock was ahead are cut to now. A future seenTime would keep the
    // difference below negative and the summary stale.
    role->quitTime = std::min(role->quitTime, now);
    role->seenTime = std::min(role->seenTime, now);
    // The list is emptied before the first mail goes out, so none is sent twice.
    for (MailSnap& mail : std::exchange(role->mails, {})) sendMail(player, std::move(mail));
    // Set by accept while another player, or a generated leader, was acting. The deed is announced
    // here because it counts for the newcomer himself, and markNewGuild answers it.
    if (std::exchange(role->isNewcomer, false)) player.announce(DeedDone{Deed::JoinGuild});
    if (role->guildID && now - role->seenTime >= kSeenEveryMs) {
        role->seenTime = now;
        noteSummary(player);
    }
}

// A new level shows in the member list at once instead of up to five minutes later.
void showNewLevel(Player& player, const LevelReached&) {
    noteSummary(player);
}

bool hasAttackLeft(Player& player, const Guild& guild) {
    const auto& attacks = player.state<GuildDay>().attacks;
    return std::ranges::any_of(guild.bosses, [&](const GuildBoss& boss) {
        // No entry means no attack today. With two allowed, one used still leaves an attack and
        // two do not.
        const auto used = attacks.find(boss.tempID);
        const int allowed = DataManager::requireItem("GuildBossTemp", "bossTempID", boss.tempID).integer("number");
        return boss.isOpen && (used == attacks.end() || used->second < allowed);
    });
}

void markGuild(Player& player) {
    const Guild* guild = guildOf(player);
    if (!guild) return;
    if (hasAttackLeft(player, *guild)) player.push(RedPointNotify{.key = CommonRedPoint::Type::Guild});
    if (guildRole(player, player.record.playerID).worshipCoins > 0)
        player.push(RedPointNotify{.key = CommonRedPoint::Type::GoldWind});
}

void tellGuildMarks(Player& player, const RedPointsWanted&) {
    markGuild(player);
}

void markNewGuild(Player& player, const DeedDone& done) {
    if (done.deed == Deed::JoinGuild) markGuild(player);
}

/// A guild screen that is open over midnight hears that the worships and attacks are there again.
void beginGuildDay(Player& player, const DayBegan&) {
    // Cleared first, because the standing and the marks below are worked out from it.
    player.state<GuildDay>() = {};
    if (!guildOf(player)) return;
    player.push(GuildContriNotify{.snap = standingOf(player)});
    markGuild(player);
}

// The handlers are reached only through this object; nothing else calls them.
const Registration guildsHandlers{tellEverybody, catchUp, showNewLevel, beginGuildDay, tellGuildMarks, markNewGuild};

}  // namespace

// Compares days and not moments, so a boss killed just before midnight can be opened again just
// after it.
bool GuildBoss::diedOn(std::int64_t time) const {
    return diedOnDay == dayOf(time);
}

GuildMember* Guild::find(Id playerID) {
    // Casting the const away is allowed, as the guild was not const to begin with.
    return const_cast<GuildMember*>(std::as_const(*this).find(playerID));
}

const GuildMember* Guild::find(Id playerID) const {
    const auto member =
        std::ranges::find(members, playerID, [](const GuildMember& other) { return other.snap.playerID; });
    // The pointer leads into the list itself, so it should not be kept while members come or go.
    return member == members.end() ? nullptr : &*member;
}

GuildMember& Guild::leader() {
    // Relies on there being a leader, which makeUpForLosses restores before the guilds are used.
    return *findBy(members, &GuildMember::job, GuildJob::Leader);
}

int Guild::deputies() const {
    return static_cast<int>(std::ranges::count(members, GuildJob::ViceLeader, &GuildMember::job));
}

void Guild::note(std::string event, std::int64_t time) {
    // Continues from the last entry and not from the length, which stops at 100: after 150 events
    // the next number is 151.
    const std::int64_t number = log.empty() ? 1 : log.back().traceID.value() + 1;
    // Unless the clock was ahead then.
    if (!log.empty() && log.back().createTime <= base::Clock::nowMs()) time = std::max(time, log.back().createTime);
    log.push_back({Id{number}, id(), std::move(event), time});
    if (log.size() > kLogLength) log.erase(log.begin());
}

Guild* GuildHall::find(Id guildID) {
    const auto guild = std::ranges::find(guilds, guildID, &Guild::id);
    return guild == guilds.end() ? nullptr : &*guild;
}

Guild* GuildHall::ofMember(Id playerID) {
    // Searches the member lists themselves, so it works for generated players too, who have no
    // role.
    const auto guild = std::ranges::find_if(guilds, [&](const Guild& each) { return each.find(playerID) != nullptr; });
    return guild == guilds.end() ? nullptr : &*guild;
}

// The role is made at the first request for it, so callers need not ask whether there is one.
GuildRole& GuildRoll::of(Id roleID) {
    if (GuildRole* role = findBy(roles, &GuildRole::roleID, roleID)) return *role;
    return roles.emplace_back(GuildRole{.roleID = roleID});
}

GuildHall& guildHall(Player& player) {
    GuildRoll& roll = player.shared<GuildRoll>();
    GuildHall& hall = player.shared<GuildHall>();
    if (!roll.known) {
        // The copy comes before liveOn, so that members also hear of what the generated players
        // do. It also marks the hall as visited: a call of guildHall from within liveOn returns at
        // once instead of starting it again.
        roll.known = std::make_shared<const std::vector<Guild>>(hall.guilds);
        liveOn(player, hall);
    }
    return hall;
}

// Goes to the roll directly and does not wake the generated players.
GuildRole& guildRole(Player& player, Id roleID) {
    return player.shared<GuildRoll>().of(roleID);
}

Guild* guildOf(Player& player) {
    // The role is asked first, so a player without a guild does not set off the copy and the
    // catching up.
    const GuildRole* role = findBy(player.shared<GuildRoll>().roles, &GuildRole::roleID, player.record.playerID);
    return role && role->guildID ? guildHall(player).ofMember(player.record.playerID) : nullptr;
}

Guild& ownGuild(Player& player) {
    requireOpen(player, OpenControl::func::guild);
    return found(guildOf(player), kNoGuild);
}

// Refuses the request, like ownGuild, when the player is in no guild.
GuildMember& ownMembership(Player& player) {
    return found(ownGuild(player).find(player.record.playerID), kNoGuild);
}

Guild& ownGuildAs(Player& player, GuildJob job) {
    // A higher rank has a smaller value, so asking for a deputy admits the leader as well.
    refuseUnless(ownMembership(player).job <= job, "您没有这个权限");
    return ownGuild(player);
}

bool isGenerated(Id playerID) {
    return findOtherPlayer(playerID) != nullptr;
}

// The time is the present one, which suits a player who is here; summaryAt puts in another for
// generated players.
PlayerSnapDs summaryOf(const Account& account) {
    return {.playerID = account.record.playerID,
            .name = account.record.name,
            .level = account.record.level,
            .fightValue = account.fightValue,
            .lastOfflineTime = base::Clock::nowMs(),
            .headIcon = account.record.headIcon};
}

GuildDataSnap standingOf(Player& player) {
    // The standing is gathered from three places: the contribution goes with the membership, the
    // coins stay in the role, and the worships last for the day.
    return {.totalContri = ownMembership(player).contribution,
            .mobaiReward = guildRole(player, player.record.playerID).worshipCoins,
            .dayMobaiTimes = player.state<GuildDay>().worships};
}

std::vector<MemberSnap> memberSnaps(const Guild& guild) {
    std::vector<MemberSnap> snaps;
    for (const GuildMember& member : guild.members) {
        // A summary is renewed every five minutes at best, so ten minutes are allowed before a
        // member counts as gone.
        const bool isOnline = base::Clock::nowMs() - member.snap.lastOfflineTime < 2 * kSeenEveryMs;
        snaps.push_back({member.snap, isOnline, static_cast<int>(member.job)});
    }
    return snaps;
}

void mailTo(Player& player, Id roleID, MailSnap mail) {
    // Generated players read no mail, so callers need not tell them apart.
    if (isGenerated(roleID)) return;
    mail.sender = "军团";
    if (mail.sendTime == 0) mail.sendTime = base::Clock::nowMs();
    // Only the player whose request this is gets his mail directly. Another's waits in his role
    // until catchUp sends it.
    if (roleID == player.record.playerID) return sendMail(player, std::move(mail));
    guildRole(player, roleID).mails.push_back(std::move(mail));
}

// Writes the guild's side only. For a real founder the guildID of his role has to be set as well,
// or guildOf will not find the guild.
Guild& foundGuild(GuildHall& hall, std::string name, std::string icon, const PlayerSnapDs& founder, std::int64_t time) {
    const int number = kFirstGuildNumber + ++hall.idsIssued;
    Guild guild;
    guild.record = {.name = std::move(name),
                    .icon = std::move(icon),
                    .level = 1,
                    .joinMinLevel = kFirstJoinLevel,
                    .guildID = Id{number},
                    .guildCode = number,
                    .founder = founder.name,
                    .founderID = founder.playerID,
                    .currentExp = kFoundersContribution,
                    .createTime = time};
    guild.members.push_back({.snap = founder, .job = GuildJob::Leader});
    // The founder must be in the list by now, since his name is taken from there as the leader's.
    refreshRecord(guild);
    guild.note(founder.name + "创建了军团", time);
    return hall.guilds.emplace_back(std::move(guild));
}

void addApplicant(Player& player, Guild& guild, const PlayerSnapDs& applicant, std::int64_t time) {
    // Generated players keep coming while the leader is away.
    if (guild.applicants.empty() || !isGenerated(applicant.playerID)) {
        mailTo(player, guild.leader().snap.playerID,
               {.title = "入团申请",
                .content = fmt::format("{}申请加入军团，请到军团管理的入团申请中答复。", applicant.name),
                .sendTime = time});
    }
    guild.applicants.push_back({applicant, time});
}

void enlist(Player& player, Guild& guild, const PlayerSnapDs& newcomer, std::int64_t time) {
    // Copied, because the summary may lie in one of the applicant lists that are cleared below.
    const Id playerID = newcomer.playerID;
    // There is no check for room here; the caller makes it before.
    guild.members.push_back({.snap = newcomer});
    refreshRecord(guild);
    guild.note(newcomer.name + "加入了军团", time);
    // Joining ends his applications everywhere, so no second guild can accept him later.
    for (Guild& other : player.shared<GuildHall>().guilds) {
        std::erase_if(other.applicants, [&](const Applicant& each) { return each.snap.playerID == playerID; });
    }
    if (!isGenerated(playerID)) guildRole(player, playerID).guildID = guild.id();
}

// The summary is read again after enlist has cleared the applications, so it must not refer into
// an applicant list. acceptApplicants works on a copy for this reason too.
void accept(Player& player, Guild& guild, const PlayerSnapDs& applicant, std::int64_t time) {
    enlist(player, guild, applicant, time);
    if (isGenerated(applicant.playerID)) return;
    // The newcomer may be away, so the flag waits for his own catchUp.
    guildRole(player, applicant.playerID).isNewcomer = true;
    mailTo(player, applicant.playerID,
           {.title = "入团通知",
            .content = fmt::format("你的申请已通过，欢迎加入{}！", guild.record.name),
            .sendTime = time});
}

void discharge(Player& player, Guild& guild, Id playerID) {
    // His troops are recalled before he is taken off the list, so that nothing of his stays for
    // hire and he is paid.
    recallAll(player, guild, [=](const EmploySnap& offer) { return offer.playerID == playerID; });
    std::erase_if(guild.members, [&](const GuildMember& member) { return member.snap.playerID == playerID; });
    if (!isGenerated(playerID)) guildRole(player, playerID).guildID = {};
}

int nextLevelCost(const Guild& guild) {
    // The price stands in the row of the level to be reached. At the highest level there is no
    // such row, and 0 means that no rise is possible.
    const Row* next = DataManager::getDataItem("GuildUpgradeTemp", "level", guild.record.level + 1);
    return next ? next->integer("nextExp") : 0;
}

void raiseGuildLevel(Guild& guild, std::int64_t time) {
    // Paid before the level rises, or the price of the level after it would be taken. Whether the
    // guild can afford it is for the caller to check.
    guild.record.currentExp -= nextLevelCost(guild);
    ++guild.record.level;
    refreshRecord(guild);
    guild.note(fmt::format("军团升到了{}级", guild.record.level), time);
}

// Makes a closed entry for a boss that was not opened before, so the answer can be used without a
// check.
GuildBoss& bossOf(Guild& guild, int bossTempID) {
    if (GuildBoss* boss = findBy(guild.bosses, &GuildBoss::tempID, bossTempID)) return *boss;
    return guild.bosses.emplace_back(GuildBoss{.tempID = bossTempID});
}

int fullHp(const Row& boss) {
    return boss.integer("hp");
}

// Returns the reason for a refusal, or an empty text once the boss is open. All refusals come
// before the payment, so a failed attempt costs nothing and the caller may try another boss.
std::string openBoss(Guild& guild, const Row& row, const std::string& opener, std::int64_t time) {
    GuildBoss& boss = bossOf(guild, row.integer("bossTempID"));
    const int cost = row.integer("cost");
    if (guild.record.level < row.integer("guildLevel")) return fmt::format("需要军团等级{}", row.text("guildLevel"));
    if (boss.diedOn(time)) return "该BOSS今天已被击杀，明天才能再次开启";
    if (guild.record.currentExp < cost) return "军团贡献不足";
    guild.gain(-cost);
    const std::string& name =
        DataManager::requireItem("MonsterTemp", "tempID", row.integer("monsterTempID")).text("name");
    guild.note(fmt::format("{}花费{}点军团贡献开启了{}", opener, cost, name), time);
    // The entry is built anew, which drops the damage of the last fight. The day of the last death
    // is carried over.
    boss = {.tempID = boss.tempID, .isOpen = true, .hp = fullHp(row), .diedOnDay = boss.diedOnDay};
    return {};
}

// The boss must be open, as strikeOpenBoss makes sure: for one without hit points the steps of its
// death would run again.
void strikeBoss(Player& player, Guild& guild, const Row& row, const PlayerSnapDs& attacker, int harm,
                std::int64_t time) {
    GuildBoss& boss = bossOf(guild, row.integer("bossTempID"));
    // The last blow counts only for what was left, 500 and not 800 if 500 remained, so that the
    // shares add up to the full hit points.
    harm = std::min(harm, boss.hp);
    boss.hp -= harm;
    BossDamage* own = findBy(boss.damages, &BossDamage::playerID, attacker.playerID);
    if (!own) own = &boss.damages.emplace_back(BossDamage{.playerID = attacker.playerID});
    own->harm += harm;
    if (boss.hp > 0) return;

    boss.isOpen = false;
    boss.diedOnDay = dayOf(time);
    const std::string& name =
        DataManager::requireItem("MonsterTemp", "tempID", row.integer("monsterTempID")).text("name");
    guild.note(fmt::format("{}给了{}最后一击", attacker.name, name), time);
    const std::vector<DamageTier> tiers = damageTiers(row.text("reward"));
    for (const BossDamage& damage : boss.damages) {
        // Counted in hundredths of a percent, so 2500 is a quarter of the boss and reads as 25 in
        // the mail.
        const int share = shareOf(damage.harm, fullHp(row));
        const auto tier = std::ranges::find_if(tiers, [&](const DamageTier& each) { return each.holds(share); });
        // Whoever did too little for any tier gets neither mail nor notice.
        if (isGenerated(damage.playerID) || tier == tiers.end()) continue;
        // The mail takes its items as type,id,number, with a bar between two of them.
        std::string items;
        for (const Award& award : tier->awards) {
            items +=
                fmt::format("{}{},{},{}", items.empty() ? "" : "|", static_cast<int>(award.type), award.id, award.num);
        }
        mailTo(player, damage.playerID,
               {.title = "军团副本奖励",
                .content = fmt::format("{}已被击杀。你造成了{}%的伤害，这是你的奖励。", name, share / 100.0),
                .mailItem = items,
                .sendTime = time});
        player.pushTo(damage.playerID, GuildBossDieNotify{});
    }
}

// The guild, the time and the reward are left at their defaults. The caller chooses the employID
// by which recall finds the offer.
EmploySnap offerOf(const PlayerSnapDs& owner, const SoldierSnap& card, Id employID) {
    return {.employID = employID,
            .playerID = owner.playerID,
            .soilderID = card.soldierID,
            .name = owner.name,
            .tempID = card.tempID,
            .soldierID = card.soldierID,
            .exp = card.exp,
            .expOfUpgrade = card.expOfUpgrade,
            .level = card.level,
            .soldierCount = card.soldierCount,
            .jieDuan = card.jieDuan,
            .fightValue = card.fightValue,
            .star = card.star};
}

const SoldierSnap& cardLentBy(const Account& lender) {
    // Always the same one of his line-up, but not the same kind for every lender.
    const auto pick = static_cast<std::size_t>(lender.fightValue) % lender.formation.size();
    return *lender.findSoldier(lender.formation[pick].soldierID);
}

void recall(Player& player, Guild& guild, Id employID) {
    const auto posting =
        std::ranges::find(guild.postings, employID, [](const Posting& each) { return each.offer.employID; });
    refuseUnless(posting != guild.postings.end(), "该佣兵已被召回");
    // Copied before the posting is erased, since the pay is worked out from it afterwards.
    const EmploySnap offer = posting->offer;
    guild.postings.erase(posting);
    // The pay has two parts: one for the time since the card was sent, one for what hirers have
    // added to the reward.
    const MercenaryIncome income{base::Clock::nowMs() - offer.sendTime, offer.reward};
    const int money = static_cast<int>(income.guard() + income.hires());
    if (money == 0) return;
    // The player who asks gets the coins at once, any other owner gets them by mail.
    if (offer.playerID == player.record.playerID) {
        grant(player, coins(money));
    } else {
        mailTo(player, offer.playerID,
               {.title = "佣兵归队",
                .content = "你派出的部队已经归队，这是它的收入。",
                .mailItem = fmt::format("2,2,{}", money)});
    }
}

void recallAll(Player& player, Guild& guild, const std::function<bool(const EmploySnap&)>& isMeant) {
    // The numbers are collected first, because recall erases from the list that would be walked
    // through.
    std::vector<Id> posted;
    for (const Posting& posting : guild.postings) {
        if (isMeant(posting.offer)) posted.push_back(posting.offer.employID);
    }
    for (const Id employID : posted) recall(player, guild, employID);
}

}  // namespace salient::server
