/*
 * Lists what the run has brought in so far as a grid of figures with counts. The constructor takes
 * the entries from collected(), turns each into a node with viewOf() and hands them to a ListView
 * in rows of four. The run's state is read once, during construction, so an open window doesn't
 * follow later pickups.
 */
#include "client/Layer/TacticalMap/Display/PickupWindow.h"

#include <fmt/format.h>

#include "client/Effect/ItemSkeleton.h"
#include "client/Global/RunState.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Older/ListView.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

constexpr Size kWindowSize{623, 317};
constexpr Size kListSize{430, 200};
constexpr Vec2 kListPlace{100, 23};
constexpr Size kRowSize{430, 100};
constexpr int kPerRow = 4;
constexpr Vec2 kFigurePlace{30, 48};
constexpr float kFigureScale = 0.75f;
constexpr Vec2 kCountPlace{54, 52};
constexpr float kCountWidth = 52;

/// Each of these is listed by itself, and all rewards beyond them together.
constexpr std::array kListedRewards{5001, 5002, 5003};
constexpr int kGoldItem = 1001;

struct Entry {
    int itemID = 0;
    int count = 0;
};

std::vector<Entry> collected() {
    const std::vector<int>& newestFirst = runState.ThearticlefallsItemIds;
    std::vector<Entry> entries;
    for (const int id : kListedRewards) entries.push_back({id, static_cast<int>(std::ranges::count(newestFirst, id))});
    // Every match overwrites the id and adds one, so the group shows the figure of the last match
    // in the list: {5010, 5001, 5007} ends as id 5007 with count 2. Ids below 5001 enter no entry.
    Entry others;
    for (const int id : newestFirst) {
        if (id > kListedRewards.back()) others = {id, others.count + 1};
    }
    entries.push_back(others);
    entries.push_back({kGoldItem, runState.ThearticlefallsGold});
    // Drops listed rewards that weren't found, the group if it stayed empty, and gold of zero.
    std::erase_if(entries, [](const Entry& entry) { return entry.count <= 0; });
    return entries;
}

std::unique_ptr<Node> viewOf(const Entry& entry) {
    // Without a table row the entry still takes its cell and shows its count, with an empty figure
    // name.
    const Row* row = DataManager::getDataItem("MapFunction01", "itemID", entry.itemID);
    auto view = std::make_unique<Node>();
    auto* figure = view->emplace<ItemSkeleton>(row ? row->text("res") : "", ItemSkeleton::kFieldScale);
    figure->setPosition(kFigurePlace);
    figure->setScale(kFigureScale);
    auto* count = view->add(
        Label::create({.text = fmt::format("X{}", entry.count), .pos = kCountPlace, .ap = AnchorPoint::LeftMid}));
    count->shrinkToFit({kCountWidth, 0});
    count->setOutline(COLOR_INK, 2);
    return view;
}

}  // namespace

PickupWindow::PickupWindow() : Window({.back = "background/xingzhi.png", .size = kWindowSize, .isClose = false}) {
    bg()->add(csh::createNormal("res/ncsui/PickupWindow.json"));

    ListAdapter adapter{.size = kRowSize, .gridCount = kPerRow};
    for (const Entry& entry : collected()) adapter.array.push_back(viewOf(entry));
    bg()->emplace<ListView>(ListViewOptions{.size = kListSize, .position = kListPlace})->setAdapter(std::move(adapter));
}

}  // namespace salient
