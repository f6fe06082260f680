#pragma once

#include "client/Com/Engine.h"
#include "client/Global/Tutorial.h"

namespace salient {

/// What a screen that takes part in the tutorial offers to its popups and panels. It derives from this beside its node
/// class, overrides what it needs, and keeps its overlays in `HelpSlot`s.
///
///     GuideHost::layer().showHelpLayer(nullptr, confirmButton);
class GuideHost {
public:
    /// The tag of a host that sits directly on the running scene, and that of a feature's main page.
    static constexpr int kLayerTag = 9526;
    static constexpr int kPageTag = 9527;

    /// The scene of a host's node, for its overlay. Null once the player is leaving that: a host that acts by itself,
    /// such as after a while, must then leave the tutorial alone.
    static Scene* stageOf(const Node& node);

    // Where there is no such host, each of these gives one that does nothing.
    static GuideHost& of(Node* node);
    /// The running scene itself.
    static GuideHost& scene();
    static GuideHost& layer();
    /// Among the children of `parent`, or else of the running scene.
    static GuideHost& page(const Node* parent = nullptr);

    /// Shows the next sub-step of the main tutorial if it is this host's, and ends the overlay when its part is over.
    /// `parent` receives a new overlay; `target` is a popup's control to point at.
    virtual void showHelpLayer(Node* /*parent*/ = nullptr, Node* /*target*/ = nullptr) {}
    /// Puts the lesson that is on where the player's true state says, and shows its cue there. The guide moves on at
    /// the tap, before the server has answered.
    virtual void resumeLesson() {}
    /// The function bar's list goes up again without leading anywhere.
    virtual void menuClosed() {}
    /// The host's guide target of that number, if it exists now.
    virtual Node* getHelpLayerButton(int /*number*/) { return nullptr; }

    /// Shows a cue of a weak guide if that applies, and else ends its overlay. Answers whether it applies. `target` is
    /// a popup's control to point at.
    virtual bool showLocalHelpLayer(Cue /*cue*/, Node* /*target*/ = nullptr) { return false; }
    /// Both end the weak guide's overlay; the second then looks for another guide to show.
    virtual void removeLocalHelp() {}
    virtual void hideHelpLayer() {}

    virtual ~GuideHost() = default;

protected:
    /// Calls `resumeLesson` after each refusal and each resync for as long as the host's node lives. For every host
    /// whose lessons send something.
    void keepLessonTrue(Node* self);
};

}  // namespace salient
