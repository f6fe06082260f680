#pragma once

#include <map>
#include <vector>

#include "client/Global/TaskRow.h"
#include "client/Widget/Older/Gallery.h"
#include "common/Data/Award.h"
#include "common/Protocol/Attainment.h"

namespace salient {

/// The older screen of level tasks: a carousel of the levels that bring rewards. Of the one in the middle it shows the
/// goals, the rewards and the button that claims them.
class Task : public Layer {
public:
    Task();

private:
    enum class State { Claimed = 1, Claimable, InProgress, Locked };

    void createGallery();
    State stateOf(int level) const;
    void gallery_update(Cell& cell, const Row& level) const;
    void setPanelData(const Row& level);
    void createAwardUI(const std::vector<Award>& rewards);
    void net_award_request(const Row& level);
    void store(const AttainmentAddReply& reply);

    Node* root_;
    Gallery<const Row*>* gallery_ = nullptr;
    /// The player's progress when the screen opened.
    PlayerInfo::TasksByLevel tasks_;
    std::map<int, bool> levels_;  ///< Those reached, and whether their rewards have been claimed.
};

/// It on a round world under the sky.
class Task1Layer : public Layer {
public:
    static std::unique_ptr<Scene> scene();

    Task1Layer();
};

}  // namespace salient
