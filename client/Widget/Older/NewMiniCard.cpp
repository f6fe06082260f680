/*
 * Shows a troop or an empty slot in one layout, with a glow that depends on the stars. Both forms
 * of `resetData` end in `show`, one with a snapshot made up from a template and one with a
 * snapshot found by id. If a lookup fails, the card stays as it was.
 */
#include "client/Widget/Older/NewMiniCard.h"

#include <algorithm>

#include "client/Widget/Card/CardParts.h"
#include "client/Widget/Card/CardPictures.h"
#include "common/Data/DataManager.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

struct Glow {
    int fromStar;
    std::string_view file;
};

// Highest threshold first, because `setStar` takes the first match: 6 stars miss 7 and get purple,
// 3 or 4 get green, and fewer get no glow.
constexpr Glow kGlows[] = {
    {7, "res/ui_animation/yellow.json"}, {5, "res/ui_animation/purple.json"}, {3, "res/ui_animation/green.json"}};
constexpr Vec2 kGlowPosition{45, 31};
constexpr Size kNewMiniIconBox{84, 62};

}  // namespace

NewMiniCard::NewMiniCard() {
    CardParts::adoptLayout(*this, "res/ccsui/NewMiniCard.json");
    showAddState();
}

std::optional<CardData> NewMiniCard::getCardDate(Id soldierID, std::optional<std::span<const SoldierSnap>> cards) {
    // An empty span still counts as a given list; only an absent one falls back on the lookup
    // without a list.
    return cards ? DataManager::getDataBySoldierID(soldierID, *cards) : DataManager::getDataBySoldierID(soldierID);
}

void NewMiniCard::resetData(int tempID) {
    if (const Row* row = DataManager::getRoleProperty(tempID)) {
        // A template has no level or stage of its own, so the troop is shown at the first of both.
        show({.tempID = tempID, .level = 1, .jieDuan = 1, .star = row->integer("starLevel")});
    }
}

void NewMiniCard::resetData(Id soldierID, std::optional<std::span<const SoldierSnap>> cards) {
    if (const auto card = getCardDate(soldierID, cards)) show(card->serverData);
}

void NewMiniCard::show(const SoldierSnap& troop) {
    const Row* stage = DataManager::getSoldierJieDuanFusion(troop.tempID, troop.jieDuan);
    // Checked before anything changes, so `troop_` and the picture stay in step.
    if (!stage) return;
    troop_ = troop;
    child<engine::Label>("lab_lv")->setText(fmt::format("Lv{}", troop.level));
    child<engine::Label>("lab_name")->setText(stage->text("jieDuanName"));
    child<ui::Image>("img_bg")->setImage(CardPictures::qualityGround(troop.jieDuan));
    CardParts::fitIcon(*find<ui::Image>("img"), CardPictures::portrait(stage->text("headIcon")), kNewMiniIconBox);
    setStar(troop.star);
    CardParts::setVisible(*this, {"lab_lv", "lab_name", "img"}, true);
}

void NewMiniCard::setStar(int star) {
    Node* panel = find("star_bg");
    panel->setVisible(true);
    CardParts::showStars(*panel, "img_star", star);

    // The old glow goes before the search, so a troop with too few stars does not keep it.
    if (cardEff_) cardEff_->removeFromParent();
    const Glow* glow = std::ranges::find_if(kGlows, [star](const Glow& glow) { return star >= glow.fromStar; });
    if (glow == std::end(kGlows)) return;
    auto* effect = panel->add(std::make_unique<engine::Skeleton>(glow->file), -1);
    effect->setPosition(kGlowPosition);
    effect->setAnimation("animation", true);
    cardEff_ = effect;
}

void NewMiniCard::showAddState() {
    child<ui::Image>("img_bg")->setImage(CardPictures::kEmptySlot);
    // The glow hangs under `star_bg` and disappears with it; `setStar` shows that panel again.
    CardParts::setVisible(*this, {"lab_lv", "lab_name", "img", "star_bg"}, false);
}

}  // namespace salient
