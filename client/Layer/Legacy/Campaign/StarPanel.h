#pragma once

#include "client/Layer/Campaign/StarChests.h"
#include "client/Layer/Legacy/Campaign/ChapterView.h"

namespace salient {

/// The stars won on a page of the legacy campaign, with chests at 6, 12 and 18. One that waits to be opened glitters,
/// and leads to the window of the chapter's chests.
class StarPanel : public StarChests {
public:
    StarPanel();

    /// Shows a page's stars, once the server has told which chests are open.
    void show(const ChapterView& view);

private:
    void showChests() override;
};

}  // namespace salient
