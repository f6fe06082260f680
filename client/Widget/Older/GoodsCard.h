#pragma once

#include <optional>
#include <string>

#include "client/Com/Engine.h"
#include "common/Data/Row.h"
#include "engine/UI/Button.h"

namespace salient {

struct GoodsCardDesc {
    enum class Form { Name = 1, NameAndCount = 2 };

    std::optional<int> id;
    Form type = Form::Name;
    Vec2 pos{150, 150};
    /// The item's table; otherwise the first item table that has the id.
    std::optional<std::string> tableName;
};

/// The oldest item card: a pressable frame, centred at `pos`, with an icon, a name and perhaps a count.
class GoodsCard : public Node {
public:
    explicit GoodsCard(const GoodsCardDesc& desc = {});

    /// Without an id it shows the add sign. An unknown one leaves the name and the icon as they are.
    void resetData(std::optional<int> id = {});

    /// Shown by the next fill, in the form with a count.
    std::optional<int> count;

    std::optional<int> cardID() const { return cardID_; }
    const Row* data() const { return data_; }
    /// It has no handler until the caller gives it one.
    ui::Button* bigBack() const { return bigBack_.get(); }

private:
    GoodsCardDesc::Form form_;
    std::optional<std::string> tableName_;
    std::optional<int> cardID_;
    const Row* data_ = nullptr;
    Ref<ui::Button> bigBack_;
};

}  // namespace salient
