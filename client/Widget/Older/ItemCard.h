#pragma once

#include <memory>

#include "client/Com/Engine.h"
#include "common/Data/Codes.h"

namespace salient {

class EffMiniCard;
class MiniCard;
struct MiniCardFill;

struct ItemCardDesc {
    Constant::TYPETAB type = Constant::TYPETAB::GOODS;
    int id = 0;
    int num = 0;
    Vec2 pos;  ///< Of the card's middle, inside the node.
};

/// Holds the older card of one reward, in the look of its award type. What the templates do not know is a bare card.
class ItemCard : public Node {
public:
    explicit ItemCard(const ItemCardDesc& desc);

    /// What an older card shows of a new troop; no name if there is none.
    static MiniCardFill newTroop(int tempID);
    /// The card of a new troop, and one of coins.
    static std::unique_ptr<EffMiniCard> createMiniCard(int tempID, Vec2 pos = {43, 45});
    static std::unique_ptr<MiniCard> createGoldCard(int amount, Vec2 pos = {});

    /// Adds the label of a runaway monster's reward and the fragment mark, for a card at the node's origin.
    void addData(bool isRunaway, bool isFragment);
};

}  // namespace salient
