#pragma once

#include "client/Widget/Popup/Window.h"

namespace salient {

/// The detail of one troop skill: its icon, name, level and description.
class SkillSoldier : public Node {
public:
    /// Opens it in an unseen window on the running scene, which goes when it closes.
    static SkillSoldier* open(int skillTempID);

    explicit SkillSoldier(int skillTempID);

    /// The callback runs once it has shrunk away.
    void setOnCloseTap(Owner owner, std::function<void()> callback) { onClose_ = {owner, std::move(callback)}; }

private:
    void close();

    Ref<Node> ui_;
    OwnedCallback onClose_;
};

}  // namespace salient
