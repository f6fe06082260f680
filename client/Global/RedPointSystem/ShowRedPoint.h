#pragma once

#include "client/Com/Engine.h"

/// The badges that mark a button, a building or a row.
namespace salient::ShowRedPoint {

/// Starts the red-point modules; once for each entry into the game, after the snapshot.
void init();

inline constexpr Vec2 kDefaultPosition{85, 50};

// Each badge is a child of the node it marks, which keeps these tags free for it.
inline constexpr int kRedTag = 1005;
inline constexpr int kYellowTag = 1006;
inline constexpr int kTaskTag = 1007;

/// Shows or hides a red dot, a yellow exclamation mark, a task's exclamation mark. A badge stays at the `position`, in
/// the node's own space, at which it was first shown.
void LogicRed(Node* node, bool show, Vec2 position = kDefaultPosition);
void LogicYellow(Node* node, bool show, Vec2 position = kDefaultPosition);
void LogicTask(Node* node, bool show, Vec2 position = kDefaultPosition);

}  // namespace salient::ShowRedPoint
