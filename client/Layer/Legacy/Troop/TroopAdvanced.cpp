/*
 * Shows what a troop card becomes at its next stage and sends the request to advance it. update()
 * reads the card afresh and redraws both sides, the materials and the button; the constructor, the
 * bag and card events and the reply to advance() lead to it. The constructor must fill mainCards_
 * and materials_ first, because update() uses them unchecked.
 */
#include "client/Layer/Legacy/Troop/TroopAdvanced.h"

#include "client/Global/CardRows.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Troop/TroopFigure.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"
#include "common/Data/AdvancePrice.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr Vec2 kAdvancingFigure{0, -60};

}  // namespace

TroopAdvanced::TroopAdvanced(Id soldierID) : cardId_(soldierID) {
    Node* panel = add(csh::createNormal("res/older_troop/advance.json"));
    panel->setPosition(VisibleRect::center());
    setView(*panel);
    // One loop serves both arrays, as each holds two; the layout counts its nodes from 1, so index
    // 0 is card1 and material1.
    for (std::size_t i = 0; i < mainCards_.size(); ++i) {
        mainCards_[i] = panel->find(fmt::format("card{}", i + 1))->emplace<LeaderCard>();
        materials_[i] = panel->find(fmt::format("material{}", i + 1))
                            ->emplace<MiniCard>(MiniCardDesc{.color = MiniCardDesc::Frame::Blue});
    }
    panel->find<ui::Button>("btn_close")->onTap([this] { close(); });
    panel->find<ui::Button>("btn_advance")->onTap([this] { advance(); });
    update();
}

void TroopAdvanced::onEnter() {
    using namespace Constant::Event;
    // onExit() clears the listeners, so each entry has to register them again.
    listeners_.onAny(
        this, [this] { update(); }, NET_BAG_UPDATE, NET_CARD_JINJIE_UPDATE);
}

void TroopAdvanced::update() {
    const std::optional<CardData> card = DataManager::getDataBySoldierID(cardId_);
    if (!card) return;
    const auto stageRow = [&](int jieDuan) {
        return DataManager::getDataItemByTwoKey("SoldierJinJieTemp", "occupation", card->occupation(), "jieDuan",
                                                jieDuan);
    };
    const Row& stage = *stageRow(card->serverData.jieDuan);
    // Null when the table has no further stage; the right side then repeats the current one and
    // the button is disabled.
    const Row* next = stageRow(card->serverData.jieDuan + 1);
    showStage(0, *card, stage);
    showStage(1, *card, next ? *next : stage);
    // Cleared first, as a step may need fewer materials than there are places, and without a next
    // stage showMaterials() isn't called at all.
    for (const Ref<MiniCard>& material : materials_) material->initDate();
    find<ui::Button>("btn_advance")->setEnabled(next && showMaterials(*next));
}

void TroopAdvanced::showStage(std::size_t side, const CardData& card, const Row& stage) {
    const int jieDuan = stage.integer("jieDuan");
    mainCards_[side]->initData(
        {.name = DataManager::getSoldierJieDuanFusion(card.serverData.tempID, jieDuan)->text("jieDuanName"),
         .star = jieDuan,
         .starLv = card.soldier->integer("starLevel")});
    showTroopFigure(*mainCards_[side], card.serverData, kAdvancingFigure);
    find<engine::Label>(fmt::format("maxLevel{}", side + 1))->setText(stage.text("maxLevel"));
    find<engine::Label>(fmt::format("stage{}", side + 1))->setText(fmt::format("{}阶", jieDuan));
}

bool TroopAdvanced::showMaterials(const Row& stage) {
    const std::vector<Material> needed = Tool::advanceMaterials(stage);
    bool isComplete = true;
    for (std::size_t i = 0; i < std::min(needed.size(), materials_.size()); ++i) {
        const int held = PlayerInfo::getBagItemCountByID(needed[i].id);
        // No early exit on a shortage, so the later places are filled too: 3 held of 5 shows 3/5
        // and makes the result false whatever follows.
        isComplete &= held >= needed[i].num;
        materials_[i]->initDate(MiniCardFill::ofItem(needed[i].id, fmt::format("{}/{}", held, needed[i].num)));
    }
    return isComplete;
}

void TroopAdvanced::advance() {
    // A step without materials changes no bag.
    NetworkManager::sendPack(this, RunJinJieRequest{.soldierID = cardId_},
                             [this](const RunJinJieRequest::Reply&) { update(); });
}

}  // namespace salient
