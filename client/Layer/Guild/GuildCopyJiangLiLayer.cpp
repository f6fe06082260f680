/*
 * Shows one boss from the snapshot it is given: picture, name and words from the templates, the
 * damage so far, and the list of reward tiers. Everything is set up in the constructor, so later
 * changes to the boss do not reach an open panel. fillTier draws each tier and leaves the one that
 * holds the player's share untinted.
 */
#include "client/Layer/Guild/GuildBossBar.h"
#include "client/Layer/Guild/GuildCopyLayer.h"
#include "client/Widget/Card/CardManager.h"
#include "common/Data/DataManager.h"
#include "common/Rules/GuildRules.h"
#include "engine/Text/Label.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr Color kOtherTier{195, 195, 195};
constexpr float kTierCardPitch = 100;
constexpr int kUnfoldingTiers = 3;
constexpr float kUnfoldSeconds = 0.4f;

/// Whole per cents, rounded up; a lower bound of 1 stands for anything at all.
std::string rangeText(const DamageTier& tier) {
    // The bounds are in hundredths of a per cent. A tier from 1 to 500 reads 0.01%-5%, and one
    // from 501 to 1000 reads 6%-10%.
    const int lo = (tier.lo + 99) / 100;
    const int hi = (tier.hi + 99) / 100;
    return fmt::format("{}%-{}%", lo == 1 ? "0.01" : std::to_string(lo), hi);
}

// Sets the colour on the node and on everything below it, at any depth.
void tintAll(Node& node, Color color) {
    node.setColor(color);
    for (Node* child : node.children()) tintAll(*child, color);
}

void fillTier(Cell& cell, const DamageTier& tier, int share) {
    cell.find<engine::Label>("Label_2")->setText(rangeText(tier));
    Node* cards = cell.find("cards");
    // A cell can be filled more than once, so the cards of the previous tier have to go first.
    cards->removeAllChildren();
    for (int i = 0; i < std::ssize(tier.awards); ++i) {
        auto* card = cards->emplace<CardManager>(GOODSCARD_TYPE);
        card->resetData(tier.awards[i]);
        card->showClickTips();
        // The half step centres each card in its own 100 units: 50, 150, 250 and so on.
        card->setPosition((i + 0.5f) * kTierCardPitch, cards->height() / 2);
    }
    // Both cases set a colour, because a cell used again may still carry the tint of another tier.
    tintAll(*cell.find("bg"), tier.holds(share) ? Color::White : kOtherTier);
}

}  // namespace

GuildCopyJiangLiLayer::GuildCopyJiangLiLayer(const BossSnap& boss) : GuildPanel("res/ncsui/GuildCopyBoosBack.json") {
    const Row& row = DataManager::requireItem("GuildBossTemp", "bossTempID", boss.guanKaBossTempID);
    const Row& monster = DataManager::requireItem("MonsterTemp", "tempID", boss.monsterTempID);
    panel()->find<ui::Image>("head")->setImage(monster.text("headIcon") + ".png");
    panel()->find<engine::Label>("Label_6")->setText(monster.text("name"));
    panel()->find<engine::Label>("Label_6_0")->setText(row.text("words"));
    // An open or slain boss has figures to show. Any other one gets fixed texts, and its bars stay
    // as the layout has them.
    if (boss.isOpenAttack || isSlain(boss)) {
        panel()->find<engine::Label>("Label_7")->setText(boss.myHarm == 0 ? "未造成伤害" : ownDamageText(boss));
        panel()->find<engine::Label>("Label_8")->setText(shareText(shareOf(boss.curHp, boss.totalHp)) + "%");
        showBossHp(*panel(), boss);
    } else {
        panel()->find<engine::Label>("Label_7")->setText("未开启");
        panel()->find<engine::Label>("Label_8")->setText("100%");
    }

    auto* list = panel()->find("list")->emplace<ListView1<DamageTier>>(ListOptions{.size = {570, 264}, .spacing = 100});
    // The share is copied into the fill function, which is kept by the list and must not refer to
    // the constructor's argument.
    list->setAdapter(
        {.array = damageTiers(row.text("reward")),
         .build = cellLayout("res/ncsui/GuildCopyBoosItem.json"),
         .fill = [share = boss.myHarmDouPercent](Cell& cell, const DamageTier& tier) { fillTier(cell, tier, share); }});
    int index = 0;
    for (Cell* cell : list->tableView()->cells()) {
        // The count is raised before the test, so the first three cells unfold, after 0.2, 0.3 and
        // 0.4 seconds.
        if (++index > kUnfoldingTiers) break;
        Node* tier = cell->find("bg");
        // No width at first, so the tier stays unseen until its delay is over.
        tier->setScale(0, 1);
        tier->run(
            act::sequence({act::delay(0.1f + index / 10.0f), act::scaleTo(kUnfoldSeconds, 1, 1).eased(Ease::BackOut)}));
    }
}

}  // namespace salient
