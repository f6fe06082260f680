#pragma once

#include "client/Global/GroupSkills.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/SkeletonPlayer.h"

namespace salient {

/// A combination skill at the card's star.
struct UpStarRow {
    GroupSkillEntry skill;
    /// The same skill at the next star; null at the top.
    const Row* nextLevel = nullptr;
};

/// The combination skills of the older star-up screen, with what the next star adds to each. A green arrow says that
/// one which the next star opens lies further down.
class UpStarList : public Node {
public:
    explicit UpStarList(const ListOptions& options);

    /// The first time it starts at the top; later it stays where it is scrolled to.
    void update(std::vector<UpStarRow> rows);

private:
    void showArrow();

    ListView1<UpStarRow>* list_;
    SkeletonPlayer* arrow_;
    int seen_ = 0;  ///< How many rows end above the lower edge.
};

}  // namespace salient
