#pragma once

#include <string_view>

#include "client/Com/Engine.h"

namespace salient {

/// The popup that celebrates a new best rank. It is shown once: closing it empties `PlayerInfo::state.jingjichang`.
class Historiographer : public Node {
public:
    /// Shows it in a host that only its button closes.
    static Historiographer* open(std::string_view history);

    /// `history` is the best rank before, the rank now, the first plus the places gained, and the diamonds paid.
    explicit Historiographer(std::string_view history);

private:
    void setData(std::string_view history);
    /// The field becomes as wide as its number, so that this stands in the middle.
    void writeRank(std::string_view field, int rank);
};

}  // namespace salient
