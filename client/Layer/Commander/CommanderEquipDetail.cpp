/*
 * Shows what a piece of commander equipment gives at a certain level: its base stats, the bonus
 * tied to one commander, and the list of attributes unlocked by level. The constructor sets what
 * does not depend on the level, then setLevel() fills in the rest and can be called again whenever
 * the piece grows. The wearer is fixed at construction; he decides whether the buttons show and
 * whether the commander's bonus counts as active.
 */
#include "client/Layer/Commander/CommanderEquipDetail.h"

#include "client/Global/Lookups.h"
#include "client/Layer/Commander/EquipStats.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Stats/CommanderEquipment.h"

namespace salient {
namespace {

constexpr Size kUnlockListSize{320, 66};
constexpr float kUnlockPitch = 22;

std::string attributeLine(const Row& row, std::string_view code, std::string_view amount) {
    return fmt::format("{}：   {}", Tool::getPropertyDesByType(row.text(code)), row.text(amount));
}

}  // namespace

// panel_ has to be initialised before unlocks_, which is placed inside it. The adapter is set here
// without any rows; they arrive through setLevel(), which therefore comes last.
CommanderEquipDetail::CommanderEquipDetail(int equipTempID, int level, std::optional<int> wearer)
    : panel_(add(csh::createNormal("res/ncsui/commanderEquipDetailPanel.json"))),
      unlocks_(panel_->find("unlocks")->emplace<ListView1<const Row*>>(
          ListOptions{.size = kUnlockListSize, .spacing = kUnlockPitch, .closeDrawRunner = true})),
      equipTempID_(equipTempID),
      wearer_(wearer) {
    panel_->find("card")->emplace<CardManager>(GOODSCARD_TYPE)->setName("piece");
    panel_->find<CardManager>("piece")->showClickTips();
    const Row& piece = DataManager::requireItem("EquipTemp", "tempID", equipTempID);
    panel_->find<engine::Label>("lab_name")->setText(piece.text("name"));
    // What is only shown has words where a worn piece has its buttons.
    panel_->find<engine::Label>("lab_about")->setText(wearer ? "" : piece.text("description"));
    unlocks_->setAdapter({
        .build = cellLayout("res/ncsui/commanderUnlockEquipCell.json"),
        .fill =
            [this](Cell& cell, const Row* row) {
                const int unlockLevel = row->integer("equipLevel");
                cell.find<engine::Label>("lab_attribute")
                    ->setText(attributeLine(*row, "unlockAttribute", "unlockNumber"));
                cell.find<engine::Label>("lab_hint")->setText(fmt::format("({}级解锁)", unlockLevel));
                // The row of the present level already counts as unlocked. With an unlockLevel of
                // 10, hint and cover show at level 9 and are gone at level 10.
                for (const char* part : {"lab_hint", "cover"}) cell.find(part)->setVisible(unlockLevel > level_);
            },
    });
    for (ui::Button* button : {btn_change(), btn_off()}) button->setVisible(wearer.has_value());
    setLevel(level);
}

void CommanderEquipDetail::setLevel(int level) {
    // level_ must be set before initUnLockProperty() hands the rows to the list, because the cells
    // compare their unlock level with it.
    level_ = level;
    auto* card = panel_->find<CardManager>("piece");
    card->resetData(Constant::TYPETAB::GOODS, equipTempID_, 1, CardSnap{.level = level});
    card->hideNum();
    panel_->find<engine::Label>("lab_level")->setText(fmt::format("等级：{}", level));
    initBaseProperty(level);
    initActivationProperty(level);
    initUnLockProperty();
}

void CommanderEquipDetail::initBaseProperty(int level) {
    const Row& row = DataManager::requireItem("EquipLevelTemp", "tempID", equipTempID_, "equipLevel", level);
    const std::vector<EquipStat> stats = shownStats(row);
    // The panel has two stat labels. With one stat the second label is hidden, and stats beyond
    // the second are not shown.
    for (std::size_t line = 0; line < 2; ++line) {
        auto* label = panel_->find<engine::Label>(fmt::format("lab_stat{}", line + 1));
        label->setVisible(line < stats.size());
        if (line < stats.size())
            label->setText(fmt::format("{}：  {}", stats[line].name, row.text(stats[line].column)));
    }
}

// The level's row names the one commander for whom the bonus works. If there is no such row, or it
// names nobody in the table, the text for no activation takes the place of the bonus line.
void CommanderEquipDetail::initActivationProperty(int level) {
    const Row* row = CommanderEquipment::levelRow(equipTempID_, level);
    const int favourite = row ? row->integer("activationConditions") : 0;
    const Row* commander = DataManager::getDataItem("ZhiHuiGuanTemp", "leaderTempID", favourite);
    // An empty wearer_ equals no number, so a piece that nobody wears shows its bonus under hint
    // and cover. The same goes for a piece worn by another commander.
    const bool isActive = wearer_ == favourite;
    panel_->find("lab_noActivation")->setVisible(!commander);
    panel_->find("lab_activation")->setVisible(commander != nullptr);
    for (const char* part : {"lab_activationHint", "activationCover"}) {
        panel_->find(part)->setVisible(commander && !isActive);
    }
    if (!commander) return;
    panel_->find<engine::Label>("lab_activation")
        ->setText(attributeLine(*row, "activationAttributes", "activationNumber"));
    panel_->find<engine::Label>("lab_activationHint")->setText(fmt::format("({}装备时激活)", commander->text("name")));
}

void CommanderEquipDetail::initUnLockProperty() {
    std::vector<const Row*> rows = DataManager::getDataTable("zhiHuiGuanEquipLevelTemp", "tempID", equipTempID_);
    // Levels that unlock nothing are left out. Those still to be reached stay in, so the list has
    // the same rows at each level and only the covers change.
    std::erase_if(rows, [](const Row* row) { return row->text("unlockAttribute").empty(); });
    panel_->find("lab_noUnlock")->setVisible(rows.empty());
    unlocks_->setArray(std::move(rows));
}

}  // namespace salient
