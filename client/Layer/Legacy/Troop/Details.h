#pragma once

#include "client/Widget/Older/OlderPanel.h"
#include "common/Data/Id.h"

namespace salient {

struct CardData;

/// The older sheet of a troop card: every attribute that its template, its level and its equipment give. It shows the
/// card as it was when the sheet was made, and lies in a parent of its own, which goes when one of its buttons opens
/// the level-up or the advance.
class Details : public OlderPanel {
public:
    explicit Details(Id soldierID);

private:
    void showCard(const CardData& card);
    void showAttributes(const CardData& card);
    void leaveFor(std::unique_ptr<OlderPanel> panel);
};

}  // namespace salient
