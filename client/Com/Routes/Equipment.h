#pragma once

#include <functional>
#include <optional>

#include "client/Com/Engine.h"
#include "common/Data/Id.h"
#include "engine/UI/Button.h"

namespace salient {

struct GoodsSnap;

/// The popup of one piece of troop equipment, as the screens that open it see it.
class EquipmentPopup : public Layer {
public:
    /// Its tag, where the tutorial has to find it.
    static constexpr int kTag = 90040;

    struct Options {
        bool canChange = true;   ///< Whether it offers to swap the piece
        bool canTakeOff = true;  ///< or to take it off.
    };

    // The tutorial's targets; null while there is no such button.
    virtual ui::Button* closeButton() const = 0;
    virtual ui::Button* levelTab() const = 0;
    virtual ui::Button* levelUpButton() const = 0;
    virtual ui::Button* advanceTab() const = 0;
    virtual ui::Button* advanceButton() const = 0;
};

/// For whom and for which place the take-on chooser looks.
struct TakeOnArgs {
    Id soldierID{};    ///< The troop card, or
    Id leaderID{};     ///< the commander, as the server names him.
    int bodyPart = 0;  ///< 0 to 5 of a card, 0 to 3 of a commander.
};

/// The tabs of the compose browser.
enum class ComposePage { Troop = 1, Material = 2, Commander = 3 };

namespace Routes {

std::unique_ptr<Scene> warehouseScene();

/// Shows the compose browser in a `HostingWindow`. `onClosed` runs once that is gone.
void openEquipCreate(ComposePage page, std::function<void()> onClosed);

/// Opens the popup of a piece that a troop card wears or the bag holds, on the running scene.
EquipmentPopup* openEquipment(const GoodsSnap& piece, EquipmentPopup::Options options = {});

/// Opens the chooser of equipment for one place in a popup host. `shown` is called once it is filled, with the button
/// that puts on the first piece: null when nothing fits.
void openTakeOnEquipment(const TakeOnArgs& args, std::function<void(ui::Button* takeOn)> shown = nullptr);

}  // namespace Routes
}  // namespace salient
