/*
 * Lists the combination skills of a card, one cell for each. update() gets the entries from
 * groupSkillsOf() and hands them to the list, which works with the two functions below: build()
 * makes a cell with its troop cards once, and fill() writes an entry into it. Both reach a troop
 * card by its place name and kMemberTag.
 */
#include "client/Layer/Troop/SkillPanel.h"

#include "client/Com/Routes/Troop.h"
#include "client/Global/PlayerInfo.h"
#include "client/Widget/Card/Benefits.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr int kMemberTag = 10;
constexpr Vec2 kMemberPlace{47, 45};
// A needed troop that is fielded lies above the cover.
constexpr int kCoverZ = 9;
constexpr int kLitZ = 10;
constexpr int kDarkZ = 1;

std::string placeName(std::size_t place) {
    // Places count from 0 but the layout from 1, so place 0 is "panel1".
    return fmt::format("panel{}", place + 1);
}

void build(Cell& cell) {
    cellLayout("res/ncsui/SkillItem.json")(cell);
    cell.find("img_cover")->setZ(kCoverZ);
    // Creates a card for the largest possible number of troops; fill() hides the holders that an
    // entry does not need.
    for (std::size_t place = 0; place < GroupSkillEntry::kMostTroops; ++place) {
        auto* card = cell.find(placeName(place))->add(std::make_unique<CardManager>(MINICARD_TYPE), {}, kMemberTag);
        card->setPosition(kMemberPlace);
        // The id is read at the tap, so a refilled cell opens the troop that it shows now.
        card->bg()->onTap([card] { Routes::openAtlasDetail(card->id()); });
        // Lets the touch pass on to the list, so that a drag which begins on a card can still
        // scroll.
        card->bg()->setSwallowTouches(false);
    }
}

void fill(Cell& cell, const GroupSkillEntry& entry) {
    const Row& skill = *entry.row;
    cell.find<engine::Label>("lab_name")->setText(skill.text("skillName"));
    showBenefits(cell, skill);
    cell.find<ui::Image>("icon")->setImage(CardPictures::icon(CardPictures::kSkillFolder, skill.integer("tempID")));

    const bool isUnlocked = entry.isUnlocked();
    // The cover lies over an entry that is not active, unlocked or not, while the lock shows only
    // before the unlocking star.
    cell.find("img_cover")->setVisible(!entry.isActive());
    cell.find("bg_lock")->setVisible(!isUnlocked);
    cell.find<engine::Label>("lab_star")
        ->setText(isUnlocked ? "未激活" : fmt::format("军衔{}级解锁", skill.text("unlockStar")));

    for (std::size_t place = 0; place < GroupSkillEntry::kMostTroops; ++place) {
        Node* holder = cell.find(placeName(place));
        // With two needed troops, places 0 and 1 are shown and the rest are hidden and skipped.
        holder->setVisible(place < entry.needed.size());
        if (!holder->isVisible()) continue;
        const NeededTroop& troop = entry.needed[place];
        // The cover has z 9, so a fielded troop at 10 stays bright and others at 1 are dimmed.
        // While the skill is locked, all of them stay below.
        holder->setZ(isUnlocked && troop.use == TemplateUse::InFormation ? kLitZ : kDarkZ);
        auto* card = holder->child<CardManager>(kMemberTag);
        card->resetData(Constant::TYPETAB::SOLDIER, troop.tempID, 1);
        card->hideLevel();
        card->hideNum();
        card->hideOccupation();
        card->hideStar();
        card->hideAttack();
    }
}

}  // namespace

SkillPanel::SkillPanel() {
    Node* panel = add(csh::createNormal("res/ncsui/SkillPanel.json"));
    Node* area = panel->find("list");
    list_ = area->emplace<ListView1<GroupSkillEntry>>(ListOptions{.size = area->size(), .spacing = 126});
    list_->setAdapter({.build = build, .fill = fill});
}

void SkillPanel::update(Id soldierID) {
    const SoldierSnap* card = PlayerInfo::findCard(soldierID);
    if (!card) return;
    std::vector<GroupSkillEntry> skills = groupSkillsOf(card->tempID, card->star);
    // std::exchange() stores the new id and returns the old one, so this compares with the card
    // shown before. Another card gets a fresh list; the same card has its entries replaced and its
    // cells updated in place.
    const bool isAnother = std::exchange(shown_, soldierID) != soldierID;
    if (isAnother) return list_->setArray(std::move(skills));
    list_->array() = std::move(skills);
    list_->updateModify();
}

}  // namespace salient
