#pragma once

#include <functional>

#include "client/Widget/List/ListView1.h"

namespace salient {

/// The strip of all big chapters, of which one is selected. Their ids are their places in `BigChapterTemp`, from 1.
/// The middle of its lower edge lies at its position.
class BottomList : public Node {
public:
    /// `onSelected` hears of the first selection at once, and then of every change.
    BottomList(int selected, std::function<void(int id)> onSelected);

private:
    void fill(Cell& cell, int id);
    void choose(int id);

    int selected_;
    std::function<void(int)> onSelected_;
    ListView1<int>* list_;
};

}  // namespace salient
