/*
 * Sweeps a stage for tickets, offers to clear the cool-down for diamonds and counts down two
 * buffs. sweep() sends the request, and its reply goes to showSwept(), which updates the stage
 * records before it opens the report. Buff times arrive as events and are stored in buffSeconds_,
 * from which countDown() takes one each second.
 */
#include "client/Layer/Campaign/SweepPanel.h"

#include "client/Com/EventHelper.h"
#include "client/Global/LevelUp.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Campaign/WipeOutLayer.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/csh.h"
#include "common/Protocol/Goods.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Vip.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr float kBuffQueryDelay = 0.5f;

struct BuffLine {
    StageBuff type;
    const char* row;
    int goods;
};
constexpr BuffLine kBuffs[] = {{StageBuff::Experience, "Image_26", 8100}, {StageBuff::Coins, "Image_27", 8101}};

int tickets() {
    return PlayerInfo::getBagItemCountByID(Campaign::kSweepTicket);
}

}  // namespace

SweepPanel::SweepPanel() : bg_(add(csh::createNormal("res/ncsui/Saodang.json"))) {
    bg_->find<ui::Button>("btn_1")->onTap([this] { sweep(1); });
    bg_->find<ui::Button>("btn_2")->onTap([this] { sweep(3); });
    bg_->find<ui::Button>("btn_3")->onTap([this] { askForCoolDown(); });
    PlayerInfo::keepShown(this, [this] { bg_->find<engine::Label>("lab_num")->setText(std::to_string(tickets())); });
    watchBuffs();
}

void SweepPanel::sweep(int times) {
    // This has to come before WIPE_OUT_TIMES is set, as no reply would follow to clear it. Three
    // sweeps with two tickets end here.
    if (tickets() < times) {
        ShowText::createAndRun("扫荡券不足!");
        return;
    }
    // Level-ups wait while this is set, so it is cleared whatever becomes of the panel or the request.
    PlayerInfo::WIPE_OUT_TIMES = times;
    const auto onReply = [self = Ref<SweepPanel>(this)](const WipeOutRequest::Reply& reply) {
        PlayerInfo::WIPE_OUT_TIMES = 0;
        // The reply may come after the panel has gone, so self is tested before the report is
        // shown; the reset above does not depend on it.
        if (self && !reply.guanKaAwardSnapList.empty()) self->showSwept(reply.guanKaAwardSnapList);
    };
    // Sent without an owner, so that the request is not tied to the life of the panel.
    NetworkManager::sendPack(Owner::none(), WipeOutRequest{.guanKaTempID = stageID_, .times = times}, onReply,
                             [] { PlayerInfo::WIPE_OUT_TIMES = 0; });
}

void SweepPanel::showSwept(const std::vector<GuanKaAwardSnap>& reports) {
    for (const GuanKaAwardSnap& report : reports) {
        for (const GuanKaSnap& received : report.guanKaSnapList) {
            // Only the day's count is taken over; the other fields of the player's record stay as
            // they are.
            PlayerInfo::changeGuanka(received.guanKaTempID,
                                     [&received](GuanKaSnap& stage) { stage.passTimesDay = received.passTimesDay; });
        }
    }
    HostedPanel::open<WipeOutLayer>(reports);
}

void SweepPanel::askForCoolDown() {
    const auto onReply = [this](const WipeOutTimeRequest::Reply& reply) {
        if (!reply.refused) offerToClearCoolDown(reply.leftTime);
    };
    NetworkManager::sendPack(this, WipeOutTimeRequest{}, Wait::AtOnce, onReply);
}

void SweepPanel::offerToClearCoolDown(std::int64_t leftMs) {
    if (leftMs <= 0) {
        ShowText::createAndRun("无冷却时间，无法清除冷却!");
        return;
    }
    const VipFunRequest purchase{.funID = VipFunction::ClearSweepCoolDown, .number = 0};
    // The price is worked out once, from the time left in the reply, and does not follow the clock
    // while the box is open.
    TipsWindow::create({.msg = fmt::format("确定花费{}钻石清除冷却时间?", Campaign::sweepCoolDownPrice(leftMs)),
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk = [purchase] { NetworkManager::sendPack(purchase); },
                        .owner = this});
}

void SweepPanel::watchBuffs() {
    EventHelper::addListener(this, Constant::Event::NET_BUFFER_UPDATE, [this](const BuffNotify& buff) {
        // Replaces the local count, so each push also corrects any drift of the timer.
        buffSeconds_[StageBuff{buff.buffType}] = buff.buffRemainTime;
    });
    for (const BuffLine& buff : kBuffs) {
        Node* row = bg_->find(buff.row);
        // Holding the entry by reference works because kBuffs is static and outlasts the panel;
        // the loop variable is a reference to its element, not a copy.
        row->find<ui::Button>("Button_28")->onTap([&buff] {
            NetworkManager::sendPack(UseGoodsRequest{.slotNum = UseGoodsRequest::kAnySlot,
                                                     .goodsTempID = buff.goods,
                                                     .soldierID = Id{},
                                                     .leaderID = Id{},
                                                     .number = 1},
                                     Wait::AtOnce);
        });
        every(1, [this, &buff, row] { countDown(buff.type, *row); });
    }
    // A push answers.
    delay(kBuffQueryDelay, [this] {
        for (const BuffLine& buff : kBuffs) {
            // The reply's handler is empty because the time comes through the listener above,
            // which is registered before this request goes out.
            NetworkManager::keepFresh(this, BuffRequest{.buffType = static_cast<int>(buff.type)}, Wait::None,
                                      [](const auto&) {});
        }
    });
}

void SweepPanel::countDown(StageBuff buff, Node& row) {
    std::int64_t& left = buffSeconds_[buff];
    // Stops at zero, so an expired buff stays at 00:00:00 until a push brings a new time.
    left = std::max<std::int64_t>(0, left - 1);
    // 3725 seconds read 01:02:05: 3725 / 3600 is 1, 62 % 60 is 2 and 3725 % 60 is 5. Hours are not
    // wrapped into days.
    row.find<engine::Label>("time")->setText(fmt::format("{:02}:{:02}:{:02}", left / 3600, left / 60 % 60, left % 60));
}

}  // namespace salient
