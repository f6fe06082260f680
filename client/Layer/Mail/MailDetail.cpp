/*
 * Fills a popup with one mail and lays its attachments out as cards below the text, in a scroll
 * view that grows with them. Whether the mail has attachments decides what its button does: it
 * closes the popup, or sends a claim. The claim's reply tells the mail list through the callback,
 * shows the awards and closes the popup. For a mail with attachments, `setCallBack` must therefore
 * have been called before the button is tapped.
 */
#include "client/Layer/Mail/MailDetail.h"

#include <algorithm>

#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/AwardShow.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/csh.h"
#include "engine/UI/Button.h"
#include "engine/UI/ScrollView.h"

namespace salient {
namespace {

using engine::Label;

constexpr int kCardsInFirstRow = 4;
constexpr float kCardPitch = 90;
constexpr float kCardScale = 0.92f;  ///< A card is as wide as the pitch.
constexpr float kGapAboveCards = 20;

}  // namespace

MailDetail* MailDetail::create(MailSnap mail) {
    return runningScene().emplace<MailDetail>(std::move(mail));
}

MailDetail::MailDetail(MailSnap mail) : mail_(std::move(mail)) {
    setOutTouchEnabled(false);
    Node* panel = setCurrentBg(csh::createNormal("res/ncsui/vwk_mail_detail.json"));
    panel->find<Label>("lab_mian_title")->setText(mail_.title);
    panel->find<ui::Button>("btn_close")->onTap([this] { removeBg(); });
    // The same test picks the button's text here and its action below, so the two must change
    // together.
    panel->find<Label>("lab_txt")->setText(mail_.mailItem.empty() ? "确定" : "领取");
    panel->find<ui::Button>("btn_get")->onTap(
        [this] { mail_.mailItem.empty() ? removeFromParent() : takeAttachments(); });
    fillBody();
}

void MailDetail::fillBody() {
    auto* view = bg()->find<ui::ScrollView>("ScrollView_6");
    auto* body = view->find<Label>("lab_body");
    body->setText(mail_.content);

    const std::vector<Award> awards = Tool::splitActivityAward(mail_.mailItem);
    const int rows = std::ssize(awards) > kCardsInFirstRow ? 2 : 1;
    // Five awards need two rows: 20 + 2 * 90 = 200. Without awards the gap is dropped as well.
    const float cardsHeight = awards.empty() ? 0 : kGapAboveCards + rows * kCardPitch;
    // A short mail still fills the view, so its text starts at the top edge and not lower down.
    const float top = std::max(view->height(), body->height() + cardsHeight);
    view->setInnerSize({view->width(), top});
    view->setOffset(view->startOffset());
    body->setPosition(0, top);

    for (int i = 0; i < std::ssize(awards); ++i) {
        // The second row takes every award after the fourth: index 5 gives row 1 and column 5 - 4
        // = 1.
        const int row = i < kCardsInFirstRow ? 0 : 1;
        const int column = i - row * kCardsInFirstRow;
        auto* card = view->content()->emplace<CardManager>(GOODSCARD_TYPE);
        card->resetData(awards[i]);
        card->setScale(kCardScale);
        card->showClickTips();
        card->setLocalNode(view);
        // The half pitch puts the position at the middle of a cell: column 1 gives x = 1.5 * 90 =
        // 135. Heights are taken down from `top`, past the text and the gap.
        card->setPosition((column + 0.5f) * kCardPitch,
                          top - body->height() - kGapAboveCards - (row + 0.5f) * kCardPitch);
    }
}

void MailDetail::takeAttachments() {
    // The popup may be closed before the reply; the mail must leave the list all the same.
    const auto answered = [self = Ref(this), taken = onTaken_, awards = mail_.mailItem](const ReplyRecord& reply) {
        // After a refusal the popup stays open and the mail stays in the list.
        if (reply.refused) return;
        taken();
        runningScene().add(std::make_unique<AwardShow>(Tool::splitActivityAward(awards), "附件物品"), OverlayZ::kPopup);
        if (self) self->removeFromParent();
    };
    // The list will show whether the mail is still there.
    const auto close = [self = Ref(this)] {
        if (self) self->removeFromParent();
    };
    // The request belongs to the callback's owner and not to the popup, so that closing the popup
    // does not drop the reply.
    NetworkManager::sendClaim(onTaken_.owner, SingleExtractMailItemRequest{.mailID = mail_.mailID}, answered, close);
}

}  // namespace salient
