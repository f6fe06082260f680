/*
 * Lays out the defeat panel and plays its entrance. After a lost stage the constructor compares
 * the army with the stage's advice in a row of bars, wires the buttons that lead to other screens,
 * and starts the entrance after a short delay. A lost robbery skips the comparison and starts at
 * once. The title and the board are scaled to nothing at first, so they stay unseen until
 * showAnimation pops them in.
 */
#include "client/Layer/Result/FightLostEndNode2.h"

#include "client/Com/Routes/Commander.h"
#include "client/Com/Routes/Shop.h"
#include "client/Com/Routes/Troop.h"
#include "client/Global/RunState.h"
#include "client/Layer/Result/ArmyStrength.h"
#include "client/Scene/FightScene.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

// Paired by index with the values of getDataPoint, so the two orders must stay the same.
constexpr const char* kBarNames[] = {"部队数量", "部队强度", "装备数量", "装备等级", "指挥官军衔", "指挥官装备"};
// The limit itself is not weak: 49 per cent is drawn in red, 50 in the normal colours.
constexpr int kWeakBelow = 50;
constexpr Color kWeakColor{255, 0, 0};
constexpr Color kFairColor{134, 57, 1};

constexpr float kOpeningDelay = 0.2f;
constexpr float kTitleDelay = 0.2f;
constexpr float kTitleSeconds = 0.5f;
constexpr float kCentreSeconds = 0.4f;
constexpr float kBarDelay = 0.6f;
constexpr float kBarRiseSeconds = 0.6f;
constexpr float kSecondsPerTurn = 10;

// scene is a function, not a finished scene, so a scene is built only when its button is tapped.
struct Jump {
    const char* button;
    std::unique_ptr<Scene> (*scene)();
};

constexpr Jump kJumps[] = {
    {"Button_28", [] { return Routes::troopScene(); }},
    {"Button_29", [] { return Routes::troopScene(); }},
    {"Button_30", Routes::commanderScene},
    {"Button_31", Routes::depotScene},
};

std::unique_ptr<Node> strengthBar(const char* name, int percent) {
    const bool isWeak = percent < kWeakBelow;
    auto row = csh::createNormal("res/ncsui/FightEndLostNode.json");
    auto* bar = row->find<ui::LoadingBar>("ProgressBar_7");
    bar->setImage(isWeak ? "progressbar/jindutiaored.png" : "progressbar/tili_tiao.png");
    bar->setPercent(percent);

    const auto write = [&](const char* widget, std::string text) {
        auto* label = row->find<engine::Label>(widget);
        label->setText(std::move(text));
        label->setTextColor(isWeak ? kWeakColor : kFairColor);
    };
    write("Label_3", name);
    write("Label_3_0", fmt::format("{}%", percent));
    return row;
}

}  // namespace

FightLostEndNode2::FightLostEndNode2(const ResultActions& actions, bool isRobResource) {
    Node* board = emplace<Node>();
    UIScale::place(board);
    lostText_ = board->add(csh::createNormal("res/ncsui/FightEndLoseEff.json"), 1);
    lostText_->setScale(0);
    lostText_->find("Image_4")->run(act::forever(act::rotateBy(kSecondsPerTurn, 360)));
    root_ = board->add(csh::createNormal("res/ncsui/FightEndLost1.json"));
    root_->setScaleX(0);
    // The board holds the content for both cases, and the part that does not apply is hidden.
    root_->child(isRobResource ? "Image_1" : "robbery")->setVisible(false);

    bar_ = emplace<ResultBar>(actions);
    if (isRobResource) {
        showAnimation();
    } else {
        bar_->showNextStageLocked();
        showStrength();
        wireJumps();
        delay(kOpeningDelay, [this] { showAnimation(); });
    }
}

void FightLostEndNode2::showStrength() {
    const auto percents = getDataPoint(ArmyFigures::ofPlayer(), ArmyAdvice::forStage(runState.PLAY_MAPID));
    for (std::size_t i = 0; i < percents.size(); ++i) {
        // The panels count from 1: index 0, the number of troops, goes to Panel_1, and index 5,
        // the commander's equipment, to Panel_6.
        root_->find(fmt::format("Panel_{}", i + 1))->add(strengthBar(kBarNames[i], percents[i]));
    }
}

void FightLostEndNode2::wireJumps() {
    for (const Jump& jump : kJumps) {
        root_->find<ui::Button>(jump.button)->onTap([scene = jump.scene] { leaveBattleFor(scene()); });
    }
}

void FightLostEndNode2::showAnimation() {
    // Counted from this call, the board pops in from 0 to 0.4 s, the title from 0.2 to 0.7 s, and
    // the bar rises from 0.6 to 1.2 s. The buttons thus come last.
    lostText_->run(act::sequence({act::delay(kTitleDelay), popIn(kTitleSeconds)}));
    root_->run(popIn(kCentreSeconds));
    bar_->rise(kBarDelay, kBarRiseSeconds, Ease::BackOut);
}

}  // namespace salient
