#pragma once

#include "client/Widget/Card/MiniNewCard.h"

namespace salient {

/// The small card of every reward, price, item, troop, commander, skill and enemy.
///
///     auto* card = cell.emplace<CardManager>(GOODSCARD_TYPE);
///     card->showClickTips();
///     card->resetData(award);
///
/// An id of 0 shows the empty slot with its plus. What the templates do not know shows it without.
class CardManager : public MiniNewCard {
public:
    /// It starts as the empty slot.
    explicit CardManager(CardKind kind);

    /// A thing by its template. Without a count it shows the bag's. `snap` tells of one particular card or item, and
    /// its template counts before `id`; without it a troop is at level 1 and advance stage 1.
    void resetData(Constant::TYPETAB type, int id, std::optional<int> count = {}, std::optional<CardSnap> snap = {});
    void resetData(const AwardItem& award) { resetData(award.type, award.id, award.num); }
    /// One of the player's troop cards or, with `snap`, anybody's.
    void resetData(Constant::TYPETAB type, Id soldierID, std::optional<int> count = {},
                   std::optional<CardSnap> snap = {});

    /// Hides the parts that the type does not show, and draws the record.
    void updateCard(Constant::TYPETAB type, int id, CardRecord record);
    static std::optional<CardRecord> getData(Constant::TYPETAB type, int id, std::optional<int> count,
                                             const CardSnap& snap) {
        return CardLookup::recordOf(type, id, count, snap);
    }

    /// None unless the card was filled by a soldier id.
    Id soldierID() const { return soldierID_; }

private:
    void hidePartsFor(Constant::TYPETAB type, const CardRecord& record);

    Id soldierID_;
};

struct CardRequest {
    Constant::TYPETAB tybe = Constant::TYPETAB::GOODS;
    int id = 0;
    std::optional<int> num;
    Vec2 pos;
};

namespace Tool {

/// A filled and placed card. These two show the currencies as goods.
std::unique_ptr<CardManager> createMiniCard(const CardRequest& request);
std::unique_ptr<CardManager> createGoodsCard(const CardRequest& request);
/// A mini card that keeps the award type as it came.
std::unique_ptr<CardManager> createMaxMiniCard(const CardRequest& request);

}  // namespace Tool
}  // namespace salient
