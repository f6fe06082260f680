#pragma once

#include "client/Layer/Arena/ArenaWindow.h"
#include "client/Widget/List/ListView1.h"
#include "common/Protocol/Qualifying.h"

namespace salient {

/// The battle log: the player's last fights in the arena, each of which can be played back. It stays open beneath the
/// playback. Opening it answers the arena's red point.
class PlayVideoLayer : public ArenaWindow {
public:
    PlayVideoLayer();

    /// How long ago a fight was, as its row says it.
    static std::string ageText(std::int64_t milliseconds);

private:
    void fillRow(Cell& cell, const QualifyingLogSnap& fight) const;
    void sendLooKCamer(const QualifyingLogSnap& fight) const;

    std::int64_t now_ = 0;  ///< When the log was told, in milliseconds.
};

}  // namespace salient
