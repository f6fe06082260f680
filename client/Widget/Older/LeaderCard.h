#pragma once

#include <optional>
#include <string>

#include "client/Com/Engine.h"

namespace salient {

struct LeaderCardFill {
    std::string name;
    std::optional<int> lv;  ///< Without one the level and its caption are hidden.
    /// These two stay as they were unless given.
    std::optional<int> star;    ///< Five show at most.
    std::optional<int> starLv;  ///< The grade.
};

/// The older screens' large portrait frame round `pos`, with stars above and a name below. The caller adds the
/// portrait, and finds the parts by name: "background", "leaderName", ...
class LeaderCard : public Node {
public:
    explicit LeaderCard(Vec2 pos = {});

    void initData(const LeaderCardFill& fill = {});
};

}  // namespace salient
