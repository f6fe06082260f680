#pragma once

#include <vector>

#include "common/Data/Campaign.h"
#include "common/Data/Row.h"
#include "common/Protocol/GuanKa.h"

// What the campaign's screens know of stages and chapters: template rows joined with the player's records.

namespace salient {

/// The markers of map events that a stage can carry.
enum class MarkerKind { Yellow = 1, Blue = 2, Red = 3 };

/// The flag of a stage record that raises a marker.
int GuanKaSnap::*flagOf(MarkerKind kind);
/// Whether a stage carries it now.
bool hasMarker(int stageID, MarkerKind kind);

/// A stage as it stands for the player at one moment.
struct StageView {
    explicit StageView(const Row& stage);

    int tempID() const { return row->integer("tempID"); }
    StageKind mapType() const { return StageKind{row->integer("mapType")}; }
    int attemptsLeft() const { return row->integer("numberLimit") - record.passTimesDay; }
    /// The attempts left today, out of those of a day: "2/3".
    std::string attemptsText() const;

    const Row* row;  ///< Of `GuanKaTemp`; never null.
    bool open = false;
    GuanKaSnap record;  ///< All zero while the stage is not open.
};

/// The stages of a chapter, in their order.
std::vector<StageView> getServerData(int bigChapterID, int chapter);

struct ChapterSummary {
    /// A chapter has at least one stage.
    explicit ChapterSummary(const std::vector<StageView>& stages);

    bool operator==(const ChapterSummary&) const = default;

    /// What the animations of the chapter's node begin with.
    std::string_view stateWord() const;

    bool open = false;
    bool allPassed = true;
    int starsGot = 0;
    int starsMax = 0;
    Difficulty difficulty;
    int chapterID;
};

/// Whether the player has reached any stage of a big chapter.
bool isBigChapterOpen(int bigChapterID);

}  // namespace salient
