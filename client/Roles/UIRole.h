#pragma once

#include "client/Roles/Role.h"

namespace salient {

/// A unit on show in a menu: it has no panel, and every few seconds it runs, shoots, uses its skill or stands.
class UIRole : public Role {
public:
    explicit UIRole(const RoleArgs& args, std::optional<float> scale = {});
    /// A card at its level and advance stage.
    explicit UIRole(const SoldierSnap& card, std::optional<float> scale = {});

private:
    void rondomAction();
};

}  // namespace salient
