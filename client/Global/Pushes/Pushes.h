#pragma once

// What each push of the server does to the player's state. A handler writes the change, has the red points that it
// touches worked out again, and sends the event on which screens redraw. Records that name something the player does
// not hold, and codes that mean nothing here, are skipped.

namespace salient {

struct AttainmentNotify;
struct AttributeChangeNotify;
struct BagChangeNotify;
struct TaskChangeNotify;

namespace PlayerInfo {

/// Adds every handler to the event bus.
void addPushHandlers();

// The larger handlers, which have files of their own.
void onAttributeChange(const AttributeChangeNotify& push);
void onBagChange(const BagChangeNotify& push);
void onTaskChange(const TaskChangeNotify& push);
void onAttainmentChange(const AttainmentNotify& push);

}  // namespace PlayerInfo
}  // namespace salient
