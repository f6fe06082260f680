#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "client/Com/Constant.h"
#include "client/Com/Engine.h"
#include "client/Widget/Card/CardRecord.h"
#include "common/Data/Id.h"
#include "engine/UI/Image.h"

namespace engine {
class Skeleton;
}

namespace salient {

class NewStarBar;

/// The parts of a small card and how they are drawn; `CardManager` decides what it shows. Its middle lies at its
/// position. A mini card is 90 by 90 points, a goods card 90 by 70 and without name or fight value.
class MiniNewCard : public Node {
public:
    static constexpr std::string_view kAddPicture = "card/tianjia.png";
    static constexpr std::string_view kLockPicture = "icon/suo1.png";

    explicit MiniNewCard(CardKind kind);

    CardKind card_type() const { return kind_; }
    /// The template shown; 0 while the card is empty.
    int id() const { return id_; }
    Constant::TYPETAB type() const { return type_; }
    /// What was drawn last; absent while the card is empty.
    const std::optional<CardRecord>& data() const { return data_; }
    /// The card's body, for hit tests and for marks of the caller's own.
    ui::Image* bg() const { return bg_.get(); }
    NewStarBar* starBar() const { return starBar_.get(); }

    /// For worn equipment, the name of its wearer, which the detail popup shows in place of the price.
    std::optional<std::string> isEquiped;

    // Filling the card shows its parts again, so hide what is not wanted afterwards.
    void showLevel() { setShown(kLevel, true); }
    void hideLevel() { setShown(kLevel, false); }
    void showOccupation() { setShown(kOccupation, true); }
    void hideOccupation() { setShown(kOccupation, false); }
    void showAttack() { setShown(kFight, true); }
    void hideAttack() { setShown(kFight, false); }
    void showNum() { setShown(kCount, true); }
    void hideNum() { setShown(kCount, false); }
    void showStar() { setShown(kStars, true); }
    void hideStar() { setShown(kStars, false); }
    void showName() { setShown(kName, true); }
    void hideName() { setShown(kName, false); }
    void showLight() { setShown(kLight, true); }
    void hideLight() { setShown(kLight, false); }
    /// All of the above.
    void showAll() { setAllShown(true); }
    void hideAll() { setAllShown(false); }

    /// The selection highlight and the yellow back. Both start hidden, and filling leaves them alone.
    void showClick();
    void hideClick();
    void IsShowYellowBack(bool shown);

    void setLevelLabel(std::string text);

    /// Makes it an empty slot, which forgets the thing shown. An empty name is no picture.
    void showAdd(std::string_view picture = kAddPicture);
    void showLock(std::string_view picture = kLockPicture) { showAdd(picture); }
    void hideAdd();
    void hideLock() { hideAdd(); }
    /// Whether the picture of an empty or locked slot shows.
    bool isAdd() const;

    /// Takes a thing and draws it.
    void updateRecord(Constant::TYPETAB type, int id, CardRecord record);
    /// Draws a changed record of the same thing, into the parts that show.
    void updateUI(CardRecord record);

    /// Whether a tap opens the detail popup. It does not at first.
    void showClickTips(bool enabled = true);
    /// Opens that popup now, unless the card is empty.
    void openDetail() const;
    /// Taps outside this list no longer count.
    void setLocalNode(Node* list) { localNode_ = list; }
    static bool checkVisible(const Node& node) { return node.isShown(); }

    Rect localBounds() const override { return bg_->bounds(); }

private:
    // The parts, by their names below the body.
    static constexpr std::string_view kLevel = "Image_3", kOccupation = "Image_6", kFight = "Image_16",
                                      kCount = "Image_31", kName = "Label_5", kStars = "starBar", kLight = "light";

    void setShown(std::string_view part, bool shown);
    void setAllShown(bool shown);
    bool shows(std::string_view part) const;
    void drawTexts();
    void drawIcon();
    void drawStar();

    CardKind kind_;
    int id_ = 0;
    Constant::TYPETAB type_ = Constant::TYPETAB::GOODS;
    std::optional<CardRecord> data_;
    Ref<ui::Image> bg_;
    Ref<ui::Image> ground_;
    Ref<NewStarBar> starBar_;
    Ref<engine::Skeleton> light_;
    Ref<Node> localNode_;
    Subscription tap_;
};

}  // namespace salient
