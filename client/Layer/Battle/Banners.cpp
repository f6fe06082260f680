/*
 * Plays two skeleton animations and hangs leader figures and text on them. The versus banner waits
 * for the animation's "show" event to add its figures and for "hide" to take them away and call
 * back. The commander banner fills its band at once, drops figure and words after a fixed time,
 * and calls back when the band's animation ends. Both functions return while the animation is
 * still running.
 */
#include "client/Layer/Battle/Banners.h"

#include "client/Widget/Factories.h"
#include "client/Widget/SkeletonPlayer.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

struct VersusPlaces {
    Vec2 figure;
    Vec2 name;
};
constexpr VersusPlaces kVersusLeft{{-320, -13}, {-183, -42}};
constexpr VersusPlaces kVersusRight{{46, -25}, {183, -53}};
constexpr float kVersusFigureScale = 0.9f;
constexpr float kVersusNameSize = 30;

/// In fractions of the visible size, within the commander's half.
struct CommanderPlaces {
    float figureX;
    float wordsFromX;
    float wordsToX;
};
// The words slide outwards on both sides: with a screen 1000 wide, from 430 to 330 on the left
// half and from 80 to 180 on the right.
constexpr CommanderPlaces kCommanderLeft{0.14f, 0.43f, 0.33f};
constexpr CommanderPlaces kCommanderRight{0.37f, 0.08f, 0.18f};
constexpr float kCommanderFigureScale = 1.3f;
/// From the middle of the band: its lower edge, on which the figure stands, and the words.
constexpr float kFigureDrop = 90;
constexpr float kWordsDrop = 58;
constexpr float kCallSeconds = 1;
// Above the half's units, whose order starts from 1000, and above its hit effects at 1100.
constexpr int kBandZ = 2000;

void introduce(Node& stage, const Leader& leader, Side side, const VersusPlaces& places) {
    stage.add(leader.figure(side, kVersusFigureScale))->setPosition(places.figure);
    stage.add(
        Label::create({.text = leader.name, .fontSize = kVersusNameSize, .color = COLOR_BLACK, .pos = places.name}));
}

}  // namespace

void playVersusBanner(Node& parent, const Leader& player, const Leader& enemy, std::function<void()> leaving) {
    auto* banner = parent.emplace<SkeletonPlayer>("res/ui_animation/vs.json");
    banner->setPosition(VisibleRect::center());
    auto* stage = banner->emplace<Node>();
    // Both leaders are captured by value, because the event comes after this function has
    // returned.
    banner->addEventHandler("show", [stage, player, enemy] {
        introduce(*stage, player, Side::Left, kVersusLeft);
        introduce(*stage, enemy, Side::Right, kVersusRight);
        stage->emplace<SkeletonPlayer>("res/ui_animation/vs01.json")->Play("animations");
    });
    banner->addEventHandler("hide", [stage, leaving = std::move(leaving)] {
        stage->setVisible(false);
        leaving();
    });
    banner->playAndRemove("animations");
}

void playCommanderBanner(BattleHalf& half, const Leader& leader, int skillID, std::function<void()> done) {
    const Size screen = VisibleRect::size();
    const CommanderPlaces& places = half.side() == Side::Left ? kCommanderLeft : kCommanderRight;

    auto* band = half.add(std::make_unique<SkeletonPlayer>("res/ui_animation/general_skill.json"), kBandZ);
    band->setPosition(screen.at(Anchor::Left));
    band->Play("animations", false, [band, done = std::move(done)] {
        band->removeFromParent();
        done();
    });

    // Holds figure and words together, so that one removal clears both while the band may play on.
    auto* call = band->emplace<Node>();
    call->run(act::sequence({act::delay(kCallSeconds), act::removeSelf()}));
    auto* figure = call->add(leader.figure(half.side(), kCommanderFigureScale));
    // figureX marks the figure's middle, so half its width is taken off: at 0.14 of 1000 points, a
    // figure 200 wide is placed at 140 - 100 = 40.
    figure->setPosition(screen.width * places.figureX - figure->bounds().size.width / 2, -kFigureDrop);
    figure->PlayPoint(nullptr, true);

    // A skill without a row still gets its banner and figure, just no words.
    if (const Row* skill = DataManager::getDataItem("ZhiHuiGuanSkillTemp", "tempID", skillID)) {
        auto* words = call->emplace<engine::Sprite>("wenzi/" + skill->text("skillWords"));
        words->setPosition(screen.width * places.wordsFromX, -kWordsDrop);
        words->run(act::moveTo(kCallSeconds, {screen.width * places.wordsToX, -kWordsDrop}).eased(act::powerOut(3)));
    }
}

}  // namespace salient
