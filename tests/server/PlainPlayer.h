#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "common/Data/Row.h"
#include "common/Protocol/ActivityCopy.h"
#include "common/Protocol/GuanKa.h"
#include "common/Rules/BattleSimulation.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {

/// Somebody who never pays and plays by plain sense. Three times a day he claims what is due, takes his part in
/// whatever the day offers, and goes on as far as his stamina and his army take him. He sends the requests that the
/// client would, and fights by its rules.
class PlainPlayer {
public:
    /// One who never grows his troops shows whether growing them matters.
    enum class Habit { Grows, OnlyFights };

    explicit PlainPlayer(Habit habit) : habit_(habit), game_("rookie") {}

    void playDay();

    /// As the server has it.
    Account me() {
        if (!account_) account_ = game_.account();
        return *account_;
    }
    /// The day on which a stage was won, from 1; 0 if it was not.
    int dayOf(int stageID) const;
    /// The day on which he reached a level; 0 if he did not.
    int dayOfLevel(int level) const;
    /// The longest time between two new stages, in days, up to the last one of the campaign.
    int longestStandstill() const;
    /// What a day takes him from the second week on, on average.
    int minutesADay() const;
    /// What he holds, by the name of each currency.
    std::map<std::string, int> purse();
    /// A line for each day: how long he played, his level, his strength, his purse, and what he won anew and again.
    std::string diary() const;

private:
    struct Day {
        int level = 0;
        int fightValue = 0;
        int seconds = 0;
        int repeats = 0;
        std::string purse;
        std::vector<int> newStages;
    };

    void visit(int number);

    // What there is to take and to buy (PlainPlayerErrands.cpp).
    void takeGifts();
    void claimEarnings();
    void claimChests();
    void draw();
    void shop();
    void useSupplies();

    // How the army grows (PlainPlayerArmy.cpp).
    void growArmy();
    void recruit();
    void fieldTheBest();
    void equip(Id soldierID);
    void feed();
    void sellSpares();
    void promoteLeader();

    // The campaign (PlainPlayerCampaign.cpp).
    void advanceCampaign();
    void replayStages();
    /// Fights a stage that he has entered, and reports it.
    bool wins(int stageID);
    GuanKaFinishRequest fight(const Row& stage);
    /// How many of an army have no hit points left.
    static int fallen(const BattleSide& army, const SlotMap<double>& hp);

    // What he does besides it (PlainPlayerRounds.cpp).
    void takePartInTheDay(int number);
    void serveGuild();
    void fightArena();
    void robAndRace();
    void rob();
    void race();
    void climbEndless();
    bool beatsFloor(const UnlimitedRunSnap& run, int& stars);

    /// A battle takes him as long as the driver's taps do, and half as long again.
    static constexpr int kBattleSeconds = 45;
    void spend(int seconds) {
        days_.back().seconds += seconds;
        base::Clock::advance(1000LL * seconds);
        account_.reset();
    }

    template <class Request>
    typename Request::Reply ask(const Request& request) {
        auto reply = game_.ask(request);
        if (!reply.refused) account_.reset();
        return reply;
    }
    template <class Request>
    bool manages(const Request& request) {
        return !ask(request).refused;
    }

    Habit habit_;
    TestPlayer game_;
    std::optional<Account> account_;  ///< Unless a request has changed it since.
    base::Random luck_{7};
    std::vector<Day> days_;
    std::set<std::pair<int, int>> chests_;  ///< Those claimed, by chapter and stars.
    std::map<int, int> strengthAtDefeat_;   ///< By stage. He comes back when he is stronger.
};

}  // namespace salient::server
