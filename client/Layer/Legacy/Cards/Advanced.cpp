/*
 * Runs the older window that raises a troop card by one advance stage. `Advanced` is the cover
 * that grows and shrinks the panel; `AdvancedMain` shows the card now and after the step, with the
 * materials and the price between the two. `update` reads the card afresh from `DataManager` and
 * redraws everything, on opening, on each change of the bag and after a successful step.
 * `initBottom` leaves `isShort_` behind, which the confirm button checks before it sends a
 * request.
 */
#include "client/Layer/Legacy/Cards/Advanced.h"

#include <algorithm>

#include "client/Com/Routes/LegacyTroop.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Legacy/Cards/CardViews.h"
#include "client/Layer/Troop/TroopCards.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Older/StageNames.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/AdvancePrice.h"

namespace salient {
namespace {

constexpr int kLastStage = 5;
constexpr float kGrowSeconds = 0.2f;
constexpr float kMaterialScale = 0.7f;
constexpr int kAdvanceResultZ = 1100;

/// The materials of a step. What `MaterialTemp` does not know is not asked for here.
std::vector<Material> materialsOf(const Row& stage) {
    // Dropping an unknown material here keeps it both from taking a slot and from making the
    // player count as short of it.
    std::vector<Material> materials = Tool::advanceMaterials(stage);
    std::erase_if(materials, [](const Material& material) {
        return !DataManager::getDataItem("MaterialTemp", "tempID", material.id);
    });
    return materials;
}

}  // namespace

// Does nothing for a card that the player does not have.
void Routes::openOlderAdvance(Id soldierID) {
    if (PlayerInfo::findCard(soldierID)) runningScene().emplace<Advanced>(soldierID);
}

Advanced::Advanced(Id soldierID) : panel_(emplace<AdvancedMain>(soldierID)) {
    panel_->setPosition(VisibleRect::center());
    panel_->setScale(0);
    panel_->run(act::scaleTo(kGrowSeconds, 1));
    panel_->find<ui::Button>("btn_close")->onTap([this] { close(); });
}

void Advanced::close() {
    // The cover is removed at the end of the sequence, so the panel can be seen shrinking first.
    panel_->run(act::sequence({act::scaleTo(kGrowSeconds, 0), act::call([this] { removeFromParent(); })}));
}

AdvancedMain::AdvancedMain(Id soldierID) : cardID_(soldierID) {
    add(csh::createNormal("res/ccsui/SoldierAdvanced.json"));
    // The cards are made once and kept; `initBottom` later gives them new data. Slot 0 lies in
    // `bg_card1`, slot 1 in `bg_card2`.
    for (std::size_t slot = 0; slot < materials_.size(); ++slot) {
        Node* holder = find(fmt::format("bg_card{}", slot + 1));
        materials_[slot] = holder->emplace<GoodsCard1>(GoodsCard1Desc{.pos = {}});
        materials_[slot]->setScale(kMaterialScale);
        materials_[slot]->setPosition(holder->size().center());
    }
    find<ui::Button>("btn_confirm")->onTap([this] {
        // Read at the tap, so it follows the last `update` and not the state at opening.
        if (isShort_) {
            ShowText::createAndRun("材料不足!");
        } else {
            network_request();
        }
    });
    update();
}

void AdvancedMain::onEnter() {
    listeners_.onAny(
        this, [this] { update(); }, Constant::Event::NET_BAG_UPDATE);
}

void AdvancedMain::update() {
    const auto card = DataManager::getDataBySoldierID(cardID_);
    if (!card) return;
    const int stage = card->serverData.jieDuan;
    // Side 1 is the card as it stands, side 2 the card after the step. Stage 3 is set beside 4,
    // stage 5 beside 5, and stage 7 beside 7.
    initCard(1, *card, stage);
    // A card that the newer screens have taken further stays as it is.
    initCard(2, *card, std::max(stage, std::min(stage + 1, kLastStage)));
    initBottom(*card);
}

// `jieDuan` counts from 1 and needs a row of its own for this troop, as well as an entry in
// `kStageNames`. The frame, level cap and names follow `jieDuan`, but the unit is drawn from the
// card's present data, so it is the same on both sides.
void AdvancedMain::initCard(int side, const CardData& card, int jieDuan) {
    Node& panel = *find(fmt::format("card_{}", side));
    const auto write = [&](const char* label, std::string text) {
        panel.find<engine::Label>(label)->setText(std::move(text));
    };
    panel.find<ui::Image>("img_pinzhi")->setImage(CardPictures::gradeLetter(card.soldier->integer("starLevel")));
    panel.find<ui::Image>("img_type")->setImage(CardPictures::largeOccupationIcon(card.occupation()));
    panel.find<ui::Image>("bg_name")->setImage(CardPictures::nameBar(jieDuan));
    write("lab_lv_val", fmt::format("Lv {}", TroopCards::levelCap(card.occupation(), jieDuan)));
    write("lab_name", DataManager::getSoldierJieDuanFusion(card.serverData.tempID, jieDuan)->text("jieDuanName"));
    write("jieduan_name", kStageNames.at(jieDuan - 1));
    CardViews::showUnit(*panel.find("bg"), card.serverData);
}

// From stage 4 the next is 5, which can still be reached. From stage 5 on, `needed` stays empty:
// the button gives way to the `top` mark, `isShort_` becomes false and both slots are hidden.
void AdvancedMain::initBottom(const CardData& card) {
    const int next = card.serverData.jieDuan + 1;
    const bool isTop = next > kLastStage;
    find("btn_confirm")->setVisible(!isTop);
    find("top")->setVisible(isTop);

    std::vector<Material> needed;
    if (!isTop) {
        const Row& stage = TroopCards::stageRow(card.occupation(), next);
        needed = materialsOf(stage);
        find<engine::Label>("btn_confirm/lab_val")->setText(stage.text("money"));
    }
    isShort_ = std::ranges::any_of(
        needed, [](const Material& material) { return PlayerInfo::getBagItemCountByID(material.id) < material.num; });
    for (std::size_t slot = 0; slot < materials_.size(); ++slot) {
        Node* holder = materials_[slot]->parent();
        holder->setVisible(slot < needed.size());
        // A hidden slot has no entry in `needed`, so going on would read past its end.
        if (!holder->isVisible()) continue;
        const auto& [id, num] = needed[slot];
        materials_[slot]->resetData({.cardID = id});
        holder->find<engine::Label>("lab_val")->setText(fmt::format("{}/{}", PlayerInfo::getBagItemCountByID(id), num));
    }
}

void AdvancedMain::network_request() {
    NetworkManager::sendPack(this, RunJinJieRequest{.soldierID = cardID_},
                             [this](const RunJinJieRequest::Reply& reply) {
                                 // Any other answer leaves the panel as it is, without a message.
                                 if (reply.isSuccess != 1) return;
                                 // A step without materials brings no change of the bag.
                                 update();
                                 jinjieOkLayer();
                             });
}

// Reads the card again, so the new stage has to be in `DataManager` by the time the reply is
// handled.
void AdvancedMain::jinjieOkLayer() {
    const auto card = DataManager::getDataBySoldierID(cardID_);
    if (!card) return;
    const int stage = card->serverData.jieDuan;
    // Held at stage 1 or above, because the stage before the first has no cap. After a step from 2
    // to 3 the window shows the caps of 2 and 3.
    const auto capOf = [&](int jieDuan) {
        return std::to_string(TroopCards::levelCap(card->occupation(), std::max(jieDuan, 1)));
    };
    // Hangs on the running scene and not on this panel, so it stays up if the panel is closed.
    Node& panel = *CardViews::showResult(runningScene(), kAdvanceResultZ, "res/ccsui/JinJieOk.json")->find("Image_1");
    panel.find<ui::Image>("Image_3")->setImage(CardPictures::nameBar(stage));
    panel.find<engine::Label>("Label_42")->setText(card->fusion().text("jieDuanName"));
    panel.find<engine::Label>("curLevel")->setText(capOf(stage - 1));
    panel.find<engine::Label>("maxLevel")->setText(capOf(stage));
}

}  // namespace salient
