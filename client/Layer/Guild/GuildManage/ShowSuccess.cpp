/*
 * Fills a popup with the guild's name and its level and limit before and after, over an endlessly
 * turning backdrop.
 */
#include "client/Layer/Guild/GuildManage/ShowSuccess.h"

#include "client/Widget/csh.h"
#include "engine/Text/Label.h"

namespace salient {

ShowSuccess::ShowSuccess(int oldLevel, int newLevel, int oldLimit, int newLimit, const std::string& guildName) {
    constexpr float kTurnSeconds = 10;
    Node* panel = setCurrentBg(csh::createNormal("res/ccsui/vwk_legion_success.json"));
    panel->find("back_rotate")->run(act::forever(act::rotateBy(kTurnSeconds, 360)));
    Node* paper = panel->child("bg");
    const auto setText = [paper](const char* path, const std::string& text) {
        paper->find<engine::Label>(path)->setText(text);
    };
    setText("title_bg/title", "升级成功");
    setText("img_name_bg/name", guildName);
    // The names lab_lv1 and lab_lv2 occur here directly on the paper and again inside img_up_bg,
    // so child() picks this pair and a path the other.
    paper->child<engine::Label>("lab_lv1")->setText(std::to_string(oldLevel));
    paper->child<engine::Label>("lab_lv2")->setText(std::to_string(newLevel));
    setText("img_up_bg/lab_lv1", std::to_string(oldLimit));
    setText("img_up_bg/lab_lv2", std::to_string(newLimit));
}

}  // namespace salient
