/*
 * Shows a unit with its picture and numbers, or an empty slot with an add button. `initDate` keeps
 * the fill and then redraws from it, swapping the small goods card inside and adding the
 * equipment's bonus to the unit's own numbers. The cover and the plate have their own methods, and
 * a new fill leaves them as they are.
 */
#include "client/Widget/Older/ManoeuveringCard.h"

#include "client/Global/CardRows.h"
#include "client/Global/PlayerInfo.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Older/GoodsCard1.h"
#include "common/Stats/Parsers.h"
#include "engine/Text/Label.h"
#include "engine/UI/Layout.h"

namespace salient {
namespace {

constexpr int kPartsTag = 1;
constexpr int kCoverTag = 2;
constexpr Vec2 kSmallCardPosition{50, 70};

}  // namespace

// The fighting numbers go in without equipment; `showNumbers` adds that, and including it here
// would count it twice.
ManoeuveringCardFill ManoeuveringCardFill::of(const CardData& card) {
    return {.name = card.fusion().text("jieDuanName"),
            .lv = card.serverData.level,
            .live = card.level->number("hpMax"),
            .attack = card.level->number("physicAttack"),
            .defense = card.level->number("physicDefense"),
            .soldierID = card.serverData.soldierID,
            .starLv = card.soldier->integer("starLevel"),
            .type = card.occupation(),
            .star = card.serverData.jieDuan};
}

ManoeuveringCard::ManoeuveringCard(Vec2 pos, int slot) : slot_(slot) {
    background_ = add(ui::loadLayout("res/cards/ManoeuveringCard.json"))->as<ui::Image>();
    background_->setPosition(pos);
}

void ManoeuveringCard::initDate(const ManoeuveringCardFill& fill) {
    // Stored first, because `showSmallCard` and `showNumbers` read `fill_` and take no arguments.
    fill_ = fill;
    // Runs before the early return, so an emptied slot also loses its old picture. It goes by
    // `soldierID`, not by the name.
    showSmallCard();
    background_->child(kPartsTag)->setVisible(fill.name.has_value());
    background_->child("add_btn")->setVisible(!fill.name);
    if (!fill.name) return;

    if (fill.starLv && CardPictures::isGrade(*fill.starLv)) {
        find<ui::Image>("picLv")->setImage(CardPictures::gradeIcon(*fill.starLv));
    }
    if (fill.type) find<ui::Image>("picType")->setImage(CardPictures::occupationIcon(*fill.type));
    find<engine::Label>("name")->setText(*fill.name);
    showNumbers();
}

void ManoeuveringCard::showSmallCard() {
    if (smallCard_) smallCard_->removeFromParent();
    if (!fill_.soldierID) return;
    auto* card = background_->emplace<GoodsCard1>(
        GoodsCard1Desc{.pos = kSmallCardPosition, .tableName = CardTable::kTroop, .isButton = CardTouch::None});
    card->resetData({.cardID = fill_.soldierID, .hideNum = true});
    smallCard_ = card;
}

void ManoeuveringCard::showNumbers() {
    const SoldierSnap* card = PlayerInfo::findCard(fill_.soldierID);
    // A unit that is not among the player's cards gets a zero bonus and shows its own numbers
    // alone.
    const PropertyAddition bonus =
        card ? EquipPropertyParser::getParser(card->soldierEquipslotList) : PropertyAddition{};
    // The level travels as a double so that one format serves all four labels. Own hit points of
    // 1200 with a bonus of 150 show as 1350; fractions are rounded away.
    const std::pair<const char*, double> numbers[] = {{"lv_num", fill_.lv},
                                                      {"live_num", fill_.live + bonus.hpMax},
                                                      {"attack_num", fill_.attack + bonus.physicAttack},
                                                      {"defense_num", fill_.defense + bonus.physicDefense}};
    for (const auto& [label, value] : numbers) find<engine::Label>(label)->setText(fmt::format("{:.0f}", value));
}

void ManoeuveringCard::showCoverLayer(bool shown, std::string_view picture) {
    Node* cover = background_->child(kCoverTag);
    cover->setVisible(shown);
    // The picture is set only when the cover appears; hiding leaves the last one in place.
    if (shown) cover->child<ui::Image>("picture")->setImage(picture);
}

bool ManoeuveringCard::isShow() const {
    // The cover's own visibility is the state, so no separate flag can disagree with it. The plate
    // does not count.
    return background_->child(kCoverTag)->isVisible();
}

void ManoeuveringCard::showCoverLabel() {
    background_->child("coverLabel")->setVisible(true);
}

void ManoeuveringCard::removeCoverLabel() {
    background_->child("coverLabel")->setVisible(false);
}

}  // namespace salient
