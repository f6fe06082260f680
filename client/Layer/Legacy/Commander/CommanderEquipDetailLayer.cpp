/*
 * Fills a panel about one piece of equipment from two tables under the same template: EquipTemp
 * gives the name, EquipLevelTemp the level and the attributes. The place is only carried along for
 * the change button, which closes this panel and then opens the choice for that place.
 */
#include "client/Layer/Legacy/Commander/CommanderEquipDetailLayer.h"

#include "client/Widget/Geometry.h"
#include "client/Widget/Older/GoodsCard1.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr std::pair<const char*, const char*> kOfficerAttributes[] = {
    {"魅力：", "meiLi"}, {"勇气：", "yongQi"}, {"谋略：", "mouLue"}, {"意志：", "yiZhi"}};

}  // namespace

CommanderEquipDetailLayer::CommanderEquipDetailLayer(int equipTempID, const TakeOnArgs& place) {
    Node* panel = add(csh::createNormal("res/ccsui/commanderEquipDetailLayer.json"));
    panel->setPosition(VisibleRect::center());
    // Has to come before showAttributes, which finds its labels through view().
    setView(*panel);
    panel->find("card")
        ->emplace<GoodsCard1>(GoodsCard1Desc{.pos = {}, .tableName = "EquipTemp"})
        ->resetData({.cardID = equipTempID});
    panel->find<engine::Label>("name")->setText(
        DataManager::requireItem("EquipTemp", "tempID", equipTempID).text("name"));
    const Row& level = DataManager::requireItem("EquipLevelTemp", "tempID", equipTempID);
    panel->find<engine::Label>("level")->setText("等级：" + level.text("equipLevel"));
    showAttributes(level);

    panel->find<ui::Button>("btn_close")->onTap([this] { close(); });
    // It would go on showing the old piece.
    panel->find<ui::Button>("changeBtn")->onTap([this, place] {
        close();
        Routes::openTakeOnEquipment(place);
    });
}

/// Those that the piece gives, from the first line on.
void CommanderEquipDetailLayer::showAttributes(const Row& level) {
    // Counts the lines written, not the attributes, so a zero leaves no gap: if only the second
    // and fourth attributes are set, they go to line1 and line2.
    int line = 0;
    for (const auto& [name, column] : kOfficerAttributes) {
        if (level.integer(column) == 0) continue;
        // The empty string in a field nine wide puts nine spaces between name and value.
        view()
            ->find<engine::Label>(fmt::format("line{}", ++line))
            ->setText(fmt::format("{}{:9}{}", name, "", level.text(column)));
    }
}

}  // namespace salient
