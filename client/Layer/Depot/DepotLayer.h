#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "client/Com/Listeners.h"
#include "client/Layer/Depot/Draw.h"
#include "client/Layer/Depot/DrawPool.h"
#include "client/Layer/Depot/PoolPanel.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Guide/HelpLayer.h"

namespace salient {

class ShowDepotLayer;

/// The supply station: three pools of card draws. The server decides what a draw costs and brings; `ShowDepotLayer`
/// shows it.
class DepotLayer : public Layer, public GuideHost {
public:
    /// The numbers of `getHelpLayerButton`, both of the first pool.
    enum HelpButton { kOpenPool = 1, kDrawOne };

    DepotLayer();

    /// Draws from a pool. `done` gets nothing if the server refused, or if its answer was lost.
    void recruit(int type, int times, std::function<void(std::optional<Draw>)> done);
    const DrawPool& pool(int type) const { return dataTable_[type - 1]; }

    /// Goes on with the tutorial once the reveal is over, and after each of its presentations.
    void showHelpLayer(Node* parent = nullptr, Node* target = nullptr) override;
    Node* getHelpLayerButton(int number) override;
    void visibleHelp(bool show);

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }

private:
    void getDataFromServer();
    void tick();
    void setTimes(const std::vector<int>& leftTimes);
    void updateAll();
    void drawAndShow(int type, int times);
    void quietenShell();
    ShowDepotLayer& reveal();
    void beginLesson();
    void endLesson();
    void pointAt(Cue cue, const Node* control);

    std::vector<DrawPool> dataTable_;  ///< By `cardType`, from 1.
    std::vector<PoolPanel> panels_;
    Subscription countdown_;  ///< Active once the server has told the times.
    Subscription freshness_;
    Ref<ShowDepotLayer> reveal_;
    HelpSlot help_;
    Listeners listeners_;
};

}  // namespace salient
