/*
 * Shows one troop after a battle: its figure, level, experience and stats, with the old values
 * beside the new if it has risen. The widgets come from the caller, and the sheet stays hidden
 * until a card is shown. Showing a card replaces the figure on the stand, and the celebration then
 * plays on that same stand. So a card must have been shown before its level-up is celebrated.
 */
#include "client/Layer/Result/TroopGainSheet.h"

#include "client/Com/SoundEffects.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Result/PlayerGainPanel.h"
#include "client/Roles/Role.h"
#include "client/Widget/Bar/NewStarBar.h"
#include "client/Widget/Bar/ProgressBar.h"
#include "client/Widget/SkeletonPlayer.h"
#include "common/Data/DataManager.h"
#include "common/Stats/Parsers.h"
#include "engine/Particle/ParticleSystem.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr float kFigureScale = 0.75f;
constexpr Vec2 kEffectPlace{0, -30};
constexpr float kRibbonScale = 0.5f;

struct Stat {
    std::string_view widget;
    std::string_view column;
};

// Each widget name is the stem of two labels, as "hpLabel1" and "hpLabel2". The column is read
// both from the level's row and from the equipment.
constexpr Stat kStats[] = {
    {"attack", "physicAttack"},
    {"defense", "physicDefense"},
    {"hp", "hpMax"},
    {"speed", "attackSpeed"},
};

// The win plays once, and the idle queued behind it then loops.
void cheer(UnitFigure& figure) {
    figure.setAnimation(UnitAnimation::kWin);
    figure.addAnimation(UnitAnimation::kIdle, true);
}

}  // namespace

// Tells what keeps a card from growing, and the first reason found wins. At level 40 with a player
// of level 40 it is the player's level, even if the stage also ends at 40. With a player of level
// 50 and a stage that ends at 40 it is the stage. An empty text means that no cap is reached.
std::string_view capBadge(const SoldierSnap& card, int playerLevel) {
    if (card.level == kTopLevel) return "title/max.png";
    if (playerLevel <= card.level) return "wenzi/zi_02.png";
    // The advance stages have the same caps in every occupation.
    const Row* stage = DataManager::getDataItemByTwoKey("SoldierJinJieTemp", "occupation", 1, "jieDuan", card.jieDuan);
    return stage && stage->integer("maxLevel") == card.level ? "wenzi/zi_01.png" : "";
}

TroopGainSheet::TroopGainSheet(std::unique_ptr<Node> widgets) {
    add(std::move(widgets));
    setVisible(false);
    stand_ = find("stand");

    Node* detail = find("detailBg");
    stars_ = detail->emplace<NewStarBar>(NewStarBar::Family::Large);
    stars_->setPosition(detail->size().at(Anchor::Top));
    Node* track = find("expBg");
    bar_ = track->emplace<ProgressBar>(
        ProgressBarDesc{.img = "progressbar/jingayantiaobig.png", .isScale9 = false, .pos = track->size().center()});
}

void TroopGainSheet::show(const CardData& card, const Growth::Card& gain) {
    setVisible(true);
    const SoldierSnap& snap = card.serverData;
    find<engine::Label>("nameLabel")->setText(card.fusion().text("jieDuanName"));
    find<engine::Label>("lvLabel")->setText(std::to_string(snap.level));
    stars_->updateStar(snap.star);
    showFigure(snap);
    showExperience(snap, gain.exp);
    showStats(card, gain);
}

// Takes everything off the stand, a level-up effect that still plays included. `figure_` is not
// reset, so it must not be used again until a new figure is shown.
void TroopGainSheet::clearFigure() {
    stand_->removeAllChildren();
}

void TroopGainSheet::showFigure(const SoldierSnap& card) {
    clearFigure();
    figure_ = stand_->emplace<Role>(RoleArgs{{.id = card.tempID, .jieduan = card.jieDuan}});
    figure_->HideUI();
    figure_->setScale(kFigureScale);
    figure_->showLampstand();
    find<ui::Image>("armyIcon")->setImage(figure_->getRoleSpritePath());
}

void TroopGainSheet::showExperience(const SoldierSnap& card, int gained) {
    find<engine::Label>("expLabel")->setText(fmt::format("{}/{}", card.exp, card.expOfUpgrade));
    bar_->setPercent(expPercent(card.exp, card.expOfUpgrade));
    find<engine::Label>("expAddLabel")->setText(gained == 0 ? "" : fmt::format("Exp+{}", gained));

    // The badge explains why nothing was gained, so a card that did gain experience gets none,
    // even if it has now reached a cap.
    const std::string_view cap = gained == 0 ? capBadge(card, PlayerInfo::state.player.level) : "";
    auto* badge = find<ui::Image>("badge");
    badge->setVisible(!cap.empty());
    if (!cap.empty()) badge->setImage(cap);
}

void TroopGainSheet::showStats(const CardData& card, const Growth::Card& gain) {
    const SoldierSnap& snap = card.serverData;
    // Without a level-up, or without a row for the old level, there is nothing to compare, and the
    // stats show a single value.
    const Row* oldLevel = gain.levelUp ? DataManager::getLevel(snap.tempID, gain.levelUp->src) : nullptr;
    showStat("fight", snap.fightValue, oldLevel ? std::optional<double>(gain.fightValueBefore) : std::nullopt);

    // Today's equipment is added to both sides, so that the difference is that of the level alone.
    // A level row that goes from 100 to 110, with 20 from equipment, shows 120 and 130.
    const PropertyAddition equipment = EquipPropertyParser::getParser(snap.soldierEquipslotList);
    for (const Stat& stat : kStats) {
        const auto valueAt = [&](const Row& level) {
            return level.number(stat.column) + equipment.column(stat.column);
        };
        showStat(stat.widget, valueAt(*card.level), oldLevel ? std::optional(valueAt(*oldLevel)) : std::nullopt);
    }
}

void TroopGainSheet::showStat(std::string_view name, double now, std::optional<double> before) {
    // Without an old value the first label takes the present one and the second is hidden. Values
    // are rounded to whole numbers for display: 12.6 shows as 13.
    find<engine::Label>(fmt::format("{}Label1", name))->setText(fmt::format("{:.0f}", before.value_or(now)));
    auto* after = find<engine::Label>(fmt::format("{}Label2", name));
    after->setText(fmt::format("{:.0f}", now));
    after->setVisible(before.has_value());
}

void TroopGainSheet::celebrate(std::function<void()> done) {
    auto* effect = stand_->emplace<SkeletonPlayer>("res/ui_animation/levelup.json");
    effect->setPosition(kEffectPlace);
    // The ribbons, the cheering and the sound wait for the effect's own event rather than its
    // start. The handler is set before the effect plays.
    effect->addEventHandler("show", [this] {
        auto* ribbons = stand_->emplace<engine::ParticleSystem>("res/particle/ribbon/ribbon.plist");
        ribbons->setScale(kRibbonScale);
        ribbons->removeWhenDone();
        cheer(*figure_);
        // The followers are figures of their own and have to be told separately.
        for (Follower* follower : figure_->followTable()) cheer(*follower);
        se::PlayEffect("res/sound/levelup_s.mp3");
    });
    // The effect is taken off the stand before `done` runs, so the caller finds it gone.
    effect->Play("levelup", false, [effect, done = std::move(done)] {
        effect->removeFromParent();
        done();
    });
}

}  // namespace salient
