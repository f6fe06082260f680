/*
 * Shows the guild screens from both sides: as the leader of a guild and as a player without one.
 * lead makes sure that a guild exists in the server's data, then opens the scene and taps on; seek
 * opens the same route without founding anything. Both check which layer came up before tapping,
 * so a wrong starting state shows there. The success and boss result windows are built from
 * literals and use neither path.
 */
#include "client/Com/Routes/Guild.h"
#include "base/Clock.h"
#include "client/Com/Routes/Result.h"
#include "client/Layer/Guild/GuildManage/ShowSuccess.h"
#include "client/Widget/Overlay.h"
#include "server/Game/Guilds.h"
#include "server/Game/OtherPlayers.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

using namespace salient;

namespace drive {
namespace {

/// Founds a guild for the player, with a few comrades in it, unless he has one.
void found(Driver& driver) {
    // Runs before the guild scene is opened, as the route leads to GuildLayer only for a player
    // who has a guild.
    driver.editPlayer([](server::Player& player) {
        server::GuildHall& hall = server::guildHall(player);
        const Id self = player.record.playerID;
        // Lets many exhibits run for the same player without founding a second guild.
        if (hall.ofMember(self)) return;
        const std::int64_t now = base::Clock::nowMs();
        server::Guild& guild =
            server::foundGuild(hall, "双子星", "res/not_package/guild_icon/6.png", server::summaryOf(player), now);
        // The player's role is pointed at the new guild in a step of its own, after the guild
        // exists.
        server::guildRole(player, self).guildID = guild.id();
        guild.record.notice = "每天记得捐献军令，晚上八点一起攻打军团副本。";
        guild.record.level = 3;
        guild.gain(2000);
        guild.leader().contribution = 500;
        for (const server::Account& other : server::otherPlayers()) {
            // Members are filled up to six first, then two applicants are taken. After that every
            // further account is skipped, as is anyone who already belongs to a guild.
            if (guild.applicants.size() >= 2 || hall.ofMember(other.record.playerID)) continue;
            const PlayerSnapDs snap = server::summaryOf(other);
            if (guild.members.size() >= 6) {
                guild.applicants.push_back({snap, now});
                continue;
            }
            // Each comrade who joins also posts a card for hire, so the list of postings grows
            // along with the members.
            const SoldierSnap& card = server::cardLentBy(other);
            guild.members.push_back({.snap = snap});
            guild.postings.push_back({server::offerOf(snap, card, card.soldierID), card});
        }
        // Needs at least one comrade to have joined. The GuildControlMenu exhibit taps the label
        // 副团长 and so depends on this job being given.
        guild.members[1].job = GuildJob::ViceLeader;
    });
}

/// The guild's screen of a leader, after some taps.
std::function<void(Driver&)> lead(std::vector<const char*> taps = {}) {
    // The taps form a path: {"军团管理", "成员管理", "GuildControl>副团长"} opens the menu, then the member
    // list, then one member's entry.
    return [=](Driver& driver) {
        found(driver);
        Director::get().replaceScene(Routes::guildScene());
        driver.run("expect GuildLayer");
        for (const char* target : taps) driver.tap(target);
    };
}

std::function<void(Driver&)> seek(std::vector<const char*> taps = {}) {
    // Founds nothing on purpose, since GuildNilLayer is expected only while the player has no
    // guild.
    return [=](Driver& driver) {
        Director::get().replaceScene(Routes::guildScene());
        driver.run("expect GuildNilLayer");
        for (const char* target : taps) driver.tap(target);
    };
}

void celebrate(Driver& driver) {
    driver.showEmptyScene();
    runningScene().emplace<ShowSuccess>(3, 4, 16, 18, "双子星");
}

/// The overlay is made for a scene that was pushed over the guild's.
void strikeBoss(Driver& driver) {
    driver.pushEmptyScene();
    // The literals fit together: 2,360,000 less the harm of 740,575 leaves 1,619,425, and the harm
    // is 31.38 percent of the total, written as 3138. Change them together.
    runningScene().add(Routes::guildCopyResult(
        {.battleData =
             {.curHp = 1'619'425, .totalHp = 2'360'000, .harm = 740'575, .harmDouPercent = 3138, .money = 20'028},
         .bossName = "铁颚"}));
    driver.run("wait 2");
}

// Every seek row uses "comrade" and every lead row "veteran"; a seek row needs a player who is in
// no guild.
const Exhibit exhibits[] = {
    {"GuildNilLayer", "comrade", seek()},
    {"GuildNilLayer-create", "comrade", seek({"创建军团"})},
    {"GuildNilLayer-find", "comrade", seek({"查找军团"})},
    {"GuildIconLayer", "comrade", seek({"创建军团", "选择图标"})},
    {"GuildLayer", "veteran", lead()},
    {"GuildGodWind", "veteran", lead({"膜拜奖励"})},
    {"GuildPrayLayer", "veteran", lead({"GuildLayer>膜拜[2]"})},
    {"GuildLog", "veteran", lead({"军团日志"})},
    {"GuildCopyLayer", "veteran", lead({"军团副本"})},
    {"GuildCopyJiangLiLayer", "veteran", lead({"军团副本", "奖励"})},
    {"GuildCopyEndLayer", "veteran", strikeBoss},
    {"GuildManageMenu", "veteran", lead({"军团管理"})},
    {"GuildNotice", "veteran", lead({"军团管理", "军团公告"})},
    {"GuildSetting", "veteran", lead({"军团管理", "军团设置"})},
    {"GuildJoin", "veteran", lead({"军团管理", "入团申请"})},
    {"GuildControl", "veteran", lead({"军团管理", "成员管理"})},
    {"GuildControlMenu", "veteran", lead({"军团管理", "成员管理", "GuildControl>副团长"})},
    {"ShowSuccess", "veteran", celebrate},
    {"MercenaryMain", "veteran", lead({"佣兵营"})},
    {"MercenaryMain-guild", "veteran", lead({"佣兵营", "军团佣兵"})},
    {"MercenarySelect", "veteran", lead({"佣兵营", "派出部队"})},
};

}  // namespace
}  // namespace drive
