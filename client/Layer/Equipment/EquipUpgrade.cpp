/*
 * Draws what a piece of equipment becomes when it is advanced, with the materials, the attribute
 * gains and the price, and sends the request for it. showAll() works everything out from snap_, so
 * a redraw needs nothing but a current snap_. The tap on the button does not redraw the panel. The
 * outcome comes in through update(), where a changed template starts the animation. While
 * isPlaying_ is set, an update of the same template is just stored, and the end of the animation
 * draws it.
 */
#include "client/Layer/Equipment/EquipUpgrade.h"

#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Equipment/Attributes.h"
#include "client/Layer/Equipment/PanelParts.h"
#include "client/Layer/Equipment/Piece.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Popup/JumpWindow.h"
#include "client/Widget/csh.h"
#include "common/Protocol/Goods.h"
#include "common/Stats/EquipmentHelper.h"

namespace salient {
namespace {

constexpr int kMaterialPlaces = 4;
constexpr float kMaterialScale = 0.75f;
constexpr Color kEnough{0, 255, 127};
constexpr Color kTooFew{236, 28, 31};
constexpr Color kAtItsCap{63, 122, 28};
constexpr Color kBelowItsCap{194, 69, 45};

constexpr float kSlideSeconds = 0.2f;
constexpr float kRestSeconds = 0.1f;

CardManager* addCard(Node& place) {
    auto* card = place.emplace<CardManager>(GOODSCARD_TYPE);
    card->setPosition(place.size().center());
    return card;
}

void showPiece(CardManager& card, int tempID) {
    card.resetData(Constant::TYPETAB::GOODS, tempID, 0);
    card.hideNum();
    card.hideLevel();
}

}  // namespace

EquipUpgrade::EquipUpgrade(const GoodsSnap& piece)
    : snap_(piece), root_(add(csh::createNormal("res/ncsui/EquipUpgrade.json"))) {
    leftCard_ = addCard(*root_->find("Panel_first"));
    rightCard_ = addCard(*root_->find("Panel_secend"));
    Node* middle = root_->find("img_jiantou");
    arrow_ = middle->emplace<SkeletonPlayer>("res/ui_animation/jinjie.json");
    arrow_->Play("arrow", true);
    effect_ = middle->emplace<SkeletonPlayer>("res/ui_animation/zhuangbei.json");
    // The animation times the swap: its `show` event with `disappear` hides the old card and the
    // arrow, and its `move` event slides the new card over. showAll() undoes both.
    effect_->addEventHandler("show", [this](const std::string& what) {
        if (what != "disappear") return;
        leftCard_->setVisible(false);
        arrow_->setVisible(false);
    });
    effect_->addEventHandler("move", [this] {
        // The way from the right place to the left one, so that the new card ends where the old
        // one stood. With the left at x 100 and the right at x 400, it is -300.
        const Vec2 way = root_->find("Panel_first")->position() - root_->find("Panel_secend")->position();
        rightCard_->run(act::moveBy(kSlideSeconds, way));
    });
    helpBtn1()->onTap([this] { advance(); });
    showAll();
}

void EquipUpgrade::update(const GoodsSnap& piece) {
    // Compared before snap_ is overwritten, or the two templates would be equal and the animation
    // would not start.
    const bool hasAdvanced = piece.goodsTempID != snap_.goodsTempID;
    snap_ = piece;
    if (hasAdvanced) {
        playAdvance();
    } else if (!isPlaying_) {
        showAll();
    }
}

void EquipUpgrade::showAll() {
    const auto info = EquipmentHelper::getInfo(snap_.goodsTempID, snap_.level);
    if (info) root_->find<engine::Label>("lab_title")->setText(info->name);
    const auto preview = EquipmentHelper::getJinjieInfo(snap_.goodsTempID, snap_.level);
    // Without a next template the piece is its own target. Both level caps are then equal, and the
    // row of the cap shows no gain.
    const int target = preview ? preview->target->integer("tempID") : snap_.goodsTempID;

    showPiece(*leftCard_, snap_.goodsTempID);
    leftCard_->setVisible(true);
    showPiece(*rightCard_, target);
    rightCard_->setVisible(preview.has_value());
    // The animation has slid this card to the left place; without the reset it would still be
    // there when the next advance is shown.
    rightCard_->setPosition(rightCard_->parent()->size().center());
    arrow_->setVisible(preview.has_value());

    for (int place = 1; place <= kMaterialPlaces; ++place) {
        root_->find(fmt::format("Panel_{}", place))->setVisible(false);
    }
    if (preview) drawMaterials(*preview->advance);
    drawAttributes(EquipmentHelper::getLvMax(snap_.goodsTempID), EquipmentHelper::getLvMax(target));
    drawPrice(preview ? preview->advance : nullptr);
}

void EquipUpgrade::drawMaterials(const Row& advance) {
    const std::vector<Material> materials = Tool::splitEquipMaterials(advance.text("needMaterial"));
    // Materials count from 0 and their places from 1. Two materials fill Panel_1 and Panel_2; a
    // fifth would be left out.
    for (std::size_t i = 0; i < std::min<std::size_t>(materials.size(), kMaterialPlaces); ++i) {
        const auto [id, needed] = materials[i];
        auto* place = root_->find<ui::Widget>(fmt::format("Panel_{}", i + 1));
        place->setVisible(true);
        Node* frame = place->child("card");
        frame->removeAllChildren();
        CardManager* card = addCard(*frame);
        card->setScale(kMaterialScale);
        card->resetData(Constant::TYPETAB::GOODS, id, 0);
        card->hideNum();

        const int held = PlayerInfo::getBagItemCountByID(id);
        auto* count = place->child<engine::Label>("lab_num_has");
        count->setText(std::to_string(held));
        count->setTextColor(held >= needed ? kEnough : kTooFew);
        place->child<engine::Label>("lab_num")->setText(fmt::format("/{}", needed));
        place->onTap([id] { JumpWindow::run(Constant::TYPETAB::GOODS, id); });
    }
}

void EquipUpgrade::drawAttributes(int cap, int nextCap) {
    Node& group = *root_->find("bg_pro");
    group.child("img_bg_1")->setVisible(false);
    group.child("img_bg_2")->setVisible(false);
    EquipmentPanel::fillRow(*group.child("img_bg_3"), "等级上限:", std::to_string(cap),
                            nextCap > cap ? std::to_string(nextCap - cap) : "");

    const auto info = EquipmentHelper::getInfo(snap_.goodsTempID, snap_.level);
    const auto preview = EquipmentHelper::getJinjieInfo(snap_.goodsTempID, snap_.level);
    auto* hint = root_->find<engine::Label>("Label_32");
    hint->setVisible(preview.has_value());
    hint->setText(fmt::format("请先升级装备至{}级", cap));
    hint->setTextColor(snap_.level >= cap ? kAtItsCap : kBelowItsCap);
    if (!info || !preview) return;

    // An attribute that both have takes up a row, but only one that changes is shown.
    int row = 2;
    // Rows are used from img_bg_2 to img_bg_1. If the first shared attribute stays at 50 and the
    // second goes from 30 to 42, img_bg_2 stays hidden and img_bg_1 shows 30 with a gain of 12.
    for (const auto& [column, label] : kEquipAttributes) {
        const auto [now, next] = std::pair(info->stats->integer(column), preview->stats->integer(column));
        if (now == 0 || next == 0) continue;
        if (now != next) {
            EquipmentPanel::fillRow(*group.child(fmt::format("img_bg_{}", row)), label, std::to_string(now),
                                    std::to_string(next - now));
        }
        if (--row == 0) break;
    }
}

void EquipUpgrade::drawPrice(const Row* advance) {
    Node* price = root_->find("bg_2_0");
    price->setVisible(advance);
    if (advance) {
        const int money = advance->integer("money");
        // A `money` of 0 means that the price is in `gold`. The icon follows the same test, so the
        // two have to change together.
        price->child<engine::Label>("lab_money")->setText(money == 0 ? advance->text("gold") : advance->text("money"));
        price->child<ui::Image>("Image_38")->setImage(money == 0 ? "icon/zuanshi_xiao.png" : "icon/jibi_xiao.png");
    }
    EquipmentPanel::setUsable(*helpBtn1(), advance);
    root_->find("img_max")->setVisible(!advance);
}

void EquipUpgrade::playAdvance() {
    isPlaying_ = true;
    // Keeps a second request from going out during the animation. drawPrice() settles the button
    // again when showAll() runs at the end.
    helpBtn1()->setTouchEnabled(false);
    effect_->Play("animation", false, [this] {
        arrow_->setVisible(true);
        delay(kRestSeconds, [this] {
            isPlaying_ = false;
            showAll();
        });
    });
}

void EquipUpgrade::advance() {
    NetworkManager::sendPack(requestAbout<EquipJinJieRequest>(snap_));
    if (!HelpLogic::getHelpIsPass(WeakGuide::EquipAdvance)) HelpLogic::sendNewMsg(WeakGuide::EquipAdvance);
    GuideHost::layer().hideHelpLayer();
}

}  // namespace salient
