#pragma once

#include <vector>

#include "client/Widget/Overlay.h"
#include "common/Data/Award.h"

namespace salient {

/// The rewards of all ranks side by side, the best first, with the player's own rank above them.
class JiangliLayer : public Veil {
public:
    explicit JiangliLayer(int rank);

private:
    void createView();
    /// Null for what the overview does not draw.
    static std::unique_ptr<Node> createRewardCard(const Award& award);
    static std::unique_ptr<Node> createGoldCard(int count);

    Node* root_;
};

}  // namespace salient
