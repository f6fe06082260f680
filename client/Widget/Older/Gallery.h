#pragma once

#include "client/Widget/List/Adapter.h"

namespace salient {

struct GalleryOptions {
    /// The width is best an odd number of cells.
    Size size{400, 60};
    /// The lower left corner.
    Vec2 pos;
    /// The width of a cell.
    float spacing = 60;
};

/// All of a `Gallery` that does not depend on the type of its items.
class GalleryFrame : public Node {
public:
    explicit GalleryFrame(const GalleryOptions& options = {});

    /// `scrollToItem` brings an item to the middle.
    ui::TableView* tableView() const { return table_; }
    float spacing() const { return spacing_; }

    /// Hears the cell in the middle whenever the carousel has come to rest, and again after its items have changed.
    void currentIndexListener(std::function<void(Cell&)> listener) { listener_ = std::move(listener); }

protected:
    void load(ui::TableView::Source source);
    void itemsChanged() { reported_ = false; }
    void onUpdate(float seconds) override;

private:
    void followScroll();

    ui::TableView* table_;
    float spacing_;
    bool reported_ = false;
    std::function<void(Cell&)> listener_;
};

/// A horizontal carousel. The item in the middle shows whole, the others shrink and fade with their distance from it,
/// and when the player lets go the nearest one moves to the middle. It is filled like a `ListView1`.
template <class Item>
class Gallery : public Adapted<Item, GalleryFrame> {
public:
    using Adapted<Item, GalleryFrame>::Adapted;
};

template <class Item>
using GalleryAdapter = Adapter<Item>;

}  // namespace salient
