#pragma once

#include "engine/Skeleton/Skeleton.h"

namespace salient {

/// A row of one to seven stars, centred on its position. It is empty until it is given a star level.
class NewStarBar : public engine::Skeleton {
public:
    /// The size of the stars, which chooses among the animations of a file.
    enum class Family { Small = 1, Large = 2 };

    /// `large` picks the file of the troop screens, which also shows the stars still to be won.
    explicit NewStarBar(Family family = Family::Small, bool large = false);

    /// 0 changes nothing; any other level is cut to the range from 1 to 7.
    void updateStar(int star);

private:
    Family family_;
};

}  // namespace salient
