#pragma once

#include <functional>
#include <vector>

#include "client/Widget/List/ListView1.h"

namespace salient {

struct BigChapterEntry {
    int id;  ///< Its place in `BigChapterTemp`, from 1.
    bool open;
};

/// The strip of all big chapters, of which one is selected. The middle of its lower edge lies at its position.
class BottomList : public Node {
public:
    /// `onSelected` hears of the first selection at once, and then of every change.
    BottomList(std::vector<BigChapterEntry> entries, int selected, std::function<void(int id)> onSelected);

private:
    void fill(Cell& cell, const BigChapterEntry& entry);
    void choose(BigChapterEntry entry);

    int selected_;
    std::function<void(int)> onSelected_;
    ListView1<BigChapterEntry>* list_;
};

}  // namespace salient
