#pragma once

#include "base/Error.h"

namespace base {

/// Runs `work`; an error that it throws goes on with `origin`, such as a file's name, in front of its message.
template <class Work>
auto within(std::string_view origin, Work&& work) {
    try {
        return work();
    } catch (const Error& error) {
        fail("{}: {}", origin, error.what());
    }
}

}  // namespace base
