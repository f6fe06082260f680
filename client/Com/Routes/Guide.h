#pragma once

namespace salient::Routes {

/// Has the running scene show its next tutorial hint, if it hosts the guide.
void showHelpLayer();

}  // namespace salient::Routes
