#pragma once

#include <functional>

#include "client/Com/Engine.h"
#include "common/Data/Id.h"

namespace salient::older {

/// A skill's name and picture.
class CommanderSkillCard : public Node {
public:
    explicit CommanderSkillCard(int skillTempID);
};

/// One skill to choose from. Its button is dead while the skill is in use.
class CommanderSkillItem : public Node {
public:
    struct Desc {
        int id = 0;  ///< The skill's template.
        Id skillID{};
        bool isUse = false;
        int commanderID = 0;  ///< His template.
    };

    explicit CommanderSkillItem(const Desc& desc);

    void setOnTap(std::function<void(Id skillID)> callback) { onTap_ = std::move(callback); }

private:
    std::function<void(Id)> onTap_;
};

/// The older choice of the one skill that a commander uses. It stays as it is after a choice.
class CommanderSkill : public Node {
public:
    explicit CommanderSkill(int leaderTempID);

    /// Runs for the OK button.
    void setOnTap(std::function<void()> callback) { onTap_ = std::move(callback); }

private:
    void onItemTap(Id skillID) const;

    int leaderTempID_;
    std::function<void()> onTap_;
};

}  // namespace salient::older
