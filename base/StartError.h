#pragma once

#include <fmt/format.h>

#include <stdexcept>

namespace base {

/// Something outside the program that only the user can mend, such as a folder that cannot be written. As a rule it
/// keeps the program from starting. The message tells what is wrong and what to do, and is reported without a stack.
class StartError : public std::runtime_error {
public:
    template <class... Args>
    explicit StartError(fmt::format_string<const Args&...> format, const Args&... args)
        : std::runtime_error(fmt::format(format, args...)) {}
};

}  // namespace base
