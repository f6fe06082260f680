/*
 * Fills the list's rows from the given ways: the label shows `des`, and each button's handler
 * holds its own copy of the way, so it does not depend on the row's data later.
 */
#include "client/Widget/List/WayList.h"

#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {

WayList::WayList(const ListOptions& options, std::vector<GetWay> ways) : ListView1(options) {
    const auto fill = [](Cell& cell, const GetWay& way) {
        cell.find<engine::Label>("lab_des")->setText(way.des);
        cell.find<ui::Button>("btn_go")->onTap([way] { JumpRouter::follow(way, JumpCaller::GetWayWindow); });
    };
    setAdapter({.array = std::move(ways), .build = cellLayout("res/ncsui/function_jump_item.json"), .fill = fill});
}

}  // namespace salient
