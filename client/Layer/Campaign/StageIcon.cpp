/*
 * Builds a stage's node from a layout card, a building and an arrow, and keeps it in step with the
 * player's record. build() has to run before update(), which reaches the building and the arrow
 * through showProgress(). The boss's screen is made once, whereas update() may be repeated: it
 * restarts the building's animation or adds a marker only where the state has changed. markerAt()
 * and isOnScreen() test points against the nodes as they stand.
 */
#include "client/Layer/Campaign/StageIcon.h"

#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Global/RedPointSystem/TaskRed.h"
#include "client/Roles/Role.h"
#include "client/Widget/csh.h"
#include "common/Rules/StageArmy.h"
#include "engine/Render/Sprite.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/Text/Label.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr Vec2 kIconCardPlace{65, 75};
constexpr Vec2 kBuildingPlace{75, 70};
/// The truck parks on the stage that is pointed at, so the hand comes from its rear, clear of the name below.
constexpr Vec2 kPointerPlace{32, 96};
constexpr float kPointerTurn = 135;
constexpr float kPointerScale = 0.8f;
constexpr Vec2 kArrowPlace{65, 120};
/// Lifts the arrow clear of the roof.
constexpr Vec2 kArrowAnchor{0.5f, -1.2f};
constexpr Vec2 kArrowRise{0, 30};
constexpr float kArrowSeconds = 0.5f;
constexpr int kCardZ = 2;
constexpr int kHintZ = 100;
constexpr Color kLevelTooLow{255, 10, 10};

constexpr Vec2 kTaskMarkPlace{148, 46};

constexpr Vec2 kScreenPlace{94, 60};
constexpr float kScreenScale = 0.7f;
constexpr Vec2 kBossPlace{55, 0};
constexpr float kSmallBossScale = 0.22f;
constexpr float kLargeBossScale = 0.32f;

struct Marker {
    MarkerKind kind;
    const char* holder;
    const char* animation;
};
// The order matters where the reaches of two markers overlap, since markerAt() returns the first
// hit: yellow, then blue, then red.
constexpr Marker kMarkers[] = {{MarkerKind::Yellow, "Panel_21", "yellow"},
                               {MarkerKind::Blue, "Panel_20", "blue"},
                               {MarkerKind::Red, "Panel_22", "red"}};
/// About a marker, in points of the screen.
constexpr Rect kMarkerReach{-50, -50, 100, 100};

// Being passed outranks the kind of stage, so the switch decides only for stages still to be won.
// Kinds without a case of their own share the default badge.
std::string_view badgeOf(const StageView& stage) {
    if (stage.record.isPass) return "guankazhuangtai_01";
    switch (stage.mapType()) {
        case StageKind::Plain: return "guankazhuangtai_02";
        case StageKind::Battle: return "guankazhuangtai_03";
        case StageKind::GreatBattle: return "guankazhuangtai_04";
        case StageKind::FieldBattle: return "guankazhuangtai_01";
        default: return "shuzibeijing_04";
    }
}

engine::Skeleton* addLooping(Node& parent, std::string_view file, std::string_view animation, Vec2 place = {}) {
    auto* skeleton = parent.emplace<engine::Skeleton>(file);
    skeleton->setAnimation(animation, true);
    skeleton->setPosition(place);
    return skeleton;
}

}  // namespace

// levelInk_ saves the label's colour from the layout before update() can paint it red, so that it
// can be put back once the level suffices. It reads card_, which must therefore stay declared
// ahead of it in the class.
StageIcon::StageIcon(const StageView& stage, int number)
    : card_(add(csh::createNormal("res/ncsui/GuanKaPanle_AnimaNode.json"), kCardZ)),
      levelInk_(card_->find<engine::Label>("Label_12_0")->textColor()) {
    card_->setPosition(kIconCardPlace);
    build(stage, number);
    showBoss(stage);
    update(stage);
}

void StageIcon::update(const StageView& stage) {
    showProgress(stage);
    // The limit itself suffices: for a levelLimit of 10, level 9 is shown in red and level 10 in
    // the layout's colour.
    const bool isLevelTooLow = PlayerInfo::state.player.level < stage.row->integer("levelLimit");
    card_->find<engine::Label>("Label_12_0")->setTextColor(isLevelTooLow ? kLevelTooLow : levelInk_);
    for (const Marker& marker : kMarkers) {
        Node* holder = card_->find(marker.holder);
        const bool isSet = stage.record.*flagOf(marker.kind) == 1;
        if (!isSet) holder->removeAllChildren();
        // The holder's children tell whether the marker is already up, so repeated updates do not
        // stack animations on each other. markerAt() relies on the same count.
        if (isSet && holder->childCount() == 0)
            addLooping(*holder, "res/CheckPointAnima/event.json", marker.animation)->setName(marker.animation);
    }
    const bool hasTask = TaskRed::checkPoints(stage.row->integer("bigChapterID"), stage.row->integer("chapter"),
                                              stage.row->integer("tempID"));
    ShowRedPoint::LogicTask(this, hasTask, kTaskMarkPlace);
}

void StageIcon::build(const StageView& stage, int number) {
    card_->find<engine::Label>("Label_5")->setText(std::to_string(number));
    card_->find<engine::Label>("Label_12")->setText(stage.row->text("name"));
    card_->find("Image_15")->setVisible(stage.mapType() == StageKind::Plain);
    card_->find<engine::Label>("Label_12_0")->setText("Lv." + stage.row->text("levelLimit"));

    // No animation is chosen here; showProgress() picks it by whether the stage is passed.
    building_ = emplace<engine::Skeleton>(fmt::format("res/CheckPointAnima/{}.json", stage.row->text("building")));
    building_->setPosition(kBuildingPlace);
    arrow_ = add(std::make_unique<engine::Sprite>("icon/jiantou2.png"), kHintZ);
    arrow_->setAnchor(kArrowAnchor);
    arrow_->setPosition(kArrowPlace);
    // The second move undoes the first, so the arrow comes back to its place after each second and
    // does not drift.
    arrow_->run(
        act::forever(act::sequence({act::moveBy(kArrowSeconds, kArrowRise), act::moveBy(kArrowSeconds, -kArrowRise)})));
}

void StageIcon::showProgress(const StageView& stage) {
    const bool isPassed = stage.record.isPass;
    const std::string_view look = isPassed ? "broken_idle" : "idle";
    // Compared first, so that an update without a change leaves the running loop alone.
    if (building_->animation() != look) building_->setAnimation(look, true);
    arrow_->setVisible(!isPassed);
    card_->find<ui::Image>("Image_4")->setImage(fmt::format("guankaditu/{}.png", badgeOf(stage)));

    // A single star stands in the middle.
    const int stars = stage.record.maxPassStar;
    // Image_10 is lit first, then Image_9, then Image_11: two stars show the first two, and none
    // hides all three.
    card_->find("Image_9")->setVisible(stars >= 2);
    card_->find("Image_10")->setVisible(stars >= 1);
    card_->find("Image_11")->setVisible(stars >= 3);
}

void StageIcon::showBoss(const StageView& stage) {
    // Stages with a map, or with no picture named, get no screen. screen_ then stays null, which
    // isOnScreen() takes as a miss.
    if (!isBattleWithoutMap(stage.row->integer("mapType")) || stage.row->text("TVPicture").empty()) return;
    const bool isLarge = stage.mapType() == StageKind::GreatBattle;
    Node* screen = card_->add(
        csh::createNormal(isLarge ? "res/CheckPointUI/GuanKaPanleTv2.json" : "res/CheckPointUI/GuanKaPanleTv.json"));
    screen->setPosition(kScreenPlace);
    screen->setScale(kScreenScale);
    screen_ = screen->find("screen");

    RoleArgs monster;
    // The column is tested as text above and read as a number here, since it holds the monster's
    // ID.
    monster.id = stage.row->integer("TVPicture");
    monster.isMonster = true;
    Role* boss = screen->find("Panel_5")->emplace<Role>(monster, isLarge ? kLargeBossScale : kSmallBossScale);
    boss->setPosition(kBossPlace);
    boss->HideUI();
    boss->Run();
}

std::optional<MarkerKind> StageIcon::markerAt(Vec2 world) const {
    for (const Marker& marker : kMarkers) {
        const Node* holder = card_->find(marker.holder);
        // An empty holder cannot be hit. The point is measured from the holder's origin: with the
        // holder at (200, 300), a tap at (240, 260) gives (40, -40) and hits, while (260, 300)
        // gives (60, 0) and misses.
        if (holder->childCount() > 0 && kMarkerReach.contains(world - holder->toWorld({}))) return marker.kind;
    }
    return std::nullopt;
}

bool StageIcon::isOnScreen(Vec2 world) const {
    return screen_ && screen_->worldBounds().contains(world);
}

// Each call adds another hand and keeps no pointer to it, so one call per icon is enough.
void StageIcon::showPointer() {
    Node* pointer = addLooping(*this, "res/ui_animation/tishi.json", "animation", kPointerPlace);
    pointer->setZ(kHintZ);
    pointer->setRotation(kPointerTurn);
    pointer->setScale(kPointerScale);
}

}  // namespace salient
