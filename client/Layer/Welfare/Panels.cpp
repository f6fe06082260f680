/*
 * Maps an activity tab to the function that builds its panel, and passes the window on to the two
 * panels that take it.
 */
#include "client/Layer/Welfare/Panels.h"

#include "client/Layer/Welfare/ActivityWindow.h"

namespace salient {

std::unique_ptr<Node> createActivityPanel(ActivityTab tab, ActivityWindow& window) {
    // There is no default case, so compilers that warn about unhandled enum values will point here
    // when a tab is added.
    switch (tab) {
        case ActivityTab::gongGao: return createGongGao();
        case ActivityTab::shouChong: return createShouChong(window);
        case ActivityTab::yueKa: return createYueKa();
        case ActivityTab::lianXu: return createLianXu();
        case ActivityTab::qianDao: return createQianDao();
        case ActivityTab::zaiXian: return createZaiXian();
        case ActivityTab::baTian: return createBaTian(window);
        case ActivityTab::dengJi: return createLiBao();
        case ActivityTab::buChong: return createBuChong();
        case ActivityTab::huoYue: return createHuoYue();
        case ActivityTab::vipAward: return createVipAward();
        case ActivityTab::yaoQing: break;
    }
    // Reached for yaoQing, which has no panel here; callers have to expect null.
    return nullptr;
}

}  // namespace salient
