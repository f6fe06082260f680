#pragma once

#include <functional>

/// What the server must hear before anything else that is sent. It waits through the end of a login.
namespace salient::Outbox {

/// Runs `send` before the first request that is made once `isDue`.
void add(std::function<bool()> isDue, std::function<void()> send);
/// Sends what is due.
void flush();
/// Forgets all of it, as a new run would.
void reset();

}  // namespace salient::Outbox
