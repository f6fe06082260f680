#pragma once

#include <string>
#include <vector>

#include "client/Com/Routes/Equipment.h"
#include "client/Widget/List/ListView1.h"
#include "common/Protocol/GoodsRecords.h"

namespace salient {

/// The chooser of equipment for one place: what fits it from the bag and, for a troop card, from the other cards. Where
/// nothing does, it leads to where such a piece comes from. It lies in a popup host.
class TakeOnEquipment : public Node {
public:
    struct Offer {
        GoodsSnap snap;
        std::string soldierName{};  ///< The troop that wears it; empty for a piece of the bag.
        bool isShowRed = false;     ///< It would fill an empty place of the line-up.
    };

    explicit TakeOnEquipment(const TakeOnArgs& args);

    /// What fits the place: the bag in its order, then the other cards.
    static std::vector<Offer> offersFor(const TakeOnArgs& args);

    /// The button that puts on the first piece; null when nothing fits.
    ui::Button* helpBtn() const;

private:
    void buildList();
    void refresh();
    void fill(Cell& cell, const Offer& offer);
    void takeOn(const GoodsSnap& piece);
    void wireWayOut();

    TakeOnArgs args_;
    Ref<Node> root_;
    Ref<ListView1<Offer>> list_;
};

}  // namespace salient
