/*
 * Lists the places where one commander's fragments can be had, read from his template row, in a
 * panel that its button takes away.
 */
#include "client/Layer/Legacy/Commander/SplitGetWayLayer.h"

#include "client/Widget/List/WayList.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr ListOptions kSplitWays{.size = {360, 200}, .pos = {10, 15}, .spacing = 60};

}  // namespace

SplitGetWayLayer::SplitGetWayLayer(int leaderTempID) {
    setOutTouchEnabled(false);
    Node* panel = setCurrentBg(csh::createNormal("res/ccsui/SplitGetWayLayer.json"));
    panel->find<ui::Button>("btn_close")->onTap([this] { removeBg(); });

    const Row& commander = DataManager::requireItem("ZhiHuiGuanTemp", "leaderTempID", leaderTempID);
    std::vector<GetWay> ways = JumpRouter::orderData(commander.text("getWay"), commander.text("getWayID"));
    // The extra way is text alone: it sets no more than the description, and comes after the ways
    // that the router has ordered.
    if (const std::string& other = commander.text("getWay2"); !other.empty()) ways.push_back({.des = other});
    // This must come before the list is built, because the list takes the vector by move.
    panel->find("lab_none")->setVisible(ways.empty());
    panel->find("list")->emplace<WayList>(kSplitWays, std::move(ways));
}

}  // namespace salient
