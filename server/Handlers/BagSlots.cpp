// The slots of the older warehouse. They limit nothing else.

#include "common/Protocol/Goods.h"
#include "common/Rules/Terms.h"
#include "server/Game/Awards.h"

namespace salient::server {
namespace {

constexpr int kMostSlots = 100;

ActiveSlotNumRequest::Reply openSlots(Player& player, const ActiveSlotNumRequest& request) {
    // Only the fixed number of places can be asked for, so the price never depends on the request.
    refuseUnless(given(request.slotCount) == Terms::kBagPlacesAtOnce);
    // The size after the purchase counts, so exactly 100 is still allowed; nothing is taken before
    // this check.
    refuseUnless(player.record.bagSize + Terms::kBagPlacesAtOnce <= kMostSlots, "仓库已全部开启");
    take(player, diamonds(Terms::kBagPlacesPrice));
    player.record.bagSize += Terms::kBagPlacesAtOnce;
    return {.activeSlotNumArr = player.record.bagSize};
}

const Registration slotHandlers{openSlots};

}  // namespace
}  // namespace salient::server
