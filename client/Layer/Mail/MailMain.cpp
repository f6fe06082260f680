/*
 * Shows the player's mail as a sorted list with a read count, and lets him open and remove single
 * mails. The full list comes by request and later mails by push; both go through `show`, which
 * sorts, stores and counts. A tap asks the server for the mail, and only an accepted reply marks
 * it read and opens its detail. The mails live in the list widget's own array, so methods look
 * them up by `mailID` and hold no pointers across calls.
 */
#include "client/Layer/Mail/MailMain.h"

#include <algorithm>

#include "client/Com/EventHelper.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Records.h"
#include "client/Global/RedPointSystem/MailRed.h"
#include "client/Layer/Mail/MailDetail.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

using engine::Label;

constexpr int kSystemMail = 0;
constexpr int kUrgentMail = 2;

}  // namespace

MailMain::MailMain() {
    Node* root = add(csh::createNormal("res/ncsui/mail_main.json"));
    UIScale::place(root);
    panel_ = root->find("bg");
    list_ = panel_->emplace<ListView1<MailSnap>>(ListOptions{.size = {547, 324}, .pos = {6, 10}, .spacing = 81});
    list_->setAdapter({.build = cellLayout("res/ncsui/vwk_mail_item.json"),
                       .fill = [this](Cell& cell, const MailSnap& mail) { fill(cell, mail); }});

    NetworkManager::keepFresh(this, GetAllMailRequest{}, Wait::None, [this](const GetAllMailRequest::Reply& reply) {
        MailRed::countUnread(reply.mailSnaps);
        // Must be set before `show`, because `showCounts` returns early while it is false.
        isKnown_ = true;
        show(reply.mailSnaps);
    });
    EventHelper::addListener(this, Constant::Event::NET_MAIL_UPDATE, [this](const NewMailNotify& push) {
        if (!isKnown_) return;  // The list will bring it.
        // A copy, because `show` takes the mails by value, sorts them and moves them back into the
        // list.
        std::vector<MailSnap> mails = list_->array();
        storeRecord(mails, &MailSnap::mailID, push.snap);
        show(std::move(mails));
    });
    // The count follows a new mail in a push of its own.
    PlayerInfo::keepShown(this, [this] { showCounts(); });
}

void MailMain::sort(std::vector<MailSnap>& mails) {
    // Tuples compare from left to right and `greater` puts true first. A mail of type 2 sent at
    // 100 comes before one of type 0 sent at 900, and that before one of type 1 sent at 950.
    std::ranges::stable_sort(mails, std::greater{}, [](const MailSnap& mail) {
        return std::tuple(mail.mailType == kUrgentMail, mail.mailType == kSystemMail, mail.sendTime);
    });
}

std::string MailMain::timeText(std::int64_t milliseconds) {
    // Integer division turns milliseconds into whole seconds, so 1500 becomes 1.
    const base::Clock::LocalTime time = Tool::getCurrentDate(milliseconds / 1000);
    return fmt::format("{}-{}-{} {}:{:02}", time.year, time.month, time.day, time.hour, time.minute);
}

std::string MailMain::getLabelNum() const {
    // Read mails are all less the unread: 12 mails with 3 unread give "( 9/12 )".
    return fmt::format("( {}/{} )", list_->getCount() - PlayerInfo::state.mailUnreadNum, list_->getCount());
}

void MailMain::show(std::vector<MailSnap> mails) {
    sort(mails);
    list_->array() = std::move(mails);
    // The array was replaced in place through a reference, so the list has to be told.
    list_->updateModify();
    showCounts();
}

void MailMain::showCounts() {
    // Until the first reply an empty list means nothing, and the label for "no mail" must not be
    // decided by it.
    if (!isKnown_) return;
    panel_->find<Label>("lab_count")->setText(getLabelNum());
    panel_->find("lab_empty")->setVisible(list_->getCount() == 0);
}

void MailMain::fill(Cell& cell, const MailSnap& mail) {
    auto* row = cell.find<ui::Button>("btn_bg");
    auto* envelope = row->child<ui::Image>("img_bg1");
    envelope->setImage(mail.isRead ? "frame/tou05.png" : "frame/tou04.png");
    // Two labels share the name `lab_title`: the one inside the envelope takes the sender, the one
    // directly in the row takes the title.
    envelope->child<Label>("lab_title")->setText(mail.sender);
    row->child<Label>("lab_title")->setText(mail.title);
    row->child("Image_7")->setVisible(!mail.mailItem.empty());
    row->child<Label>("lab_time")->setText(timeText(mail.sendTime));
    // Keeps the id and not the mail, since the array behind the reference may be sorted or
    // replaced before the tap.
    row->onTap([this, mailID = mail.mailID] { open(mailID); });
}

void MailMain::open(Id mailID) {
    const auto onReply = [self = Ref(this), mailID](const ReplyRecord& reply) {
        if (reply.refused) return;
        // The mail has been read even if the screen is gone, and with it the list that tells whether it was before.
        self ? self->showRead(mailID) : MailRed::updateNewMail();
    };
    NetworkManager::sendPack(Owner::none(), LookMailRequest{.mailID = mailID}, Wait::AtOnce, onReply);
}

void MailMain::showRead(Id mailID) {
    // Looked up again, since the list may have changed while the request was under way. A mail
    // that has gone opens nothing.
    MailSnap* mail = findRecord(list_->array(), &MailSnap::mailID, mailID);
    if (!mail) return;
    // `exchange` returns the old flag, so only the first reading recounts and redraws. The flag is
    // already set when the unread mails are counted.
    if (!std::exchange(mail->isRead, true)) {
        MailRed::countUnread(list_->array());
        list_->updateModify();
    }
    // The callback takes the id, because `mail` points into an array that `show` replaces.
    MailDetail::create(*mail)->setCallBack(this, [this, mailID] { remove(mailID); });
}

void MailMain::remove(Id mailID) {
    std::vector<MailSnap> mails = list_->array();
    eraseRecords(mails, &MailSnap::mailID, mailID);
    show(std::move(mails));
}

}  // namespace salient
