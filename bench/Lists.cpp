#include <benchmark/benchmark.h>

#include <numeric>

#include "client/Widget/List/ListView1.h"
#include "engine/Render/Renderer.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

/// A frame of a list that scrolls up and down over a dozen rows in its middle. It should cost the same for any number
/// of rows, and "cells" should stay at what fits the view.
void scrollList(benchmark::State& state) {
    constexpr float kSpacing = 72;
    constexpr int kSweepRows = 12;
    constexpr int kSweepFrames = 60;

    Director director;
    auto scene = std::make_unique<Scene>();
    auto* list = scene->emplace<ListView1<int>>(ListOptions{.size = {600, 400}, .spacing = kSpacing});
    director.replaceScene(std::move(scene));

    std::vector<int> rows(state.range(0));
    std::iota(rows.begin(), rows.end(), 10000);
    list->setAdapter(
        {.array = rows, .build = cellLayout("res/testui/sample_row.json"), .fill = [](Cell& cell, int row) {
             cell.find<engine::Label>("name")->setText(std::to_string(row));
         }});
    ui::TableView* table = list->tableView();
    table->scrollToItem(list->getCount() / 2 - kSweepRows);
    const Vec2 start = table->offset();

    engine::Renderer renderer;
    int frame = 0;
    for (auto _ : state) {
        const int progress = std::abs(frame++ % (2 * kSweepFrames) - kSweepFrames);
        table->setOffset(start + Vec2{0, kSweepRows * kSpacing * static_cast<float>(progress) / kSweepFrames});
        director.step();
        renderer.begin(director.visibleRect());
        director.draw(renderer);
        renderer.finish();
    }
    state.counters["cells"] = static_cast<double>(table->content()->childCount());
}
BENCHMARK(scrollList)->Arg(20)->Arg(10000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace salient
