#pragma once

#include <optional>
#include <string_view>

namespace salient::Routes {

/// Shows a toast, for the floors below `ShowText`.
void showToast(std::string_view text, std::optional<float> holdSeconds = std::nullopt);

}  // namespace salient::Routes
