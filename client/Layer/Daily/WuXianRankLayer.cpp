/*
 * Shows a ranking in a window, or a single line of text if it has no entries. Nothing here sorts:
 * the rows keep the order of `ranking`, and a row's place in the list gives both its number and
 * its frame.
 */
#include "client/Layer/Daily/WuXianRankLayer.h"

#include "client/Widget/Factories.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr Size kWindowSize{680, 430};
constexpr Size kListSize{610, 350};
// At this spacing the list's height of 350 shows between four and five rows at once.
constexpr float kRowHeight = 75;
constexpr Vec2 kTitlePlace{340, 396};
// The list lies centred across the window: 35 + 610 + 35 = 680.
constexpr Vec2 kListPlace{35, 24};

constexpr std::string_view kFrames[] = {"orange", "smallorange", "bigyellow", "yellow"};
constexpr std::string_view kFlags[] = {"deguo", "sulian", "meiguo", "zhongguo"};

}  // namespace

WuXianRankLayer::WuXianRankLayer(const std::vector<UnlimitRankData>& ranking)
    : Window({.back = "bingzhongshengji_dikuang.png", .size = kWindowSize, .closeImg = "cha.png"}) {
    bg()->add(Label::create({.text = "闯关排行", .color = Color::Black, .pos = kTitlePlace}));
    if (ranking.empty()) {
        bg()->add(
            Label::create({.text = "暂无排行", .fontSize = 30, .color = COLOR_BROWN, .pos = kWindowSize.center()}));
        return;
    }
    auto* list = bg()->emplace<ListView1<UnlimitRankData>>(
        ListOptions{.size = kListSize, .pos = kListPlace, .spacing = kRowHeight});
    list->setAdapter({.array = ranking, .build = cellLayout("res/ccsui/unLimitRankCell.json"), .fill = updateData});
}

void WuXianRankLayer::updateData(Cell& cell, const UnlimitRankData& row) {
    const auto write = [&](const char* label, std::string text) {
        cell.find<engine::Label>(label)->setText(std::move(text));
    };
    // The first three rows have frames of their own, and the rest share the last one: index 7
    // becomes min(7, 3) = 3, "yellow".
    const auto frame = std::min<std::size_t>(cell.index(), std::size(kFrames) - 1);
    cell.find<ui::Image>("rankBg")->setImage(
        fmt::format("paiweisai/paiweisai_liebiao_biaotikuang_{}.png", kFrames[frame]));
    // Camps count from 1, the array from 0, so camp 2 takes entry 1. The clamp keeps other values
    // inside the array: 0 is shown as camp 1, and 9 as camp 4.
    const auto flag = std::clamp<int>(row.camp, 1, std::size(kFlags)) - 1;
    cell.find<ui::Image>("FlagSprite")->setImage(fmt::format("icon/icon__biaozhi_{}.png", kFlags[flag]));
    // Ranks start at 1 and have at least two digits: index 0 gives "01", index 99 gives "100".
    write("rankLabel", fmt::format("{:02}", cell.index() + 1));
    write("playerName", row.name);
    write("lvLabel", std::to_string(row.level));
    write("statCountLabel", std::to_string(row.star));
}

}  // namespace salient
