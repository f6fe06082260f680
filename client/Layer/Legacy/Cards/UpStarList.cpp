/*
 * Lists a card's combination skills with their present bonuses and what the next star adds. The
 * owner passes pairs of rows to update, and fillSkill writes each pair into a cell. An arrow over
 * the list shows while a skill that the next star unlocks lies further on; it depends on the rows
 * and on the scroll offset kept in seen_.
 */
#include "client/Layer/Legacy/Cards/UpStarList.h"

#include <algorithm>

#include "client/Widget/Card/CardPictures.h"
#include "engine/Text/Label.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr int kArrowZ = 2;
constexpr Vec2 kArrowPlace{195, 70};
constexpr int kSkillCoverZ = 9;

// Ties a line of the cell's layout to the skill column whose percentage it shows.
struct Bonus {
    const char* line;
    const char* column;
};
constexpr Bonus kBonuses[] = {{"Image_9", "physicAttackPer"},
                              {"Image_9_1", "hpMaxPer"},
                              {"Image_9_0", "physicDefensePer"},
                              {"Image_9_2", "attackSpeedPer"}};

void buildSkill(Cell& cell) {
    cellLayout("res/ncsui/UpStarItem.json")(cell);
    cell.find("img_cover")->setZ(kSkillCoverZ);
}

void fillSkill(Cell& cell, const UpStarRow& row) {
    const Row& skill = *row.skill.row;
    cell.find<engine::Label>("lab_name")->setText(skill.text("skillName"));
    cell.find<ui::Image>("img")->setImage(CardPictures::icon(CardPictures::kSkillFolder, skill.integer("tempID")));
    for (const auto& [line, column] : kBonuses) {
        const int now = skill.integer(column);
        // A present 5 and a next 8 give "5%" and "(+3%)". Without a next row nothing is added.
        const int added = row.nextLevel ? row.nextLevel->integer(column) - now : 0;
        // A bonus that only starts with the next star keeps its line, as "0%" and "(+4%)"; the
        // line goes when both numbers are 0.
        cell.find(line)->setVisible(now != 0 || added != 0);
        cell.find(line)->find<engine::Label>("Label_12")->setText(fmt::format("{}%", now));
        cell.find(line)->find<engine::Label>("Label_13")->setText(added ? fmt::format("(+{}%)", added) : "");
    }
    const bool isUnlocked = row.skill.isUnlocked();
    // The cover lies over any skill that is not active, while the lock shows only on those not yet
    // unlocked. The label tells the two cases apart.
    cell.find("img_cover")->setVisible(!row.skill.isActive());
    cell.find("bg_lock")->setVisible(!isUnlocked);
    cell.find<engine::Label>("Label_7")->setText(isUnlocked ? "未激活"
                                                            : fmt::format("军衔{}级解锁", skill.text("unlockStar")));
}

// The row's own star is the card's present one, so a skill with unlockStar 3 in a row of star 2
// counts.
bool isOpenedByNextStar(const UpStarRow& row) {
    return row.skill.row->integer("unlockStar") == row.skill.row->integer("starSoldier") + 1;
}

}  // namespace

UpStarList::UpStarList(const ListOptions& options)
    : list_(emplace<ListView1<UpStarRow>>(options)),
      arrow_(add(std::make_unique<SkeletonPlayer>("res/ui_animation/arrow_green.json"), kArrowZ)) {
    arrow_->setPosition(kArrowPlace);
    arrow_->Play("arrow", true);
    list_->getOffsetIndex([this](int items) {
        seen_ = items;
        showArrow();
    });
    list_->setAdapter({.build = buildSkill, .fill = fillSkill});
}

void UpStarList::update(std::vector<UpStarRow> rows) {
    // An empty list takes its rows through setArray. A filled one has them exchanged in place, and
    // then its cells and the arrow are refreshed here.
    if (list_->getCount() == 0) return list_->setArray(std::move(rows));
    list_->array() = std::move(rows);
    list_->updateModify();
    showArrow();
}

void UpStarList::showArrow() {
    const std::vector<UpStarRow>& rows = list_->array();
    // The offset may be negative or lie past a shorter new list, so it is held within the rows.
    // With 4 rows and an offset of 6 the search range is empty and the arrow hides.
    const auto below = rows.begin() + std::clamp<std::ptrdiff_t>(seen_, 0, std::ssize(rows));
    arrow_->setVisible(std::any_of(below, rows.end(), isOpenedByNextStar));
}

}  // namespace salient
