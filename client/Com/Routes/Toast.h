#pragma once

#include <string_view>

namespace salient::Routes {

/// Shows a toast, for the floors below `ShowText`.
void showToast(std::string_view text);

}  // namespace salient::Routes
