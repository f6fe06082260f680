/*
 * Sorts the player's commanders, lays their cards out in pages and keeps track of the one
 * selected. A rebuild throws away the old pages and cards together and then marks the selection on
 * a new card. Taps move the mark and tell the owner, while a rebuild tells nobody, so its caller
 * has to refresh what depends on the selection.
 */
#include "client/Layer/Legacy/Commander/CommanderPages.h"

#include <algorithm>

#include "client/Global/PlayerInfo.h"

namespace salient {
namespace {

using older::CommanderCard;

constexpr int kCardsToPage = 5;
// From one card's centre to the next: the first stands at 65.5 and the fifth at 589.5, within the
// page's 666.
constexpr float kCardPlaces = 131;
constexpr Size kPageSize{666, 140};
constexpr float kRiseSeconds = 0.1f;

// An owned commander of level 30 with star 4 gets 1030.4, a locked one of level 1 with star 5 gets
// 1.5. The parts stay apart as long as levels are below 1000 and stars below 10.
double merits(const CommanderEntry& commander) {
    return (commander.isUnLock ? 1000 : 0) + commander.level + 0.1 * commander.row.integer("star");
}

}  // namespace

CommanderPages::CommanderPages(std::function<void()> onSelected) : onSelected_(std::move(onSelected)) {
    setSize(kPageSize);
    initCommanderList();
}

void CommanderPages::initCommanderList(std::optional<int> leaderTempID) {
    std::vector<const CommanderEntry*> order;
    for (const CommanderEntry& commander : PlayerInfo::state.commanderList) order.push_back(&commander);
    // Being stable, it leaves commanders of equal merit in the order of the player's list.
    std::ranges::stable_sort(order, std::greater{}, [](const CommanderEntry* commander) { return merits(*commander); });

    if (pages_) pages_->removeFromParent();
    pages_ = emplace<ui::PageView>(kPageSize);
    // The old cards must go from here too, or card() would find one of them instead of its
    // successor.
    cards_.clear();
    Node* page = nullptr;
    for (int i = 0; i < std::ssize(order); ++i) {
        const int id = order[i]->leaderTempID;
        // Starts a page at 0, 5, 10 and so on, hence also before the first card.
        if (i % kCardsToPage == 0) page = pages_->addPage(std::make_unique<Node>());
        auto* card = page->emplace<CommanderCard>(id);
        card->setPosition((static_cast<float>(i % kCardsToPage) + 0.5f) * kCardPlaces, kPageSize.height / 2);
        card->onTap([this, id] { onSelectedCard(id); });
        cards_.emplace_back(card);
        // Follows the one in use even if another is to be selected: at index 7 he brings up page
        // 1, counted from 0.
        if (order[i]->isFight) pages_->turnTo(i / kCardsToPage, 0);
    }
    // The argument of value_or is evaluated in either case, so there must be a current leader even
    // when an id is passed.
    selected_ = leaderTempID.value_or(PlayerInfo::state.currentLeader->leaderTempID);
    card(selected_)->setSelected(true);
}

void CommanderPages::redrawAll() const {
    for (const auto& card : cards_) card->updateUI();
}

void CommanderPages::onSelectedCard(int leaderTempID) {
    // A tap on the selected card neither moves it nor reaches the owner.
    if (leaderTempID == selected_) return;
    // Needs the old id, so it comes before the assignment.
    card(selected_)->setSelected(false, kRiseSeconds);
    selected_ = leaderTempID;
    card(selected_)->setSelected(true, kRiseSeconds);
    onSelected_();
}

CommanderCard* CommanderPages::card(int leaderTempID) const {
    // The search result is used unchecked: the id must be that of a commander with a card.
    return std::ranges::find(cards_, leaderTempID, [](const auto& card) { return card->id(); })->get();
}

}  // namespace salient
