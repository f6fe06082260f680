/*
 * Fills a popup with a rank record given as comma-separated numbers and makes it spring up in a
 * host of its own. `open` creates the host, hands it the popup and starts the animation; the
 * constructor loads the layout before `setData` writes into it. The button empties the stored
 * history, then removes the popup's parent and the popup with it.
 */
#include "client/Layer/Arena/Historiographer.h"

#include <fmt/format.h>

#include "client/Global/PlayerInfo.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"
#include "engine/Text/BitmapLabel.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr float kOvershoot = 1.3f;
constexpr float kGrowSeconds = 0.2f;
constexpr float kSettleSeconds = 0.1f;

}  // namespace

Historiographer* Historiographer::open(std::string_view history) {
    auto* host = CoverLayerManager::create();
    host->setOutTouchEnabled(false);
    auto* popup = host->setCurrentBg(std::make_unique<Historiographer>(history));
    // From nothing it grows to 1.3 in 0.2 seconds and settles at 1 in another 0.1.
    popup->setScale(0);
    popup->run(act::sequence({act::scaleTo(kGrowSeconds, kOvershoot), act::scaleTo(kSettleSeconds, 1)}));
    return popup;
}

Historiographer::Historiographer(std::string_view history) {
    add(csh::createNormal("res/ncsui/PaiWeiHisTop.json"));
    setData(history);
    find<ui::Button>("quest_btn")->onTap([this] {
        PlayerInfo::noteArenaHistory(std::nullopt);
        parent()->removeFromParent();
    });
}

void Historiographer::setData(std::string_view history) {
    std::vector<int> fields;
    for (const std::string& field : Tool::stringSplit(history, ',')) fields.push_back(Tool::toInt(field));
    // Missing fields become 0, so the four reads below stay in range. For "120,95,145,50" the gain
    // is 145 - 120 = 25 places.
    fields.resize(4);
    writeRank("his_1", fields[0]);
    writeRank("now_1", fields[1]);
    find<engine::Label>("addPM")->setText(fmt::format("{})", fields[2] - fields[0]));
    find<engine::Label>("Image_88/addMoney")->setText(std::to_string(fields[3]));
}

void Historiographer::writeRank(std::string_view field, int rank) {
    Node* frame = find(field);
    auto* value = frame->child<engine::BitmapLabel>("value");
    value->setText(std::to_string(rank));
    frame->setSize({value->width(), frame->height()});
}

}  // namespace salient
