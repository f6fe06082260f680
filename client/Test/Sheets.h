#pragma once

#include <string_view>
#include <vector>

namespace salient {

/// Loads those of the sheets that this installation has. The rest is no loss, since any frame loads on first use.
void loadInstalledSheets(const std::vector<std::string_view>& sheets);
/// The nine sheets of unit pictures, numbered from 1.
void loadUnitSheets();

}  // namespace salient
