#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Layer/Depot/Draw.h"
#include "client/Widget/Overlay.h"

namespace salient {

/// The older reveal of a draw. It can draw again, and leaves by its own button.
class ShowDepotItemLayer : public Veil {
public:
    struct Args {
        std::vector<DrawnThing> rewards;           ///< One or three at first.
        int price = 0;                             ///< Of drawing as many again,
        int costType = 1;                          ///< from this pool.
        int designatedID = 0;                      ///< The reward that points lead to.
        bool usesSecondLibrary = false;            ///< Of a single draw.
        std::function<void(int points)> onPoints;  ///< Hears of the points after each further draw.
    };

    explicit ShowDepotItemLayer(Args args);

    /// What a draw means: an award text as it stands, or a row of the reward library.
    static std::string rewardOf(const std::string& drawn, bool usesSecondLibrary);

private:
    void play();
    void reveal(const DrawnThing& thing, Vec2 place);
    void presentTroop();
    void drawAgain();

    Args args_;
    Ref<Node> stage_;
    Ref<Node> buttons_;
};

}  // namespace salient
