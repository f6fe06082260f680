#pragma once

#include "client/Layer/Robbery/ComposeResourceLayer.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Guide/HelpLayer.h"

namespace salient {

/// What the robbery's scene holds under the bars: the compose screen, and the hints that lead through a first robbery
/// and a first piece of commander equipment.
class RobResourceScene : public Layer, public GuideHost {
public:
    /// The numbers of `getHelpLayerButton`. The tabs come first, by body part.
    enum HelpButton { kGun, kHat, kWinePot, kWatch, kFragment = 5, kRob, kCompose };

    explicit RobResourceScene(const ComposeChoice& choice);

    static std::unique_ptr<Scene> scene(const ComposeChoice& choice = {});

    /// Looks for a hint that applies: one of the robbery's, or else one of the hub's.
    void checkHelp();

    bool showLocalHelpLayer(Cue cue, Node* target = nullptr) override;
    void removeLocalHelp() override { localHelp_.remove(); }
    void hideHelpLayer() override;
    Node* getHelpLayerButton(int number) override;

protected:
    void onUpdate(float seconds) override;

private:
    ComposeResourceLayer* compose_;
    HelpSlot localHelp_;
    Ref<Node> hinted_;  ///< What the hint points at.
};

}  // namespace salient
