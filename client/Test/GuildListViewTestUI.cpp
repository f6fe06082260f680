/*
 * Builds a list of fifteen rows that grow taller with their number, centred in the visible area.
 * The adapter gets one function for the height of a row and one to fill its cell, and both use the
 * same formula, so that the spacing and the drawn ground agree.
 */
#include "client/Test/GuildListViewTestUI.h"

#include <numeric>

#include "client/Widget/Factories.h"
#include "client/Widget/List/ListView1.h"
#include "engine/Render/ColorLayer.h"

namespace salient {
namespace {

constexpr int kUnevenRows = 15;
constexpr Size kUnevenList{582, 310};
constexpr float kUnevenWidth = 580;

// Rows count from 1, so the heights run from 110 to 250.
float heightOf(int row) {
    return static_cast<float>(100 + 10 * row);
}

void showRow(Cell& cell, int row) {
    const float height = heightOf(row);
    // The height doubles as the grey level, which must stay within 255. Row 15 gives 250, and a
    // row 16 would give 260.
    const int grey = static_cast<int>(height);
    // Emptied first, so that filling a cell again does not stack a new ground and label on the old
    // ones.
    cell.removeAllChildren();
    auto* ground = cell.emplace<engine::ColorLayer>(Color(grey, grey, grey), Size{kUnevenWidth, height});
    ground->add(Label::create({.text = fmt::format("{} 阿打算打算打算打算打算", row),
                               .fontSize = 20,
                               .pos = {kUnevenWidth / 2, height / 2}}));
}

}  // namespace

GuildListViewTestUI::GuildListViewTestUI() {
    std::vector<int> rows(kUnevenRows);
    std::iota(rows.begin(), rows.end(), 1);
    const Vec2 corner = VisibleRect::center() - kUnevenList.center();
    auto* list = emplace<ListView1<int>>(
        ListOptions{.size = kUnevenList, .pos = corner, .closeDrawRunner = true, .closeBorder = true});
    list->setAdapter({.array = rows, .fill = showRow, .spacing = heightOf});
}

}  // namespace salient
