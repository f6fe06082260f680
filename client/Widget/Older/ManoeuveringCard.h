#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "client/Com/Engine.h"
#include "common/Data/Id.h"
#include "common/Data/Occupation.h"
#include "engine/UI/Image.h"

namespace salient {

struct CardData;

struct ManoeuveringCardFill {
    std::optional<std::string> name;  ///< Without one it is the empty slot.
    int lv = 0;
    /// The unit's own hit points, attack and defence. The card adds what its equipment gives.
    double live = 0;
    double attack = 0;
    double defense = 0;
    Id soldierID;
    /// These two stay as they were unless given.
    std::optional<int> starLv;
    std::optional<Occupation> type;
    int star = 0;  ///< The advance stage; only kept.

    static ManoeuveringCardFill of(const CardData& card);
};

/// The older screens' card of a unit with its numbers, 220 by 121 points and centred at `pos`.
class ManoeuveringCard : public Node {
public:
    /// `slot` is only kept, for the caller.
    explicit ManoeuveringCard(Vec2 pos = {}, int slot = 0);

    void initDate(const ManoeuveringCardFill& fill = {});

    /// Darkens the card under a picture, or takes that cover away.
    void showCoverLayer(bool shown, std::string_view picture = "gou_yellow.png");
    bool isShow() const;
    /// The plate "已上阵".
    void showCoverLabel();
    void removeCoverLabel();

    /// The last fill.
    const ManoeuveringCardFill& par() const { return fill_; }
    int slot() const { return slot_; }
    /// For the caller's touches and marks.
    ui::Image* background() const { return background_.get(); }

private:
    void showSmallCard();
    void showNumbers();

    ManoeuveringCardFill fill_;
    int slot_;
    Ref<ui::Image> background_;
    Ref<Node> smallCard_;
};

}  // namespace salient
