#pragma once

#include "client/Layer/Arena/ArenaWindow.h"
#include "client/Widget/List/ListView1.h"
#include "common/Protocol/Qualifying.h"

namespace salient {

/// The battle log: the player's last fights in the arena, each of which can be played back. It stays open beneath the
/// playback.
class PlayVideoLayer : public ArenaWindow {
public:
    PlayVideoLayer();

    /// How long ago a fight was, as its row says it.
    static std::string ageText(std::int64_t milliseconds);

private:
    void createList(const LookQualifyingLogRequest::Reply& log);
    void fillRow(Cell& cell, const QualifyingLogSnap& fight, std::int64_t now);
    void sendLooKCamer(const QualifyingLogSnap& fight);

    bool isAsking_ = false;  ///< For a record. One is played at a time.
};

}  // namespace salient
