#pragma once

#include <vector>

#include "client/Layer/Campaign/HostedPanel.h"
#include "common/Protocol/GuanKa.h"

namespace engine::ui {
class ScrollView;
}

namespace salient {

/// What sweeps have brought: a block for each with the experience, the lucky cards and the other rewards. The blocks
/// appear one after another from the top, and only then can the list be scrolled.
class WipeOutLayer : public HostedPanel {
public:
    /// One to three reports, in the order of the sweeps.
    explicit WipeOutLayer(const std::vector<GuanKaAwardSnap>& reports);

private:
    Node* addBlock(const GuanKaAwardSnap& report, std::size_t sweep, float base);
    void reveal(Node& block, float start, float coversDelay, std::function<void()> done);
    void finish();

    ui::ScrollView* list_;
};

}  // namespace salient
