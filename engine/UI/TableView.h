#pragma once

#include <map>

#include "engine/UI/ScrollView.h"

namespace engine::ui {

/// The place of one item in a `TableView`: as broad as the view and as long as the item.
class TableCell : public Node {
public:
    /// The item that it shows now, counted from 0 at the top or the left.
    int index() const { return index_; }

private:
    friend class TableView;
    int index_ = 0;
};

/// A list of any length that holds only the cells in view. One that leaves the view is hidden and used again.
class TableView : public ScrollView {
public:
    /// Where the cells come from.
    struct Source {
        std::function<int()> count;
        /// An item's extent along the direction.
        std::function<float(int index)> length;
        /// Gives a new cell its children. May be left out.
        std::function<void(TableCell&)> build;
        /// Makes a cell show the item of its index; also follows `build`.
        std::function<void(TableCell&)> fill;
        /// Empty room before the first item and after the last.
        float padding = 0;
    };

    explicit TableView(Size size = {}, Direction direction = Direction::Vertical);

    /// Takes the source and reloads.
    void setSource(Source source);
    /// Counts and measures the items anew, goes back to the first, fills the cells in view and announces the offset.
    void reload();
    /// The same, but stays where it is scrolled to, as far as the items still reach.
    void reloadInPlace();

    /// As of the last reload.
    int count() const { return static_cast<int>(edges_.size()) - 1; }
    /// The cell that shows an item, or nullptr while that is out of view.
    TableCell* cellAt(int index) const;
    /// The cells in view, by rising index.
    std::vector<TableCell*> cells() const;
    /// Scrolls until the item stands where the first did at the start, as far as the end allows.
    void scrollToItem(int index, float seconds = 0);

    /// The one handler for taps on cells. A tap that a widget in the cell swallows is that widget's alone.
    void onCellTap(std::function<void(TableCell&)> handler) { onCellTap_ = std::move(handler); }

protected:
    void scrolled() override;
    void tapped(Vec2 world) override;
    void onResize() override;

private:
    bool isRow() const { return direction() == Direction::Horizontal; }
    void measure();
    void park(int first, int last);
    void show(int index);

    Source source_;
    std::vector<float> edges_{0};  ///< how far each item begins from the start, and where the last one ends
    std::map<int, Ref<TableCell>> shown_;
    std::vector<Ref<TableCell>> parked_;
    std::function<void(TableCell&)> onCellTap_;
};

}  // namespace engine::ui
