#pragma once

#include <functional>

#include "client/Com/Engine.h"

namespace salient {

struct VersionCheck;

/// Installs the update that a version check offers, behind a progress bar that appears when there is something to
/// download. It removes itself when it is over.
class ResourceUpdate : public Node {
public:
    /// `done` hears whether the resources are now up to date.
    ResourceUpdate(const VersionCheck& offer, std::function<void(bool upToDate)> done);

private:
    void showProgress(int percent);
    void finish(bool upToDate);

    std::function<void(bool)> done_;
};

}  // namespace salient
