#pragma once

#include <vector>

#include "client/Layer/Depot/Draw.h"
#include "client/Scene/ShowCard.h"
#include "client/Widget/Overlay.h"
#include "engine/UI/Button.h"

namespace salient {

class DepotLayer;
class SkeletonPlayer;

/// The card of a drawn thing, with its name below.
void showDrawnCard(Node& stage, const Award& award, Vec2 place);
/// How a drawn troop is presented.
ShowCardArgs presentationOf(const DrawnThing& troop);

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
    std::vector<DrawnThing> entries_;
    int count_ = 0;              ///< The cards that have landed.
    std::size_t presented_ = 0;  ///< The entries that the presentations have passed.
    Ref<Node> stage_;            ///< Holds all that belongs to one reveal.
    Ref<Node> choice_;           ///< The buttons and the price.
    Ref<ui::Button> confirm_;
    Ref<ShowCard> card_;
};

}  // namespace salient
