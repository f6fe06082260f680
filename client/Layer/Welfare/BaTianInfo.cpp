/*
 * Opens a popup with a horizontal list of the awards for one day. They are read from the local
 * table and not asked of the server.
 */
#include "client/Layer/Welfare/BaTianInfo.h"

#include "client/Widget/Card/CardManager.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/UI/Button.h"

namespace salient::BaTianInfo {
namespace {

constexpr ListOptions kPreviewList{.size = {300, 80},
                                   .spacing = 95,
                                   .direction = ui::Direction::Horizontal,
                                   .closeDrawRunner = true,
                                   .closeBorder = true};
constexpr Vec2 kPreviewCard{47, 40};
constexpr int kPreviewCardTag = 1;

}  // namespace

// The day must have a row in keepLoginTemp, as the lookup requires one; EightDaysPanel passes 1 to
// 8.
void show(int day) {
    auto* host = CoverLayerManager::create();
    host->setOutTouchEnabled(false);
    Node* panel = host->setCurrentBg(csh::createNormal("res/yunyingUI/BaTianInfo.json"));
    panel->find<engine::Label>("Label_4")->setText(fmt::format("第{}天的奖励为:", day));
    panel->find<ui::Button>("btn_close")->onTap([host] { host->removeBg(); });

    const std::string& reward = DataManager::requireItem("keepLoginTemp", "tempID", day).text("reward");
    auto* list = panel->find("listview")->emplace<ListView1<Award>>(kPreviewList);
    list->setAdapter(
        {.array = Tool::splitActivityAward(reward),
         .build =
             [](Cell& cell) {
                 auto* card = cell.add(std::make_unique<CardManager>(GOODSCARD_TYPE), 0, kPreviewCardTag);
                 card->setPosition(kPreviewCard);
                 card->showClickTips();
             },
         .fill = [](Cell& cell, const Award& award) { cell.child<CardManager>(kPreviewCardTag)->resetData(award); }});
}

}  // namespace salient::BaTianInfo
