#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "client/Com/Listeners.h"
#include "client/Com/Routes/Shop.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/Overlay.h"
#include "common/Data/Award.h"
#include "engine/UI/Button.h"

namespace engine {
class Label;
}

namespace salient {

class SkeletonPlayer;

/// The arms dealer or the black market. Each of the goods that the server has put on sale can be bought once. The shop
/// is refreshed at certain hours, and at once for diamonds.
class NewShopLayer : public Veil {
public:
    explicit NewShopLayer(Routes::ShopPage shopType);

protected:
    void onEnter() override;
    void onExit() override;

private:
    struct Goods {
        int mallID = 0;
        Award award;
        int sellType = 0;
        int price = 0;
        std::string name;
        bool isSellOver = false;
    };
    /// A column of the list, the lower goods first.
    using Pair = std::array<std::optional<Goods>, 2>;

    void buildPanel();
    void getItemDataFromServer();
    std::vector<Pair> analyzeItemData(const std::vector<int>& mallIDs, const std::vector<int>& soldOut) const;
    void setNextCost(int refreshes);
    void updateRefreshTime();
    void open();
    void showControls(bool show);

    void updateData(Cell& column, const Pair& pair);
    void updateSlot(Node& slot, const Goods& goods);
    void askToBuy(const Goods& goods);
    void markSold(int mallID);
    void askToRefresh();
    void close();

    Routes::ShopPage shopType_;
    int nextCost_ = 0;  ///< Diamonds for the next paid refresh.
    Ref<SkeletonPlayer> dropAnimation_;
    Ref<Node> bg_;
    Ref<ListView1<Pair>> itemView_;
    std::array<Ref<engine::Label>, 3> refreshTime_;  ///< The text, the hour and what follows it.
    Listeners listeners_;
};

}  // namespace salient
