/*
 * Adds up what the server grants and checks that the reward screens show no more than that. Hooks
 * on the server's requests compare a player's holdings before and after, and add the gains to the
 * open ledger. On the other side, audit gathers the cards on show, remembers the most that each
 * screen has shown, and compares the sums. The hooks run on the server's thread, so one mutex
 * guards the pointer to the open ledger and another its counts; where both are needed, the
 * pointer's is taken first.
 */
#include "tools/drive/monkey/Ledger.h"

#include <algorithm>

#include "base/Error.h"
#include "client/Widget/Card/MiniNewCard.h"
#include "server/Frame/Registration.h"
#include "server/Game/Events.h"
#include "server/Game/Player.h"
#include "tools/drive/Target.h"

using namespace salient;
using Constant::TYPETAB;

namespace drive {
namespace {

/// The screens on which every card is something that the player has just received.
constexpr std::string_view kRewardScreens[] = {"AwardShow",         "WipeOutLayer",       "EvnetLayer",
                                               "EncounterEndLayer", "FightEndWinLayer",   "LuckyDraw",
                                               "ShowDepotLayer",    "ShowDepotItemLayer", "ZhanChangJieSuan"};
/// Within those, the army's page shows what the player had already.
constexpr std::string_view kNoRewards[] = {"ArmyGainPanel", "GoodsDetail"};
/// The cover of a lucky card on a result screen.
constexpr int kLuckyCoverTag = 11954;

/// The item rows that draw the currencies.
const std::map<int, TYPETAB> kCurrencyItems{{1, TYPETAB::GOOLD}, {2, TYPETAB::MONEY}, {3, TYPETAB::GONGXUN}};

// A hook holds this for as long as it uses the ledger, so the destructor cannot get past its own
// lock in the meantime.
std::mutex openMutex;
Ledger* open = nullptr;

// A currency can be drawn as itself or as an item, and both must count as one kind: item 2 becomes
// money with id 0. Other things keep their type and id.
Ledger::Kind kindOf(TYPETAB type, int id = 0) {
    if (type == TYPETAB::GOODS && kCurrencyItems.contains(id)) type = kCurrencyItems.at(id);
    const bool isCurrency = type == TYPETAB::GOOLD || type == TYPETAB::MONEY || type == TYPETAB::GONGXUN;
    return {static_cast<int>(type), isCurrency ? 0 : id};
}

Ledger::Amounts holdingsOf(const server::Account& account) {
    Ledger::Amounts held{{kindOf(TYPETAB::MONEY), account.record.money},
                         {kindOf(TYPETAB::GOOLD), account.record.gold},
                         {kindOf(TYPETAB::GONGXUN), account.record.honor}};
    for (const auto* places : {&account.bag, &account.fragments}) {
        for (const BagGoodsSnap& place : *places) {
            // Places with the same item are added up, so stacks of 30 and 12 count as 42. Empty
            // places have no snap.
            if (place.snap) held[kindOf(TYPETAB::GOODS, place.snap->goodsTempID)] += place.count;
        }
    }
    for (const SoldierSnap& card : account.soldiers) ++held[kindOf(TYPETAB::SOLDIER, card.tempID)];
    for (const LeaderSnap& leader : account.leaders) ++held[kindOf(TYPETAB::ZHIHUIGUAN, leader.tempID)];
    for (const SplitSnap& split : account.soldierSplits)
        held[kindOf(TYPETAB::SUIPIAN, split.tempID)] += split.splitCount;
    return held;
}

/// Lucky cards also show what might have been. Such a card has a cover, even if that has yet to fade in.
bool isMissedCard(const Node& card) {
    const Node* holder = card.parent();
    if (!holder) return false;
    // In this layout the cover is the card's sibling, found by its tag, and its picture tells
    // whether the card was left unturned.
    if (const Node* cover = holder->tryChild(kLuckyCoverTag)) return cover->child("Image")->isVisible();
    if (holder->name() != "luckyCards") return false;
    // In the other layout, cards and covers are two separate rows, so a card is matched to its
    // cover by its horizontal position.
    return std::ranges::any_of(holder->parent()->child("covers")->children(),
                               [&](const Node* cover) { return cover->isVisible() && cover->x() == card.x(); });
}

/// The reward screen that a card belongs to, or null.
Node* rewardScreenOf(const Node& card) {
    // The walk goes from the card outwards, so a page without rewards is met before the reward
    // screen around it and ends the search with null.
    for (Node* node = card.parent(); node; node = node->parent()) {
        const std::string name = node->className();
        if (std::ranges::count(kNoRewards, name) > 0) break;
        if (std::ranges::count(kRewardScreens, name) > 0) return node;
    }
    return nullptr;
}

void beforeRequest(server::Player& player, const server::TimePassed&) {
    const std::scoped_lock lock(openMutex);
    if (open) open->noteBefore(player);
}

void afterRequest(server::Player& player, const server::RequestServed&) {
    const std::scoped_lock lock(openMutex);
    if (open) open->noteAfter(player);
}

// The hooks are registered once for the whole program, which is why they go through the pointer
// and do nothing while no ledger is open.
const server::Registration registration{beforeRequest, afterRequest};

}  // namespace

Ledger::Ledger() {
    const std::scoped_lock lock(openMutex);
    // If this throws, the destructor does not run for the unfinished ledger, so the pointer stays
    // with the one that is open.
    base::require(!open, "a ledger is open already");
    open = this;
}

Ledger::~Ledger() {
    const std::scoped_lock lock(openMutex);
    open = nullptr;
}

void Ledger::noteBefore(const server::Account& account) {
    const std::scoped_lock lock(mutex_);
    before_ = holdingsOf(account);
}

void Ledger::noteAfter(const server::Account& account) {
    const std::scoped_lock lock(mutex_);
    // Going from 100 coins to 150 grants 50, while going from 100 to 70 grants 0, so that spending
    // does not take back earlier grants. A kind that was not held before starts from 0.
    for (const auto& [kind, count] : holdingsOf(account)) granted_[kind] += std::max(0, count - before_[kind]);
    // A screen shows the card that was offered. That it has come as fragments is told after it.
    for (const int tempID : account.spareTroops) ++granted_[kindOf(TYPETAB::SOLDIER, tempID)];
}

void Ledger::audit() {
    std::map<Node*, Amounts> now;
    for (Node* node : shownNodes()) {
        const auto* card = dynamic_cast<MiniNewCard*>(node);
        Node* screen = card && card->data() && !isMissedCard(*card) ? rewardScreenOf(*card) : nullptr;
        // Several cards of the same kind on one screen add up.
        if (screen) now[screen][kindOf(card->type(), card->id())] += card->data()->count;
    }
    // With no card on show the sums cannot have grown since the last audit, and grants only grow
    // until the ledger is closed.
    if (now.empty()) return;

    for (const auto& [screen, amounts] : now) {
        auto showing = std::ranges::find(showings_, screen, [](const Showing& past) { return past.screen.get(); });
        Amounts& most = (showing != showings_.end() ? *showing : showings_.emplace_back(screen)).most;
        // A screen that shows 3 of a thing and later 5 counts as 5, not 8.
        for (const auto& [kind, count] : amounts) most[kind] = std::max(most[kind], count);
    }
    Amounts shown;
    for (const Showing& showing : showings_) {
        // Different screens do add up: two that show 5 each need 10 granted.
        for (const auto& [kind, count] : showing.most) shown[kind] += count;
    }
    const std::scoped_lock lock(mutex_);
    for (const auto& [kind, count] : shown) {
        // Showing less than was granted is fine, since not every grant has a screen.
        base::require(count <= granted_[kind], "{} of the award {},{} were shown, but {} were granted", count,
                      kind.first, kind.second, granted_[kind]);
    }
}

void Ledger::close() {
    // No lock is needed for this, as the server's hooks do not touch it. The holdings noted before
    // a request are kept, so that one still being served has its starting point.
    showings_.clear();
    const std::scoped_lock lock(mutex_);
    granted_.clear();
}

}  // namespace drive
