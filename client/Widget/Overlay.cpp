/*
 * Finds the scene for popups and controls touches as they come and go. Two plain child nodes at
 * the highest z do the blocking: Unread for a moment after a page appears, and the shield once a
 * veil begins to close. The shield doubles as the flag that isClosing reads.
 */
#include "client/Widget/Overlay.h"

#include <limits>

#include "base/Error.h"
#include "client/Widget/BaseLayer.h"

namespace salient {
namespace {

constexpr const char* kUnread = "unread";
constexpr float kUnreadSeconds = 0.3f;

/// Takes every touch until it has been in view for so long.
class Unread : public Node {
public:
    Unread() {
        setName(kUnread);
        swallowTouches();
    }

private:
    // The wait starts once the transition is over; counted from the add, a slow transition could
    // use it up.
    void onEnterTransitionFinish() override {
        // Nobody reads faster in a faster game.
        Director::get().scheduler().after(
            this, kUnreadSeconds, [this] { removeFromParent(); }, TimeBase::Real);
    }
};

}  // namespace

Scene& runningScene() {
    const Director& director = Director::get();
    Scene* scene = director.runningScene() ? director.runningScene() : director.nextScene();
    base::require(scene, "there is no scene to put an overlay on");
    return *scene;
}

Action popIn(float seconds) {
    return act::scaleTo(seconds, 1).eased(Ease::BackOut);
}

Action popOut(float seconds) {
    return act::scaleTo(seconds, 0).eased(Ease::BackIn);
}

void waitForReader(Node& page) {
    // A repeated call starts the wait afresh and keeps a single blocker.
    page.removeChild(kUnread);
    page.add(std::make_unique<Unread>(), std::numeric_limits<int>::max());
}

Veil::Veil(Color color) : ColorLayer(color) {
    // A touch can begin before closing does and end after, so the check is made at the end.
    listenToTouches({.swallow = true, .ended = [this](const Touch& touch) {
                         if (!isClosing()) onVeilTouched(touch.location);
                     }});
}

bool Veil::beginClosing() {
    if (isClosing()) return false;
    shield_ = add(std::make_unique<Node>(), std::numeric_limits<int>::max());
    shield_->swallowTouches();
    return true;
}

void Veil::endClosing() {
    if (shield_) shield_->removeFromParent();
}

bool isVeiled(const Node& control) {
    const Node* parent = control.parent();
    if (!parent) return false;
    const std::vector<Node*> siblings = parent->children();
    // Later siblings count as lying above: for [button, list, veil] the search from the button
    // finds the veil.
    const auto above = std::next(std::ranges::find(siblings, &control));
    const auto isOpen = [](const Node* other) {
        return other->isVisible() && (dynamic_cast<const Veil*>(other) || dynamic_cast<const BaseLayer*>(other));
    };
    // The same test on each ancestor finds a popup opened beside the page that holds the control.
    return std::any_of(above, siblings.end(), isOpen) || isVeiled(*parent);
}

void OwnedCallback::operator()() const {
    // A copy, since the callback may replace itself.
    if (callback && owner.isAlive()) base::guarded(std::function(callback));
}

}  // namespace salient
