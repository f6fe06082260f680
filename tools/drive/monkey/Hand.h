#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "base/Random.h"
#include "tools/drive/Driver.h"

namespace drive {

/// The monkey's finger. It prefers what a touch can reach and what it has seldom touched, because blind taps would
/// hardly get past the first screen.
class Hand {
public:
    Hand(Driver& driver, base::Random& random) : driver_(driver), random_(random) {}

    /// One tap, hold or drag, with some typing if a field has the focus, and a pause that is often too short.
    void fumble();
    /// One unhurried touch, most likely on something that leads out of the screen.
    void seekExit();

private:
    struct Choice {
        engine::Ref<engine::Node> node;  ///< Empty for the tutorial's hole.
        engine::Vec2 point;
        std::string key;
        double weight = 0;
    };

    std::vector<Choice> choices(double exitWeight);
    engine::Vec2 nextPoint(double exitWeight);
    engine::Vec2 aim(double exitWeight);
    engine::Vec2 somewhereIn(const engine::Rect& box);
    engine::Vec2 anywhere();

    Driver& driver_;
    base::Random& random_;
    std::map<std::string, int> touched_;
    std::optional<engine::Vec2> last_;  ///< Double taps confirm moves, and provoke double requests.
};

/// The nodes that would claim a touch there, foremost first. They hear it begin and be cancelled.
std::vector<engine::Node*> claimantsAt(engine::Vec2 point);

}  // namespace drive
