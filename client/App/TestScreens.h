#pragma once

/// Ways to start the game on a screen for developers. The ordinary start takes none of them.
namespace salient {

void startTestRole();
void startTestAvatar();
void startTestMonster();
void startTestData();

}  // namespace salient
