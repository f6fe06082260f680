#pragma once

namespace bench {

/// Adds a benchmark for each exhibit of the gallery. It has to wait for main, when all of them are registered.
void registerScreens();

}  // namespace bench
