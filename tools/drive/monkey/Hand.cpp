/*
 * Decides where the monkey's finger goes and what it does there. Both kinds of touch take their
 * point from nextPoint, which either repeats the last one or has aim draw a new one. That draw is
 * weighted over the controls and captions on show, and a drawn point counts only if the touch
 * dispatcher confirms that a touch there would get through. The counts of earlier touches are
 * shared by both kinds and lower a control's weight from then on.
 */
#include "tools/drive/monkey/Hand.h"

#include <algorithm>

#include "client/Widget/Guide/HelpLayer.h"
#include "tools/drive/Target.h"

using namespace engine;

namespace drive {
namespace {

constexpr const char* kWords[] = {"猴子", "a", "'%\"<>", "很长很长很长很长很长很长很长的名字", "😀"};
// A value that is listed more often is drawn more often: no pause at all has three chances in
// nine.
constexpr double kPauses[] = {0, 0, 0, 0.05, 0.05, 0.1, 0.1, 0.2, 0.4};
/// Battles and marches need time to get anywhere.
constexpr double kDozeShare = 0.02;
constexpr double kDozeSeconds = 3;
constexpr double kUnhurriedPause = 0.5;

constexpr double kBlindShare = 0.1;
constexpr double kRepeatShare = 0.2;
constexpr double kDragShare = 0.1;
constexpr double kHoldShare = 0.01;
constexpr double kHoldSeconds = 1;

/// How much more than other things a way out attracts the finger.
constexpr double kExitWhileFumbling = 0.1;
// Beside twenty untouched controls of weight 1, a single untouched exit is drawn in 100 of 120
// cases.
constexpr double kExitWhileSeeking = 100;
constexpr double kCaptionWeight = 0.5;
constexpr double kHoleWeight = 10;
/// What is wider than this is a surface, which is touched anywhere, and not a control.
constexpr float kWidestControl = 250;

constexpr std::string_view kExitNames[] = {"back",     "backBtn",   "backButton",  "back_btn",      "backContainer",
                                           "btn_back", "close",     "closeBtn",    "btn_close",     "btn_skip",
                                           "btn_ok",   "returnBtn", "continueBtn", "helpJumpButton"};

// A bgBtn has too common a name to count by itself, so it is an exit only when its parent has a
// listed name.
bool isExit(const Node& node) {
    const auto isListed = [](const Node* named) { return named && std::ranges::count(kExitNames, named->name()) > 0; };
    return isListed(&node) || (node.name() == "bgBtn" && isListed(node.parent()));
}

/// Names a control in a way that outlasts its screen.
std::string keyOf(const Node& node) {
    // The key is the path from the root, such as root/panel/btn_ok, with the type's name for a
    // nameless node. Siblings of the same name share a key and thus a count.
    const char* self = node.name().empty() ? typeid(node).name() : node.name().c_str();
    return node.parent() ? keyOf(*node.parent()) + "/" + self : self;
}

// A node that listens must claim the touch itself. A caption does not listen, so it is enough that
// something above it in the tree claims the touch.
bool reaches(const std::vector<Node*>& claimants, const Node& node) {
    return std::ranges::any_of(claimants, [&](const Node* claimant) {
        return claimant == &node || (!node.hasTouchListener() && node.isBelow(*claimant));
    });
}

// Empty bounds count as covering every point, just as choices lets such a node be touched anywhere
// on the screen.
bool covers(const Node& node, Vec2 point) {
    return node.localBounds().isEmpty() || node.worldBounds().contains(point);
}

}  // namespace

std::vector<Node*> claimantsAt(Vec2 point) {
    TouchDispatcher& touches = Director::get().touches();
    touches.press(point);
    // The list is copied while the press lasts, before the cancel ends it.
    std::vector<Node*> claimants = touches.claimants();
    touches.cancel();
    return claimants;
}

void Hand::fumble() {
    const Keyboard& keyboard = Director::get().keyboard();
    if (keyboard.hasFocus()) keyboard.type(random_.pick(kWords));
    const Vec2 point = nextPoint(kExitWhileFumbling);
    if (random_.real() < kDragShare) {
        const Vec2 to = anywhere();
        driver_.drag(point, to, random_.real(0.05, 0.3));
    } else {
        // Holds are drawn only among the touches that are not drags, which makes them about 9 in
        // 1000.
        driver_.tapAt(point, random_.real() < kHoldShare ? kHoldSeconds : 0);
    }
    driver_.wait(random_.real() < kDozeShare ? kDozeSeconds : random_.pick(kPauses));
}

void Hand::seekExit() {
    driver_.tapAt(nextPoint(kExitWhileSeeking));
    driver_.wait(kUnhurriedPause);
}

Vec2 Hand::nextPoint(double exitWeight) {
    // A repeated point is neither tested nor counted again, and it may come from the other kind of
    // touch or from a screen that has since closed.
    if (!last_ || random_.real() >= kRepeatShare) last_ = aim(exitWeight);
    return *last_;
}

/// In drawing order.
std::vector<Hand::Choice> Hand::choices(double exitWeight) {
    const Rect screen = Director::get().visibleRect();
    std::vector<Choice> all;
    for (Node* node : shownNodes()) {
        if (const auto* guide = dynamic_cast<salient::HelpLayer*>(node); guide && !guide->hole().isEmpty())
            all.push_back({nullptr, guide->hole().center(), "hole", kHoleWeight});
        // A caption leads to what its screen picks by place: a building, a tab, a cell.
        if (!node->hasTouchListener() && node->visibleText().empty()) continue;
        // Cutting the box to the screen keeps the point on the visible part of a control, and
        // drops what lies wholly outside.
        const Rect box = node->localBounds().isEmpty() ? screen : node->worldBounds().intersection(screen);
        if (box.isEmpty()) continue;
        std::string key = keyOf(*node);
        // An exit that was touched four times weighs 100 / 5 = 20 while seeking, and a caption
        // touched once 0.5 / 2 = 0.25. The key has to be looked up here, before it is moved into
        // the choice.
        const double weight = (isExit(*node)              ? exitWeight
                               : node->hasTouchListener() ? 1
                                                          : kCaptionWeight) /
                              (1 + touched_[key]);
        all.push_back(
            {node, box.size.width > kWidestControl ? somewhereIn(box) : box.center(), std::move(key), weight});
    }
    return all;
}

Vec2 Hand::aim(double exitWeight) {
    if (random_.real() < kBlindShare || Director::get().isInTransition()) return anywhere();
    for (std::vector<Choice> left = choices(exitWeight); !left.empty();) {
        double lot = 0;
        for (const Choice& choice : left) lot += choice.weight;
        lot *= random_.real();
        // Weights of 1, 10 and 0.5 add up to 11.5; a lot of 5.75 falls to 4.75 and then to -5.25,
        // so the second is drawn. The search stops short of the last choice, which is taken if
        // rounding keeps the lot from going below 0.
        const auto drawn = std::find_if(left.begin(), left.end() - 1, [&](auto& c) { return (lot -= c.weight) < 0; });
        // The tutorial's hole has no node to check the claimants against, so its point is taken as
        // it is.
        if (!drawn->node) return drawn->point;

        const std::vector<Node*> claimants = claimantsAt(drawn->point);
        // Trying the point may have removed what was there.
        if (drawn->node && reaches(claimants, *drawn->node)) {
            ++touched_[drawn->key];
            return drawn->point;
        }
        // Each failed draw removes at least its own choice, so the loop ends.
        left.erase(drawn);
        if (claimants.empty()) continue;
        // What took the touch hides its neighbours too.
        const Node* cover = claimants.back();
        const auto front = std::ranges::find(left, cover, [](const Choice& choice) { return choice.node.get(); });
        if (front == left.end()) continue;
        const auto isHidden = [cover](const Choice& choice) { return choice.node && covers(*cover, choice.point); };
        // Choices are in drawing order, so those before the cover lie beneath it. Of these, the
        // ones whose point it covers are dropped without being tried; the hole has no node and
        // stays.
        left.erase(std::remove_if(left.begin(), front, isHidden), front);
    }
    return anywhere();
}

Vec2 Hand::somewhereIn(const Rect& box) {
    return box.at({random_.real(), random_.real()});
}

Vec2 Hand::anywhere() {
    return somewhereIn(Director::get().visibleRect());
}

}  // namespace drive
