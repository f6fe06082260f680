/*
 * Feeds troop cards to another to raise its level, and previews the outcome. upDateAll() draws the
 * card with no materials chosen; a tap on a slot folds the view and opens SelectCards on cards_,
 * and returnToSlots() adds up the experience of the chosen cards for the preview. levelUp() sends
 * their ids and handles no reply itself: the next NET_CARD_UPDATE runs upDateAll(), which empties
 * the slots and disables the button.
 */
#include "client/Layer/Legacy/Troop/Upgrade.h"

#include "client/Global/PlayerInfo.h"
#include "client/Layer/Troop/TroopCards.h"
#include "client/Layer/Troop/TroopFigure.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"
#include "common/Stats/CardExperience.h"
#include "engine/Text/Label.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

constexpr float kFoldSeconds = 0.2f;
constexpr Vec2 kDevourerFigure{0, -60};

}  // namespace

Upgrade::Upgrade(Id soldierID) : cardId_(soldierID) {
    Node* panel = add(csh::createNormal("res/older_troop/upgrade.json"));
    panel->setPosition(VisibleRect::center());
    setView(*panel);
    leader_ = panel->find("card")->emplace<LeaderCard>();
    for (std::size_t place = 0; place < cards_.size(); ++place) {
        cards_[place] = panel->find(fmt::format("slot{}", place + 1))
                            ->emplace<MiniCard>(MiniCardDesc{
                                .color = MiniCardDesc::Frame::Blue, .style = Occupation::Infantry, .isBtn = true});
        // Each slot opens the same picker, which gets all the slots at once.
        cards_[place]->onTap([this] { selectMaterials(); });
    }
    panel->find<ui::Button>("btn_close")->onTap([this] { close(); });
    panel->find<ui::Button>("btn_up")->onTap([this] { levelUp(); });
    upDateAll();
}

void Upgrade::onEnter() {
    listeners_.onAny(
        this, [this] { upDateAll(); }, Constant::Event::NET_CARD_UPDATE);
}

void Upgrade::upDateAll() {
    const std::optional<CardData> card = DataManager::getDataBySoldierID(cardId_);
    if (!card) return;
    setData_leader(*card->level);
    setDate_up({.next_up = card->serverData.exp, .next_upAll = card->level->integer("exp")});

    leader_->initData({.name = card->fusion().text("jieDuanName"),
                       .star = card->serverData.jieDuan,
                       .starLv = card->soldier->integer("starLevel")});
    showTroopFigure(*leader_, card->serverData, kDevourerFigure);
    SelectCards::resetCard(cards_, {});
    find<ui::Button>("btn_up")->setEnabled(false);
}

void Upgrade::setData_leader(const Row& level) {
    // The level table's columns and the layout's labels share their names, so renaming one side
    // breaks this loop.
    for (const char* column : {"level", "hpMax", "physicAttack", "physicDefense"}) {
        find<engine::Label>(column)->setText(level.text(column));
    }
}

void Upgrade::setDate_up(const Preview& preview) {
    const auto write = [this](std::string_view label, std::string text) {
        find<engine::Label>(label)->setText(std::move(text));
    };
    write("lv_up", std::to_string(preview.lv_up));
    write("live_up", fmt::format("+ {}", preview.live_up));
    write("attack_up", fmt::format("+ {}", preview.attack_up));
    write("defense_up", fmt::format("+ {}", preview.defense_up));
    // What is still missing: 120 of 500 leaves 380, and the bar below stands at 24 percent.
    write("next_up", std::to_string(preview.next_upAll - preview.next_up));
    // A need of 0 would divide by zero; the bar then keeps its last value.
    if (preview.next_upAll != 0)
        find<ui::LoadingBar>("progress")->setPercent(100.0 * preview.next_up / preview.next_upAll);
}

void Upgrade::selectMaterials() {
    // Set from the tap until returnToSlots(), so a second tap during the fold opens no second
    // picker.
    if (selection_) return;
    // Goes on the parent, as this panel is hidden while the player chooses.
    selection_ = parent()->emplace<SelectCards>(cards_, cardId_);
    selection_->setBackListener(this, [this] { returnToSlots(); });
    view()->run(act::sequence({act::scaleTo(kFoldSeconds, 0), act::call([this] {
                                   setVisible(false);
                                   selection_->showSelect();
                               })}));
}

void Upgrade::returnToSlots() {
    selection_->removeFromParent();
    // Cleared for the guard in selectMaterials(), so that the slots can be tapped again.
    selection_ = {};
    open();

    int exp = 0;
    for (const Ref<MiniCard>& slot : cards_) {
        if (const SoldierSnap* devoured = PlayerInfo::findCard(slot->soldierID().soldierID()))
            exp += devouredExp(*devoured);
    }
    if (exp > 0) find<ui::Button>("btn_up")->setEnabled(true);

    const std::optional<CardData> card = DataManager::getDataBySoldierID(cardId_);
    if (!card) return;
    const LevelProgress progress = progressWith(card->serverData, exp);
    const Row& reached = *DataManager::getLevel(card->serverData.tempID, progress.level);
    // From the current level to the reached one: hpMax of 1000 now and 1150 there gives 150.
    const auto gain = [&](const char* column) { return reached.integer(column) - card->level->integer(column); };
    // The caps limit only the level shown.
    const int cap = TroopCards::levelCap(card->occupation(), card->serverData.jieDuan);
    // The lowest of three: level 32 reached, a cap of 30 and a player at 28 show 28, while the
    // gains stay those of 32.
    setDate_up({.lv_up = std::min({progress.level, cap, PlayerInfo::state.player.level}),
                .live_up = gain("hpMax"),
                .attack_up = gain("physicAttack"),
                .defense_up = gain("physicDefense"),
                .next_up = progress.exp,
                .next_upAll = progress.need});
}

void Upgrade::levelUp() {
    RunLevelUpRequest request{.soldierID = cardId_};
    for (const Ref<MiniCard>& slot : cards_) {
        // Empty slots are skipped, so the request carries only chosen cards.
        if (const Id id = slot->soldierID().soldierID()) request.soldierIDs.push_back(id);
    }
    NetworkManager::sendPack(request);
}

}  // namespace salient
