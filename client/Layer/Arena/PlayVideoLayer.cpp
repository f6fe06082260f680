/*
 * Lists the player's arena fights and plays a chosen one back. The constructor shrinks the list to
 * nothing, clears the arena's red point and asks for the log; the reply sets `now_`, fills the
 * list and lets it grow into view. `fillRow` turns an entry into text and colours and arms its
 * tap, which asks for the recording through `sendLooKCamer`. A recording that arrives goes to
 * `playArenaRecord`.
 */
#include "client/Layer/Arena/PlayVideoLayer.h"

#include "base/Clock.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Layer/Arena/ArenaRecord.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Taps.h"
#include "common/Data/Tool.h"
#include "engine/Text/Label.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr float kLogGrowSeconds = 0.3f;
constexpr Color kWonColor{169, 242, 41};
constexpr Color kLostColor{255, 126, 0};
constexpr int kDaysTold = 3;

/// What a row shows of the change of rank.
constexpr int kRoseInRank = 1;
constexpr int kFellInRank = 2;

}  // namespace

PlayVideoLayer::PlayVideoLayer() : ArenaWindow("对战记录", paper(), kPaperPlate) {
    auto* list = middle()->emplace<ListView1<QualifyingLogSnap>>(rows());
    list->setAdapter({.build = cellLayout("res/ncsui/VideoItem.json"),
                      .fill = [this](Cell& cell, const QualifyingLogSnap& fight) { fillRow(cell, fight); }});
    middle()->setScale(0);
    CommonRedPoint::remove(CommonRedPoint::Type::Arena);
    NetworkManager::keepFresh(this, LookQualifyingLogRequest{}, Wait::None,
                              [this, list](const LookQualifyingLogRequest::Reply& log) {
                                  // If the first request was lost, the point has been raised again.
                                  CommonRedPoint::remove(CommonRedPoint::Type::Arena);
                                  // Set before the rows are filled, since `fillRow` measures ages
                                  // against it. A time of 0 falls back on the device's clock.
                                  now_ = log.currentTime != 0 ? log.currentTime : base::Clock::nowMs();
                                  list->array() = log.qualifyingLogSnapList;
                                  list->updateModify();
                                  middle()->run(act::scaleTo(kLogGrowSeconds, 1));
                              });
}

std::string PlayVideoLayer::ageText(std::int64_t milliseconds) {
    // A negative age, as from clocks that disagree, counts as 0 and reads "0分钟前". 7,500,000 ms are
    // 7500 seconds, a little over 2 hours, and read "2小时前".
    const auto [days, hours, minutes, seconds] = Tool::timeToDataT(std::max<std::int64_t>(0, milliseconds) / 1000);
    if (days > 0) return fmt::format("{}天前", days >= kDaysTold ? kDaysTold : 1);
    return hours > 0 ? fmt::format("{}小时前", hours) : fmt::format("{}分钟前", minutes);
}

void PlayVideoLayer::fillRow(Cell& cell, const QualifyingLogSnap& fight) const {
    const bool hasWon = fight.type == 1;
    // An entry holds two names; `flag` decides which of them is shown as the opponent.
    const std::string& name = fight.flag == 1 ? fight.rivalName : fight.nickName;
    cell.find<engine::Label>("Label_4")->setText(hasWon ? fmt::format("击败了 {}", name)
                                                        : fmt::format("被 {} 击败", name));
    cell.find("Image_2")->setVisible(!hasWon);
    cell.find("Image_2_0")->setVisible(hasWon);

    const bool hasMoved = fight.rankChange == kRoseInRank || fight.rankChange == kFellInRank;
    cell.find("change")->setVisible(hasMoved);
    cell.find<ui::Image>("arrow")->setImage(fight.rankChange == kRoseInRank ? "jingjichang/shang.png"
                                                                            : "jingjichang/xia.png");
    auto* places = cell.find<engine::Label>("Label_4_0");
    places->setText(std::to_string(fight.rangeNumber));
    // The colour follows the outcome of the fight, while the arrow follows the change of rank.
    places->setColor(hasWon ? kWonColor : kLostColor);

    cell.find<engine::Label>("Label_6")->setText(ageText(now_ - fight.createTime));
    // The tap holds a copy of the entry, as a new log replaces the list's array.
    setTap(
        cell.find<ui::Image>("Image_24"), [this, fight] { sendLooKCamer(fight); }, kQuickBounce);
}

void PlayVideoLayer::sendLooKCamer(const QualifyingLogSnap& fight) const {
    // Only the outcome is kept for the reply, since the recording is played with the result that
    // the log gave. A reply without a recording plays nothing.
    const auto answered = [hasWon = fight.type == 1](const LookCameraRequest::Reply& reply) {
        if (reply.vobj)
            playArenaRecord({.recordjson = reply.vobj, .isWin = hasWon ? FightOutcome::Won : FightOutcome::Lost});
    };
    NetworkManager::sendPack(this, LookCameraRequest{.cameraID = fight.cameraID}, Wait::AtOnce, answered);
}

}  // namespace salient
