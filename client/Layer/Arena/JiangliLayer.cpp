/*
 * Draws the tiers of the reward table next to each other in a scrolling strip. All is built once
 * in the constructor, from the table and the rank passed in, without a request to the server.
 * `createView` places the tiers and stacks in each the cards that `createRewardCard` makes; the
 * texts of the ranges come from `DailyAwardLayer`, so both screens write them alike.
 */
#include "client/Layer/Arena/JiangliLayer.h"

#include "client/Layer/Arena/DailyAwardLayer.h"
#include "client/Widget/Older/GoodsCard.h"
#include "client/Widget/Older/MiniCard.h"
#include "client/Widget/Taps.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "engine/Text/Label.h"
#include "engine/UI/ScrollView.h"

namespace salient {
namespace {

using Constant::TYPETAB;

constexpr Color kOverviewVeil{0, 0, 0, 200};
constexpr float kTierPitch = 180;
constexpr float kTierY = 148;
constexpr float kContentHeight = 262;
constexpr float kRewardScale = 0.7f;
constexpr float kRewardPitch = 100;

}  // namespace

JiangliLayer::JiangliLayer(int rank)
    : Veil(kOverviewVeil), root_(add(csh::create("res/ccsui/jiangliwode.json"))->child(csh::kRootTag)) {
    root_->find<engine::Label>("Label_3")->setText(std::to_string(rank));
    // Removal comes last, because it may destroy the layer.
    const auto close = [this] {
        stopAllActions();
        removeFromParent();
    };
    setTap(root_->find<ui::Button>("Button_5"), close, kQuickBounce);
    setTap(
        root_->find<ui::Button>("Button_4"), [] {}, kQuickBounce);
    createView();
}

void JiangliLayer::createView() {
    const Rows& tiers = DataManager::getTempData("PaiWeiSaiRewardTemp");
    auto* scroll = root_->find<ui::ScrollView>("tiers");
    // One pitch more than there are tiers leaves room at both ends: ten tiers give a width of 1980
    // and stand at 180 to 1800.
    scroll->setInnerSize({kTierPitch * static_cast<float>(tiers.size() + 1), kContentHeight});
    Node* content = scroll->content();
    content->add(csh::createNormal("res/ccsui/PaiWerProgresBar.json"));
    float x = kTierPitch;
    for (const Row* row : tiers) {
        Node* tier = content->add(csh::createNormal("res/ccsui/ParWeiJiangLi.json"));
        tier->setPosition(x, kTierY);
        tier->find<engine::Label>("range")->setText(
            DailyAwardLayer::rangeText(row->integer("lowerRank"), row->integer("highRank")));
        x += kTierPitch;

        // The first card lies 100 below the origin of `cards` and each next one 100 higher, so
        // three stand at -100, 0 and 100.
        float y = -kRewardPitch;
        for (const Award& award : Tool::splitActivityAward(row->text("rankReward"))) {
            if (std::unique_ptr<Node> card = createRewardCard(award)) {
                card->setScale(kRewardScale);
                tier->find("cards")->add(std::move(card))->setPosition(0, y);
            }
            // The step is taken for undrawn rewards too, so they leave a gap and the others keep
            // their places.
            y += kRewardPitch;
        }
    }
}

std::unique_ptr<Node> JiangliLayer::createRewardCard(const Award& award) {
    switch (award.type) {
        case TYPETAB::MONEY: return createGoldCard(award.num);
        case TYPETAB::GOODS: return std::make_unique<GoodsCard>(GoodsCardDesc{.id = award.id, .pos = {}});
        default: return nullptr;
    }
}

std::unique_ptr<Node> JiangliLayer::createGoldCard(int count) {
    return std::make_unique<MiniCard>(
        MiniCardDesc{.num = std::to_string(count), .textname = "金币", .img = "itemico_s/2.png"});
}

}  // namespace salient
