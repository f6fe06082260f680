#include "common/Protocol/Formation.h"

#include "server/Game/Army.h"
#include "server/Game/Player.h"

namespace salient::server {
namespace {

ChangeFormationRequest::Reply saveFormation(Player& player, const ChangeFormationRequest& request) {
    setFormation(player, request.formationGridSnaps);
    return {.result = 1};
}

const Registration registration{saveFormation};

}  // namespace
}  // namespace salient::server
