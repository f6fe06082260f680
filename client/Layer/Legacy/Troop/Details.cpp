/*
 * Fills the sheet from a single CardData that the constructor looks up. showCard() writes the head
 * and the figure, showAttributes() the numbers. Most labels bear the name of the column they show,
 * so one name serves both to read a value and to find its label, and a column renamed in the table
 * has to be renamed in the layout too. The two buttons that lead on share leaveFor(), which
 * replaces the sheet by the next panel.
 */
#include "client/Layer/Legacy/Troop/Details.h"

#include "client/Global/CardRows.h"
#include "client/Global/SpecialAttack.h"
#include "client/Layer/Legacy/Troop/TroopAdvanced.h"
#include "client/Layer/Legacy/Troop/Upgrade.h"
#include "client/Layer/Troop/TroopFigure.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"
#include "common/Stats/Parsers.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

constexpr Vec2 kDetailsFigure{90, 34};

/// The columns of `SoldierLevelProperty` to which equipment adds. Each value stands in the label of that name.
constexpr const char* kAttributes[] = {"hpMax",         "physicAttack",     "physicDefense",   "attackSpeed",
                                       "criticalBeiLv", "explosionDefense", "punctureDefense", "shockDefense",
                                       "attachOil",     "rainyDay",         "snowyDay",        "mountain",
                                       "thetown"};
/// Those that are ratings, while equipment adds to the chance that comes of them.
constexpr const char* kRatings[] = {"hit", "dodge", "criticalGaiLv"};

}  // namespace

Details::Details(Id soldierID) {
    Node* panel = add(csh::createNormal("res/older_troop/details.json"));
    panel->setPosition(VisibleRect::center());
    setView(*panel);
    // Throws if the id belongs to no card, so the caller must pass one that the player has.
    const CardData card = DataManager::getDataBySoldierID(soldierID).value();
    showCard(card);
    showAttributes(card);
    panel->find<ui::Button>("btn_close")->onTap([this] { close(); });
    panel->find<ui::Button>("btn_upgrade")->onTap([=, this] { leaveFor(std::make_unique<Upgrade>(soldierID)); });
    panel->find<ui::Button>("btn_advance")->onTap([=, this] { leaveFor(std::make_unique<TroopAdvanced>(soldierID)); });
}

void Details::showCard(const CardData& card) {
    find<engine::Label>("title")->setText(card.soldier->text("name"));
    find<engine::Label>("level")->setText(fmt::format("LV {}", card.serverData.level));
    CardParts::showStars(*find("stars"), "star", card.serverData.jieDuan);
    find<ui::Image>("grade")->setImage(CardPictures::gradeIcon(card.soldier->integer("starLevel")));
    find<ui::Image>("arm")->setImage(CardPictures::occupationIcon(card.occupation()));
    showTroopFigure(*find("figure"), card.serverData, kDetailsFigure);
}

void Details::showAttributes(const CardData& card) {
    const auto write = [this](const char* label, double value) {
        find<engine::Label>(label)->setText(Tool::attributeText(value));
    };
    // Adds up what the worn pieces give once, and is then asked column by column.
    const PropertyAddition equipment = EquipPropertyParser::getParser(card.serverData.soldierEquipslotList);
    for (const char* column : kAttributes) write(column, card.level->number(column) + equipment.column(column));
    for (const char* column : kRatings) {
        // Equipment gives the chance as a fraction: 0.05 becomes 5, and a rating of 120 reads
        // "120+5%". The two are not added up, since one is a rating and the other a percentage.
        // Without a bonus the plain rating written first remains.
        const double bonus = 100 * equipment.column(column);
        write(column, card.level->number(column));
        if (bonus != 0) {
            find<engine::Label>(column)->setText(
                fmt::format("{}+{}%", Tool::attributeText(card.level->number(column)), Tool::attributeText(bonus)));
        }
    }
    // These come from the troop's template and not from its level, and equipment adds nothing to
    // them here.
    for (const char* column : {"levelPoint", "decOil", "view"}) write(column, card.soldier->number(column));

    // With 30 of 120 points the label says 90 and the bar stands at 25 percent. A level that needs
    // 0 points gets a full bar, which also avoids a division by zero.
    const int needed = card.level->integer("exp");
    write("exp", needed - card.serverData.exp);
    find<ui::LoadingBar>("progress")->setPercent(needed == 0 ? 100 : 100.0 * card.serverData.exp / needed);
    // The troop's kind of attack decides both the name of the damage and the level column that it
    // is read from.
    const SpecialAttack& special = SpecialAttack::of(*card.soldier);
    find<engine::Label>("damageName")->setText(special.kind + std::string("伤害"));
    write("damage", card.level->number(special.column));
    // Not every occupation need have one that it beats; without it the picture stays as the layout
    // has it.
    if (const auto beaten = Tool::checkOcc(card.occupation())) {
        find<ui::Image>("beaten")->setImage(CardPictures::largeOccupationIcon(*beaten));
    }
}

void Details::leaveFor(std::unique_ptr<OlderPanel> panel) {
    // The next panel has to open first: removing the parent takes this sheet along, so nothing may
    // use the sheet after that.
    openInWindow(std::move(panel));
    parent()->removeFromParent();
}

}  // namespace salient
