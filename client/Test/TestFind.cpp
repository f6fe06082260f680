/*
 * Walks a five by five grid breadth first, so cells are visited in order of their distance from
 * the start. Blocked cells and cells already queued share one closed set, which keeps any cell
 * from being visited twice.
 */
#include "client/Test/TestFind.h"

#include <deque>
#include <set>
#include <string_view>

#include "base/Log.h"

namespace salient::TestFind {
namespace {

Grid sampleGrid() {
    constexpr std::string_view kMap =
        ".###."
        "...#."
        "...#."
        "...#."
        ".###.";
    Grid data;
    // Position 7 in the map becomes the cell with indext 8, x 2 and y 1.
    for (int i = 0; i < kSide * kSide; ++i) data[i] = {i + 1, kMap[i] == '#' ? 1 : 0, i % kSide, i / kSide};
    return data;
}

}  // namespace

std::vector<Cell> create() {
    return findNode(sampleGrid(), 0, 0);
}

std::vector<Cell> findNode(const Grid& data, int x, int y) {
    std::set<int> closed;
    for (const Cell& cell : data) {
        if (cell.style == 1) closed.insert(cell.indext);
        base::log("indext {} style {} x {} y {}", cell.indext, cell.style, cell.x, cell.y);
    }

    std::deque<Cell> open{{.indext = 1, .x = x, .y = y}};
    std::vector<Cell> visited;
    const auto reach = [&](int indext) {
        // The insertion succeeds only for a cell neither blocked nor queued. Cell 12 is reached
        // from 7 and from 11, but joins the queue once. The lookup relies on the grid being in
        // indext order.
        if (closed.insert(indext).second) open.push_back(data[indext - 1]);
    };
    while (!open.empty()) {
        const Cell cell = open.front();
        open.pop_front();
        visited.push_back(cell);
        base::log("t = {} i = {} r = {},{}", cell.indext, cell.indext + 1, cell.x, cell.y);
        // Without this bound cell 5 would lead to cell 6, which starts the next row. The bound
        // below keeps the last row from stepping past the grid.
        if (cell.x < kSide - 1) reach(cell.indext + 1);
        if (cell.y < kSide - 1) reach(cell.indext + kSide);
    }
    for (int position = 0; const Cell& cell : visited) base::log("{} {} path", ++position, cell.indext);
    return visited;
}

}  // namespace salient::TestFind
