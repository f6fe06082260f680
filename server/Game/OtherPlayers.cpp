/*
 * Builds the generated players on first use and answers questions about them from one list that
 * then stays unchanged. All draws come from a single stream with a fixed seed, so one draw more,
 * less or in another order changes every player after it. The list is sorted by fight value once
 * all are made, and the pointers and references given out lead into it.
 */
#include "server/Game/OtherPlayers.h"

#include <algorithm>
#include <set>

#include "common/Data/Codes.h"
#include "common/Data/DataManager.h"
#include "server/Game/Army.h"
#include "server/Game/Training.h"

namespace salient::server {
namespace {

constexpr int kPlayerCount = 80;
constexpr std::int64_t kFirstId = 9001;  ///< Below the ids of roles, above those of zones.
constexpr std::uint64_t kSeed = 1944;
constexpr int kTopLevel = 75;
constexpr int kOpponentChoice = 5;
constexpr int kLevelsPerQuality = 12;
constexpr int kLevelsPerPiece = 8;
constexpr int kCoinsPerLevelSquared = 400;

constexpr std::string_view kEpithets[] = {"铁血", "沙漠", "雪原", "孤胆", "烈焰", "疾风", "荒野",
                                          "午夜", "钢铁", "不屈", "黎明", "雷霆", "沉默", "远山",
                                          "长河", "赤焰", "寒霜", "破晓", "无畏", "迷雾"};
constexpr std::string_view kCallings[] = {"之狐", "猎手", "军刀",   "骑兵",   "炮手",   "哨兵",
                                          "游侠", "老鹰", "先锋",   "上尉",   "苍狼",   "号角",
                                          "参谋", "铁拳", "坦克手", "侦察兵", "神枪手", "守望者"};

/// Troops of the qualities that a player of that level would have, the three occupations in turn.
void recruit(Account& account, base::Random& random) {
    const int level = account.record.level;
    for (int i = 0; i < openSlots(account); ++i) {
        // Held by value, because the cards that do not suit are erased from it.
        Rows choice =
            DataManager::getDataTable("SoldierTemp", "occupation", kTroopOccupations[i % kTroopOccupations.size()]);
        // A player of level 30 gets cards of up to 2 + 30 / 12 = 4 stars. Templates he already has
        // are dropped, so no card comes twice.
        std::erase_if(choice, [&](const Row* row) {
            return row->integer("starLevel") > 2 + level / kLevelsPerQuality ||
                   findBy(account.soldiers, &SoldierSnap::tempID, row->integer("tempID"));
        });
        // Cards trail their owner by a sixth of his level at most: by up to 5 at level 30.
        const int cardLevel = std::max(1, level - random.between(0, level / 6));
        SoldierSnap& card = addTrainedSoldier(account, random.pick(choice)->integer("tempID"), cardLevel);
        // One piece for every 8 levels, so 3 at level 30, up to the number of slots.
        equip(account, card, std::min(level / kLevelsPerPiece, Constant::kTroopEquipSlots));
    }
    fieldCards(account, account.soldiers);
}

/// Passes the first stages of the campaign, about one for each level.
void campaign(Account& account, base::Random& random) {
    // Multiplies before it divides, to keep the fraction: level 40 reaches stage 20 with a draw of
    // 5 and 36 with a draw of 9. The loop ends earlier where the content has no further stage.
    const int reached = account.record.level * random.between(5, 9) / 10;
    for (int stage = 1; stage <= reached && DataManager::getMapTemp(stage); ++stage) {
        account.stages.push_back({.guanKaTempID = stage, .isPass = true, .maxPassStar = random.between(2, 3)});
    }
}

Account generate(int index, std::string name, base::Random& random) {
    // Levels fall evenly with the index: 0 starts from 75, 40 from 37, and the last from 0, which
    // is raised to 2. The draw then takes off up to 2 more, but never below 2.
    const int level = std::max(2, kTopLevel * (kPlayerCount - index) / kPlayerCount - random.between(0, 2));
    const Row& commander = *random.pick(DataManager::getDataInsertTable("ZhiHuiGuanTemp", "isOpen", 1));
    Account account;
    account.record = {.playerID = Id{kFirstId + index},
                      .name = std::move(name),
                      .money = random.between(level, kCoinsPerLevelSquared * level * level),
                      .sex = 1,
                      .camp = commander.integer("camp")};
    random.next();  // Without this, the players whom saved games know would have other names and troops.
    setLevel(account, level);
    LeaderSnap& leader = addLeader(account, commander.integer("leaderTempID"));
    leader.isUse = 1;
    promote(account, leader);
    trainSkills(leader);
    equip(account, leader);
    recruit(account, random);
    campaign(account, random);
    refreshArmy(account);
    return account;
}

/// Lists show neighbours in strength, and a guild every sixth player. Each round of the faces begins one further, so
/// that they differ in both.
void dealFaces(std::vector<Account>& players) {
    const Rows& faces = DataManager::getDataInsertTable("IconTemp", "iconType", 0);
    // With 10 faces, player 9 gets face 9, but player 10 gets face 1 instead of 0, and so on, one
    // further each round.
    for (std::size_t i = 0; i < players.size(); ++i)
        players[i].record.headIcon = faces[(i + i / faces.size()) % faces.size()]->text("tempID");
}

std::vector<Account> generateAll() {
    base::Random random(kSeed);
    std::vector<Account> players;
    std::set<std::string> names;
    // A name that is taken is drawn again without using up an index, so the ids run on without
    // gaps. The 20 epithets and 18 callings make 360 names; the number of players must stay below
    // that, or this would never end.
    while (std::ssize(players) < kPlayerCount) {
        const std::string name = randomName(random);
        if (names.insert(name).second) players.push_back(generate(static_cast<int>(players.size()), name, random));
    }
    // Ids were given before this, so they do not follow the order of the list, and a player has to
    // be searched for by his id.
    std::ranges::stable_sort(players, std::greater{}, &Account::fightValue);
    dealFaces(players);
    return players;
}

}  // namespace

const std::vector<Account>& otherPlayers() {
    static const std::vector<Account> players = generateAll();
    return players;
}

const Account* findOtherPlayer(Id playerID) {
    const auto& players = otherPlayers();
    const auto player =
        std::ranges::find(players, playerID, [](const Account& other) { return other.record.playerID; });
    return player == players.end() ? nullptr : &*player;
}

const Account* findAccount(const Account& player, Id playerID) {
    return playerID == player.record.playerID ? &player : findOtherPlayer(playerID);
}

std::vector<const Account*> nearestPlayers(std::size_t count, const std::function<int(const Account&)>& measure,
                                           int value) {
    std::vector<const Account*> nearest;
    for (const Account& player : otherPlayers()) nearest.push_back(&player);
    // For a value of 100, measures of 130, 90 and 70 come out as 90, 130, 70: equal distances keep
    // the order of the list, the stronger first.
    std::ranges::stable_sort(nearest, {}, [&](const Account* player) { return std::abs(measure(*player) - value); });
    // Never lengthens the list, which would fill it up with null pointers.
    nearest.resize(std::min(nearest.size(), count));
    return nearest;
}

const Account& pickOpponent(const Account& player, base::Random& random) {
    // The pick below relies on getting the full number, so there must be at least that many
    // generated players.
    const auto nearest = nearestPlayers(kOpponentChoice, &Account::fightValue, fullStrength(player));
    return *nearest[random.between(0, kOpponentChoice - 1)];
}

std::string randomName(base::Random& random) {
    // Drawn in a statement of its own: within one sum the compiler may choose which draw comes
    // first, and the names would then depend on it.
    const std::string epithet(random.pick(kEpithets));
    return epithet + std::string(random.pick(kCallings));
}

}  // namespace salient::server
