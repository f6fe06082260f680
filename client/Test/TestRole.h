#pragma once

#include "client/Roles/Role.h"
#include "client/Test/GreyLayer.h"

namespace salient {

/// Three battle units on a grey stage, to try shots, skills and buffs. A touch makes a unit run or stand.
class TestRole : public GreyLayer {
public:
    TestRole();

private:
    Role* place(int troop, Vec2 position, bool facesLeft);
    void addButton(std::string title, float x, std::function<void()> action);
    void shoot();
    void useSkill();
    void addBuff();

    Role* attacker_;
    Role* target_;
};

}  // namespace salient
