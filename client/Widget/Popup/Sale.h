#pragma once

#include <functional>
#include <optional>
#include <string>

#include "client/Widget/Overlay.h"
#include "client/Widget/Popup/CountSlider.h"
#include "common/Data/Occupation.h"

namespace salient {

/// A stack of the bag, as the older screens describe it.
struct SaleItem {
    int soldierID = 0;  ///< The item's template.
    int slotNum = 0;
    int num = 1;
    int saleValue = 1;
    std::string name{};
    std::string img{};
    Occupation style = Occupation::None;
    int starLv = 0;
};

/// The older dialog that sells pieces of a stack, and sends the request itself. Its opener lets `view` grow from
/// nothing, and removes the dialog when it hears that it has closed:
///
///     auto* dialog = runningScene().add(std::make_unique<Sale>(item), OverlayZ::kPopup);
///     dialog->view()->run(popIn(0.2f));
///     dialog->setOnCloseTap(Owner::none(), [dialog] { dialog->removeFromParent(); });
class Sale : public Layer {
public:
    explicit Sale(const SaleItem& item);

    Node* view() const { return view_.get(); }
    void setOnCloseTap(Owner owner, std::function<void()> callback) { onClose_ = {std::move(owner), callback}; }

private:
    void show(const CountSlider& slider, int price);
    void sell(const SaleItem& item);
    void close();

    Ref<Node> view_;
    std::optional<CountSlider> slider_;
    OwnedCallback onClose_;
    bool isClosing_ = false;
};

}  // namespace salient
