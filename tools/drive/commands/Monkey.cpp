// A seeded monkey that taps, holds, drags and types.

#include "base/Random.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Target.h"

using namespace engine;

namespace drive {
namespace {

Vec2 anywhere(base::Random& random) {
    return Director::get().visibleRect().at({random.real(), random.real()});
}

/// Mostly something that listens to touches: blind taps would seldom get past the first screen.
Vec2 somewhereLikely(base::Random& random) {
    std::vector<Node*> nodes = shownNodes();
    std::erase_if(nodes, [](const Node* node) { return !node->hasTouchListener() || !node->hitTest(tapPoint(*node)); });
    if (nodes.empty() || random.real() < 0.2) return anywhere(random);
    // What is drawn last is least likely to be covered.
    const double place = std::max(random.real(), random.real());
    return tapPoint(*nodes[static_cast<std::size_t>(place * static_cast<double>(nodes.size()))]);
}

void playOnce(Driver& driver, base::Random& random) {
    constexpr const char* kWords[] = {"猴子", "a", "'%\"<>", "很长很长很长很长很长很长很长的名字", "😀"};
    constexpr double kPauses[] = {0, 0, 0.05, 0.1, 0.2, 0.6};

    if (const Keyboard& keyboard = Director::get().keyboard(); keyboard.hasFocus()) keyboard.type(random.pick(kWords));
    const Vec2 point = somewhereLikely(random);
    const double kind = random.real();
    if (kind < 0.85) {
        driver.tapAt(point);
    } else if (kind < 0.87) {
        driver.tapAt(point, 1);
    } else {
        const Vec2 to = anywhere(random);
        driver.drag(point, to, random.real(0.05, 0.3));
    }
    driver.wait(random.pick(kPauses));
}

const Command monkey{"monkey", "TAPS", [](Driver& driver, const Args& args) {
                         base::Random random(driver.options().seed + Director::get().frame());
                         for (int left = args.integer(0); left > 0; --left) playOnce(driver, random);
                     }};

}  // namespace
}  // namespace drive
