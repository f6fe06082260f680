#pragma once

#include <functional>
#include <memory>

/// Whatever belongs to one login and must not reach the next. Any floor or feature defines such a value with `make`:
///
///     int& lastTab = LoginState::make<int>(1);
///
/// A header only declares it, `extern`: an `inline` one is compiled again by every file that includes the header.
/// It is made while the program starts, so no other file may touch it before `main`.
namespace salient::LoginState {

namespace detail {
void addReset(std::function<void()> reset);
}

/// A value that lives as long as the program, and that `reset` puts back to `start`.
template <class T>
T& make(T start = {}) {
    auto value = std::make_shared<T>(start);
    detail::addReset([value, start = std::move(start)] { *value = start; });
    return *value;
}

/// Puts every value back to its start. Done when a login ends and again when the next begins.
void reset();

}  // namespace salient::LoginState
