#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "client/Com/Engine.h"
#include "client/Layer/Robbery/ComposeResourceData.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/SkeletonPlayer.h"
#include "engine/UI/Button.h"

namespace salient {

/// The press of the compose screen: the fragments of a recipe, what they make, and the animations of both. It works on
/// the layout's board, which outlives it.
class ComposeBoard {
public:
    explicit ComposeBoard(Node& board);

    /// Shows a recipe as far as its fragments are held. A recipe with neither three nor four changes nothing.
    void show(const ComposeRecipe& recipe);
    /// The next `show` plays the fragments' merging.
    void expectMerge() { isInMerge_ = true; }
    /// While an animation plays the screen takes no taps.
    bool isInAnimation() const { return isInAnimation_; }

    /// A tap on a fragment that the player lacks.
    void onMissingTap(std::function<void(int fragmentID)> handler) { onMissingTap_ = std::move(handler); }
    void onProductTap(std::function<void()> handler);

    ui::Button* composeBtn() const { return composeBtn_.get(); }
    Node* firstFragment() const { return slots_.front().card; }

private:
    struct Slot {
        CardManager* card;
        ui::Image* cover;
        bool isUsed = false;
    };
    struct Press {
        SkeletonPlayer* skeleton;
        bool isOpen = false;
    };

    Press makePress(std::string_view file);
    void fill(Slot& slot, const Material& fragment, bool isHeld);
    void updateComposeAnimation(std::size_t needed, std::size_t held);
    void play(Press& press, std::string_view animation, int buttonZ);
    void hideFragments(bool hidden);
    void setComposable(bool composable);

    Ref<Node> board_;
    Ref<ui::Button> composeBtn_;
    std::vector<Slot> slots_;  ///< The last is the product's.
    Press four_;
    Press three_;
    bool isInAnimation_ = false;
    bool isInMerge_ = false;
    bool areHidden_ = false;
    std::function<void(int)> onMissingTap_;
};

}  // namespace salient
