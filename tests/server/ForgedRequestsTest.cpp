// Every request that the server knows, sent as no client would: with fields that are missing, absurd or somebody
// else's, and again and again.

#include <deque>
#include <limits>
#include <map>
#include <set>

#include "base/Error.h"
#include "common/Data/Codes.h"
#include "common/Protocol/Guild.h"
#include "common/Protocol/Leader.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/Guilds.h"
#include "server/Game/Stamina.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

using reflect::Kind;
using reflect::Value;

// In Wealth the kind is paired with a number: for Currency and Progress a running index, for the
// others a template id. Growth has kinds of its own, so that a piece that gains a level shows up
// although the number of pieces stays the same.
enum class Good {
    Currency,
    Progress,
    Item,
    ItemGrowth,
    Card,
    CardGrowth,
    CardExperience,
    CommanderGrowth,
    CardFragment,
    CommanderFragment,
};
/// What a player has: how much of each good, by its template.
using Wealth = std::map<std::pair<Good, int>, std::int64_t>;

/// More often than any day's allowance of something free.
constexpr int kRepeats = 16;

// One share is picked for each request. With 0 its ids and plain numbers stay plausible, so that
// some requests get past the first checks of a handler and reach its actual work.
constexpr double kAbsurdShares[] = {0, 0.15, 0.3};
constexpr double kForgottenShare = 0.3;
constexpr std::size_t kRemembered = 20;
// The two limits are there for sums and products that might overflow, and -1 and 0 for counts that
// should be positive.
constexpr int kNumbers[] = {std::numeric_limits<int>::min(), -1, 0, 1, 1000, std::numeric_limits<int>::max()};
constexpr Byte kBytes[] = {0, 1, 2, 3, 9, -1, 127};
// 0 and 1 stand here twice to come up more often than the long lists.
constexpr int kLengths[] = {0, 0, 1, 1, 2, 3, 40};
// Among them are separators that the game's own strings use, a byte that is not valid UTF-8, and
// digits too many for any integer type.
const std::string kTexts[] = {"",
                              "0",
                              "-1",
                              "veteran",
                              "comrade",
                              "|,#*'\"%\n\xff",
                              "双子星",
                              std::string(5000, '9'),
                              "res/not_package/guild_icon/1.png"};

/// Called with the player whenever a request has been served.
std::function<void(Player&)> onServed;

// The registration lasts as long as the program but a Forger only as long as its test, so the
// handler goes through onServed and does nothing while that is empty.
void reportServed(Player& player, const RequestServed&) {
    if (onServed) onServed(player);
}

const Registration forgedRequestsHandlers{reportServed};

// Flattens an account into amounts that can be subtracted one by one. Cards and items of the same
// template are added up, so it does not matter which of two equal things has changed.
Wealth wealthOf(const Account& account) {
    const TPlayer& record = account.record;
    Wealth wealth;
    // The index runs on through both loops: money is 0, stamina 4, level 5 and the number of
    // stages 8. A new amount in the first list shifts those of the second, which is harmless as
    // long as both sides of a comparison come from this function.
    int index = 0;
    for (const int amount : {record.money, record.gold, record.honor, record.renown, staminaOf(account)})
        wealth[{Good::Currency, index++}] = amount;
    for (const int amount : {record.level, record.exp, record.vipLevel, static_cast<int>(account.stages.size())})
        wealth[{Good::Progress, index++}] = amount;
    const auto countItems = [&](const std::vector<BagGoodsSnap>& places) {
        for (const BagGoodsSnap& place : places) {
            wealth[{Good::Item, place.snap->goodsTempID}] += place.count;
            // Level 3 with 40 experience counts as 3040, so a new level outweighs any loss of
            // experience below 1000.
            wealth[{Good::ItemGrowth, place.snap->goodsTempID}] += 1000 * place.snap->level + place.snap->equipExp;
        }
    };
    countItems(account.bag);
    countItems(account.fragments);
    for (const SoldierSnap& card : account.soldiers) {
        ++wealth[{Good::Card, card.tempID}];
        wealth[{Good::CardGrowth, card.tempID}] +=
            card.level + card.star + card.jieDuan + std::ssize(card.skillSnapList);
        wealth[{Good::CardExperience, card.tempID}] += card.exp;
        countItems(card.soldierEquipslotList);
    }
    for (const LeaderSnap& leader : account.leaders) {
        std::int64_t& growth = wealth[{Good::CommanderGrowth, leader.tempID}];
        growth = leader.level + leader.jieDuan + leader.skillPoint;
        for (const SkillSnap& skill : leader.skillSnapList) growth += skill.skillLevel;
        countItems(leader.leaderEquipslotList);
    }
    for (const SplitSnap& split : account.soldierSplits) wealth[{Good::CardFragment, split.tempID}] += split.splitCount;
    for (const SplitSnap& split : account.leaderSplits)
        wealth[{Good::CommanderFragment, split.tempID}] += split.splitCount;
    return wealth;
}

/// Something has grown, and nothing was paid for it.
bool isGift(const Wealth& before, Wealth after) {
    // The copy of after becomes the difference. Something used up has no entry left, so operator[]
    // makes one at 0 and it turns negative: 100 coins that become 50 and one new item give -50 and
    // +1, which is a purchase and no gift.
    for (const auto& [what, amount] : before) after[what] -= amount;
    const auto isAtLeast = [](int least) { return [least](const auto& change) { return change.second >= least; }; };
    return std::ranges::all_of(after, isAtLeast(0)) && std::ranges::any_of(after, isAtLeast(1));
}

/// Sends forged requests as a player, and holds what becomes of him against the rules of the game.
class Forger {
public:
    Forger() {
        // The comrade is a second account whose ids later serve as those of a stranger.
        const Credentials comrade = game.world.prepareAccount("comrade");
        const Account other(Player(game.world.store, comrade.zoneID, comrade.roleID, game.world.random));
        strangers_ = {comrade.roleID, other.soldiers.front().soldierID, other.leaders.front().leaderID};
        // Has to be set before game.enter(), since that first request is what fills account and
        // wealth_ for the choices in forge. Within it wealth_ comes before checkArmy, which reads
        // it. The callback holds this, so a Forger must stay where it was built.
        onServed = [this](Player& player) {
            account = player;
            wealth_ = wealthOf(player);
            checkPlaces(player.bag);
            checkArmy(player);
            checkGuild(player);
        };
        game.enter();
        ids_ = {game.session.roleID};
    }
    // Without this, a request served in a later test would call into a Forger that no longer
    // exists.
    ~Forger() { onServed = nullptr; }

    TestPlayer game{"veteran"};
    Account account;  ///< After the last request that was served.

    // Builds one request and sends the same fields again as long as each sending is accepted and
    // is a gift. A refusal, a price or no gain ends the loop with isPaying false; only 16 gifts in
    // a row leave it true and fail the test.
    void forge(PackType type, const Handler& handler) {
        // The item is chosen before the fields are filled, because numberFor and idFor take place,
        // template and wearer from it, so that they agree with each other.
        const std::vector<BagGoodsSnap> things = random_.real() < 0.5 ? account.bag : wornThings();
        thing_ = random_.pick(things);
        asked_.clear();
        length_ = random_.pick(kLengths);
        absurdShare_ = random_.pick(kAbsurdShares);
        const base::Json fields = handler.write([this](Value request) { fill(request, ""); });
        SCOPED_TRACE(handler.name + " " + fields.dump());
        // The request works on a copy of the session, as it may log in or out. The copy is renewed
        // after each sending, so one request cannot spoil the next.
        Session session = game.session;
        bool isPaying = true;
        for (int left = kRepeats; isPaying && left > 0; --left) {
            // Copied before serving, since onServed replaces wealth_ in the middle of the call.
            const Wealth before = wealth_;
            const auto packets = game.world.serve(session, {type, 1}, fields);
            for (const Packet& packet : packets) learnFrom("", packet.body);
            // The request was sent with index 1, which tells its reply from the pushes that come
            // with it.
            const Packet& reply = *findBy(packets, &Packet::index, 1);
            EXPECT_TRUE(base::takeReports().empty()) << "the server failed";
            EXPECT_TRUE(!session.roleID || session.roleID == game.session.roleID);
            if (!reply.refused) {
                // Numbers are kept only when the server took them, so recall tends to offer values
                // that mean something to it.
                for (const auto& [name, number] : asked_) learn(name, number);
            }
            session = game.session;
            isPaying = !reply.refused && isGift(before, wealth_);
        }
        EXPECT_FALSE(isPaying) << "there is no end to it";
    }
    void forgeAll() {
        std::vector<std::pair<PackType, Handler>> handlers(Registry::handlers().begin(), Registry::handlers().end());
        random_.shuffle(handlers);
        for (const auto& [type, handler] : handlers) forge(type, handler);
        // wealth_ dates from the last served request, while game.account() is read now, so a
        // difference must have come from a request that did not get that far.
        EXPECT_EQ(wealthOf(game.account()), wealth_) << "a refused request has left something behind";
    }

private:
    std::vector<BagGoodsSnap> wornThings() const {
        std::vector<BagGoodsSnap> things;
        for (const SoldierSnap& card : account.soldiers)
            things.insert(things.end(), card.soldierEquipslotList.begin(), card.soldierEquipslotList.end());
        for (const LeaderSnap& leader : account.leaders)
            things.insert(things.end(), leader.leaderEquipslotList.begin(), leader.leaderEquipslotList.end());
        return things;
    }

    /// Remembers numbers and ids by the fields that hold them: those in the server's answers, and those it has taken.
    void learn(std::string_view name, std::int64_t number) {
        // Drops the plural, so that what a list called tempIDs held can later fill a field called
        // tempID.
        if (name.ends_with('s')) name.remove_suffix(1);
        std::deque<std::int64_t>& known = known_[std::string(name)];
        known.push_back(number);
        if (known.size() > kRemembered) known.pop_front();
    }
    void learnFrom(std::string_view name, const base::Json& json) {
        if (json.isObject()) {
            for (const auto& [key, value] : json.members()) learnFrom(key, value);
        } else if (json.isArray()) {
            // The items of a list have no names of their own and are learnt under that of the
            // list.
            for (const base::Json& item : json.items()) learnFrom(name, item);
        } else if (json.isInteger()) {
            learn(name, json.integer());
        } else if (json.isText()) {
            if (const auto id = Id::parse(json.text())) learn(name, id->value());
        }
    }
    /// The last one as likely as all the others.
    std::optional<std::int64_t> recall(std::string_view name) {
        const auto known = known_.find(std::string(name));
        // Even a known name is passed over in three of ten calls, so the caller goes on to its
        // other sources.
        if (known == known_.end() || random_.real() < kForgottenShare) return {};
        return random_.real() < 0.5 ? known->second.back() : random_.pick(known->second);
    }

    // Walks the request by the kinds of its fields and writes into them directly. The name travels
    // down through optionals and lists, because it is what the values are chosen by.
    void fill(Value value, std::string_view name) {
        switch (value.kind()) {
            case Kind::Record: {
                std::string_view names = value.shape->fieldNames;
                // takeName cuts one name off the front for each field, so the names have to stand
                // in the order of the parts.
                for (const Value field : value.parts()) fill(field, reflect::takeName(names));
                break;
            }
            case Kind::Optional:
                // Left out in a third of the absurd cases: one in ten at a share of 0.3, and never
                // at 0.
                if (random_.real() >= absurdShare_ / 3) fill(value.add(), name);
                break;
            case Kind::List:
                for (int i = 0; i < length_; ++i) fill(value.add(), name);
                break;
            case Kind::Bool: value.as<bool>() = random_.real() < 0.8; break;
            case Kind::Byte: value.as<Byte>() = random_.pick(kBytes); break;
            case Kind::Int:
                value.as<int>() = random_.real() < absurdShare_ ? random_.pick(kNumbers) : numberFor(name);
                // The name is a view into the field names of the shape, not a copy, so asked_
                // relies on those staying alive.
                asked_.emplace_back(name, value.as<int>());
                break;
            // Not subject to absurdShare_: a long is picked from kNumbers each time.
            case Kind::Long: value.as<std::int64_t>() = random_.pick(kNumbers); break;
            case Kind::Id:
                value.as<Id>() = random_.real() < absurdShare_ ? random_.pick(strangers_) : idFor(name);
                asked_.emplace_back(name, value.as<Id>().value());
                break;
            case Kind::Text: value.as<std::string>() = textFor(name); break;
            default: FAIL() << "no value is known for " << name;
        }
    }

    // Tries the rules from the most to the least certain, and the first match wins. Half words
    // such as "ount" fit both count and saleCount.
    int numberFor(std::string_view name) {
        const auto is = [name](std::string_view part) { return name.find(part) != name.npos; };
        if (is("slotNum")) return thing_.slotIndex;
        // Has to come before the test for "ype", which would match this name too and give a random
        // number instead of the item's real location.
        if (is("locationType")) return static_cast<int>(thing_.locationType);
        if (is("equip") || is("goods")) return thing_.snap->goodsTempID;
        // Amounts are kept small and are not recalled, so that the player can often afford what he
        // asks for.
        if (is("umber") || is("ount") || is("ype") || is("imes")) return random_.between(1, 3);
        if (const auto known = recall(name)) return static_cast<int>(*known);
        if (is("guanKa")) return random_.pick(account.stages).guanKaTempID;
        if (is("zoneID")) return 1;
        if (is("soldier")) return random_.pick(account.soldiers).tempID;
        return random_.between(0, 12);
    }

    Id idFor(std::string_view name) {
        // With the calls that recall passes over, at most 35 in 100 ids come from memory; the rest
        // are his own or those of the guilds.
        if (random_.real() < 0.5) {
            if (const auto known = recall(name)) return Id{*known};
        }
        const auto is = [name](std::string_view part) { return name.find(part) != name.npos; };
        // The wearer of the chosen item goes first, so that the wearer, the place and the template
        // in a request belong together.
        if (is("eader")) return thing_.leaderID ? thing_.leaderID : random_.pick(account.leaders).leaderID;
        if (is("oldier") || is("oilder"))
            return thing_.soldierID ? thing_.soldierID : random_.pick(account.soldiers).soldierID;
        return random_.pick(ids_);
    }

    std::string textFor(std::string_view name) {
        // The one text that is not picked at random, so a request that carries a token has the
        // right one.
        if (name == "token") return game.credentials.token;
        return random_.pick(kTexts);
    }

    // Slots must be unique within one list only, which is why the bag and each wearer are checked
    // by calls of their own.
    void checkPlaces(const std::vector<BagGoodsSnap>& places) {
        std::set<int> slots;
        for (const BagGoodsSnap& place : places) {
            EXPECT_TRUE(slots.insert(place.slotIndex).second) << "two things lie in slot " << place.slotIndex;
            EXPECT_GT(place.count, 0);
            EXPECT_EQ(place.count, place.snap->goodsCount);
        }
    }

    void checkArmy(Account& player) {
        // One set for cards and commanders, so an id may not be shared between the two either.
        std::set<Id> ids;
        const auto isNew = [&](Id id) { return ids.insert(id).second; };
        for (const SoldierSnap& card : player.soldiers) {
            EXPECT_TRUE(isNew(card.soldierID));
            EXPECT_LE(card.level, player.record.level);
            EXPECT_LE(card.star, Constant::kMaxStar);
            checkPlaces(card.soldierEquipslotList);
        }
        for (const LeaderSnap& leader : player.leaders) {
            EXPECT_TRUE(isNew(leader.leaderID));
            checkPlaces(leader.leaderEquipslotList);
        }
        EXPECT_EQ(std::ranges::count(player.leaders, 1, &LeaderSnap::isUse), 1);
        // A card that is sold or used up must leave the formation as well, or its grid would name
        // a card that he no longer has.
        for (const FormationGridSnap& slot : player.formation) EXPECT_TRUE(player.findSoldier(slot.soldierID));
        for (const auto& [what, amount] : wealth_)
            EXPECT_GE(amount, 0) << static_cast<int>(what.first) << " " << what.second;
    }

    void checkGuild(Player& player) {
        // Most requests do not ask for the guilds, which take long to read.
        if (!player.shared<GuildRoll>().known) return;
        // Starts afresh each time, so the ids of guilds and members that are gone drop out of the
        // choice in idFor.
        ids_ = {player.record.playerID};
        for (const Guild& guild : player.shared<GuildHall>().guilds) {
            ids_.push_back(guild.id());
            EXPECT_GE(guild.record.currentExp, 0);
            EXPECT_EQ(std::ranges::count(guild.members, GuildJob::Leader, &GuildMember::job), 1);
            for (const GuildMember& member : guild.members) {
                ids_.push_back(member.snap.playerID);
                EXPECT_GE(member.contribution, 0);
            }
            for (const Posting& posting : guild.postings) ids_.push_back(posting.offer.employID);
        }
    }

    // Without --gtest_shuffle the seed of GoogleTest is 0, so each run sends the same requests.
    // With it the seed changes at every repetition, and --gtest_random_seed brings a failed one
    // back.
    base::Random random_{1 + static_cast<std::uint64_t>(testing::UnitTest::GetInstance()->random_seed())};
    Wealth wealth_;
    std::vector<Id> strangers_;
    std::vector<Id> ids_;     ///< Of whom and what the guilds consist.
    int length_ = 0;          ///< Of all the lists in a request, since they often pair up.
    double absurdShare_ = 0;  ///< Of its numbers and ids.
    BagGoodsSnap thing_;      ///< The item that the request is about, with its wearer if there is one.
    std::map<std::string, std::deque<std::int64_t>> known_;
    std::vector<std::pair<std::string_view, std::int64_t>> asked_;  ///< In the last request.
};

// For a long run: --gtest_filter=ForgedRequests.* --gtest_shuffle --gtest_repeat=50
TEST(ForgedRequests, NeverBreakThePlayerOrPayWithoutEnd) {
    // The guild is founded when the first day ends, so it takes a second day to send the requests
    // as its founder.
    constexpr int kDays = 2;
    Forger forger;
    for (int day = 0; day < kDays; ++day) {
        forger.forgeAll();
        // 25 hours make sure that a new day begins, and move the time of day on by one hour as
        // well.
        base::Clock::advance(TestPlayer::kDayMs + TestPlayer::kHourMs);
        // He spends the first day without a guild, and may well lose it on any other.
        forger.game.ask(CreateGuildRequest{.name = "伪造者", .icon = "res/not_package/guild_icon/1.png"});
    }
}

}  // namespace
}  // namespace salient::server
