// The commander page and its popups.

#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/Popup/UpLvSuccess.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

const Exhibit success{"UpLvSuccess", "veteran", [](Driver&) {
                          auto* host = CoverLayerManager::create();
                          host->setOutTouchEnabled(false);
                          auto panel = std::make_unique<UpLvSuccess>();
                          const auto start = [show = panel.get()] {
                              show->update(RankReached{.leaderTempID = 120, .jieDuan = 9});
                          };
                          host->setCurrentBg(std::move(panel), start);
                      }};

}  // namespace
}  // namespace drive
