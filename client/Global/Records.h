#pragma once

#include <algorithm>
#include <vector>

// Lists of records in which one member is the key.

namespace salient {

/// The first record whose `key` has the value; null when none has.
template <class Records, class Member, class Value>
auto* findRecord(Records& records, Member key, const Value& value) {
    const auto found = std::ranges::find(records, value, key);
    return found == records.end() ? nullptr : &*found;
}

/// Puts `record` in the place of the one with the same `key`, or else at the end.
template <class Record, class Member>
void storeRecord(std::vector<Record>& records, Member key, const Record& record) {
    if (Record* stored = findRecord(records, key, record.*key)) {
        *stored = record;
    } else {
        records.push_back(record);
    }
}

/// Removes every record whose `key` has the value.
template <class Record, class Member, class Value>
void eraseRecords(std::vector<Record>& records, Member key, const Value& value) {
    std::erase_if(records, [&](const Record& record) { return record.*key == value; });
}

}  // namespace salient
