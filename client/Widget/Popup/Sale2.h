#pragma once

#include <functional>
#include <optional>
#include <string>

#include "client/Widget/Popup/CountSlider.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "common/Data/Codes.h"

namespace salient {

struct SaleArgs {
    static constexpr const char* kSalePrice = "总售价";

    std::string title;  ///< Its characters must be in the title font (docs/art-kit.md).
    /// What the pieces bring. Under any caption but this one they are donated to the guild: then a piece brings what
    /// `GuildMaterial` says, and there are as many as the bag holds.
    std::string labType = kSalePrice;
    int id = Constant::kGuildOrderID;  ///< The item's template.
    int totalNum = 150;
    int prise = 10;  ///< What one piece brings.
};

/// The dialog that asks how many pieces of an item to give up, itself their popup host.
///
///     auto* dialog = runningScene().emplace<Sale2>(SaleArgs{.title = "出售", .id = 8001, .totalNum = 12, .prise =
///     50}); dialog->setConfrimListener([this](int count) { sell(count); });
class Sale2 : public CoverLayerManager {
public:
    explicit Sale2(const SaleArgs& args) : Sale2(args, "res/ncsui/vwk_sale2.json", args.totalNum) {}

    /// Gets the count, as the dialog closes. Without a listener, confirming does nothing.
    void setConfrimListener(std::function<void(int count)> listener) { onConfirm_ = std::move(listener); }
    /// Chooses a count between 1 and the total.
    void setProgress(int count) { slider_->setProgress(count); }

protected:
    /// `shown` is the count on the item's card.
    Sale2(SaleArgs args, std::string_view layout, int shown);

private:
    void show(const CountSlider& slider);

    int worth_;  ///< Of one piece.
    Ref<Node> panel_;
    std::optional<CountSlider> slider_;
    std::function<void(int)> onConfirm_;
};

/// The same on the guild's layout.
class Sale1 : public Sale2 {
public:
    explicit Sale1(const SaleArgs& args);
};

}  // namespace salient
