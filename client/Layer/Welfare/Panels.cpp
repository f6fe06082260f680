#include "client/Layer/Welfare/Panels.h"

#include "client/Layer/Welfare/ActivityWindow.h"

namespace salient {

std::unique_ptr<Node> createActivityPanel(ActivityTab tab, ActivityWindow& window) {
    switch (tab) {
        case ActivityTab::gongGao: return createGongGao();
        case ActivityTab::shouChong: return createShouChong(window);
        case ActivityTab::yueKa: return createYueKa();
        case ActivityTab::lianXu: return createLianXu();
        case ActivityTab::dengJi: return createLiBao();
        case ActivityTab::buChong: return createBuChong();
        case ActivityTab::vipAward: return createVipAward();
        default: return nullptr;
    }
}

}  // namespace salient
