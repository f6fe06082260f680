#pragma once

#include <functional>
#include <vector>

#include "client/Widget/List/ListView1.h"
#include "common/Protocol/GoodsRecords.h"

namespace salient {

/// Chooses what a piece of commander equipment is to devour, among all that the bag holds for the same place. With
/// nothing there, it leads to the resource robbery.
class CommanderEquipAdd : public Node {
public:
    using Listener = std::function<void(std::vector<GoodsSnap> chosen)>;

    /// Opens it in a popup host. `onConfirm` is dropped with its owner.
    static void open(Owner owner, int equipTempID, const std::vector<GoodsSnap>& chosen, Listener onConfirm);

    CommanderEquipAdd(int equipTempID, const std::vector<GoodsSnap>& chosen, Listener onConfirm);

    /// What the bag holds for a piece to devour, in the bag's order.
    static std::vector<GoodsSnap> fodderFor(int equipTempID);

private:
    void buildList(std::vector<GoodsSnap> pieces);
    void touch(const GoodsSnap& piece);
    void choose(const GoodsSnap& piece);
    void goRobbing() const;

    Ref<Node> panel_;
    ListView1<GoodsSnap>* list_ = nullptr;
    std::vector<GoodsSnap> chosen_;
    int equipTempID_;
};

}  // namespace salient
