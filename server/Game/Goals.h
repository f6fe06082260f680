#pragma once

#include <optional>
#include <string_view>

#include "common/Data/Row.h"
#include "server/Game/Account.h"

namespace salient::server {

/// What a row of `TaskTemp` or `ChengJiu` asks for. Its `goal` either names a measure of the account, such as "level"
/// or "stage" (with the `subject` that it is about), or lists requests joined by "|", which are counted as they are
/// served. `conditionOne` is the amount to reach.
class Goal {
public:
    explicit Goal(const Row& row) : row_(row) {}

    /// The account's present amount; nothing for a goal that counts requests. Throws for an unknown goal.
    std::optional<int> measure(const Account& account) const;
    bool isMetBy(const Account& account) const { return measure(account) >= target(); }

    /// Brings a task's or an achievement's record up to date, counting `servedRequest` if the goal lists it. Progress
    /// never falls. Returns whether the record changed.
    template <class Snap>
    bool advance(Snap& record, const Account& account, std::string_view servedRequest) const {
        if (record.finish == 1) return false;
        const int before = record.conditionOne;
        record.conditionOne = progress(before, account, servedRequest);
        record.finish = record.conditionOne >= target();
        return record.conditionOne != before;
    }

private:
    int target() const { return row_.integer("conditionOne"); }
    int progress(int before, const Account& account, std::string_view servedRequest) const;

    const Row& row_;
};

int stagesPassed(const Account& account);

}  // namespace salient::server
