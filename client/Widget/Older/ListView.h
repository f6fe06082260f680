#pragma once

#include "client/Com/Engine.h"
#include "engine/UI/ListView.h"

namespace salient {

/// Ready-made nodes for a `ListView`, and the grid that they go into.
struct ListAdapter {
    /// Each is placed from the lower left corner of its grid cell.
    std::vector<std::unique_ptr<Node>> array;
    /// The size of a row (of a column, in a horizontal list).
    Size size{200, 100};
    /// How many grid cells share a row.
    int gridCount = 1;
    ui::Direction direction = ui::Direction::Vertical;
    std::string itemBackground;
    std::string gridBackground;
};

struct ListViewOptions {
    Size size{200, 400};
    /// The lower left corner.
    Vec2 position;
    std::string background;
};

/// The list of the older screens: every node exists all the time. Rows and the grid cells in them are clipping panels
/// tagged with their numbers, from 1. New screens use `ListView1`.
class ListView : public ui::ListView {
public:
    using TapListener = std::function<void(ui::Panel& touched, ui::TouchPhase phase, int row)>;

    explicit ListView(const ListViewOptions& options = {});

    /// Replaces all rows.
    void setAdapter(ListAdapter adapter);
    int getCount() const { return static_cast<int>(content()->childCount()); }
    ui::Panel* getView(int row) const { return content()->child<ui::Panel>(row); }

    /// Each of these puts the same nodes into new rows.
    void setItemSize(Size size);
    void setGridCount(int count = 1);
    void setItemBackground(std::string image);
    void setGridBackground(std::string image);

    /// Hears the touches on grid cells.
    void setTap(TapListener listener);
    /// Hears the touches on rows that no grid cell takes.
    void setOnItemClickListener(TapListener listener);

private:
    void buildRows();
    void rebuildRows();
    void listenToRows();
    std::unique_ptr<ui::Panel> makeGridCell(int column) const;

    ListAdapter adapter_;
    TapListener tap_;
    TapListener itemClick_;
};

}  // namespace salient
