/*
 * Fills one of two pages of a shared panel, then unfolds it. Both kinds of content go through
 * unfold(), which sizes the background, shows the matching page, shifts the panel onto the screen
 * and starts the animation. The panel must already have a parent and a position by then, as the
 * shift is worked out from where it stands.
 */
#include "client/Layer/TacticalMap/Display/ExpandNpcLayer.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "client/Widget/BaseRichText.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Render/Sprite.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr int kContainerTag = 7927;
constexpr std::string_view kBackground = "Image_11", kEnemyPage = "Image_2", kThingPage = "Label_12";
constexpr Size kEnemySize{244, 262};
constexpr Size kThingSize{244, 188};
constexpr float kFoldSeconds = 0.2f;
/// The screen's edges, and the bars along the upper and the lower one.
constexpr Vec2 kScreenMargin{10, 110};

}  // namespace

ExpandNpcLayer::ExpandNpcLayer()
    : container_(add(csh::createWidget("res/ncsui/MapSoldierPanel.json"))->find(kContainerTag)) {
    setCascadeOpacity(true);
    setVisible(false);
}

void ExpandNpcLayer::showEnemy(int monsterID, double hp) {
    fillEnemy(monsterID, hp);
    unfold(true);
}

void ExpandNpcLayer::showThing(std::optional<int> itemID) {
    if (itemID) fillThing(*itemID);
    unfold(false);
}

void ExpandNpcLayer::hide() {
    stopAllActions();
    run(act::sequence({act::scaleTo(kFoldSeconds, 0), act::hide()}));
}

void ExpandNpcLayer::fillEnemy(int monsterID, double hp) {
    const Row* monster = DataManager::getMonster(monsterID);
    const Row* skill = monster ? DataManager::getSkill(monster->text("skillIDs")) : nullptr;
    // Leaving before the first write keeps the page consistent: a missing skill also leaves the
    // name and figures untouched.
    if (!skill) return;
    const Node* page = container_->find(kEnemyPage);
    const auto write = [page](std::string_view label, const std::string& text) {
        page->find<engine::Label>(label)->setText(text);
    };
    write("Label_5", monster->text("name"));
    // Rounded up, so an enemy with 0.3 hit points left shows 1 and not 0.
    write("Label_10", fmt::format("{:.0f}/{}", std::ceil(hp), monster->text("hpMax")));
    write("Label_10_3", monster->text("physicAttack"));
    write("Label_10_4", monster->text("physicDefense"));
    write("Label_9_0_0", skill->text("name"));
    write("Label_9_0_0_1", BaseRichText(skill->text("skillDesc"), skill->text("number")).visibleText());
    page->find<engine::Sprite>("bzNode")->setImage(
        CardPictures::largeOccupationIcon(Occupation{monster->integer("occupation")}));
}

void ExpandNpcLayer::fillThing(int itemID) {
    const Row* thing = DataManager::getDataItem("zhangAiTEMP", "itemID", itemID);
    // An id is looked for among the obstacles' rows first; the second table is asked only if that
    // finds nothing.
    if (!thing) thing = DataManager::getDataItem("MapFunction01", "itemID", itemID);
    const Row* words = thing ? DataManager::getDataItem("words", "tempID", thing->text("words")) : nullptr;
    if (!words) return;
    auto* text = container_->find<engine::Label>(kThingPage);
    text->setText(words->text("words"));
    text->find<engine::Label>("Label_4")->setText(words->text("title"));
}

void ExpandNpcLayer::unfold(bool isEnemy) {
    container_->find(kBackground)->setSize(isEnemy ? kEnemySize : kThingSize);
    container_->find(kEnemyPage)->setVisible(isEnemy);
    container_->find(kThingPage)->setVisible(!isEnemy);
    // A fold still running ends by hiding the panel, so it has to be stopped before the panel is
    // shown again.
    stopAllActions();
    setVisible(true);
    // hide() leaves the scale at 0, so full scale is restored before the panel is measured.
    setScale(1);
    keepOnScreen();
    // Only the width starts from 0; the height is already 1, so the panel opens sideways.
    setScaleX(0);
    run(act::scaleTo(kFoldSeconds, 1).eased(Ease::BackOut));
}

void ExpandNpcLayer::keepOnScreen() {
    const Rect screen = VisibleRect::getVisibleRect();
    const Rect box = container_->find(kBackground)->worldBounds();
    const Vec2 lowest = Vec2{screen.left() - box.left(), screen.bottom() - box.bottom()} + kScreenMargin;
    const Vec2 highest = Vec2{screen.right() - box.right(), screen.top() - box.top()} - kScreenMargin;
    // A shift of 0 is kept if it lies within the limits. With the screen's left edge at 0 and the
    // box's at -30, lowest.x is 40 and the box moves to 10. If the box cannot satisfy both sides,
    // the right and upper limits win, being applied last.
    const Vec2 shift{std::min(std::max(0.0f, lowest.x), highest.x), std::min(std::max(0.0f, lowest.y), highest.y)};
    setPosition(parent()->toLocal(worldPosition() + shift));
}

}  // namespace salient
