#pragma once

#include <optional>
#include <string_view>

#include "client/Com/Engine.h"
#include "client/Widget/Card/CardRecord.h"
#include "engine/UI/Image.h"

namespace salient {

/// The plain card of the equipment screens: an icon and a count on the ground of its quality, 90 by 66 points.
class NewGoodsCard : public ui::Image {
public:
    NewGoodsCard();

    /// Takes a thing and draws it. Without a count it shows the bag's. What the templates do not know leaves it empty.
    void updateGoods(int id, Constant::TYPETAB type = Constant::TYPETAB::GOODS, std::optional<int> num = {});
    void clearData();

    /// The template shown; 0 while the card is empty.
    int id() const { return id_; }
    Constant::TYPETAB type() const { return type_; }
    /// Has the row, the name, the two pictures and, as its count, the bag's.
    const std::optional<CardRecord>& data() const { return data_; }

    void hideNum();
    /// The count and the icon.
    void hideAll();
    void showAll();

    /// Change the ground.
    void showAdd();
    void showEmpty();

    /// The outline of what a free slot takes, with the words "未装备". The first picture given stays.
    void showEmptyEquipImg(std::string_view picture);
    void hideEmptyEquipImg();
    /// The words alone.
    void showEmptyEquipLab();
    void hideEmptyEquipLab();

    /// Whether a tap opens the detail popup. It does not at first.
    void showClickTips(bool enabled = true);

protected:
    void setNumText(std::string text);

private:
    static std::optional<CardRecord> getData(int id, Constant::TYPETAB type);
    void updateUI(std::optional<int> num);

    int id_ = 0;
    Constant::TYPETAB type_ = Constant::TYPETAB::GOODS;
    std::optional<CardRecord> data_;
    Subscription tap_;
};

/// The same card with a troop's level and stars, and the mark of a fragment.
class GoodsCardManager : public NewGoodsCard {
public:
    /// `num` is a troop card's level and anything else's count; a troop's star is its template's unless given.
    /// Without an id the card is emptied.
    void resetData(std::optional<int> id = {}, Constant::TYPETAB type = Constant::TYPETAB::GOODS,
                   std::optional<int> num = {}, std::optional<int> star = {});

    void showStarLevel(int star);
    void hideStarLevel();
    void showSplictIcon();
    void hideSplictIcon();
};

}  // namespace salient
