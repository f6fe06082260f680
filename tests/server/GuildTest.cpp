/*
 * Plays guild life through requests and compares the replies, notices, letters and balances with
 * the expected rules. Each test builds its own GuildWorld, in which two roles share one world and
 * act through whichever session is current. Requests go through ask(), while edit() changes the
 * stored state directly where playing up to it would take too long. Waiting is done by advancing
 * the clock, and the next request then shows what happened in between. Since switching roles also
 * clears the recorded deliveries, the order of play(), requests and checks matters throughout.
 */
#include "common/Protocol/Guild.h"

#include <set>

#include "common/Data/DataManager.h"
#include "common/Protocol/Mail.h"
#include "common/Protocol/Player.h"
#include "common/Rules/GuildRules.h"
#include "server/Game/Awards.h"
#include "server/Game/Guilds.h"
#include "server/Game/OtherPlayers.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

constexpr std::int64_t kMinute = 60'000;

/// A veteran and his comrade in one zone, who take turns.
struct GuildWorld : TestPlayer {
    // The base class has to log the veteran in first, because his session is copied from it. The
    // second login then starts from a session that holds only a zone, and its result is kept as
    // the comrade. The veteran is the current role when a test begins.
    GuildWorld() : TestPlayer("veteran"), veteran(session) {
        credentials = world.prepareAccount("comrade");
        session = {.zoneID = credentials.zoneID};
        enter();
        comrade = session;
        play(veteran);
    }

    Session veteran;
    Session comrade;

    // Forgets the earlier deliveries as well, so sentTo() counts only what was sent since the last
    // change of role. Check a notice before switching, or it is gone.
    void play(const Session& role) {
        session = role;
        world.deliveries.clear();
    }
    // Counts the packets of one type addressed to one role. Both must match, since deliveries to
    // the two roles stand in the same list.
    template <class Push>
    int sentTo(const Session& role) const {
        return static_cast<int>(std::ranges::count_if(world.deliveries, [&](const Delivery& delivery) {
            return delivery.roleID == role.roleID && delivery.packet.type == Push::kType;
        }));
    }
    // Takes the first entry of the list, which is the own guild only for a member. A role without
    // a guild gets guilds to apply to in the same list, so check isIn first where that is in
    // doubt.
    GuildSnap guild() { return ask(GuildRequest{}).suildSnapList.at(0); }
    // A failed assertion in this helper or in join() leaves only the helper, and the calling test
    // runs on.
    void found() {
        ASSERT_EQ(ask(CreateGuildRequest{.name = "双子星", .icon = "res/not_package/guild_icon/1.png"}).isSuccess, 1);
    }
    /// The comrade applies and the veteran accepts him.
    void join() {
        // Must be read before the switch, while the current role is still the founder.
        const Id guildID = guild().guildID;
        play(comrade);
        ASSERT_EQ(ask(AppJoinGuildRequest{.guildID = guildID}).isSuccess, 1);
        // Drops what the application itself sent, so that afterwards only deliveries of the
        // acceptance are counted. The veteran stays the current role.
        play(veteran);
        ASSERT_FALSE(ask(AgreeJoinGuildRequest{.playerID = comrade.roleID}).refused);
    }
};

TEST(Guild, AFoundingIsCheckedBeforeItIsPaid) {
    GuildWorld world;
    const int purse = world.account().record.gold;
    const std::string icon = "res/not_package/guild_icon/1.png";
    // Each pair has to be refused on its own. Among them are a name of one character, one of
    // seven, one with a vertical bar and an icon from another folder.
    for (const auto& [name, emblem] : std::vector<std::pair<std::string, std::string>>{{"星", icon},
                                                                                       {"一二三四五六七", icon},
                                                                                       {"双|星", icon},
                                                                                       {"钢铁雄狮", icon},
                                                                                       {"双子星", "res/other.png"}}) {
        EXPECT_TRUE(world.ask(CreateGuildRequest{.name = name, .icon = emblem}).refused) << name;
    }
    // The purse was read before the attempts, so a refusal that had already taken the price would
    // show here.
    EXPECT_EQ(world.account().record.gold, purse);
    EXPECT_EQ(world.ask(GuildRequest{}).isIn, 0);

    world.found();
    EXPECT_EQ(world.account().record.gold, purse - 500);
    EXPECT_EQ(world.guild().currentExp, 100);
    // The name and icon would do, but the founder already has a guild.
    EXPECT_TRUE(world.ask(CreateGuildRequest{.name = "另一个", .icon = icon}).refused);
}

TEST(Guild, OthersHearOfAChangeAndNothingOfARefusal) {
    GuildWorld world;
    world.found();
    world.join();
    EXPECT_EQ(world.pushes<GuildMemberNotify>().at(0).snaps.size(), 2U);
    EXPECT_EQ(world.sentTo<GuildMemberNotify>(world.comrade), 1);

    world.play(world.comrade);
    EXPECT_FALSE(world.ask(ContriRequest{.number = 3}).refused);
    EXPECT_EQ(world.sentTo<GuildSnapNotify>(world.veteran), 1);
    // A donation of 3 counts for 30, ten for each unit. The guild's experience grows by the same
    // amount, from 100 at the founding to the 130 checked below.
    EXPECT_EQ(world.pushes<GuildContriNotify>().at(0).snap->totalContri, 30);

    // The donation has just sent the veteran a notice. Without this the check for no deliveries
    // after the refusals would fail.
    world.world.deliveries.clear();
    const Id leader = world.veteran.roleID;
    EXPECT_TRUE(world.ask(ContriRequest{.number = 1000}).refused);
    EXPECT_TRUE(world.ask(ContriRequest{.number = -1}).refused);
    EXPECT_TRUE(world.ask(KickOutGuildRequest{.kickPlayerID = leader}).refused);
    EXPECT_TRUE(world.ask(SetJobRequest{.berID = leader, .job = 3}).refused);
    EXPECT_TRUE(world.ask(LookAppListRequest{}).refused);
    EXPECT_TRUE(world.ask(ModifyNoticeRequest{.notice = "散会"}).refused);
    EXPECT_TRUE(world.ask(LevelupGuildRequest{}).refused);
    EXPECT_TRUE(world.ask(KillGuildRequest{}).refused);
    EXPECT_TRUE(world.ask(AttackBossRequest{.guanKaBossTempID = 1}).refused) << "only leaders open a boss";
    EXPECT_TRUE(world.world.deliveries.empty());
    EXPECT_EQ(world.guild().currentExp, 130);

    world.play(world.veteran);
    EXPECT_TRUE(world.ask(QuitGuildRequest{}).refused) << "others remain";
    EXPECT_FALSE(world.ask(KickOutGuildRequest{.kickPlayerID = world.comrade.roleID}).refused);
    EXPECT_EQ(world.sentTo<KickOutNotify>(world.comrade), 1);
    // The leader can quit neither while others remain nor as the last member, so removing the
    // comrade does not open this way out.
    EXPECT_TRUE(world.ask(QuitGuildRequest{}).refused) << "the guild would end with him";
    world.play(world.comrade);
    EXPECT_EQ(world.ask(GuildRequest{}).isIn, 0);
}

TEST(Guild, TheLastPlaceGoesToOneApplicantAndQuittingHasItsWaits) {
    GuildWorld world;
    world.found();
    const Id guildID = world.guild().guildID;
    world.play(world.comrade);
    ASSERT_EQ(world.ask(AppJoinGuildRequest{.guildID = guildID}).isSuccess, 1);
    EXPECT_EQ(world.sentTo<GuildSnapNotify>(world.veteran), 1) << "an open list of applicants asks again";
    EXPECT_TRUE(world.ask(AppJoinGuildRequest{.guildID = guildID}).refused) << "once is enough";

    // Adds placeholder members up to the limit. Their IDs follow the growing member count and so
    // differ from each other: with the founder alone in the guild, the first one is 500001.
    const auto fill = [&](Player& player) {
        Guild& guild = *guildHall(player).find(guildID);
        while (!guild.isFull())
            guild.members.push_back({.snap = {.playerID = Id{500'000 + std::ssize(guild.members)}}});
    };
    world.play(world.veteran);
    world.edit(fill);
    EXPECT_TRUE(world.ask(AgreeJoinGuildRequest{.playerID = world.comrade.roleID}).refused);
    // Frees one place by removing the last placeholder. The acceptance then succeeds without a new
    // application, so the refusal for lack of room must have left the old one standing.
    world.edit([&](Player& player) { guildHall(player).find(guildID)->members.pop_back(); });
    EXPECT_FALSE(world.ask(AgreeJoinGuildRequest{.playerID = world.comrade.roleID}).refused);

    world.play(world.comrade);
    EXPECT_FALSE(world.ask(QuitGuildRequest{}).refused);
    const auto offered = world.ask(GuildRequest{}).suildSnapList;
    const auto open = std::ranges::find(offered, 1, &GuildSnap::isAutoAgree);
    // This guild takes anybody at once, so the refusal comes from having just quit. An hour later
    // the same request succeeds.
    EXPECT_TRUE(world.ask(AppJoinGuildRequest{.guildID = open->guildID}).refused);
    base::Clock::advance(TestPlayer::kHourMs);
    // Has to come before the successful application below. Once the comrade is in another guild, a
    // refusal would no longer prove anything about the former one.
    EXPECT_TRUE(world.ask(AppJoinGuildRequest{.guildID = guildID}).refused) << "the former guild is closed for a day";
    EXPECT_EQ(world.ask(AppJoinGuildRequest{.guildID = open->guildID}).isSuccess, 1);
}

TEST(Guild, WhoWaitsForAnotherHearsWhatBecameOfItAndWhen) {
    using Letter = std::pair<std::string, std::int64_t>;
    GuildWorld world;
    world.found();
    const Id guildID = world.guild().guildID;
    // Switches to the given role and leaves it current. Only letters from the guild sender count,
    // and without one an empty pair comes back, which fails the comparison instead of reading past
    // the list.
    const auto lastLetter = [&](const Session& role) {
        world.play(role);
        auto letters = world.ask(GetAllMailRequest{}).mailSnaps;
        std::erase_if(letters, [](const MailSnap& letter) { return letter.sender != "军团"; });
        return letters.empty() ? Letter() : Letter(letters.back().content, letters.back().sendTime);
    };
    const auto expectAnswer = [&](const auto& answer, const std::string& told) {
        world.play(world.comrade);
        EXPECT_EQ(world.ask(AppJoinGuildRequest{.guildID = guildID}).isSuccess, 1);
        const std::int64_t applied = base::Clock::nowMs();
        // Ten seconds pass between applying and reading, so a letter stamped with the time of
        // reading would not match.
        base::Clock::advance(kMinute / 6);
        EXPECT_EQ(lastLetter(world.veteran), Letter("新锐连长申请加入军团，请到军团管理的入团申请中答复。", applied));
        // Asked as the veteran, because lastLetter() above has switched to him.
        EXPECT_FALSE(world.ask(answer).refused);
        const std::int64_t decided = base::Clock::nowMs();
        // The comrade looks a day later, yet his letter must bear the moment of the decision.
        base::Clock::advance(TestPlayer::kDayMs);
        EXPECT_EQ(lastLetter(world.comrade), Letter(told, decided));
    };
    expectAnswer(RefuseJoinGuildRequest{.playerID = world.comrade.roleID},
                 "军团双子星没有通过你的申请。你可以再次申请，也可以加入其他军团。");
    // Comes last because it ends the guild that the other answer needs.
    expectAnswer(KillGuildRequest{}, "你申请加入的军团双子星已经解散。");
}

TEST(Guild, StrangersComeOneByOneDuringAnAbsenceAndLeaveRoomForFriends) {
    GuildWorld world;
    world.found();
    const GuildSnap guild = world.guild();
    // Turns on automatic acceptance and sends the present icon and minimum level along, so that
    // these stay as they are.
    world.ask(GuildSetRequest{.icon = guild.icon, .isAgree = 1, .lessLevel = guild.joinMinLevel});
    base::Clock::advance(3 * TestPlayer::kDayMs);
    EXPECT_EQ(world.guild().count, guild.limitCount - 4);
    const auto log = world.ask(ViewGuildTraceRequest{}).snaps;
    EXPECT_TRUE(std::ranges::is_sorted(log, {}, &GuildTraceSnap::createTime));
    // A set, so that arrivals at the same moment count once. With a limit of 20, say, 16 members
    // would include the founder and 15 arrivals, and the sizes agree only if all 15 times differ.
    std::set<std::int64_t> arrivals;
    for (const GuildTraceSnap& event : log) {
        if (event.trace.ends_with("加入了军团")) arrivals.insert(event.createTime);
    }
    EXPECT_EQ(std::ssize(arrivals), guild.limitCount - 5);
}

TEST(Guild, WorshipCoinsAndAHiresIncomeWaitForTheirOwner) {
    GuildWorld world;
    world.found();
    world.join();
    const Id card = world.account().soldiers.at(0).soldierID;
    const PostedReply posted = world.ask(SendHireRequest{.soilderID = card});
    ASSERT_EQ(posted.snaps.size(), 1U);
    EXPECT_TRUE(world.ask(RecycHireRequest{.employID = posted.snaps[0].employID}).refused) << "half an hour at least";

    world.play(world.comrade);
    EXPECT_FALSE(world.ask(MobaiRequest{.berID = world.veteran.roleID, .type = 2}).refused);
    // Plenty of money, so that the card's level and not the price decides whether the hire
    // succeeds.
    world.edit([](Player& player) { player.record.money = 10'000'000; });
    const auto hire = world.ask(GuYongHireRequest{.employID = posted.snaps[0].employID});
    EXPECT_EQ(hire.snap.has_value(), posted.snaps[0].level <= 40);

    world.play(world.veteran);
    EXPECT_TRUE(world.ask(MobaiRequest{.berID = world.comrade.roleID, .type = 1}).refused) << "he is of a lower level";
    EXPECT_EQ(world.ask(ViewGuildDataRequest{}).snap->mobaiReward, 5000);
    const int purse = world.account().record.money;
    EXPECT_FALSE(world.ask(MobaiRecRewardsRequest{}).refused);
    EXPECT_TRUE(world.ask(MobaiRecRewardsRequest{}).refused);
    EXPECT_EQ(world.account().record.money, purse + 5000);

    base::Clock::advance(61 * kMinute);
    // Read before the card is recalled, because the expected payment is worked out from this
    // reward.
    const EmploySnap offer = world.ask(HireRewardRequest{}).snaps.at(0);
    EXPECT_FALSE(world.ask(RecycHireRequest{.employID = offer.employID}).refused);
    // The 61 minutes bring 305 coins, five a minute, and the owner gets seven tenths of the hiring
    // reward, rounded down. The worship coins are in the sum once, although they were asked for
    // twice.
    EXPECT_EQ(world.account().record.money, purse + 5000 + 305 + offer.reward * 7 / 10);
}

TEST(Guild, AMateKeepsTheFeeOfABrokenBattleAndHisCardComesOnceMore) {
    GuildWorld world;
    world.found();
    world.join();
    const auto cards = world.account().soldiers;
    const auto card = std::ranges::find_if(cards, [](const SoldierSnap& each) { return each.level <= 30; });
    world.ask(SendHireRequest{.soilderID = card->soldierID});
    // Only looks at the reward and does not recall the card, so the offer stays open.
    const auto income = [&] {
        world.play(world.veteran);
        return world.ask(HireRewardRequest{}).snaps.at(0).reward;
    };
    // Hires the card, enters a battle and logs in again before it is finished. The purse is
    // compared across both hiring and entering, and the price of the offer is returned.
    const auto fight = [&] {
        world.play(world.comrade);
        const EmploySnap offer = world.ask(HireListRequest{.type = 1}).snaps.at(0);
        EXPECT_EQ(offer.soilderID, card->soldierID);
        const int purse = world.account().record.money;
        world.ask(GuYongHireRequest{.employID = offer.employID});
        world.ask(FilterFormationRequest{.soldierIDs = {world.account().formation.at(0).soldierID}});
        world.ask(EnterGuanKaRequest{.guanKaTempID = 1});
        EXPECT_EQ(purse - world.account().record.money, hirePrice(offer));
        world.enter();
        return static_cast<int>(hirePrice(offer));
    };
    const int fee = fight();
    EXPECT_GT(fee, 0);
    // The second call goes through the whole hire again. The same card is offered for nothing, and
    // the owner's income stays at the first fee.
    EXPECT_EQ(fight(), 0);
    EXPECT_EQ(income(), fee);
}

TEST(Guild, ABossKeepsItsWoundsAndItsDeathIsRewarded) {
    GuildWorld world;
    world.found();
    const AttackBossRequest attack{.guanKaBossTempID = 1};
    // The first attack only opens the boss and uses up the 100 experience from the founding. The
    // second one fights.
    EXPECT_EQ(world.ask(attack).isEnterBattle, 0);
    EXPECT_EQ(world.guild().currentExp, 0);
    const auto fought = world.ask(attack);
    ASSERT_TRUE(fought.battleSnap);
    EXPECT_GT(fought.battleSnap->harm, 0);
    EXPECT_EQ(world.ask(BossListRequest{}).bossSnapList.at(0).curHp, fought.battleSnap->curHp);

    // One hit point is left, so the next blow kills. The boss is set open as well, so that no
    // experience is needed.
    world.edit([](Player& player) {
        GuildBoss& boss = bossOf(ownGuild(player), 1);
        boss.isOpen = true;
        boss.hp = 1;
    });
    EXPECT_EQ(world.ask(attack).battleSnap->curHp, 0);
    EXPECT_EQ(world.pushes<GuildBossDieNotify>().size(), 1U);
    EXPECT_EQ(world.ask(GetAllMailRequest{}).mailSnaps.back().title, "军团副本奖励");
    EXPECT_TRUE(world.ask(attack).refused) << "not again today";
    EXPECT_EQ(world.ask(BossListRequest{}).bossSnapList.at(0).curHp, 0);
    base::Clock::advance(TestPlayer::kDayMs);
    const BossSnap renewed = world.ask(BossListRequest{}).bossSnapList.at(0);
    EXPECT_EQ(renewed.curHp, renewed.totalHp) << "it can be opened again";
}

TEST(Guild, AnOpenScreenHearsOfTheNewDaysAttacksAndWorships) {
    GuildWorld world;
    world.found();
    world.ask(AttackBossRequest{.guanKaBossTempID = 1});
    // Yesterday's counts must not be zero, or the zeros checked after the change of day would
    // prove nothing.
    world.edit([](Player& player) { player.state<GuildDay>() = {.worships = 1, .attacks = {{1, 3}}}; });
    base::Clock::advance(TestPlayer::kDayMs);
    EXPECT_EQ(world.ask(BossListRequest{}).bossSnapList.at(0).bossTimes, 0);
    const auto marks = world.pushes<RedPointNotify>();
    EXPECT_EQ(std::ranges::count(marks, CommonRedPoint::Type::Guild, &RedPointNotify::key), 1);
    const auto standings = world.pushes<GuildContriNotify>();
    ASSERT_EQ(standings.size(), 1U);
    EXPECT_EQ(standings.front().snap->dayMobaiTimes, 0);
}

TEST(Guild, GeneratedPlayersApplyDonateAndAcceptByTheClock) {
    GuildWorld world;
    world.found();
    base::Clock::advance(kMinute);
    EXPECT_EQ(world.ask(LookAppListRequest{}).snaps.size(), 2U);

    world.play(world.comrade);
    const auto offered = world.ask(GuildRequest{}).suildSnapList;
    ASSERT_EQ(offered.size(), 6U);
    // Picks a guild that does not accept by itself, so the application is taken but membership
    // comes only after another minute.
    const GuildSnap asked = *std::ranges::find(offered, 0, &GuildSnap::isAutoAgree);
    EXPECT_EQ(world.ask(AppJoinGuildRequest{.guildID = asked.guildID}).isSuccess, 1);
    EXPECT_EQ(world.ask(GuildRequest{}).isIn, 0);
    base::Clock::advance(kMinute);
    EXPECT_EQ(world.ask(GuildRequest{}).isIn, 1);
    EXPECT_EQ(world.ask(GetAllMailRequest{}).mailSnaps.back().title, "入团通知");

    const auto log = world.ask(ViewGuildTraceRequest{}).snaps;
    // The earliest entry must be the first. Of equal times min_element returns the first one, so a
    // tie at the start is allowed.
    EXPECT_EQ(std::ranges::min_element(log, {}, &GuildTraceSnap::createTime), log.begin()) << "Founded after its past";

    const auto before = log.back();
    base::Clock::advance(10 * TestPlayer::kDayMs);
    // A higher last ID shows that events were added during the ten days, while the log still keeps
    // to 100 entries.
    EXPECT_GT(world.ask(ViewGuildTraceRequest{}).snaps.back().traceID, before.traceID);
    EXPECT_LE(world.ask(ViewGuildTraceRequest{}).snaps.size(), 100U);
}

/// Whoever fits a boss takes about a twentieth of it.
TEST(Guild, AnAttackOfTheBossesLevelTakesAboutATwentieth) {
    for (const Row* row : DataManager::getTempData("GuildBossTemp")) {
        GuildWorld world;
        world.found();
        const int level = row->integer("playerLevel");
        const Account* fit = nearestPlayers(
                                 1, [](const Account& other) { return other.record.level; }, level)
                                 .at(0);
        const int id = row->integer("bossTempID");
        double share = 0;
        world.edit([&](Player& player) {
            // Copying the whole account overwrites the player's ID too. It is put back before the
            // guild is looked up by member, as the guild knows only the old one.
            const Id self = player.record.playerID;
            static_cast<Account&>(player) = *fit;
            player.record.playerID = self;
            Guild& guild = *guildHall(player).ofMember(self);
            bossOf(guild, id) = {.tempID = id, .isOpen = true, .hp = fullHp(*row)};
        });
        for (int i = 0; i < 3; ++i)
            share += world.ask(AttackBossRequest{.guanKaBossTempID = id}).battleSnap->harmDouPercent / 300.0;
        EXPECT_GT(share, 3) << id;
        EXPECT_LT(share, 8) << id;
    }
}

/// 死神 steals more hit points than a beginner can take.
TEST(Guild, WhatABossStealsBackCountsForNothing) {
    constexpr int kReaper = 4;
    constexpr int kLeft = 1'000'000;
    GuildWorld world;
    world.found();
    world.edit([](Player& player) {
        static_cast<Account&>(player).formation.resize(1);
        bossOf(ownGuild(player), kReaper) = {.tempID = kReaper, .isOpen = true, .hp = kLeft};
    });
    const auto fought = world.ask(AttackBossRequest{.guanKaBossTempID = kReaper}).battleSnap;
    ASSERT_TRUE(fought);
    EXPECT_GT(fought->harm, 0);
    EXPECT_GT(fought->money, 0);
    // What the boss steals is neither taken off the harm nor added to its hit points.
    EXPECT_EQ(fought->curHp, kLeft - fought->harm);
}

TEST(Guild, TiersAndIncomeFollowTheScreens) {
    const auto tiers = damageTiers("500-1000#2,2,5#1,8001,1|0-500#2,2,1");
    ASSERT_EQ(tiers.size(), 2U);
    EXPECT_EQ(tiers[0].awards.size(), 2U);
    // A range leaves out its lower end and includes its upper one. So 500 belongs to 0-500 alone,
    // and no harm at all earns nothing.
    EXPECT_FALSE(tiers[0].holds(500));
    EXPECT_TRUE(tiers[1].holds(500));
    EXPECT_FALSE(tiers[1].holds(0));
    EXPECT_EQ((MercenaryIncome{61 * kMinute, 10}).total(), 312);
    // Fractions are added before rounding down. A minute and a half of guarding gives 7.5 and the
    // share of the reward 0.7, together 8.2 and so 8, while guarding alone gives 7.
    EXPECT_EQ((MercenaryIncome{90'000, 1}).total(), 8);
    EXPECT_EQ((MercenaryIncome{90'000, 1}).guard(), 7);
}

}  // namespace
}  // namespace salient::server
