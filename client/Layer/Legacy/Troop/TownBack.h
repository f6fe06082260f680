#pragma once

namespace salient {

/// Makes the running scene's top bar lead to the town, for when a page that borrowed its back button has closed.
void leadBackToTown();

}  // namespace salient
