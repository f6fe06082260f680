#pragma once

#include "client/Global/RedPointSystem/CommonRedPoint.h"

namespace salient {

/// The tabs of the activity window.
enum class ActivityTab {
    gongGao = 1,  ///< notice
    shouChong,    ///< first recharge
    yueKa,        ///< month card
    lianXu,       ///< continuous recharge
    qianDao,      ///< sign-in
    zaiXian,      ///< online reward
    baTian,       ///< eight-day login
    dengJi,       ///< level packs
    yaoQing,      ///< invitations
    buChong,      ///< meal-time stamina
    huoYue,       ///< liveness
    vipAward,
};

/// The marks of the activity window and of the button that opens it.
namespace ActivityRed {

/// The button's marks. The VIP award does not count.
bool isHasRed();
bool isHasYellow();

/// A tab's marks.
bool isRed(ActivityTab tab);
bool isYellow(ActivityTab tab);

/// Raises a red point and has the screens redraw.
void addZaiXian(CommonRedPoint::Type id);
/// Clears a tab's red point.
void removeRedPointToListData(ActivityTab tab);

}  // namespace ActivityRed
}  // namespace salient
