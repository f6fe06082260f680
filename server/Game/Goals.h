#pragma once

#include <optional>

#include "common/Data/Row.h"
#include "server/Game/Account.h"
#include "server/Game/Deeds.h"

namespace salient::server {

/// What a row of `TaskTemp` or `ChengJiu` asks for. Its `goal` either names a measure of the account, such as "level"
/// or "stage" (with the `subject` that it is about), or lists deeds joined by "|", such as "winStage|sweepStage".
/// `conditionOne` is the amount to reach.
class Goal {
public:
    explicit Goal(const Row& row) : row_(row) {}

    /// The account's present amount; nothing for a goal that counts deeds. Throws for an unknown goal.
    std::optional<int> measure(const Account& account) const;
    bool isMetBy(const Account& account) const { return measure(account) >= target(); }

    /// The progress after a change of the account, or after a deed. It never falls, and ends at the target.
    int progress(int before, const Account& account) const;
    int progress(int before, const DeedDone& done) const;

    /// Brings a task's or an achievement's record up to date with either. Returns whether the record changed.
    template <class Snap, class News>
    bool advance(Snap& record, const News& news) const {
        if (record.finish == 1) return false;
        const int before = record.conditionOne;
        record.conditionOne = progress(before, news);
        record.finish = record.conditionOne >= target();
        return record.conditionOne != before;
    }

private:
    int target() const { return row_.integer("conditionOne"); }

    const Row& row_;
};

int stagesPassed(const Account& account);

}  // namespace salient::server
