#pragma once

#include "client/Layer/Achievement/Achievements.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The panel that names the selected title, with the drop-down of all the titles that the player owns.
class TitlePicker : public Node {
public:
    TitlePicker();

    /// Fills the drop-down anew. A title that the player has begun to wear becomes the selected one.
    void setTitles(std::vector<Achievement> titles, int wornID);

    /// The achievement whose title is selected.
    std::optional<int> selected() const { return selected_; }
    void clearSelection();

private:
    void select(const Achievement& title);
    void setOpen(bool open);

    Ref<Node> panel_;
    Ref<Node> dropDown_;
    Ref<ListView1<Achievement>> list_;
    std::optional<int> selected_;
    int wornID_ = 0;
};

}  // namespace salient
