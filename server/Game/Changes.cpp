/*
 * Compares two states of an account and builds the pushes that tell a client what differs.
 * describeChanges runs a Description once: it goes through the record, troops, commanders,
 * fragments, items, stages, achievements and fight value, appending packets in the order in which
 * they are to be sent. Lists are matched by a key, and changed picks out new and altered elements;
 * removals are looked for separately where they are reported. Equipment put on or taken off is
 * gathered along the way and leaves together with the bag's changes.
 */
#include "server/Game/Changes.h"

#include <algorithm>

#include "common/Protocol/Goods.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Vip.h"
#include "server/Game/Army.h"

namespace salient::server {
namespace {

using Places = std::vector<BagGoodsSnap>;

// Compares two snapshots through reflection, so that no list of their fields has to be kept here.
template <class T>
bool same(const T& a, const T& b) {
    return reflect::equal(reflect::valueOf(a), reflect::valueOf(b));
}

/// The elements of `after` that `before` lacks or has otherwise.
template <class Item, class Key>
std::vector<Item> changed(const std::vector<Item>& before, const std::vector<Item>& after, Key Item::*key) {
    // Elements that are missing from `after` do not show up here. The result holds copies, which
    // callers may mark before sending.
    std::vector<Item> items;
    for (const Item& item : after) {
        const Item* old = findBy(before, key, item.*key);
        if (!old || !same(*old, item)) items.push_back(item);
    }
    return items;
}

/// The level comes before the experience, which is measured against it.
constexpr std::pair<Attribute, int TPlayer::*> kAttributes[] = {
    {Attribute::Money, &TPlayer::money},  {Attribute::Gold, &TPlayer::gold},
    {Attribute::TiLi, &TPlayer::tiLi},    {Attribute::BuyTiLi, &TPlayer::buyTiLi},
    {Attribute::Honor, &TPlayer::honor},  {Attribute::Level, &TPlayer::level},
    {Attribute::Exp, &TPlayer::exp},      {Attribute::LevelPoint, &TPlayer::levelPoint},
    {Attribute::Renown, &TPlayer::renown}};

// Good for a single use: it refers to both accounts, which must outlive it, and packets() moves
// the result out, hence the && on it.
class Description {
public:
    Description(const Account& before, const Account& after) : before_(before), after_(after) {}

    /// Wearers come before what they wear, so that the client knows them by then.
    std::vector<Packet> packets() && {
        describeRecord();
        describeSoldiers();
        describeLeaders();
        describeSplits(SplitOwner::Soldier, before_.soldierSplits, after_.soldierSplits);
        describeSplits(SplitOwner::Leader, before_.leaderSplits, after_.leaderSplits);
        // Must come after the troops and commanders, whose equipment changes are waiting in
        // places_; whatever is collected later would not be sent.
        describeItems();
        if (auto stages = changed(before_.stages, after_.stages, &GuanKaSnap::guanKaTempID); !stages.empty()) {
            add(GuanKaChangeNotify{.guanKaSnapList = std::move(stages)});
        }
        describeAttainments();
        if (before_.fightValue != after_.fightValue) {
            add(FightValueNotify{.orgFightValue = before_.fightValue, .curFightValue = after_.fightValue});
        }
        return std::move(packets_);
    }

private:
    template <class Push>
    void add(const Push& push) {
        packets_.push_back(Packet::push(push));
    }

    // Takes the push by value as a template with owner and attribute filled in, so the caller's
    // copy stays as it was. From 3 to 5 it sends src 3, tar 5 and add 2; equal values send
    // nothing.
    void describeValue(AttributeChangeNotify push, int from, int to) {
        if (from == to) return;
        push.src = from;
        push.tar = to;
        push.add = to - from;
        add(push);
    }

    void describeRecord() {
        const TPlayer& from = before_.record;
        const TPlayer& to = after_.record;
        for (const auto& [attribute, member] : kAttributes) {
            describeValue({.owner = AttributeOwner::Player, .xhpType = attribute}, from.*member, to.*member);
        }
        // Points in use can change while the total stands still, so either difference calls for
        // this push.
        if (from.levelPoint != to.levelPoint || before_.pointsInUse != after_.pointsInUse) {
            add(LevelPointNotify{.levelPoint = to.levelPoint, .totalConsume = after_.pointsInUse});
        }
        if (from.vipLevel != to.vipLevel || from.sumCharge != to.sumCharge) {
            add(VipChangeNotify{.pay = to.sumCharge, .vipLevel = to.vipLevel});
        }
    }

    void describeSoldiers() {
        SoldierRemoveNotify removal{.type = 1};
        for (const SoldierSnap& card : before_.soldiers) {
            // Removed cards are found from the earlier state, since changed looks through the
            // later one.
            if (!after_.findSoldier(card.soldierID)) removal.soldierIDs.push_back(card.soldierID);
        }
        if (!removal.soldierIDs.empty()) add(removal);

        std::vector<SoldierSnap> cards = changed(before_.soldiers, after_.soldiers, &SoldierSnap::soldierID);
        for (SoldierSnap& card : cards) {
            const bool isNew = !before_.findSoldier(card.soldierID);
            // The status is set on the copy after the comparison, so it neither counts as a
            // difference nor reaches the account.
            card.cardStatus = isNew ? CardStatus::Added : CardStatus::Replaced;
        }
        if (!cards.empty()) add(SoldierChangeNotify{.soldierSnapList = cards});
        for (const SoldierSnap& card : cards) {
            const SoldierSnap* old = before_.findSoldier(card.soldierID);
            // A new card has gone out whole and has no earlier state to compare with.
            if (!old) continue;
            describeGrowth(*old, card);
            collectPlaces(old->soldierEquipslotList, card.soldierEquipslotList);
            if (!same(old->skillSnapList, card.skillSnapList)) {
                add(SkillChangeNotify{.soldierID = card.soldierID, .skillSnapList = card.skillSnapList});
            }
        }
    }

    /// The card has been sent whole; these pushes are for the screens that show how it grew.
    void describeGrowth(const SoldierSnap& old, const SoldierSnap& card) {
        const int gained = expGained(old, card);
        // Without a gain in experience there is no growth to show, and the level push is skipped
        // as well.
        if (gained <= 0) return;
        AttributeChangeNotify push{
            .owner = AttributeOwner::Soldier, .xhpType = Attribute::Level, .soldierID = card.soldierID};
        describeValue(push, old.level, card.level);
        push.xhpType = Attribute::Exp;
        // Filled in by hand because experience starts anew with a level: going from 80 to 10 with
        // 30 gained sends add 30, where describeValue would send -70.
        push.src = old.exp;
        push.tar = card.exp;
        push.add = gained;
        add(push);
    }

    void describeLeaders() {
        const std::vector<LeaderSnap> leaders = changed(before_.leaders, after_.leaders, &LeaderSnap::leaderID);
        if (!leaders.empty()) add(LeaderChangeNotify{.leaderSnaps = leaders});
        for (const LeaderSnap& leader : leaders) {
            const LeaderSnap* old = findBy(before_.leaders, &LeaderSnap::leaderID, leader.leaderID);
            if (!old) continue;
            const auto about = [&](Attribute attribute) {
                return AttributeChangeNotify{
                    .owner = AttributeOwner::Leader, .xhpType = attribute, .leaderID = leader.leaderID};
            };
            describeValue(about(Attribute::Level), old->level, leader.level);
            describeValue(about(Attribute::Exp), old->exp, leader.exp);
            // Gathered here and sent later by describeItems, in one push with the bag.
            collectPlaces(old->leaderEquipslotList, leader.leaderEquipslotList);
            if (!same(old->skillSnapList, leader.skillSnapList)) {
                add(SkillChangeNotify{.leaderID = leader.leaderID, .skillSnapList = leader.skillSnapList});
            }
        }
    }

    void describeSplits(SplitOwner owner, const std::vector<SplitSnap>& from, const std::vector<SplitSnap>& to) {
        for (const SplitSnap& split : from) {
            if (!findBy(to, &SplitSnap::tempID, split.tempID)) {
                // An entry that is gone altogether is reported as a count that fell to 0.
                add(SplitChangeNotify{
                    .owner = owner, .tempID = split.tempID, .curCount = 0, .orgCount = split.splitCount});
            }
        }
        for (const SplitSnap& split : changed(from, to, &SplitSnap::tempID)) {
            const SplitSnap* earlier = findBy(from, &SplitSnap::tempID, split.tempID);
            // Tells fragments that a duplicate card was turned into from others; grantTroop notes
            // such cards in spareTroops. Commander fragments do not carry the mark.
            const bool isSpare =
                owner == SplitOwner::Soldier && std::ranges::count(after_.spareTroops, split.tempID) > 0;
            add(SplitChangeNotify{.owner = owner,
                                  .tempID = split.tempID,
                                  .curCount = split.splitCount,
                                  .orgCount = earlier ? earlier->splitCount : 0,
                                  .isChange = isSpare});
        }
    }

    void describeAttainments() {
        std::vector<AttainmentSnap> entries = changed(before_.attainments, after_.attainments, &AttainmentSnap::tempID);
        for (AttainmentSnap& entry : entries) {
            const bool isNew = !findBy(before_.attainments, &AttainmentSnap::tempID, entry.tempID);
            // As with cards, the mark goes on the copies, after the comparison.
            entry.status = isNew ? ProgressStatus::New : ProgressStatus::Changed;
        }
        if (!entries.empty()) add(AttainmentNotify{.attainmentSnaps = std::move(entries)});
    }

    void describeItems() {
        collectPlaces(before_.bag, after_.bag);
        collectPlaces(before_.fragments, after_.fragments);
        if (!places_.empty()) add(BagChangeNotify{.bagGoodsSnapList = std::move(places_)});
    }

    // Reports the places that have emptied first, then those that are new or altered. Places are
    // matched by slotIndex, so an item that moves shows up as one place emptied and another
    // filled.
    void collectPlaces(const Places& from, const Places& to) {
        // A copy, because the place is edited below before it is sent.
        for (BagGoodsSnap place : from) {
            if (findBy(to, &BagGoodsSnap::slotIndex, place.slotIndex)) continue;
            place.count = 0;
            // The client finds a fragment by its item, so an emptied place of fragments keeps it.
            if (place.locationType != Location::Fragment) place.snap.reset();
            // The item may just have been dropped, so this reaches places that kept theirs, whose
            // own count must agree with the 0 above.
            if (place.snap) place.snap->goodsCount = 0;
            places_.push_back(std::move(place));
        }
        for (BagGoodsSnap& place : changed(from, to, &BagGoodsSnap::slotIndex)) places_.push_back(std::move(place));
    }

    const Account& before_;
    const Account& after_;
    Places places_;
    std::vector<Packet> packets_;
};

}  // namespace

std::vector<Packet> describeChanges(const Account& before, const Account& after) {
    return Description(before, after).packets();
}

}  // namespace salient::server
