/*
 * Connects a card picker with the six places of a devouring card. The picker asks preyOf() for the
 * cards of a quality, and what the player picks goes to resetCard(), which rewrites all places
 * before the picker closes.
 */
#include "client/Layer/Legacy/Troop/SelectCards.h"

#include "client/Com/Routes/LegacyTroop.h"
#include "client/Global/Formation.h"
#include "client/Global/PlayerInfo.h"

namespace salient {
namespace {

constexpr int kListTag = 2;

/// All that it can devour, of one quality or, for 0, of any.
std::vector<PickableCard> preyOf(Id devourer, int quality) {
    std::vector<PickableCard> prey;
    for (const auto& [id, card] : PlayerInfo::state.soldierSnapList) {
        const Row* troop = DataManager::getRoleProperty(card.tempID);
        const bool isListed = troop && (quality == 0 || troop->integer("starLevel") == quality);
        // Left out are cards without a template row, cards in a saved formation and the devourer
        // itself.
        if (isListed && !Formation::isSaved(id) && id != devourer) prey.push_back({.soldierID = id});
    }
    return prey;
}

}  // namespace

SelectCards::SelectCards(DevourSlots slots, Id devourer) : slots_(std::move(slots)) {
    childMain_ = add(Routes::cardPicker(CardPick::UpToSix), {}, kListTag);
    childMain_->setData([devourer](int quality) { return preyOf(devourer, quality); });
    childMain_->setCallBack(this, [this](const std::vector<Id>& picked) {
        resetCard(slots_, picked);
        childMain_->close();
    });
    childMain_->setOnCloseTap(
        this, [this] { onBack_(); }, true);
}

void SelectCards::showSelect() {
    childMain_->open();
}

void SelectCards::resetCard(const DevourSlots& slots, std::span<const Id> picked) {
    for (std::size_t place = 0; place < slots.size(); ++place) {
        // With two picked, places 0 and 1 show cards and the others read "材料3" to "材料6". An id
        // that no longer finds its card leaves its place empty too.
        const auto card = place < picked.size() ? DataManager::getDataBySoldierID(picked[place]) : std::nullopt;
        slots[place]->initDate(card ? MiniCardFill::of(*card) : MiniCardFill{.num = fmt::format("材料{}", place + 1)});
    }
}

}  // namespace salient
