#pragma once

#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "common/Data/ActivityTab.h"

namespace salient {

/// The marks of the activity window and of the button that opens it.
namespace ActivityRed {

/// The button's marks. The VIP award does not count.
bool isHasRed();
bool isHasYellow();

/// A tab's marks.
bool isRed(ActivityTab tab);
bool isYellow(ActivityTab tab);

/// Raises a red point.
void addZaiXian(CommonRedPoint::Type id);
/// Clears a tab's red point.
void removeRedPointToListData(ActivityTab tab);
/// Clears those of all tabs, for a snapshot, after which the server raises what is due.
void removeAll();

}  // namespace ActivityRed
}  // namespace salient
