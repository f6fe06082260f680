#include "common/Protocol/DuoBao.h"

#include "server/Game/Player.h"

namespace salient::server {
namespace {

/// The town starts the robbery guide on a yes. This server offers no robberies, so that guide could not be finished.
DuoBaoOpenRequest::Reply isRobberyOpen(Player&, const DuoBaoOpenRequest&) {
    return {.isSuc = 0};
}

const Registration duoBaoHandlers{isRobberyOpen};

}  // namespace
}  // namespace salient::server
