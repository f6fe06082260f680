// The slots of the older warehouse. They limit nothing else.

#include "common/Protocol/Goods.h"
#include "server/Game/Awards.h"

namespace salient::server {
namespace {

constexpr int kSlotsAtOnce = 10;
constexpr int kSlotPrice = 30;
constexpr int kMostSlots = 100;

ActiveSlotNumRequest::Reply openSlots(Player& player, const ActiveSlotNumRequest& request) {
    refuseUnless(given(request.slotCount) == kSlotsAtOnce);
    refuseUnless(player.record.bagSize + kSlotsAtOnce <= kMostSlots, "仓库已全部开启");
    take(player, diamonds(kSlotPrice));
    player.record.bagSize += kSlotsAtOnce;
    return {.activeSlotNumArr = player.record.bagSize};
}

const Registration slotHandlers{openSlots};

}  // namespace
}  // namespace salient::server
