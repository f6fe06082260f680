#pragma once

#include <functional>
#include <optional>

#include "client/Widget/HelpLayer.h"
#include "client/Widget/ListView1.h"
#include "engine/UI/Image.h"

namespace salient {

class ChapterMain;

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

/// The entry to the campaign: one big chapter's map with its chapters, above the strip of all big chapters.
class Chapter2 : public Layer {
public:
    /// Without a big chapter it shows the last that is open.
    static std::unique_ptr<Scene> scene(std::optional<int> bigChapterID);

    explicit Chapter2(std::optional<int> bigChapterID);

private:
    void select(int bigChapterID);
    void showHelpLayer();

    ui::Image* background_;
    ChapterMain* nodes_;
    ui::Image* title_;
    HelpSlot help_;
};

}  // namespace salient
