#pragma once

#include <vector>

#include "client/Com/Listeners.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Guide/HintSlot.h"

namespace salient {

class CurrentLayer;
class FormationControlThree;
class ParallaxLayer;

/// The town: a panorama of three layers that the player drags sideways, or turns the wheel for, under the line-up strip
/// and the medallion of the commander in use. It stays where it was dragged to until the login ends.
class NewMainLayer : public Layer, public GuideHost {
public:
    /// The numbers of `getHelpLayerButton`.
    enum HelpButton { kPlane = 1, kSupply, kDuoBao };

    NewMainLayer();

    void showHelpLayer(Node* parent = nullptr, Node* target = nullptr) override;
    Node* getHelpLayerButton(int number) override;

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }
    void onUpdate(float seconds) override;
    bool onWheel(Vec2 world, Vec2 notches) override;

private:
    void addLineUp();
    void slideTo(float share);
    /// Moves the panorama by so many points.
    void pan(float distance);
    void beginGuide();
    void checkDuoBaoOpen();

    std::vector<Ref<ParallaxLayer>> layers_;
    Ref<CurrentLayer> currentLayer_;
    float share_ = 0;  ///< See `ParallaxLayer::slideTo`.
    Ref<FormationControlThree> formationControl_;
    HelpSlot help_;
    HintSlot robberyHint_;
    bool openDuoBao_ = false;  ///< The robbery's guide has begun on this visit.
    Listeners listeners_;
};

}  // namespace salient
