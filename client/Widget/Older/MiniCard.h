#pragma once

#include <optional>
#include <string>

#include "client/Global/CardRows.h"
#include "client/Widget/Card/CardParts.h"
#include "client/Widget/Older/CardId.h"
#include "engine/UI/Button.h"

namespace salient {

struct MiniCardDesc {
    enum class Frame { Green, Blue, Yellow };

    Frame color = Frame::Green;
    Vec2 pos;
    std::optional<float> prg;             ///< The percentage of a progress bar.
    Occupation style = Occupation::None;  ///< A card made without an occupation never shows one.
    int starLv = 0;                       ///< The grade shown until the first fill; 0 for none.
    std::string num = "000";
    Size size{105, 110};
    std::string textname = "德军士兵";
    std::string img = "icon_ziyuan_zhuanshi.png";
    bool isBtn = false;  ///< It takes touches, for a handler of the caller's.
    float scale = 1;
    bool closeTouchTips = false;  ///< No tap opens the detail popup.
};

struct MiniCardFill {
    /// The `num` of an empty card that shows the lock.
    static constexpr const char* kLocked = "-1";

    struct NumberStyle {
        Color numColor;
        float numSize = 1;  ///< A scale.
    };

    CardId soldierID;  ///< One of the player's troop cards, an item or a commander.
    /// Without a name the card is empty: locked, bare without a number, or else offering to add something.
    std::optional<std::string> name;
    /// These three stay as they were unless given.
    std::optional<std::string> num;
    std::optional<std::string> img;
    std::optional<Occupation> style;
    int starLv = 0;
    std::optional<std::string> isEquiped;  ///< The wearer's name, for the detail popup.
    std::optional<NumberStyle> isColor;

    /// One of the player's troop cards, with its level.
    static MiniCardFill of(const CardData& card);
    /// An item with a text about its number. One that the templates do not know gives an empty card.
    static MiniCardFill ofItem(int tempID, std::string num);
};

/// The older card of a unit or an item: a number and a name above an icon in its quality frame. It shows what it is
/// given, and looks up only the quality and what a tap should describe.
class MiniCard : public ui::Button {
public:
    explicit MiniCard(const MiniCardDesc& desc = {});

    void initDate(const MiniCardFill& fill = {});
    /// Adds the label of a runaway monster's reward and the fragment mark, and marks the card as a troop's. For good.
    void addData(bool isRunaway, bool isFragment, bool isTroop = false);
    /// Has a tap open the detail popup, unless the card was made with `closeTouchTips`.
    void resetTouchEvent();

    static std::optional<CardData> getCardDate(Id soldierID) { return DataManager::getDataBySoldierID(soldierID); }

    /// The last fill.
    const MiniCardFill& parameters() const { return fill_; }
    CardId soldierID() const { return fill_.soldierID; }
    /// The quality shown.
    int jieduan() const { return quality_; }

    /// The troop that a tap describes, when the card is marked as a troop's but shows none of the player's.
    int troopTempID = 0;

private:
    void showEmpty();
    void showNumber();
    void openDetail() const;

    MiniCardFill fill_;
    int quality_ = 1;
    bool hasOccupation_;
    bool closeTouchTips_;
    bool isSoldier_ = false;
    bool isSplict_ = false;
    Subscription tap_;
};

}  // namespace salient
