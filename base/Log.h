#pragma once

#include <fmt/format.h>

namespace base {

/// The log is silent until switched on. Errors do not go here but to `report`.
void setLogEnabled(bool enabled);
bool isLogEnabled();

namespace detail {
void log(fmt::string_view format, fmt::format_args args);
}

/// Writes one line to standard error, after the time, while the log is on. Safe on any thread.
template <class... Args>
void log(fmt::format_string<const Args&...> format, const Args&... args) {
    if (isLogEnabled()) detail::log(format, fmt::make_format_args(args...));
}

}  // namespace base
