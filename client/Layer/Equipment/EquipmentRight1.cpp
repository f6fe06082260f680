/*
 * Shows a recipe with its product, its price and up to four materials, and sends the request to
 * make it. update() has to come before a tap on the button, because compose() reads the product
 * from the row stored there. A change in the player's data runs update() again with the same row,
 * which brings the counts up to date.
 */
#include "client/Layer/Equipment/EquipmentRight1.h"

#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/Affordable.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/NewGoodsCard.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Protocol/Goods.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr int kIngredientPlaces = 4;
constexpr float kIngredientScale = 0.7f;
constexpr int kComposed = 1;
constexpr int kSpoilt = 2;

/// Fragments are kept outside the bag.
int countHeld(int tempID) {
    return PlayerInfo::getBagItemCountByID(tempID) + Affordable::countFragments(tempID);
}

GoodsCardManager* addPlainCard(Node& place) {
    auto* card = place.emplace<GoodsCardManager>();
    card->setPosition(place.size().center());
    return card;
}

void showItem(Node& place, int tempID) {
    // Relies on addPlainCard() having put the card in as the first child of the place.
    auto* card = place.children().front()->as<GoodsCardManager>();
    card->resetData(tempID, Constant::TYPETAB::GOODS, 0);
    card->hideNum();
}

}  // namespace

EquipmentRight1::EquipmentRight1(std::function<void(int)> onMaterial)
    : onMaterial_(std::move(onMaterial)), root_(add(csh::createNormal("res/ccsui/EquipGet_right1.json"))) {
    addPlainCard(*root_->find("Panel_first"))->showClickTips();
    for (int place = 1; place <= kIngredientPlaces; ++place) {
        addPlainCard(*root_->find(fmt::format("Panel_{}/card", place)))->setScale(kIngredientScale);
    }
    root_->find<ui::Button>("btn_confirm")->onTap([this] { compose(); });
    PlayerInfo::keepShown(this, [this] {
        if (data_) update(*data_);
    });
}

void EquipmentRight1::update(const Row& recipe) {
    // Kept as a pointer, so the row has to stay alive until the next update() or the end of this
    // panel.
    data_ = &recipe;
    showItem(*root_->find("Panel_first"), recipe.integer("equipTempID"));
    root_->find<engine::Label>("lab_money")->setText(recipe.text("money"));

    const std::vector<Material> materials = Tool::splitEquipMaterials(recipe.text("needMaterial"));
    for (int place = 1; place <= kIngredientPlaces; ++place) {
        auto* panel = root_->find<ui::Widget>(fmt::format("Panel_{}", place));
        // Two materials show the first two places and hide the others; a fifth would have no
        // place.
        panel->setVisible(place <= std::ssize(materials));
        if (!panel->isVisible()) continue;
        const auto [id, needed] = materials[place - 1];
        showItem(*panel->child("card"), id);
        // With 3 in the bag, 5 as fragments and 10 needed, this reads 8/10.
        panel->child<engine::Label>("lab_num")->setText(fmt::format("{}/{}", countHeld(id), needed));
        panel->onTap([this, id] { onMaterial_(id); });
    }
}

void EquipmentRight1::compose() {
    const ProductEquipRequest request{.equipTempID = data_->integer("equipTempID")};
    NetworkManager::sendPack(this, request, [](const ProductEquipRequest::Reply& reply) {
        // A refusal gets no text from here, nor does a result other than the two below.
        if (reply.refused) return;
        if (reply.result == kComposed) ShowText::createAndRun("合成成功!");
        if (reply.result == kSpoilt) ShowText::createAndRun("合成失败!");
    });
}

}  // namespace salient
