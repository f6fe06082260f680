#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "common/Protocol/Guild.h"
#include "common/Protocol/Mail.h"
#include "common/Rules/BattleSimulation.h"
#include "common/Rules/GuildRules.h"
#include "server/Game/Moments.h"
#include "server/Game/Player.h"

// The guilds of a zone. Real roles and generated players are members alike. Handlers change a guild as plain data; once
// the request is served, whoever is in the game hears of the difference.
namespace salient::server {

inline constexpr std::string_view kNoGuild = "您还没有加入军团";

struct GuildMember {
    PlayerSnapDs snap;
    GuildJob job = GuildJob::Member;
    int contribution = 0;
    FIELDS(snap, job, contribution)
};

struct Applicant {
    PlayerSnapDs snap;
    std::int64_t time = 0;
    FIELDS(snap, time)
};

struct BossDamage {
    Id playerID;
    std::int64_t harm = 0;
    FIELDS(playerID, harm)
};

struct GuildBoss {
    int tempID = 0;
    bool isOpen = false;
    int hp = 0;
    std::int64_t diedOnDay = 0;
    std::vector<BossDamage> damages;  ///< Since it was opened.
    FIELDS(tempID, isOpen, hp, diedOnDay, damages)

    /// Whether it was killed on the day of `time`.
    bool diedOn(std::int64_t time) const;
};

/// A card posted as a mercenary: what the camp lists, and the card as it was then.
struct Posting {
    EmploySnap offer;
    SoldierSnap card;
    std::vector<std::int64_t> sentLater{};  ///< See `keepBegun`.
    FIELDS(offer, card, sentLater)
};

struct Guild {
    GuildSnap record;
    std::vector<GuildMember> members;
    std::vector<Applicant> applicants;
    std::vector<GuildBoss> bosses;
    std::vector<Posting> postings;
    std::vector<GuildTraceSnap> log;  ///< The oldest first.
    int greeters = 0;                 ///< Generated players who applied in its first minute.
    FIELDS(record, members, applicants, bosses, postings, log, greeters)

    Id id() const { return record.guildID; }
    GuildMember* find(Id playerID);
    const GuildMember* find(Id playerID) const;
    GuildMember& leader();
    int deputies() const;
    bool isFull() const { return std::ssize(members) >= record.limitCount; }

    /// Keeps the last hundred events. What is told late counts as later than all that is known already.
    void note(std::string event, std::int64_t time);
    void gain(int contribution) { record.currentExp += contribution; }
};

struct GuildHall {
    static constexpr std::string_view kKey = "guilds";
    std::vector<Guild> guilds;
    int idsIssued = 0;
    std::int64_t hoursLived = 0;  ///< The first of `hours`. Older saves know of no other.
    Occasions hours;              ///< Those since the epoch that the generated members have lived through.
    FIELDS(guilds, idsIssued, hoursLived, hours)

    Guild* find(Id guildID);
    Guild* ofMember(Id playerID);
};

/// What guilds keep for a real role. It is read with every request, so the rest of the guilds is kept apart from it.
struct GuildRole {
    Id roleID;
    Id guildID;
    Id formerGuildID;
    std::int64_t quitTime = 0;
    std::int64_t seenTime = 0;
    int worshipCoins = 0;         ///< Earned and not yet collected.
    bool isNewcomer = false;      ///< Accepted, and his tasks have not counted it yet.
    std::vector<MailSnap> mails;  ///< They wait for the next moment that he plays.
    FIELDS(roleID, guildID, formerGuildID, quitTime, seenTime, worshipCoins, isNewcomer, mails)
};

struct GuildRoll {
    static constexpr std::string_view kKey = "guildRoll";
    std::vector<GuildRole> roles;
    std::int64_t nextEvent = 0;  ///< When the generated players act next; 0 before anybody has asked for a guild.
    FIELDS(roles, nextEvent)

    /// The guilds as the members know them; set when a request first asks for the guilds.
    std::shared_ptr<const std::vector<Guild>> known;

    GuildRole& of(Id roleID);
};

/// What a role has used up today.
struct GuildDay {
    static constexpr std::string_view kKey = "guildDay";
    int worships = 0;
    std::map<int, int> attacks;  ///< By boss.
    FIELDS(worships, attacks)
};

/// The zone's guilds, up to date with the clock.
GuildHall& guildHall(Player& player);
GuildRole& guildRole(Player& player, Id roleID);
/// Both refuse a player who has none.
Guild& ownGuild(Player& player);
GuildMember& ownMembership(Player& player);
/// The same, and refuses whoever has a lower job than that.
Guild& ownGuildAs(Player& player, GuildJob job);
/// The guild that the player is in, or null. It asks no more than `GuildRoll` unless he is in one.
Guild* guildOf(Player& player);

bool isGenerated(Id playerID);
PlayerSnapDs summaryOf(const Account& account);
GuildDataSnap standingOf(Player& player);
std::vector<MemberSnap> memberSnaps(const Guild& guild);

/// A mail for any role, at once or when he plays next. It tells of this moment unless it has a date.
void mailTo(Player& player, Id roleID, MailSnap mail);

// What the generated players do is often caught up on later, so whatever they share with the real ones is told when it
// happens: `time`, in milliseconds since the epoch.

Guild& foundGuild(GuildHall& hall, std::string name, std::string icon, const PlayerSnapDs& founder, std::int64_t time);
/// Puts him on the list, and tells the leader.
void addApplicant(Player& player, Guild& guild, const PlayerSnapDs& applicant, std::int64_t time);
/// Makes him a member and ends his applications everywhere.
void enlist(Player& player, Guild& guild, const PlayerSnapDs& newcomer, std::int64_t time);
/// The same for an applicant, who is told if he is a real player.
void accept(Player& player, Guild& guild, const PlayerSnapDs& applicant, std::int64_t time);
/// Takes him off the members, with his mercenaries recalled and paid.
void discharge(Player& player, Guild& guild, Id playerID);

void raiseGuildLevel(Guild& guild, std::int64_t time);
/// The contribution that the next level costs; 0 at the highest.
int nextLevelCost(const Guild& guild);

GuildBoss& bossOf(Guild& guild, int bossTempID);
/// The full hit points of a row of `GuildBossTemp`.
int fullHp(const Row& boss);
/// Opens it if the guild can pay and it was not killed on that day; gives the reason otherwise.
std::string openBoss(Guild& guild, const Row& boss, const std::string& opener, std::int64_t time);
/// Lowers its hit points. A kill closes it and mails every attacker the reward of his share.
void strikeBoss(Player& player, Guild& guild, const Row& boss, const PlayerSnapDs& attacker, int harm,
                std::int64_t time);

/// A card offered for hire by its owner.
EmploySnap offerOf(const PlayerSnapDs& owner, const SoldierSnap& card, Id employID);
/// The one of his line-up that a generated player lends.
const SoldierSnap& cardLentBy(const Account& lender);
/// Ends a posting and pays its owner.
void recall(Player& player, Guild& guild, Id employID);
/// Recalls each that `isMeant`.
void recallAll(Player& player, Guild& guild, const std::function<bool(const EmploySnap&)>& isMeant);

/// Lets the generated players act up to now.
void liveOn(Player& player, GuildHall& hall);

}  // namespace salient::server
