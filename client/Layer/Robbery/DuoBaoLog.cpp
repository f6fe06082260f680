/*
 * Shows the robbery log in a popup, drawn from the lines kept in `PlayerInfo::state` rather than
 * straight from a server reply. The constructor hands `PlayerInfo::keepShown` a redraw that turns
 * the stored lines into events for the day list, then asks the server for news. The reply goes
 * into `PlayerInfo`, so the drawing code has a single source whether or not the window was open
 * when lines arrived.
 */
#include "client/Layer/Robbery/DuoBaoLog.h"

#include <array>

#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/List/DayLog.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"
#include "common/Protocol/DuoBao.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr Color kRobbedColor{36, 74, 0};
constexpr Color kLossColor{85, 15, 15};

// The content `1#A#B` becomes the gain 抢夺了【A】的【B】, and `2#A#B` the loss 被【A】抢夺了【B】. Content that
// does not split into exactly three parts, or that starts with another code, keeps its raw text.
LogEvent eventOf(const DuoBaoLogSnap& line) {
    LogEvent event{line.createTime, line.content};
    const std::vector<std::string> parts = Tool::stringSplit(line.content, '#');
    if (parts.size() != 3) return event;
    event.isGain = parts[0] == "1";
    if (event.isGain) event.text = fmt::format("抢夺了【{}】的【{}】", parts[1], parts[2]);
    if (parts[0] == "2") event.text = fmt::format("被【{}】抢夺了【{}】", parts[1], parts[2]);
    return event;
}

void markRobbery(Cell& cell, const DayLog::LogRow& row) {
    cell.find<engine::Label>("lab_text")->setTextColor(row.isGain ? kRobbedColor : kLossColor);
    cell.find<ui::Image>("rob_icon")->setImage(row.isGain ? "icon/duoqu_01.png" : "icon/duoqu_02.png");
}

}  // namespace

void DuoBaoLog::open() {
    CoverLayerManager::create()->setCurrentBg(std::make_unique<DuoBaoLog>());
}

DuoBaoLog::DuoBaoLog() : panel_(add(csh::createNormal("res/ncsui/GuildLogBack.json"))) {
    setSize(panel_->size());
    setAnchor(Anchor::Center);
    panel_->setPosition(size().center());
    panel_->find<engine::Label>("title")->setText("夺宝日志");
    panel_->find("lab_count")->setVisible(false);
    panel_->find("lab_count_val")->setVisible(false);
    panel_->find<ui::Button>("btn_close")->onTap([this] { CoverLayerManager::close(this); });
    auto* log = panel_->emplace<DayLog>("res/ncsui/vwk_duobaolog_item.json", markRobbery);
    panel_->find<engine::Label>("lab_empty")->setText("还没有新的夺宝日志");
    PlayerInfo::keepShown(this, [this, log] {
        std::vector<LogEvent> events;
        for (const DuoBaoLogSnap& line : PlayerInfo::state.robResoureLogList) events.push_back(eventOf(line));
        // The empty text waits for an answer, so that a log still loading is not reported as
        // empty.
        panel_->find("lab_empty")->setVisible(isKnown_ && events.empty());
        log->show(std::move(events));
    });

    CommonRedPoint::remove(CommonRedPoint::Type::RobResource);
    network_request();
    // The snapshot forgets the lines, and the server then sends them again.
    EventHelper::addListener(this, Constant::Event::NET_RESYNCED, [this] { network_request(); });
}

void DuoBaoLog::network_request() {
    // No line comes twice, so they are kept even if the log has been closed by then.
    const auto store = [self = Ref(this)](const ViewDuoBaoLogRequest::Reply& reply) {
        // The request has no owner, so this may run after the window is gone, and `self` is tested
        // first. The flag is set before the lines are stored, so a redraw that storing them sets
        // off already sees it.
        if (self) self->isKnown_ = true;
        PlayerInfo::noteRobberies(reply.duoBaoLogSnaps);
        // If the first request was lost, the point has been raised again.
        CommonRedPoint::remove(CommonRedPoint::Type::RobResource);
    };
    NetworkManager::sendPack(Owner::none(), ViewDuoBaoLogRequest{}, Wait::None, store);
}

}  // namespace salient
