#pragma once

#include <string_view>

#include "client/Com/Engine.h"

namespace salient {

/// The town's medallion of the commander in use when it is made: his flag, figure, medal and name. A tap opens his
/// page.
class CommanderHomePageIcon : public Node {
public:
    struct Medal {
        std::string_view animation;
        float scale;
    };

    CommanderHomePageIcon();

    /// The first rank's for a rank that does not exist.
    static Medal getSpriteNameByJieDuan(int rank);
};

}  // namespace salient
