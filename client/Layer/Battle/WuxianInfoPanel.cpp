/*
 * Writes the numbers of an endless run into a loaded layout, once, on construction; new numbers
 * need a new panel.
 */
#include "client/Layer/Battle/WuxianInfoPanel.h"

#include <fmt/format.h>

#include "client/Widget/csh.h"
#include "engine/Text/Label.h"

namespace salient {

WuxianInfoPanel::WuxianInfoPanel(const WuxianInfo& info) {
    add(csh::createNormal("res/ncsui/wuxianInfoPanel.json"));
    const auto write = [this](const char* label, std::string text) {
        find<engine::Label>(label)->setText(std::move(text));
    };
    write("label_title", fmt::format("第{}关", info.level));
    // The bonuses are printed unscaled, so a value of 15 reads "+15%".
    write("label_hp", fmt::format("血量+{}%", info.snap.hp));
    write("label_attack", fmt::format("攻击+{}%", info.snap.attack));
    write("label_def", fmt::format("防御+{}%", info.snap.defense));
    write("label_speed", fmt::format("速度+{}%", info.snap.speed));
    write("label_star", std::to_string(info.total));
}

}  // namespace salient
