#pragma once

/// The steps of `NetworkManager::sendMaidian` that several screens report: the player has gone to that feature.
namespace salient::Tracking {

inline constexpr int kChapters = 11050;
inline constexpr int kDepot = 11300;
inline constexpr int kArena = 11400;

}  // namespace salient::Tracking
