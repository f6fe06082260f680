#pragma once

#include "client/Com/Routes/Equipment.h"
#include "client/Widget/Older/OlderPanel.h"
#include "common/Data/Row.h"

namespace salient {

/// The older detail of a piece that a commander wears. It leads to another piece for the same place.
class CommanderEquipDetailLayer : public OlderPanel {
public:
    CommanderEquipDetailLayer(int equipTempID, const TakeOnArgs& place);

private:
    void showAttributes(const Row& level);
};

}  // namespace salient
