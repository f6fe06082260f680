#pragma once

#include <fmt/format.h>

#include <filesystem>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace base {

/// A broken precondition, with the stack it was thrown from. Expected failures are values instead.
class Error : public std::runtime_error {
public:
    explicit Error(const std::string& message);

    /// The stack at construction, a frame a line. Slow: symbols are looked up only now.
    std::string trace() const;

private:
    struct Stack;
    std::shared_ptr<const Stack> stack_;
};

namespace detail {
[[noreturn]] void fail(fmt::string_view format, fmt::format_args args);
void report(fmt::string_view format, fmt::format_args args);
}  // namespace detail

/// Throws an `Error` with the formatted message.
template <class... Args>
[[noreturn]] void fail(fmt::format_string<const Args&...> format, const Args&... args) {
    detail::fail(format, fmt::make_format_args(args...));
}

/// Throws an `Error` unless `condition` holds.
template <class Condition, class... Args>
void require(const Condition& condition, fmt::format_string<const Args&...> format, const Args&... args) {
    if (!condition) detail::fail(format, fmt::make_format_args(args...));
}

/// Writes an error and its stack to standard error and the error log, and goes on. Safe on any thread.
template <class... Args>
void report(fmt::format_string<const Args&...> format, const Args&... args) {
    detail::report(format, fmt::make_format_args(args...));
}

/// Reports the exception being handled; for use in a catch block.
void reportCurrentException() noexcept;

/// Calls `callback`; whatever it throws is reported and goes no further. False if it threw.
template <class Callback, class... Args>
bool guarded(Callback&& callback, Args&&... args) noexcept {
    try {
        std::forward<Callback>(callback)(std::forward<Args>(args)...);
        return true;
    } catch (...) {
        reportCurrentException();
        return false;
    }
}

/// Reports are also appended to `file` from now on; an empty path ends that.
void setErrorLog(const std::filesystem::path& file);

/// Hands over the messages reported since the last call. A test or script that leaves any behind fails.
std::vector<std::string> takeReports();

/// While one of these lives, reports are kept for `takeReports` but not written: for errors provoked on purpose.
class QuietReports {
public:
    QuietReports();
    ~QuietReports();
    QuietReports(const QuietReports&) = delete;
    QuietReports& operator=(const QuietReports&) = delete;
};

}  // namespace base
