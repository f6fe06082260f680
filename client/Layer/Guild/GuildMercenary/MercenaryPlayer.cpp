/*
 * Lists the player's posted mercenaries with their income, posts further ones and recalls them.
 * posted_ and currentTime_ hold what the last reply said, and showSlots() turns posted_ into list
 * rows. Posting goes through MercenarySelect and takes the whole new state from the reply, whereas
 * a recall removes a single record locally.
 */
#include <algorithm>

#include "client/Global/PlayerInfo.h"
#include "client/Global/Records.h"
#include "client/Layer/Guild/GuildMercenary/MercenaryMain.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Openers.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Rules/GuildRules.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

using engine::Label;

constexpr std::size_t kSlotsForMercenaries = 2;
constexpr int kCampHelpWords = 4;
constexpr int kEmptySlotWords = 12;

// Time is measured up to the currentTime of the last reply, not by the local clock, so the figures
// stand still between replies.
MercenaryIncome incomeOf(const EmploySnap& slot, std::int64_t currentTime) {
    return {currentTime - slot.sendTime, slot.reward};
}

std::string guardTimeText(std::int64_t milliseconds) {
    // Part minutes are dropped: 5,430,000 ms gives 90 minutes, shown as 01 hours and 30 minutes.
    const std::int64_t minutes = milliseconds / 60'000;
    return fmt::format("{:02}小时{:02}分钟", minutes / 60, minutes % 60);
}

}  // namespace

MercenaryPlayer::MercenaryPlayer() : panel_(add(csh::createNormal("res/ncsui/vwk_legion_player.json"))) {
    panel_->find<ui::Button>("btn_des")->onTap([] { Tool::createHelpLayer(kCampHelpWords); });
    panel_->find<ui::Button>("btn_out")->onTap([this] { openPicker(); });
    list_ = panel_->find("bg2")->emplace<ListView1<EmploySnap>>(
        ListOptions{.size = {664, 294}, .pos = {8, 8}, .spacing = 147});
    list_->setAdapter({.build = cellLayout("res/ncsui/vwk_legion_item.json"),
                       .fill = [this](Cell& cell, const EmploySnap& slot) { fill(cell, slot); }});
    followGuild(this, HireRewardRequest{}, [this](const PostedReply& reply) { show(reply); });
}

void MercenaryPlayer::show(const PostedReply& reply) {
    // Must be worked out before the members are overwritten. A currentTime_ of 0 means that no
    // reply has been shown yet. Only the counts are compared, so a reply with as many mercenaries
    // as before refreshes the rows without playing the entrance again.
    const bool isSame = currentTime_ != 0 && posted_.size() == reply.snaps.size();
    posted_ = reply.snaps;
    currentTime_ = reply.currentTime;
    showSlots();
    if (isSame) return;
    for (Cell* cell : list_->tableView()->cells()) growIn(*cell->find("bg"), 0);
}

void MercenaryPlayer::showSlots() {
    panel_->find<Label>("lab_num")->setText(fmt::format("{}/{}", posted_.size(), kSlotsForMercenaries));
    std::vector<EmploySnap> slots = posted_;
    // Pads with default records, which fill() knows by their tempID of 0: one posted mercenary
    // gives one real row and one empty slot. The max keeps a longer list from being cut.
    slots.resize(std::max(slots.size(), kSlotsForMercenaries));
    list_->array() = std::move(slots);
    list_->updateModify();
}

void MercenaryPlayer::fill(Cell& cell, const EmploySnap& slot) {
    const bool isPosted = slot.tempID != 0;
    cell.find("bg1")->setVisible(isPosted);
    cell.find("bg2")->setVisible(!isPosted);
    cell.find("Image_12")->setVisible(!isPosted);
    Node* place = cell.find("card");
    // Done before the early return, so that a cell turning into an empty slot loses its old card.
    place->removeAllChildren();
    auto* area = cell.find<ui::Widget>("img_bg");
    if (!isPosted) {
        cell.find<Label>("lab_txt")->setText(
            DataManager::requireItem("words", "tempID", kEmptySlotWords).text("words"));
        area->onTap([this] { openPicker(); });
        return;
    }
    // The cell may have been an empty slot before, so the tap that opens the picker has to be
    // replaced.
    area->onTap([] {});
    auto* card = place->emplace<CardManager>(GOODSCARD_TYPE);
    // The card may have been sold or merged since it was posted.
    if (PlayerInfo::findCard(slot.soilderID)) {
        // A card still owned is looked up by its own ID; otherwise the template ID and the posted
        // snapshot stand in for it.
        card->resetData(Constant::TYPETAB::SOLDIER, slot.soilderID, slot.level);
    } else {
        card->resetData(Constant::TYPETAB::SOLDIER, slot.tempID, slot.level, CardSnap::of(slot));
    }
    const MercenaryIncome income = incomeOf(slot, currentTime_);
    cell.find<Label>("lab_time")->setText(guardTimeText(income.elapsedMs));
    cell.find<Label>("lab_money")->setText(std::to_string(income.total()));
    // The slot is captured by value, because showSlots() replaces the array it belongs to.
    cell.find<ui::Button>("btn_come")->onTap([this, slot] { askToRecall(slot); });
}

void MercenaryPlayer::openPicker() {
    // With two posted, the picker is not opened at all. The button and the empty slots both come
    // through here.
    if (posted_.size() >= kSlotsForMercenaries) {
        ShowText::createAndRun("佣兵数量已达到上限!", 0.5f);
        return;
    }
    openGuildPanel<MercenarySelect>(posted_)->callBack([self = Ref(this)](Id soldierID) {
        if (self) self->dispatch(soldierID);
    });
}

void MercenaryPlayer::dispatch(Id soldierID) {
    NetworkManager::sendPack(this, SendHireRequest{.soilderID = soldierID}, Wait::AtOnce,
                             [this](const PostedReply& reply) {
                                 // The reply carries the full list, so it takes the same path as
                                 // the followed request. Going from one to two changes the count
                                 // and plays the entrance.
                                 if (!reply.refused) show(reply);
                             });
}

void MercenaryPlayer::askToRecall(const EmploySnap& slot) {
    // The recall names the posting by employID, not the card by soilderID.
    const auto recall = [this, employID = slot.employID] {
        NetworkManager::sendPack(this, RecycHireRequest{.employID = employID},
                                 [this, employID](const ReplyRecord& reply) {
                                     if (reply.refused) return;
                                     // Removed only once the server has agreed. Calling
                                     // showSlots() rather than show() leaves currentTime_ as it
                                     // was and skips the entrance.
                                     eraseRecords(posted_, &EmploySnap::employID, employID);
                                     showSlots();
                                 });
    };
    // The sums shown are those of the last reply, the same as in the row.
    const MercenaryIncome income = incomeOf(slot, currentTime_);
    TipsWindow::create(
        {.msg = fmt::format("雇佣收入: {}金币\n守营收入:{}金币\n确认立即归队？", income.hires(), income.guard()),
         .style = TipsWindow::Style::OkCancel,
         .callBackOk = recall,
         .owner = this});
}

}  // namespace salient
