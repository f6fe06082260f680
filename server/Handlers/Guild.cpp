// Guilds: joining, founding, running them, and what their members give them.

#include <algorithm>

#include "base/Clock.h"
#include "base/Utf8.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Player.h"
#include "common/Rules/GuildRules.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"
#include "server/Game/Events.h"
#include "server/Game/Guilds.h"
#include "server/Game/Items.h"
#include "server/Game/Purchases.h"
#include "server/Game/Roles.h"
#include "server/Game/Stamina.h"

namespace salient::server {
namespace {

// Lets a player found, join, run and leave a guild, and turns members' gifts into contribution and
// coins. Handlers look up the guild through guildOf, ownGuild or ownGuildAs, and refuse bad
// requests ahead of their changes. The guild holds its members, applicants and settings, while
// GuildRole keeps what belongs to the player: his guild's id, when he quit and which guild he
// left, and the worship coins waiting for him. An application is added by apply and removed by
// decide, or by establish when its maker founds a guild of his own.
constexpr std::size_t kShortestName = 2;
constexpr std::size_t kLongestName = 6;
constexpr std::size_t kLongestNotice = 60;
// The two ends of isAutoAgree. The value between them, 0, makes apply put the player on the
// applicants' list instead of enlisting him at once.
constexpr int kClosed = -1;
constexpr int kOpenToAll = 1;

// In milliseconds, to match differences of Clock::nowMs. The wait for the former guild thus comes
// to 86,400,000.
constexpr std::int64_t kHour = 3'600'000;
constexpr std::int64_t kWaitForAny = kHour;
constexpr std::int64_t kWaitForFormer = 24 * kHour;

// Both keys must match, so an icon that the table knows only under another iconType is no emblem.
bool isEmblem(std::string_view icon) {
    return DataManager::getDataItemByTwoKey("IconTemp", "headIcon", icon, "iconType", 1) != nullptr;
}

Id selfOf(const Player& player) {
    return player.record.playerID;
}

// The reply has two shapes: a member gets isIn, his own guild's record, its members and his
// contribution, and anyone else gets the records of all guilds to choose from.
GuildRequest::Reply enterGuild(Player& player, const GuildRequest&) {
    requireOpen(player, OpenControl::func::guild);
    GuildRequest::Reply reply;
    if (Guild* guild = guildOf(player)) {
        // Dereferenced without a check, so a guild that guildOf returns must have the player among
        // its members.
        GuildMember& own = *guild->find(selfOf(player));
        // The member list keeps a stored summary of each player. His own is renewed before
        // memberSnaps reads the list, so that he sees himself as he is now.
        own.snap = summaryOf(player);
        reply.isIn = 1;
        reply.suildSnapList = {guild->record};
        reply.memberCfmSnapList = memberSnaps(*guild);
        reply.totalContri = own.contribution;
        player.pushAfterReply(GuildContriNotify{.snap = standingOf(player)});
        return reply;
    }
    for (const Guild& guild : guildHall(player).guilds) reply.suildSnapList.push_back(guild.record);
    return reply;
}

// The code must match exactly. An unknown one gives an empty reply, not a refusal.
SearchGuildRequest::Reply searchGuild(Player& player, const SearchGuildRequest& request) {
    requireOpen(player, OpenControl::func::guild);
    for (const Guild& guild : guildHall(player).guilds) {
        if (guild.record.guildCode == given(request.guildCode)) return {.snap = guild.record};
    }
    return {};
}

void requireFree(Player& player) {
    requireOpen(player, OpenControl::func::guild);
    refuseUnless(!guildOf(player), "您已经加入了军团");
}

CreateGuildRequest::Reply establish(Player& player, const CreateGuildRequest& request) {
    requireFree(player);
    const std::string& name = given(request.name);
    // Counted in characters, not bytes: a name of two Chinese characters takes six bytes in UTF-8
    // and is just long enough.
    const std::size_t length = base::Utf8::length(name);
    refuseUnless(length >= kShortestName && length <= kLongestName, "军团名称需要2到6个字");
    refuseUnless(isLegalName(name), "军团名称只能使用汉字、字母和数字");
    refuseUnless(isEmblem(given(request.icon)), "没有这个军团图标");
    GuildHall& hall = guildHall(player);
    for (const Guild& guild : hall.guilds) refuseUnless(guild.record.name != name, "该军团名称已被使用");
    // Paid only after the checks above, so that a bad or taken name costs nothing.
    take(player, diamonds(kGuildFoundingPrice));

    const PlayerSnapDs founder = summaryOf(player);
    // The founder may still be on other guilds' lists. Left there, he could be accepted into a
    // second guild while leading his own.
    for (Guild& guild : hall.guilds) {
        std::erase_if(guild.applicants, [&](const Applicant& each) { return each.snap.playerID == founder.playerID; });
    }
    guildRole(player, founder.playerID).guildID =
        foundGuild(hall, name, *request.icon, founder, base::Clock::nowMs()).id();
    liveOn(player, hall);
    player.announce(DeedDone{Deed::JoinGuild});
    return {.isSuccess = 1};
}

// Ends in one of two ways: an open guild enlists the player at once and the deed is announced, and
// any other puts him on its list, where he waits for acceptApplicant or refuseApplicant.
AppJoinGuildRequest::Reply apply(Player& player, const AppJoinGuildRequest& request) {
    requireFree(player);
    GuildHall& hall = guildHall(player);
    Guild& guild = found(hall.find(given(request.guildID)), "该军团已经解散");
    refuseUnless(guild.record.isAutoAgree != kClosed, "该军团禁止加入");
    refuseUnless(player.record.level >= guild.record.joinMinLevel,
                 fmt::format("需要等级{}才能加入该军团", guild.record.joinMinLevel));
    refuseUnless(!guild.isFull(), "该军团人数已满");
    const GuildRole& role = guildRole(player, selfOf(player));
    // Two hours after quitting this is 7,200,000, which is enough for other guilds but not for the
    // one he left.
    const std::int64_t sinceQuitting = base::Clock::nowMs() - role.quitTime;
    refuseUnless(role.quitTime == 0 || sinceQuitting >= kWaitForAny, "退出军团后1小时内无法加入任何军团");
    refuseUnless(role.formerGuildID != guild.id() || sinceQuitting >= kWaitForFormer,
                 "退出军团后24小时内无法回到原军团");

    const PlayerSnapDs summary = summaryOf(player);
    if (guild.record.isAutoAgree == kOpenToAll) {
        enlist(player, guild, summary, base::Clock::nowMs());
        player.announce(DeedDone{Deed::JoinGuild});
        return {.isSuccess = 1};
    }
    // Keeps one entry for each player, which decide relies on: it erases only the first that it
    // finds.
    for (const Applicant& applicant : guild.applicants)
        refuseUnless(applicant.snap.playerID != summary.playerID, "您已经申请过该军团");
    addApplicant(player, guild, summary, base::Clock::nowMs());
    liveOn(player, hall);
    return {.isSuccess = 1};
}

LookAppListRequest::Reply listApplicants(Player& player, const LookAppListRequest&) {
    LookAppListRequest::Reply reply;
    for (const Applicant& applicant : ownGuildAs(player, GuildJob::ViceLeader).applicants)
        reply.snaps.push_back({.snap = applicant.snap});
    return reply;
}

/// Takes an application off the list and returns who made it.
PlayerSnapDs decide(Guild& guild, Id playerID) {
    const auto applicant =
        std::ranges::find(guild.applicants, playerID, [](const Applicant& each) { return each.snap.playerID; });
    refuseUnless(applicant != guild.applicants.end(), "该玩家已经取消申请或加入了其他军团");
    // Copied before the erase, which makes the iterator invalid.
    const PlayerSnapDs summary = applicant->snap;
    guild.applicants.erase(applicant);
    return summary;
}

void acceptApplicant(Player& player, const AgreeJoinGuildRequest& request) {
    Guild& guild = ownGuildAs(player, GuildJob::ViceLeader);
    // Checked before decide takes the application off, so that it stays on the list when the guild
    // has no room.
    refuseUnless(!guild.isFull(), "军团人数已满");
    accept(player, guild, decide(guild, given(request.playerID)), base::Clock::nowMs());
}

void refuseApplicant(Player& player, const RefuseJoinGuildRequest& request) {
    Guild& guild = ownGuildAs(player, GuildJob::ViceLeader);
    // With the entry gone from the list, the player can apply again, as the mail tells him.
    const PlayerSnapDs applicant = decide(guild, given(request.playerID));
    mailTo(player, applicant.playerID,
           {.title = "入团通知",
            .content = fmt::format("军团{}没有通过你的申请。你可以再次申请，也可以加入其他军团。", guild.record.name)});
}

void kick(Player& player, const KickOutGuildRequest& request) {
    Guild& guild = ownGuildAs(player, GuildJob::ViceLeader);
    // A copy, because the name and id are still needed for the log and the mail after discharge
    // has ended the membership.
    const GuildMember member = found(guild.find(given(request.kickPlayerID)), "该玩家已不在军团中");
    refuseUnless(member.snap.playerID != selfOf(player), "不能踢出自己");
    // A smaller job number is a higher rank: Leader is 1, ViceLeader 2, Member 3. A leader may
    // therefore remove deputies and members, a deputy only members.
    refuseUnless(member.job > ownMembership(player).job &&
                     (member.job == GuildJob::Member || ownMembership(player).job == GuildJob::Leader),
                 "您没有这个权限");
    discharge(player, guild, member.snap.playerID);
    guild.note(fmt::format("{}将{}请出了军团", player.record.name, member.snap.name), base::Clock::nowMs());
    mailTo(player, member.snap.playerID,
           {.title = "退团通知", .content = fmt::format("你已被请出军团{}。", guild.record.name)});
}

void quit(Player& player, const QuitGuildRequest&) {
    Guild& guild = ownGuild(player);
    // A guild must not lose its leader this way. He has to hand over through appoint first, or
    // disband the guild.
    refuseUnless(ownMembership(player).job != GuildJob::Leader, "团长不能退出军团，请先转让团长，或者解散军团");
    GuildRole& role = guildRole(player, selfOf(player));
    // The former guild and the time are what apply measures both waits against.
    role.formerGuildID = guild.id();
    role.quitTime = base::Clock::nowMs();
    discharge(player, guild, selfOf(player));
    guild.note(player.record.name + "退出了军团", base::Clock::nowMs());
}

void disband(Player& player, const KillGuildRequest&) {
    Guild& guild = ownGuildAs(player, GuildJob::Leader);
    // The loop ends only because discharge takes the member out of guild.members. The id is copied
    // first, as the entry it comes from is then gone.
    while (!guild.members.empty()) {
        const Id playerID = guild.members.back().snap.playerID;
        discharge(player, guild, playerID);
        if (playerID != selfOf(player))
            mailTo(player, playerID,
                   {.title = "退团通知", .content = fmt::format("军团{}已经解散。", guild.record.name)});
    }
    // Must come before the guild is erased, since the list and the name in the mail are read from
    // it.
    for (const Applicant& applicant : guild.applicants) {
        mailTo(player, applicant.snap.playerID,
               {.title = "入团通知", .content = fmt::format("你申请加入的军团{}已经解散。", guild.record.name)});
    }
    // The id is captured by value because guild refers to an element of the very container being
    // erased from, and must not be read while elements move or after it is gone.
    std::erase_if(guildHall(player).guilds, [id = guild.id()](const Guild& each) { return each.id() == id; });
}

void appoint(Player& player, const SetJobRequest& request) {
    Guild& guild = ownGuildAs(player, GuildJob::Leader);
    GuildMember& member = found(guild.find(given(request.berID)), "该玩家已不在军团中");
    refuseUnless(member.snap.playerID != selfOf(player), "不能改变自己的职务");
    const GuildJob job{given(request.job)};
    // The request's number becomes a GuildJob unchecked, so the range is tested here. It also
    // keeps the index into kEvents between 0 and 2.
    refuseUnless(job >= GuildJob::Leader && job <= GuildJob::Member && job != member.job);
    // The member is not yet a deputy here, as an unchanged job has been refused, so he needs a
    // free place.
    refuseUnless(job != GuildJob::ViceLeader || guild.deputies() < kDeputyPlaces,
                 fmt::format("最多只能有{}名副团长", kDeputyPlaces));
    // The old leader steps down to plain member, not to deputy, before the other takes the post,
    // so that the guild keeps a single leader.
    if (job == GuildJob::Leader) {
        ownMembership(player).job = GuildJob::Member;
        player.shared<GuildRoll>().nextEvent = base::Clock::nowMs();  // A generated one sets to work at once.
    }
    member.job = job;
    // Indexed by the new job less one. The last text fits because whoever becomes a Member here
    // was a deputy: the leader cannot change his own job.
    constexpr std::string_view kEvents[] = {"成为了新的团长", "成为了副团长", "不再担任副团长"};
    guild.note(member.snap.name + std::string(kEvents[static_cast<int>(job) - 1]), base::Clock::nowMs());
}

void raiseLevel(Player& player, const LevelupGuildRequest&) {
    Guild& guild = ownGuildAs(player, GuildJob::Leader);
    const int cost = nextLevelCost(guild);
    // A cost of zero or less stands for a guild that has no further level to reach.
    refuseUnless(cost > 0, "已达到最高等级!");
    refuseUnless(guild.record.currentExp >= cost, "军团贡献不足");
    raiseGuildLevel(guild, base::Clock::nowMs());
}

/// The notice's box holds three lines. What breaks further is joined by blanks.
std::string withinBox(std::string notice) {
    constexpr int kMostBreaks = 2;
    int breaks = 0;
    // The first two breaks stay and later ones turn into blanks: four lines a, b, c, d become a, b
    // and "c d". One byte replaces one byte, so the length checked by changeNotice still holds.
    for (char& letter : notice) {
        if (letter == '\n' && ++breaks > kMostBreaks) letter = ' ';
    }
    return notice;
}

void changeNotice(Player& player, const ModifyNoticeRequest& request) {
    Guild& guild = ownGuildAs(player, GuildJob::Leader);
    refuseUnless(!given(request.notice).empty(), "请输入公告");
    refuseUnless(base::Utf8::length(*request.notice) <= kLongestNotice, "公告最多60个字");
    guild.record.notice = withinBox(*request.notice);
    guild.note(player.record.name + "修改了军团公告", base::Clock::nowMs());
}

void changeSettings(Player& player, const GuildSetRequest& request) {
    GuildSnap& record = ownGuildAs(player, GuildJob::Leader).record;
    const int level = given(request.lessLevel);
    refuseUnless(isEmblem(given(request.icon)), "没有这个军团图标");
    refuseUnless(given(request.isAgree) >= kClosed && *request.isAgree <= kOpenToAll);
    // The present level passes even if it lies outside the limits, so that a leader can change the
    // icon or the joining rule without having to touch it.
    refuseUnless(level == record.joinMinLevel || (level >= kLowestJoinLevel && level <= kHighestJoinLevel));
    record.icon = *request.icon;
    record.isAutoAgree = *request.isAgree;
    record.joinMinLevel = level;
}

void donate(Player& player, const ContriRequest& request) {
    Guild& guild = ownGuild(player);
    const int count = given(request.number);
    refuseUnless(count > 0);
    takeItems(player, Constant::kGuildOrderID, count);
    // With a contribution of 10 in the table, three orders would give 30.
    const int gain =
        count * DataManager::requireItem("GuildMaterial", "tempID", Constant::kGuildOrderID).integer("contribution");
    // The same gain is credited twice, to the guild and to the member's own contribution. The
    // member's share can be spent separately, as resetAttacks does.
    guild.gain(gain);
    ownMembership(player).contribution += gain;
    guild.note(fmt::format("{}捐献了{}枚军令", player.record.name, count), base::Clock::nowMs());
    player.push(GuildContriNotify{.snap = standingOf(player)});
    player.announce(DeedDone{Deed::DonateToGuild});
}

void worship(Player& player, const MobaiRequest& request) {
    Guild& guild = ownGuild(player);
    const int type = given(request.type);
    refuseUnless(type >= 1 && type <= static_cast<int>(std::size(kWorships)));
    // The level compared below is the one in the guild's stored summary, which may be older than
    // the idol's present level, while the worshipper's own is current.
    const PlayerSnapDs idol = found(guild.find(given(request.berID)), "该玩家已不在军团中").snap;
    refuseUnless(idol.playerID != selfOf(player) && idol.level > player.record.level, "只能膜拜角色等级比自己高的玩家");
    int& worships = player.state<GuildDay>().worships;
    refuseUnless(worships < vipAllowance(player, "guildMobaiTimes"), "今日膜拜次数已用完");

    // Types count from 1 and the table from 0.
    const Worship& kind = kWorships[type - 1];
    // A kind with a price of zero is free, and nothing is taken.
    if (kind.price.num > 0) take(player, kind.price);
    gainStamina(player, kind.stamina);
    // Counted after the payment, so that a payment that is refused does not use up a worship.
    ++worships;
    // Generated members earn no coins. For others the coins add up in their role until
    // collectWorshipCoins pays them out.
    if (!isGenerated(idol.playerID)) {
        guildRole(player, idol.playerID).worshipCoins += kind.coinsEarned;
        player.pushTo(idol.playerID, RedPointNotify{.key = CommonRedPoint::Type::GoldWind});
    }
    guild.note(fmt::format("{}膜拜了{}", player.record.name, idol.name), base::Clock::nowMs());
    player.push(GuildContriNotify{.snap = standingOf(player)});
}

void collectWorshipCoins(Player& player, const MobaiRecRewardsRequest&) {
    // Called only for its refusal of a player without a guild.
    ownGuild(player);
    int& reward = guildRole(player, selfOf(player)).worshipCoins;
    refuseUnless(reward > 0, "没有可以领取的奖励");
    // The exchange empties the store as it reads it, so a second request finds 0 and is refused.
    grant(player, coins(std::exchange(reward, 0)));
}

ViewGuildDataRequest::Reply showStanding(Player& player, const ViewGuildDataRequest&) {
    return {.snap = standingOf(player)};
}

ViewGuildTraceRequest::Reply showLog(Player& player, const ViewGuildTraceRequest&) {
    return {.snaps = ownGuild(player).log};
}

// The handlers are local to this namespace, so this list is their only way to callers elsewhere. A
// new one has to be added here to be reached.
const Registration guildHandlers{enterGuild,      searchGuild,         establish,    apply,          listApplicants,
                                 acceptApplicant, refuseApplicant,     kick,         quit,           disband,
                                 appoint,         raiseLevel,          changeNotice, changeSettings, donate,
                                 worship,         collectWorshipCoins, showStanding, showLog};

}  // namespace
}  // namespace salient::server
