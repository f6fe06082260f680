/*
 * Collects one reset function for each value made with `make`, and runs them in the order they
 * were added.
 */
#include "client/Global/LoginState.h"

#include <vector>

namespace salient::LoginState {
namespace {

// A local static is built on first use, so values in other files can register during start-up,
// whatever order those files are initialised in.
std::vector<std::function<void()>>& resets() {
    static std::vector<std::function<void()>> all;
    return all;
}

}  // namespace

void detail::addReset(std::function<void()> reset) {
    resets().push_back(std::move(reset));
}

void reset() {
    for (const auto& resetValue : resets()) resetValue();
}

}  // namespace salient::LoginState
