/*
 * Draws how far a piece is on its way to the next star and sends the requests that bring it
 * further. A reply to rise() only frees the button again; the new record arrives through
 * EquipmentFull_call(). There resetData() compares it with shown_, the state last drawn, to float
 * the gained experience over the panel before everything is redrawn.
 */
#include "client/Layer/Legacy/Equipment/EquipmentRise.h"

#include <algorithm>

#include "client/Global/PlayerInfo.h"
#include "client/Layer/Equipment/Piece.h"
#include "client/Layer/Legacy/Equipment/EquipProperties.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Factories.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Goods.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

constexpr int kPips = 10;
constexpr int kStone = 2000;
constexpr int kDiamond = 1;
// Used for the text on the diamond card only; the request names the way, not a price.
constexpr int kDiamondPrice = 20;

constexpr int kBonusTag = 1;
constexpr float kBonusHeight = 20;
constexpr Color kGainColor{179, 111, 196};
constexpr Vec2 kGainRise{0, 30};

/// The two ways to a star. Their `consumeType` is one more than their place here.
struct Way {
    // The button's name in the layout, and below it the image it wears while it can be tapped.
    const char* button;
    const char* image;
};
constexpr Way kWays[] = {{"btn_putong", "tongyong/tongyong_button_blue_01.png"},
                         {"btn_jipin", "tongyong/tongyong_button_yellow_01.png"}};

// The experience that leads from this star to the next, or 0 when the table has no row for it.
int expOfStar(int star) {
    const Row* row = DataManager::getDataItem("StarUpgradeTemp", "star", star);
    return row ? row->integer("upgradeExp") : 0;
}

std::string expRange(std::string_view table) {
    const auto byExp = [](const Row* row) { return row->integer("addExp"); };
    const Rows& rows = DataManager::getTempData(table);
    // Without rows min_element() would return the end, which must not be dereferenced. Rows of 10,
    // 50 and 20 give "10-50EXP".
    if (rows.empty()) return "";
    return fmt::format("{}-{}EXP", byExp(*std::ranges::min_element(rows, {}, byExp)),
                       byExp(*std::ranges::max_element(rows, {}, byExp)));
}

}  // namespace

EquipmentRise::EquipmentRise(Vec2 pos, const GoodsSnap& piece)
    : EquipmentSidePanel("res/ccsui/vwk_equip_rise.json", pos, piece) {
    const auto addCard = [this](const char* name) {
        Node* place = view()->find(name);
        return place->emplace<MiniCard>(MiniCardDesc{.pos = place->size().center()});
    };
    stones_ = addCard("stones");
    diamonds_ = addCard("diamonds");
    view()->find<engine::Label>("nomal_exp")->setText(expRange("StarAddExpRockTemp"));
    view()->find<engine::Label>("specile_exp")->setText(expRange("StarAddExpGoldTemp"));
    for (int way = 0; way < std::ssize(kWays); ++way) {
        view()->find<ui::Button>(kWays[way].button)->onTap([this, way] { rise(way); });
    }
    resetData();
}

void EquipmentRise::EquipmentFull_call(const GoodsSnap& piece) {
    setSnap(piece);
    resetData();
}

void EquipmentRise::resetData() {
    const DyProperty now = DyProperty::parse(snap().dyProperty);
    // Empty on the first draw from the constructor, so opening the panel shows no gain.
    if (shown_) showGain(*shown_, now);
    shown_ = now;

    // With 3 stars, pips 1 to 3 get the first image and the other seven the second.
    for (int pip = 1; pip <= kPips; ++pip) {
        view()
            ->find<ui::Image>(fmt::format("star{}", pip))
            ->setImage(pip <= now.star ? "zhuangbei/zhuangbei_xingjie_blue_01.png"
                                       : "zhuangbei/zhuangbei_xingjie_blue_02.png");
    }
    const int needed = expOfStar(now.star);
    // The test keeps a needed value of 0 out of the division and shows a full bar instead. With 30
    // of 120 the bar stands at 25 percent.
    view()
        ->find<ui::LoadingBar>("progress")
        ->setPercent(needed > 0 ? 100 * static_cast<float>(now.exp) / static_cast<float>(needed) : 100);
    view()->find<engine::Label>("txt_progress")->setText(needed > 0 ? fmt::format("{}/{}", now.exp, needed) : "已满星");
    // The piece is full when the table has no row for the next star. This has to be settled before
    // drawButtons() reads it.
    isFull_ = !DataManager::getDataItem("StarUpgradeTemp", "star", now.star + 1);
    createPropertyUI(now.star);
    drawButtons();
    updateCosts();
}

void EquipmentRise::createPropertyUI(int star) {
    Node& box = *view()->find("bg2");
    while (Node* row = box.tryChild(kBonusTag)) row->removeFromParent();
    float top = box.height();
    for (const StarBonus& bonus : starBonusesOf(snap(), star)) {
        top -= kBonusHeight;
        Node* row = box.add(csh::createNormal("res/ccsui/vwk_equip_bonus.json"), 0, kBonusTag);
        row->setPosition(0, top);
        row->find<ui::Image>("img")->setImage(bonus.img);
        row->find<engine::Label>("lab_title")->setText(bonus.name);
        row->find<engine::Label>("lab_txt")->setText(tenthsText(bonus.amount));
        row->find<engine::Label>("lab_up")->setText("+" + tenthsText(bonus.gain));
    }
}

// The experience starts again with each star, so the cost of every star passed is added back. From
// star 2 with 80 to star 3 with 10, where star 2 takes 100, the gain is 10 - 80 + 100 = 30.
void EquipmentRise::showGain(const DyProperty& before, const DyProperty& now) {
    int gain = now.exp - before.exp;
    for (int star = before.star; star < now.star; ++star) gain += expOfStar(star);
    auto* label = view()->find("gain")->add(Label::create({.text = fmt::format("+ {}", gain), .color = kGainColor}));
    // The label rises and fades for a second, then removes itself, so repeated gains do not pile
    // up under the node.
    label->run(act::sequence({act::spawn({act::moveBy(1, kGainRise), act::fadeOut(1)}), act::removeSelf()}));
}

// Each way waits on its own: while one request is out, the other button still works. Success and
// failure both end in answered(), so the button cannot stay grey for lack of a good reply.
void EquipmentRise::rise(int way) {
    const auto answered = [this, way] {
        isWaiting_[way] = false;
        drawButtons();
    };
    isWaiting_[way] = true;
    drawButtons();
    auto wish = requestAbout<EquipUpStarRequest>(snap());
    wish.consumeType = static_cast<Byte>(way + 1);
    NetworkManager::sendPack(
        this, wish, [answered](const auto&) { answered(); }, answered);
}

void EquipmentRise::drawButtons() {
    for (int way = 0; way < std::ssize(kWays); ++way) {
        setReacting(*view()->find<ui::Button>(kWays[way].button), !isFull_ && !isWaiting_[way], kWays[way].image);
    }
}

// Also called by the popup when a push left the piece as it was, since stones may have been won or
// spent meanwhile. Cards read as owned/needed, such as "7/1".
void EquipmentRise::updateCosts() {
    stones_->initDate(MiniCardFill::ofItem(kStone, fmt::format("{}/1", PlayerInfo::getBagItemCountByID(kStone))));
    diamonds_->initDate(
        MiniCardFill::ofItem(kDiamond, fmt::format("{}/{}", PlayerInfo::state.player.gold, kDiamondPrice)));
}

}  // namespace salient
