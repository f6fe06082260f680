#pragma once

#include <optional>

#include "client/Widget/Guide/HelpLayer.h"
#include "engine/UI/Image.h"

namespace salient {

class ChapterMain;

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
