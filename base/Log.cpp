#include "base/Log.h"

#include <atomic>

namespace base {
namespace {
std::atomic<bool> logEnabled = false;
}

void setLogEnabled(bool enabled) {
    logEnabled = enabled;
}

bool isLogEnabled() {
    return logEnabled;
}

void detail::log(fmt::string_view format, fmt::format_args args) {
    std::fputs((fmt::vformat(format, args) + '\n').c_str(), stderr);
}

}  // namespace base
