#pragma once

#include <cstdint>
#include <vector>

#include "client/Com/Engine.h"

namespace salient {

/// The popup that sells everything that the table `quickSell` lists, in one go.
class QuickSale : public Node {
public:
    struct Trophy {
        int tempID = 0;
        int count = 0;  ///< In the bag.
    };
    struct Offer {
        std::vector<std::vector<Trophy>> rows;  ///< Five to a row, those that the bag lacks included.
        std::int64_t money = 0;
        int num = 0;
    };

    QuickSale();

    /// Shows it in a popup host, if the bag holds anything of the kind.
    static void offer();
    static Offer getData();

private:
    void sell();
};

}  // namespace salient
