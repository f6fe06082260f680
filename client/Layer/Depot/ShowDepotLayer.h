#pragma once

#include <vector>

#include "client/Layer/Depot/DrawPool.h"
#include "client/Widget/Overlay.h"
#include "engine/UI/Button.h"

namespace salient {

class DepotLayer;
class ShowCard;
class SkeletonPlayer;

/// What a draw has brought: a chest opens, the things fly out of it and land as cards, and each new troop is presented.
/// The player can then draw the same again. It stays on its scene, hidden, between draws.
class ShowDepotLayer : public Veil {
public:
    static constexpr int kTag = 2008;

    explicit ShowDepotLayer(DepotLayer& station);

    /// Begins a reveal.
    void update(Draw draw);

    /// The button that closes the troop on show; null when none is presented.
    const Node* presentedButton() const;
    const Node* confirmButton() const { return confirm_.get(); }

private:
    /// One of the things drawn, as it is shown.
    struct Entry {
        Award drawn;
        Award got;  ///< Fragments, if the player had the troop already.
    };

    void resolve();
    void openChest();
    void fly(int index);
    void land(int index, SkeletonPlayer& flyer);
    void finish();
    void presentNext();
    void clear();
    void drawAgain();
    void close();

    Ref<DepotLayer> station_;
    Draw draw_;
    std::vector<Entry> entries_;
    int count_ = 0;              ///< The cards that have landed.
    std::size_t presented_ = 0;  ///< The entries that the presentations have passed.
    Ref<Node> stage_;            ///< Holds all that belongs to one reveal.
    Ref<Node> choice_;           ///< The buttons and the price.
    Ref<ui::Button> confirm_;
    Ref<ShowCard> card_;
};

}  // namespace salient
