#pragma once

#include <deque>
#include <string>

#include "client/Com/Engine.h"

namespace salient {

class Row;

/// Where a new player picks a name and an avatar. It creates the role, with a starting commander drawn at random,
/// and leads on to the commander choice.
class CreateAccount : public Layer {
public:
    CreateAccount();

protected:
    void onEnter() override;

private:
    void initAvatarList();
    void changeAvatar();
    void selectedAvatar(const Row& avatar);
    void getRandomName();
    void takeRandomName();
    void selectCommander();
    void createRole();

    std::deque<std::string> randomNames_;
    int currentAvatar_ = 1;
    bool onAct_ = false;  ///< The role is being created, and the buttons do nothing.
};

}  // namespace salient
