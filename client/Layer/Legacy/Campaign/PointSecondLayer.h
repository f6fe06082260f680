#pragma once

#include <array>

#include "client/Widget/Older/MiniCard.h"
#include "client/Widget/Older/OlderPanel.h"
#include "client/Widget/Popup/Window.h"

namespace salient {

/// The popup of a stage of the legacy campaign: the first six of the player's line-up, which he can rearrange, and the
/// attack.
class PointSecondLayer : public Window {
public:
    /// A new scene with the popup of the first stage.
    static std::unique_ptr<Scene> scene();

    explicit PointSecondLayer(int stageID = 1);

    // For the hints.
    Node* attract() const { return bg()->find("攻击"); }
    Node* formation() const { return bg()->find("调整阵型"); }

private:
    void showLineUp();
    void openEditor();
    void attack();
    void enter() const;

    const Row& stage_;
    std::array<Ref<MiniCard>, 6> cards_;  ///< By serial.
    Ref<OlderPanel> editor_;
    bool isEntering_ = false;
};

}  // namespace salient
