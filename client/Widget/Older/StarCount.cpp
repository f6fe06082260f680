/*
 * Builds three sprites from a table of places and pictures, and swaps the pictures to show a
 * count.
 */
#include "client/Widget/Older/StarCount.h"

namespace salient {

namespace {

struct Star {
    Vec2 place;
    std::string_view empty;
    std::string_view full;
};

// Keep as many rows here as stars_ has places, since the loops run over this table and index
// stars_.
constexpr std::array<Star, 3> kStars{{
    {{-30, -10}, "guanka/gk_xingxing_tong_small.png", "guanka/gk_icon_xingxing_01.png"},
    {{0, 0}, "guanka/gk_xingxing_tong_big.png", "guanka/gk_icon_xingxing_02.png"},
    {{30, -10}, "guanka/gk_xingxing_tong_small.png", "guanka/gk_icon_xingxing_01.png"},
}};

}  // namespace

StarCount::StarCount(int stars) {
    for (std::size_t i = 0; i < kStars.size(); ++i) {
        stars_[i] = emplace<engine::Sprite>();
        stars_[i]->setPosition(kStars[i].place);
    }
    setStar(stars);
}

void StarCount::setStar(int stars) {
    // With 2, indices 0 and 1 are full and 2 is empty; 0 or less empties all, 3 or more fills all.
    for (int i = 0; i < std::ssize(kStars); ++i) stars_[i]->setImage(i < stars ? kStars[i].full : kStars[i].empty);
}

void StarCount::setStarVisible(bool visible) {
    for (engine::Sprite* star : stars_) star->setVisible(visible);
}

}  // namespace salient
