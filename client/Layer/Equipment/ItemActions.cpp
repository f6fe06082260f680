/*
 * Decides how a chosen item is used, sends the use of a single one and opens the sale dialog.
 * use() goes by the item's `useType`: it either opens the layer for choosing a recipient or runs
 * the caller's `atOnce`. useAtOnce() sends its request straight away and shows the awards when the
 * reply comes.
 */
#include "client/Layer/Equipment/ItemActions.h"

#include "client/Com/SoundEffects.h"
#include "client/Layer/Equipment/UseExpGoodsLayer.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/AwardShow.h"
#include "client/Widget/Popup/ShowText.h"
#include "common/Protocol/Goods.h"

namespace salient {

void ItemActions::use(const WarehouseItem& item, const std::function<void()>& atOnce) {
    using Units = UseExpGoodsLayer::Units;
    // There is no default case: a `useType` that is neither of these two leaves the switch and
    // reaches atOnce().
    switch (const Units units{item.row->integer("useType")}) {
        case Units::Troops:
        case Units::Commanders: return UseExpGoodsLayer::open(item.snap, units);
    }
    atOnce();
}

void ItemActions::useAtOnce(Owner screen, const GoodsSnap& item) {
    const UseGoodsRequest request{.slotNum = item.slotNum,
                                  .goodsTempID = item.goodsTempID,
                                  .soldierID = item.soldierID,
                                  .leaderID = item.leaderID,
                                  .number = 1};
    NetworkManager::sendPack(std::move(screen), request, Wait::AtOnce, [](const UseGoodsRequest::Reply& reply) {
        // A refusal shows nothing from here. Otherwise the text at the end appears with or without
        // awards.
        if (reply.refused) return;
        if (!reply.awardSnapList.empty()) {
            std::vector<AwardItem> awards;
            for (const AwardSnap& award : reply.awardSnapList) {
                awards.push_back({Constant::TYPETAB{award.type}, award.id, award.number});
            }
            runningScene().add(std::make_unique<AwardShow>(std::move(awards), "宝箱奖励"), OverlayZ::kPopup);
            se::PlayEffect("res/sound/open.mp3");
        }
        ShowText::createAndRun("使用成功!");
    });
}

bool ItemActions::canSell(const WarehouseItem& item) {
    return item.row->integer("saleValue") > 0;
}

Sale2* ItemActions::askHowMany(const WarehouseItem& item) {
    // The scene owns the dialog; the pointer is returned so that the caller can attach its
    // listener.
    return runningScene().emplace<Sale2>(SaleArgs{.title = "出售",
                                                  .id = item.snap.goodsTempID,
                                                  .totalNum = item.snap.goodsCount,
                                                  .prise = item.row->integer("saleValue")});
}

}  // namespace salient
