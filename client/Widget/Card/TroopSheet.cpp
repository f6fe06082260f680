/*
 * Stacks headings and attribute rows downwards in a scroll view that grows with them. Headings and
 * rows all go through place, which sets a node below what is there and then lets grow extend the
 * content. The rows hang at negative y from a single column node, so growth moves that one node
 * and leaves their own positions alone.
 */
#include "client/Widget/Card/TroopSheet.h"

#include "client/Global/CardRows.h"
#include "client/Global/SpecialAttack.h"
#include "client/Widget/Factories.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"
#include "common/Stats/Parsers.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr float kHeadingHeight = 34;
constexpr float kRowHeight = 27;
constexpr float kHeadingSize = 19;
constexpr Color kHeadingColor = Color::rgb(0x3f7a1c);

struct FieldAttribute {
    const char* name;
    const char* column;
};

constexpr FieldAttribute kSkills[] = {{"命中", "hit"},
                                      {"闪避", "dodge"},
                                      {"暴击", "criticalGaiLv"},
                                      {"暴击抵抗", "DefenseCrit"},
                                      {"暴击倍率", "criticalBeiLv"}};
constexpr FieldAttribute kSpecials[] = {
    {"爆炸防御", "explosionDefense"}, {"穿刺防御", "punctureDefense"}, {"震荡防御", "shockDefense"}};

}  // namespace

TroopSheet::TroopSheet(Size size, std::string_view folder)
    : ScrollView(size), row_(fmt::format("res/{}/XiangxiListItem.json", folder)) {
    column_ = content()->emplace<Node>();
}

void TroopSheet::clear() {
    // The column itself stays, since place goes on adding to it.
    column_->removeAllChildren();
    // Must come before grow, which adds to this height.
    used_ = 0;
    grow(0);
    scrollToPercent(0);
}

void TroopSheet::grow(float height) {
    used_ += height;
    setInnerSize({width(), used_});
    // Takes the height back from the view instead of used_, so the column hangs from the top of
    // whatever inner size the view has.
    column_->setY(innerSize().height);
}

void TroopSheet::place(std::unique_ptr<Node> node, float height) {
    node->setAnchor(Anchor::Center);
    // Uses the height before this strip, so it must run before grow. After a heading of 34, a row
    // of 27 is centred at -34 - 13.5 = -47.5, and used_ becomes 61.
    node->setPosition(width() / 2, -used_ - height / 2);
    column_->add(std::move(node));
    grow(height);
}

void TroopSheet::heading(std::string text) {
    place(Label::create({.text = std::move(text), .fontSize = kHeadingSize, .color = kHeadingColor}), kHeadingHeight);
}

void TroopSheet::attribute(std::string name, double value, double bonus) {
    std::unique_ptr<Node> row = csh::createNormal(row_);
    row->find<engine::Label>("Label_3")->setText(std::move(name));
    row->find<engine::Label>("Label_3_0")
        ->setText(bonus == 0 ? Tool::attributeText(value)
                             : fmt::format("{}+{}", Tool::attributeText(value), Tool::attributeText(bonus)));
    place(std::move(row), kRowHeight);
}

void TroopSheet::fieldAttributes(const CardData& card) {
    const PropertyAddition equipment = EquipPropertyParser::getParser(card.serverData.soldierEquipslotList);
    // Generic because the two tables are arrays of different lengths. The same column name reads
    // both the level's value and the equipment's bonus.
    const auto list = [&](const auto& attributes) {
        for (const auto& [name, column] : attributes) {
            attribute(name, card.level->number(column), equipment.column(column));
        }
    };
    heading("附加属性");
    list(kSkills);
    heading("特殊属性");
    const SpecialAttack& special = SpecialAttack::of(*card.soldier);
    // The row of the level table and the word before "伤害" both depend on the soldier; no equipment
    // bonus is passed here.
    attribute(special.kind + std::string("伤害"), card.level->number(special.column));
    list(kSpecials);
    // Only some troops and pieces bring fuel.
    const auto [fuel, added] = std::pair(card.level->number("attachOil"), equipment.column("attachOil"));
    // Tests the sum, so a troop without fuel of its own still gets the line when its equipment
    // adds some.
    if (fuel + added != 0) attribute("携带油量", fuel, added);
    attribute("油耗", card.soldier->number("decOil"));
}

}  // namespace salient
