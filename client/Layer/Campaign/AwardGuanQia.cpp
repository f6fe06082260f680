/*
 * Fills the chest cards of a chapter's star panel and lets the player claim a chest once enough
 * stars are earned. The constructor dresses one card per threshold, and stateOf picks its look
 * from the stars earned and the thresholds claimed. A successful claim adds its threshold to
 * chapter_.starArray, the same list that showClaimed replaces and claimed() hands out.
 */
#include "client/Layer/Campaign/AwardGuanQia.h"

#include <algorithm>

#include "client/Com/Routes/MessageBox.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/AwardShow.h"
#include "client/Widget/Card/CardRecord.h"
#include "client/Widget/Card/GoodsDetail.h"
#include "common/Protocol/GuanKa.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr std::array kMetals{"tong", "yin", "jin"};
constexpr Vec2 kDetailOffset{-115, 60};

void showReward(ui::Image& frame, const Award& award) {
    if (const auto record = CardLookup::recordOf(award.type, award.id, award.num, {})) {
        frame.child<ui::Image>("icon")->setImage(record->iconName);
    }
    // The award is copied into the handler, which runs long after this call, while the frame's
    // position is read at the tap itself.
    frame.onTap(
        [&frame, award] { GoodsDetail::open(award.id, award.type, {}, frame.worldPosition() + kDetailOffset); });
}

}  // namespace

AwardGuanQia::AwardGuanQia(Chapter chapter)
    : HostedPanel("res/ncsui/AwardGuanQia.json", "Panel_2"), chapter_(std::move(chapter)) {
    // One index ties the parts together: chest1 in the layout, kMetals[0] and thresholds[0].
    // kMetals therefore needs an entry for each threshold.
    for (std::size_t i = 0; i < chapter_.thresholds.size(); ++i) {
        Node* card = bg().find(fmt::format("chest{}", i + 1));
        card->find<ui::Image>("picture")->setImage(fmt::format("zhanyiditu/xingxingtiao/xiangzi_{}.png", kMetals[i]));
        buildCard(*card, chapter_.thresholds[i], Campaign::chestAwards(chapter_.chapID, chapter_.thresholds[i]));
    }
}

void AwardGuanQia::showClaimed(std::vector<int> thresholds) {
    chapter_.starArray = std::move(thresholds);
    for (std::size_t i = 0; i < chapter_.thresholds.size(); ++i) {
        showState(*bg().find(fmt::format("chest{}", i + 1)), stateOf(chapter_.thresholds[i]));
    }
}

AwardGuanQia::State AwardGuanQia::stateOf(int threshold) const {
    // Claimed is tested first, since a claimed chest has enough stars as well. With 12 stars, an
    // unclaimed threshold of 12 is Claimable and one of 13 is NotReached.
    if (std::ranges::count(chapter_.starArray, threshold) > 0) return State::Claimed;
    return chapter_.num >= threshold ? State::Claimable : State::NotReached;
}

void AwardGuanQia::buildCard(Node& card, int threshold, const std::vector<Award>& awards) {
    card.find<engine::Label>("caption")->setText(fmt::format("{}星奖励礼包", threshold));
    if (!awards.empty()) showReward(*card.find<ui::Image>("reward"), awards.front());
    card.find<ui::Button>("btn_claim")->onTap([this, &card, threshold, awards] { claim(card, threshold, awards); });
    showState(card, stateOf(threshold));
}

void AwardGuanQia::claim(Node& card, int threshold, const std::vector<Award>& awards) {
    const StarsAwardRequest request{.chapterID = chapter_.chapID, .diff = chapter_.diff, .star = threshold};
    NetworkManager::sendClaim(this, request, [this, &card, threshold, awards](const StarsAwardRequest::Reply& reply) {
        // Any result but 1 leaves the card as it was, so the button can be tried again.
        if (reply.result != 1) {
            Routes::showNotice("领取失败!");
            return;
        }
        chapter_.starArray.push_back(threshold);
        showState(card, State::Claimed);
        runningScene().add(std::make_unique<AwardShow>(awards, "关卡奖励"), OverlayZ::kPopup);
    });
}

void AwardGuanQia::showState(Node& card, State state) {
    auto* button = card.find<ui::Button>("btn_claim");
    button->setTouchEnabled(state == State::Claimable);
    button->setText(state == State::Claimed ? "已领取" : "领取");
    // The cover lies over claimed and unreached chests alike; the button's text tells them apart.
    card.find("cover")->setVisible(state != State::Claimable);
}

}  // namespace salient
