#pragma once

#include <array>
#include <string>
#include <vector>

#include "client/Com/Listeners.h"
#include "client/Layer/Equipment/WarehouseItem.h"
#include "client/Layer/Legacy/Warehouse/PagerView1.h"
#include "client/Widget/Older/MiniCard.h"
#include "engine/Render/ColorLayer.h"

namespace salient {

/// The older warehouse: the bag as ten pages of ten cards, some of them still locked, beside the card that is selected.
class WarehousMain : public engine::ColorLayer {
public:
    WarehousMain();

protected:
    void onEnter() override;
    void onEnterTransitionFinish() override;
    void onExit() override { listeners_.clear(); }

private:
    static constexpr int kPages = 10;
    static constexpr int kCardsOnPage = 10;

    /// A card, and what it shows.
    struct Place {
        Ref<MiniCard> card;
        WarehouseItem item;
    };
    /// Counted from 1, over all pages.
    Place& place(int cardTag) { return places_[cardTag - 1]; }

    void refresh();
    void changBtnState(const std::string& tab);
    void fillPage(ui::Panel& page, int number, const std::optional<std::string>& tab);
    void buildCards(ui::Panel& page, int number);
    void coverPage(ui::Panel& page, bool isLocked);
    std::vector<WarehouseItem> itemsOf(int page) const;

    void changeGridBack(int cardTag);
    void updateRight();

    void askForSlots();
    void openSlots();
    void sell();
    void look();
    void use();

    Ref<Node> root_;
    Ref<PagerView1> pager_;
    Ref<MiniCard> detail_;
    std::array<Place, kPages * kCardsOnPage> places_;
    std::string name_ = "btn_all";
    int currentCardTag_ = 1;
    Listeners listeners_;
};

}  // namespace salient
