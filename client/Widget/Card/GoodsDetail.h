#pragma once

#include <functional>
#include <optional>
#include <string>

#include "client/Com/Engine.h"
#include "common/Data/Codes.h"
#include "engine/Scene/Scene.h"

namespace salient {

class CardManager;

/// The popup beside a tapped card: its name, its description, and its price or its wearer. It stands on its position,
/// but keeps within the screen. The next touch closes it, and also reaches what lies beneath.
class GoodsDetail : public Layer {
public:
    using Wearer = std::optional<std::string>;

    GoodsDetail();

    /// Puts a filled popup on the running scene.
    static GoodsDetail* open(int id, Constant::TYPETAB type, const Wearer& wearer, Vec2 position);
    /// Where the popup of a card belongs.
    static Vec2 beside(Vec2 cardCenter, Size cardSize);

    /// Every type but troop, fragment and commander is an item. A wearer's name replaces the price; an empty one hides
    /// it.
    void resetData(int id, Constant::TYPETAB type, const Wearer& wearer = {});
    /// What the end of a touch does, in place of closing the popup.
    void setTouch(std::function<void()> callback) { onTouch_ = std::move(callback); }

protected:
    void onEnter() override;

private:
    void showItem(int id);
    void describe(Constant::TYPETAB type, int id, std::string name, std::string description);
    void showFooter(std::string_view icon, std::string text);

    Ref<Node> panel_;
    Ref<CardManager> card_;
    std::function<void()> onTouch_;
};

}  // namespace salient
