#pragma once

#include <string>

namespace base {

/// The local time as logs show it: "2031-05-04 09:08:07". Safe on any thread.
std::string timeStamp();

}  // namespace base
