#include "client/Roles/FloatingText.h"

#include <algorithm>
#include <cmath>

#include "base/Random.h"
#include "client/Effect/EffectManager.h"
#include "client/Widget/Geometry.h"
#include "engine/Render/Sprite.h"
#include "engine/Text/BitmapLabel.h"

namespace salient::FloatingText {
namespace {

/// The first glyph of each strip is its sign.
constexpr engine::DigitStrip kDamageDigits{"res/fnt/shanghai.png", {19, 21}, U'/'};
constexpr engine::DigitStrip kCriticalDigits{"res/fnt/baoji.png", {16, 20}, U'/'};
constexpr engine::DigitStrip kOverTimeDigits{"res/fnt/fumian.png", {16, 20}, U'/'};
constexpr engine::DigitStrip kHealDigits{"res/fnt/huifu.png", {16, 20}, U'/'};

constexpr int kDamageZ = 10002;
constexpr int kBelowDamageZ = 10001;
constexpr int kNoticeZ = 4000;

/// In widths of a text: room for its swell, and for a shake of the ground under it.
constexpr float kSwellRoom = 1.4f;
constexpr int kScatter = 50;
constexpr int kNumberHeight = 25;
constexpr float kBurstAboveNumber = 10;
constexpr float kTitleAboveNumber = 20;
constexpr Vec2 kSkillNameOffset{0, 40};

/// Marks the texts, which keep clear of each other.
constexpr int kTextTag = 71001;
/// A text begins so far above the one below it, which would else touch it on the way.
constexpr float kLineGap = 6;

Vec2 scattered() {
    return {base::Random::cosmetics().between(-kScatter, kScatter), kNumberHeight};
}

/// How far sideways a text may lie from its unit without being cut by the screen's edge, if the unit itself is in
/// sight.
float keptOnScreen(const Node& unit, float shift, float width) {
    const float toLeft = VisibleRect::leftBottom().x - unit.worldPosition().x;
    const float toRight = toLeft + VisibleRect::size().width;
    if (toLeft > 0 || toRight < 0) return shift;
    return std::max(toLeft + width / 2, std::min(shift, toRight - width / 2));
}

/// How high a text must begin so as to cover none that still floats there: those of a volley form a column.
float clearOfOthers(const Node& ground, Vec2 place, Size size) {
    std::vector<Rect> others;
    for (const Node* node : ground.children()) {
        if (node->tag() == kTextTag) others.push_back(node->bounds());
    }
    std::ranges::sort(others, {}, &Rect::bottom);
    for (const Rect& other : others) {
        if (other.intersects({place - size.center(), size})) place.y = other.top() + kLineGap + size.height / 2;
    }
    return place.y;
}

void launch(Node& ground, std::unique_ptr<Node> picture, Vec2 place, int z, const Action& flutter) {
    picture->setPosition(place);
    picture->run(act::sequence({flutter, act::removeSelf()}));
    ground.add(std::move(picture), z);
}

/// Returns where the text begins.
Vec2 release(const Node& unit, std::unique_ptr<Node> text, Vec2 offset, int z,
             const Action& flutter = EffectManager::getFlutterAction()) {
    if (!unit.parent()) return {};
    offset.x = keptOnScreen(unit, offset.x, text->width() * kSwellRoom);
    Vec2 place = unit.position() + offset;
    place.y = clearOfOthers(*unit.parent(), place, text->size());
    text->setTag(kTextTag);
    launch(*unit.parent(), std::move(text), place, z, flutter);
    return place;
}

Vec2 number(const Node& unit, double amount, const engine::DigitStrip& digits, int z) {
    const std::string text = fmt::format("/{}", std::llround(std::abs(amount)));
    return release(unit, std::make_unique<engine::BitmapLabel>(text, digits), scattered(), z);
}

}  // namespace

void damage(const Node& unit, double amount, bool isCritical) {
    const float height = number(unit, amount, isCritical ? kCriticalDigits : kDamageDigits, kDamageZ).y;
    if (!isCritical || !unit.parent()) return;
    launch(*unit.parent(), std::make_unique<engine::Sprite>("title/baoji03.png"),
           {unit.x(), height + kBurstAboveNumber}, kBelowDamageZ, EffectManager::getFlutterAction());
    release(unit, std::make_unique<engine::Sprite>("title/baoji02.png"), {0, height + kTitleAboveNumber - unit.y()},
            kBelowDamageZ);
}

void damageOverTime(const Node& unit, double amount) {
    number(unit, amount, kOverTimeDigits, kBelowDamageZ);
}

void heal(const Node& unit, double amount) {
    number(unit, amount, kHealDigits, kNoticeZ);
}

void miss(const Node& unit, Color tint) {
    auto word = std::make_unique<engine::Sprite>("title/miss.png");
    word->setColor(tint);
    release(unit, std::move(word), scattered(), kNoticeZ);
}

void skillName(const Node& unit, const std::string& name) {
    release(unit, std::make_unique<engine::BitmapLabel>(name, "res/fnt/fnt_style6.fnt"), kSkillNameOffset, kNoticeZ,
            EffectManager::getFlutterAction1());
}

}  // namespace salient::FloatingText
