/*
 * Loads one of two layouts and leaves the showing of stars to `CardParts`.
 */
#include "client/Widget/Bar/StarBar.h"

#include <fmt/format.h>

#include "client/Widget/Card/CardParts.h"

namespace salient {

StarBar::StarBar(Look look) {
    // The value of `Look` is part of the file name, so renumbering the enum would load another
    // layout.
    CardParts::adoptLayout(*this, fmt::format("res/ccsui/StarBar{}.json", static_cast<int>(look)));
    setAnchor(Anchor::Center);
}

void StarBar::setStar(int star) {
    CardParts::showStars(*this, "star", star);
}

}  // namespace salient
