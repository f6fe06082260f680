/*
 * Adds to an account, and takes from it, what awards describe, and turns experience into levels.
 * An award's type picks the route: findCurrency is tried first and leads to a field of the
 * player's record, and what it does not know goes on to items, fragments, troops or commanders. A
 * troop or commander that is already owned comes back through grant as fragments or medals.
 * Level-ups stop where the level table has no next row.
 */
#include "server/Game/Awards.h"

#include <algorithm>

#include "base/Error.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "server/Game/Army.h"
#include "server/Game/Events.h"
#include "server/Game/Items.h"
#include "server/Game/Stamina.h"

namespace salient::server {
namespace {

using Constant::TYPETAB;

// Lies below the largest 32-bit int, 2,147,483,647, so a capped sum fits the int fields of the
// record.
constexpr std::int64_t kMaxCurrency = 2'000'000'000;
constexpr int kMedalsPerSpareCommander = 10;

// Ties an award type to the record field that holds it and to the message and warning with which
// take refuses when it runs short.
struct Currency {
    TYPETAB type;
    int TPlayer::*amount;
    std::string_view shortage;
    Warning warning;
};
constexpr Currency kCurrencies[] = {{TYPETAB::MONEY, &TPlayer::money, "金币不足", Warning::Plain},
                                    {TYPETAB::GOOLD, &TPlayer::gold, "钻石不足", Warning::OfferRecharge},
                                    {TYPETAB::GONGXUN, &TPlayer::honor, "功勋不足", Warning::Plain}};

const Currency* findCurrency(TYPETAB type) {
    const auto currency = std::ranges::find(kCurrencies, type, &Currency::type);
    return currency == std::end(kCurrencies) ? nullptr : currency;
}

// Makes an entry on first use. The template is checked before that, so an unknown one leaves no
// entry behind. The reference points into a vector: use it at once, as adding another entry may
// move it.
int& fragmentsOf(Account& account, int tempID) {
    DataManager::requireItem("SoldierTemp", "tempID", tempID);
    SplitSnap* split = findBy(account.soldierSplits, &SplitSnap::tempID, tempID);
    return (split ? *split : account.soldierSplits.emplace_back(SplitSnap{tempID})).splitCount;
}

void grantLeader(Account& account, int tempID) {
    if (findBy(account.leaders, &LeaderSnap::tempID, tempID)) {
        grant(account, goods(Constant::kCommanderMedalID, kMedalsPerSpareCommander));
    } else {
        addLeader(account, tempID);
    }
}

// The lookups yield something that tests false when the content lacks the id. A currency is known
// by its type alone, whatever its id, and an unsupported type is unknown.
bool isKnown(const Award& award) {
    switch (award.type) {
        case TYPETAB::GOODS: return DataManager::getGoodsData(award.id);
        case TYPETAB::SOLDIER:
        case TYPETAB::SUIPIAN: return DataManager::getRoleProperty(award.id);
        case TYPETAB::ZHIHUIGUAN: return DataManager::getDataItem("ZhiHuiGuanTemp", "leaderTempID", award.id);
        default: return findCurrency(award.type);
    }
}

// Null past the highest level, which is how gainExp notices the end of the table.
const Row* levelRow(int level) {
    return DataManager::getDataItem("PlayerUpgradeTemp", "level", level);
}

/// Command points follow a level-up one request later: the client's popup adds the gain to the points it knows.
void grantCommandPoints(Player& player, const TimePassed&) {
    // Sets the level's total instead of adding a gain, so running again at the same level gives
    // the same value.
    player.record.levelPoint =
        DataManager::requireItem("PlayerUpgradeTemp", "level", player.record.level).integer("levelPoint");
}

const Registration awardsHandlers{grantCommandPoints};

}  // namespace

// A count of zero returns before the type or the template is looked at, so such an award passes
// even if its id is unknown.
void grant(Account& account, const Award& award) {
    base::require(award.num >= 0, "an award cannot be negative");
    if (award.num == 0) return;
    if (const Currency* currency = findCurrency(award.type)) {
        int& amount = account.record.*currency->amount;
        // The sum is made in 64 bits and then capped: 1,999,999,990 plus 50 is stored as
        // 2,000,000,000.
        amount = static_cast<int>(std::min(std::int64_t{amount} + award.num, kMaxCurrency));
        return;
    }
    switch (award.type) {
        case TYPETAB::GOODS: return storeItem(account, makeItem(award.id, award.num));
        case TYPETAB::SUIPIAN: fragmentsOf(account, award.id) += award.num; return;
        case TYPETAB::SOLDIER:
            // One at a time, because the first may change what the rest become: three of a troop
            // not yet owned give one card and then two lots of fragments.
            for (int i = 0; i < award.num; ++i) grantTroop(account, award.id);
            return;
        case TYPETAB::ZHIHUIGUAN:
            for (int i = 0; i < award.num; ++i) grantLeader(account, award.id);
            return;
        default: base::fail("a player cannot own an award of type {}", static_cast<int>(award.type));
    }
}

void grant(Account& account, const std::vector<Award>& awards) {
    for (const Award& award : awards) grant(account, award);
}

void grant(Account& account, std::string_view awardString) {
    grant(account, Tool::splitActivityAward(awardString));
}

std::string knownAwards(std::string_view awardString) {
    std::vector<std::string> entries = Tool::stringSplit(awardString, '|');
    // Entries are parsed just to be judged; those that stay keep their text and order. If none
    // stays, the result is empty.
    std::erase_if(entries, [](const std::string& entry) { return !isKnown(Tool::splitGoods1(entry)); });
    return fmt::to_string(fmt::join(entries, "|"));
}

// Ownership goes by template. For a duplicate, half the troop's splitCount is granted, rounded
// down: 25 gives 12. The template is also noted in spareTroops, by which describeChanges marks the
// fragment push as coming from a spare card.
Award grantTroop(Account& account, int tempID) {
    const Award card{TYPETAB::SOLDIER, tempID, 1};
    if (countOf(account, card) == 0) {
        addSoldier(account, tempID);
        return card;
    }
    const Award fragments = troopFragments(tempID, troopRow(tempID).integer("splitCount") / 2);
    account.spareTroops.push_back(tempID);
    grant(account, fragments);
    return fragments;
}

// For a currency this is the balance and the id is ignored. A type that cannot be held counts as
// 0.
int countOf(const Account& account, const Award& kind) {
    if (const Currency* currency = findCurrency(kind.type)) return account.record.*currency->amount;
    switch (kind.type) {
        case TYPETAB::GOODS: return countItems(account, kind.id);
        case TYPETAB::SOLDIER: return std::ranges::count(account.soldiers, kind.id, &SoldierSnap::tempID);
        case TYPETAB::ZHIHUIGUAN: return std::ranges::count(account.leaders, kind.id, &LeaderSnap::tempID);
        case TYPETAB::SUIPIAN: {
            const SplitSnap* split = findBy(account.soldierSplits, &SplitSnap::tempID, kind.id);
            return split ? split->splitCount : 0;
        }
        default: return 0;
    }
}

void take(Account& account, const Award& price) {
    // Subtracting a negative price would add to the account, so it is refused before anything
    // else.
    refuseUnless(price.num >= 0);
    if (price.num == 0) return;
    if (const Currency* currency = findCurrency(price.type)) {
        // The subtraction below counts on refuse not returning.
        if (countOf(account, price) < price.num) refuse(currency->shortage, currency->warning);
        account.record.*currency->amount -= price.num;
    } else if (price.type == TYPETAB::SUIPIAN) {
        // The price is above zero here, so passing this check means that the entry exists and
        // fragmentsOf will not make a new one.
        refuseUnless(countOf(account, price) >= price.num, "碎片不足");
        fragmentsOf(account, price.id) -= price.num;
    } else {
        base::require(price.type == TYPETAB::GOODS, "an award of type {} is no price", static_cast<int>(price.type));
        takeItems(account, price.id, price.num);
    }
}

void take(Account& account, const std::vector<Award>& prices) {
    // Prices are checked one by one, not summed first: a second price in the same currency is
    // measured against what the first has left.
    for (const Award& price : prices) take(account, price);
}

PlayerExpSnap gainExp(Player& player, int exp) {
    TPlayer& record = player.record;
    // Notes the state before the gain. Without a row for the next level, addExp is 0.
    PlayerExpSnap gain{.orgLevel = record.level, .orgExp = record.exp, .addExp = levelRow(record.level + 1) ? exp : 0};
    record.exp += gain.addExp;
    // One gain may bring several levels. With 90 of 100 and a gain of 150, 240 less 100 leaves
    // 140; if the next threshold is 120, that is passed too and 20 remain.
    for (const Row* next; record.exp >= record.expOfUpgrade && (next = levelRow(record.level + 1));) {
        // The exchange installs the new threshold and hands back the old one, which is the amount
        // to subtract.
        record.exp -= std::exchange(record.expOfUpgrade, next->integer("exp"));
        gainStamina(player, next->integer("tiLi"));
        // The level is raised before the announcement goes out, so listeners find it already in
        // the record.
        player.announce(LevelReached{++record.level});
    }
    // Matters when the loop ended for want of a next level: the surplus is cut to the threshold.
    record.exp = std::min(record.exp, record.expOfUpgrade);
    gain.level = record.level;
    gain.curExp = record.exp;
    return gain;
}

// A function without a row is open to everyone, and an opening level of 0 closes it at any level.
void requireOpen(const Account& account, OpenControl::func function) {
    const Row* row = DataManager::getOpenDate(function);
    if (!row) return;
    const int level = row->integer("openlevel");
    refuseUnless(level != 0, "此功能暂未开放!");
    refuseUnless(account.record.level >= level, fmt::format("此功能{}级开放!", level));
}

}  // namespace salient::server
