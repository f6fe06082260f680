#pragma once

#include <functional>
#include <optional>

#include "client/Global/Celebrations.h"
#include "client/Widget/Overlay.h"
#include "common/Data/Codes.h"

namespace salient {

/// A troop is being revealed.
extern bool& IS_IN_RECRUITLAYER;

struct ShowCardArgs {
    /// The fragments given in place of a troop that the player had already.
    struct Fragments {
        int id = 0;
        int number = 0;
    };

    int id = 0;  ///< The troop template.
    int jieDuan = 1;
    std::optional<Fragments> splitReplaceCard;
};

/// The reveal of a newly gained troop, which the caller adds to the scene. Closing it sends `NET_SHOW_CARD_CLOSE`.
/// `IS_IN_RECRUITLAYER` is set until it closes or is given a close callback.
class ShowCard : public Veil {
public:
    /// Throws if there is no such troop or advance stage.
    explicit ShowCard(const ShowCardArgs& args);

    /// Runs in the frame after the close button was tapped.
    void setOnCloseTap(Owner owner, std::function<void()> callback);

protected:
    void onEnter() override { Celebrations::begin(*this); }

private:
    void showUnit(const ShowCardArgs& args, int stars);
    void close();

    Ref<Node> panel_;
    OwnedCallback onClose_;
};

struct RevealRequest {
    int id = 0;  ///< The troop template.
    int jieDuan = 1;
    Constant::TYPETAB type = Constant::TYPETAB::SOLDIER;  ///< `SUIPIAN` when fragments came instead,
    int number = 0;                                       ///< and how many.
};

namespace Tool {

/// Shows the reveal on the running scene.
void playCard(const RevealRequest& request);

}  // namespace Tool
}  // namespace salient
