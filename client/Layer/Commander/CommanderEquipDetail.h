#pragma once

#include "client/Com/Engine.h"
#include "client/Widget/List/ListView1.h"
#include "common/Data/Row.h"
#include "engine/UI/Button.h"

namespace salient {

/// What a piece of commander equipment gives: at once, to one commander alone, and at higher levels.
class CommanderEquipDetail : public Node {
public:
    /// Without a wearer it offers neither to change nor to take off.
    CommanderEquipDetail(int equipTempID, int level, std::optional<int> wearer);

    /// Shows the piece at another level.
    void setLevel(int level);

    ui::Button* btn_close() const { return panel_->child<ui::Button>("btn_close"); }
    ui::Button* btn_change() const { return panel_->child<ui::Button>("btn_change"); }
    ui::Button* btn_off() const { return panel_->child<ui::Button>("btn_off"); }

private:
    void initBaseProperty(int level);
    void initActivationProperty(int level);
    void initUnLockProperty();

    Ref<Node> panel_;
    ListView1<const Row*>* unlocks_;
    int equipTempID_;
    std::optional<int> wearer_;
    int level_ = 0;
};

}  // namespace salient
