/*
 * Keeps letters in one list until a flush finds their conditions met. Those are sent in the order
 * they were added, and the others wait for a later flush.
 */
#include "client/Network/Outbox.h"

#include <algorithm>
#include <vector>

namespace salient::Outbox {
namespace {

struct Letter {
    std::function<bool()> isDue;
    std::function<void()> send;
};

std::vector<Letter> letters;

}  // namespace

void add(std::function<bool()> isDue, std::function<void()> send) {
    letters.push_back({std::move(isDue), std::move(send)});
}

void flush() {
    const auto isLeft = [](const Letter& letter) { return !letter.isDue(); };
    // If A and C of A, B, C are due, the list becomes B, A, C and `due` is its tail.
    const auto due = std::ranges::stable_partition(letters, isLeft);
    // Taken out first, since sending them comes back here.
    const std::vector<Letter> leaving(due.begin(), due.end());
    letters.erase(due.begin(), due.end());
    for (const Letter& letter : leaving) letter.send();
}

void reset() {
    letters.clear();
}

}  // namespace salient::Outbox
