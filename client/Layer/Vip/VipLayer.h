#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "client/Com/Listeners.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/List/ListView1.h"
#include "common/Protocol/Vip.h"

namespace engine::ui {
class PageView;
}

namespace salient {

class PointCount;

/// Where the player buys diamonds and reads what each VIP level brings. It stands in a `CoverLayerManager`, whose
/// caller fetches the offers once the panel shows.
class VipLayer : public Node {
public:
    enum class Mode { Offers = 1, Privileges = 2 };

    VipLayer();

    void netRequest(Wait wait);
    void changeData(Mode mode);

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }

private:
    /// A row of the list, from the left.
    using Pair = std::array<std::optional<PaySnap>, 2>;

    void buildPages();
    void getDataFromServer();
    void resetVipData(int vipLevel, int payTotal);
    void updateCZList(const std::vector<PaySnap>& offers);
    void updateData(Cell& row, const Pair& pair);
    void turned(int page);
    int firstPage() const;

    Mode state_ = Mode::Offers;
    int vipLevel_ = 6;  ///< Until the server has told.
    Ref<Node> bg_;
    Ref<ListView1<Pair>> itemView_;  ///< Exists once the offers have come.
    std::string usualPicture_;       ///< The layout's, for an offer that names none.
    Ref<ui::PageView> vipPageView_;
    Ref<PointCount> countSprite_;
    Listeners listeners_;
};

}  // namespace salient
