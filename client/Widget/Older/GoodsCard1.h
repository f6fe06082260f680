#pragma once

#include <optional>
#include <span>
#include <string>

#include "client/Widget/Card/CardParts.h"
#include "client/Widget/Older/CardId.h"
#include "common/Data/Row.h"
#include "engine/UI/Button.h"

namespace salient {

struct SoldierSnap;

/// What a touch on an older card does.
enum class CardTouch {
    Own = 0,     ///< Its button takes it, for a handler of the caller's.
    Detail = 1,  ///< It opens the detail popup.
    None = 2,
};

/// What an id on a `GoodsCard1` names: a row of that table, or an item when there is no table.
namespace CardTable {
inline constexpr const char* kTroop = "";  ///< A troop card, owned or by its template.
inline constexpr const char* kSkill = "SkillTemp";
inline constexpr const char* kCommander = "ZhiHuiGuanTemp";
}  // namespace CardTable

struct GoodsCard1Desc {
    CardId id;
    Vec2 pos{150, 150};
    std::optional<std::string> tableName;
    CardTouch isButton = CardTouch::Detail;
};

struct GoodsCard1Fill {
    CardId cardID;                   ///< Nothing for the empty slot.
    std::optional<std::string> num;  ///< The text on the number's backdrop.
    std::optional<int> starLevel;    ///< The grade, for what is no troop.
    std::optional<int> pingJie;      ///< A troop template's quality; a commander's rank.
    bool isSplit = false;            ///< It is a fragment.
    /// These two stay as they were unless given.
    std::optional<std::string> tableName;
    std::optional<CardTouch> isButton;
    bool isResetTableName = false;                     ///< Forgets the table, so that the id names an item.
    bool isGrayBg = false;                             ///< The look of what has been claimed.
    std::string back_img;                              ///< The outline in an empty slot.
    bool hideNum = false;                              ///< A troop card without its level.
    std::optional<std::span<const SoldierSnap>> list;  ///< The cards to search in place of the player's.
};

/// A compact older card of an item, a skill, a troop or a commander, 84 by 60 points and centred at `pos`.
class GoodsCard1 : public Node {
public:
    explicit GoodsCard1(const GoodsCard1Desc& desc = {});

    /// An id that names nothing greys the frame and leaves the rest as it is.
    void resetData(const GoodsCard1Fill& fill = {});
    /// Changes the look of an empty card.
    void setLock(bool locked, bool noEquipment = false);
    /// Has a tap open the detail popup, unless the touch is the caller's own.
    void resetTouchEvent();
    /// Opens that popup now, unless the card shows nothing.
    void openDetail() const;

    /// The mark of the arm that wears the item, if it is equipment for troops.
    std::optional<std::string_view> isEquipMent(int id) const;

    CardId cardID() const { return cardID_; }
    /// The template shown, and a troop's advance-stage row.
    const Row* data() const { return data_; }
    const Row* data1() const { return data1_; }
    ui::Button* bigBack() const { return bigBack_.get(); }
    /// The quality frame, deaf to touches until it is given a handler.
    ui::Image* sp_bg() const { return find<ui::Image>("bg"); }

private:
    /// What a fill comes to once its rows are known.
    struct Shown {
        int quality = 1;
        std::optional<int> grade;
        std::optional<std::string> num;
    };

    void showEmptySlot(std::string_view outline);
    Shown lookUp(const GoodsCard1Fill& fill);
    void lookUpTroop(const GoodsCard1Fill& fill, Shown& shown);
    std::string iconName() const;
    void show(const Shown& shown, bool isClaimed);

    Ref<ui::Button> bigBack_;
    std::optional<std::string> tableName_;
    CardTouch touch_;
    CardId cardID_;
    int tempID_ = 0;
    bool isSplit_ = false;
    const Row* data_ = nullptr;
    const Row* data1_ = nullptr;
    Subscription tap_;
};

}  // namespace salient
