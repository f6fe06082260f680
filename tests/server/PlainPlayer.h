#pragma once

#include <set>
#include <string>
#include <vector>

#include "common/Data/Row.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {

/// Somebody who never pays and plays by plain sense. Three times a day he claims what is due, and goes on as far as his
/// stamina and his army take him. He sends the requests that the client would, and fights by its rules.
class PlainPlayer {
public:
    /// One who never grows his troops shows whether growing them matters.
    enum class Habit { Grows, OnlyFights };

    explicit PlainPlayer(Habit habit) : habit_(habit), game_("rookie") {}

    void playDay();

    /// The day on which a stage was won, from 1; 0 if it was not.
    int dayOf(int stageID) const;
    /// The day on which he reached a level; 0 if he did not.
    int dayOfLevel(int level) const;
    /// The longest time between two new stages, in days, up to the last one of the campaign.
    int longestStandstill() const;
    /// A line for each day: his level, his strength and his newest stage.
    std::string diary() const;

private:
    struct Day {
        int level = 0;
        int fightValue = 0;
        std::vector<int> newStages;
    };

    void visit();
    void claim();
    void draw();
    void growArmy();
    void recruit();
    void fieldTheBest();
    void equip(Id soldierID);
    void feed();
    void advanceCampaign();
    void replayStages();

    bool isWinnable(const Row& stage, int& stars);
    bool play(int stageID, int stars);

    template <class Request>
    bool manages(const Request& request) {
        return !game_.ask(request).refused;
    }

    Habit habit_;
    TestPlayer game_;
    base::Random luck_{7};
    std::vector<Day> days_;
    std::set<std::pair<int, int>> chests_;  ///< Those claimed, by chapter and stars.
};

}  // namespace salient::server
