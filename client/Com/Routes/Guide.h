#pragma once

namespace salient::Routes {

/// Makes the login's tutorial step store, which asks the server for the steps done.
void createHelpLogic();

/// Has the running scene show its next tutorial hint, if it hosts the guide.
void showHelpLayer();

}  // namespace salient::Routes
