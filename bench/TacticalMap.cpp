#include <benchmark/benchmark.h>

#include <regex>

#include "client/Global/RunState.h"
#include "engine/Files/Files.h"
#include "engine/Render/Renderer.h"
#include "tools/drive/MapPlay.h"

namespace salient {
namespace {

constexpr const char* kLargestMap = "fortress";

/// Each match of `pattern` in `text`, replaced by what `rewrite` makes of it.
template <class Rewrite>
std::string rewritten(const std::string& text, const char* pattern, Rewrite rewrite) {
    const std::regex expression(pattern);
    std::string result;
    auto rest = text.begin();
    for (std::sregex_iterator match(text.begin(), text.end(), expression), end; match != end; ++match) {
        result += match->prefix().str() + rewrite(*match);
        rest = (*match)[0].second;
    }
    return result.append(rest, text.end());
}

/// The largest map with all that is on it, laid so many times end to end.
std::string lengthened(int times) {
    std::string map = engine::files::read(fmt::format("titled/{}.tmx", kLargestMap));
    int width = 0;
    map = rewritten(map, R"re( width="(\d+)" height="9"( tilewidth="(\d+)")?)re", [&](const std::smatch& size) {
        if (size[3].matched) width = std::stoi(size[1]) * std::stoi(size[3]);
        return fmt::format(R"( width="{}" height="9"{})", std::stoi(size[1]) * times, size.str(2));
    });
    map = rewritten(map, R"(\n(\d[\d,]*\d))", [&](const std::smatch& row) {
        std::string cells = row.str();
        for (int copy = 1; copy < times; ++copy) cells += ',' + row.str(1);
        return cells;
    });
    return rewritten(map, R"re((<object name="\d+" x=")(\d+)(.*\n))re", [&](const std::smatch& object) {
        std::string copies;
        for (int copy = 0; copy < times; ++copy) {
            copies += fmt::format("{}{}{}", object.str(1), std::stoi(object[2]) + copy * width, object.str(3));
        }
        return copies;
    });
}

/// Twenty seconds of auto-play on the largest map, with fog and snow, and on one four times as long. A frame of the
/// first should take at most 2 ms before rasterising, and one of the second at most 1.3 times as much.
void autoPlayedMap(benchmark::State& state) {
    drive::Driver driver;
    driver.login("veteran", drive::Driver::Landing::Backdrop);
    const base::TemporaryFolder folder;
    base::writeFile(folder.path() / "res/titled/long.tmx", lengthened(static_cast<int>(state.range(0))));
    engine::files::addSearchPath(folder.path());

    MinMapUIPanel& map = drive::MapPlay::open(driver, kLargestMap, {{"mapID", "long"}});
    drive::MapPlay::awaitTurn(driver);
    map.aotuFigthStart();

    Director& director = Director::get();
    engine::Renderer renderer;
    for (auto _ : state) {
        director.step();
        renderer.begin(director.visibleRect());
        director.draw(renderer);
        renderer.finish();
    }
    state.counters["columns"] = map.config().SizWidth;
    state.counters["enemies"] = static_cast<double>(map.pieces().npclist.size());
    state.counters["rounds"] = runState.GAME_PLAY_ROUND;
}
BENCHMARK(autoPlayedMap)->Arg(1)->Arg(4)->Iterations(1200)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace salient
