#pragma once

#include "client/Widget/List/Adapter.h"

namespace salient {

/// A list's scroll bar: an upright track that stands on its position, and a thumb.
class DrawRunner : public Node {
public:
    explicit DrawRunner(float height);

    /// 0 puts the thumb at the top and 1 at the bottom.
    void setProgress(float progress);

private:
    Node* thumb_;
};

struct ListOptions {
    Size size{400, 60};
    /// The lower left corner.
    Vec2 pos;
    /// The length of a cell along the direction.
    float spacing = 60;
    ui::Direction direction = ui::Direction::Vertical;
    /// No scroll bar. The edge shades only show together with one.
    bool closeDrawRunner = false;
    /// No edge shades.
    bool closeBorder = false;

    /// The scroll bar's height and where its foot stands; otherwise the list's `size` and `pos`.
    struct RunnerPlace {
        std::optional<Size> size;
        std::optional<Vec2> pos;
    } drawRunnerPra;
    /// The shades' width and the middles of their outer edges; otherwise along the list's top and bottom.
    struct BorderPlace {
        std::optional<Size> size;
        std::optional<Vec2> posTop;
        std::optional<Vec2> posBottom;
    } borderPra;
};

/// All of a `ListView1` that does not depend on the type of its items.
class ListFrame : public Node {
public:
    /// Hears `Began`, `Moved` and `Ended`; `inside` on `Ended` means a tap.
    using ClickListener = std::function<void(Node& node, ui::TouchPhase phase, bool inside)>;

    explicit ListFrame(const ListOptions& options = {});

    /// For the offset, `cellAt` and `scrollToItem`.
    ui::TableView* tableView() const { return table_; }
    float spacing() const { return spacing_; }
    /// Whether the player can scroll it and tap its cells.
    void setTouchEnableds(bool enabled) { table_->setTouchEnabled(enabled); }

    /// Both hear every scroll and every reload. The second is told how many items end above the list's lower edge.
    void setOffsetListener(std::function<void(Vec2 offset)> listener) { offsetListener_ = std::move(listener); }
    void getOffsetIndex(std::function<void(int items)> listener) { offsetIndexListener_ = std::move(listener); }
    /// Scrolls a horizontal list to the next whole item: -1 towards the first, +1 towards the last.
    void setOffsetXIndex(int step);

    /// Reports the touches on any node of a cell to the click listener, and leaves them to the list as well.
    /// Call it once, in `build`. A button needs none of this: its `onTap` works in a list as anywhere.
    void setClick(Node* node);
    void setClickListener(ClickListener listener) { clickListener_ = std::move(listener); }

protected:
    void load(ui::TableView::Source source);
    void itemsChanged();

private:
    bool isVertical() const { return table_->direction() == ui::Direction::Vertical; }
    void addShades(const ListOptions& options);
    void followScroll(Vec2 offset);

    ui::TableView* table_;
    float spacing_;
    DrawRunner* drawRunner_ = nullptr;
    Node* shades_ = nullptr;
    std::function<void(Vec2)> offsetListener_;
    std::function<void(int)> offsetIndexListener_;
    ClickListener clickListener_;
};

/// The scrolling list of the game. It holds only the cells in view, however many items there are.
///
///     list_ = panel->emplace<ListView1<Note>>(ListOptions{.size = {600, 360}, .pos = {20, 20}, .spacing = 90});
///     list_->setAdapter({.array = notes,
///                        .build = cellLayout("res/ncsui/note_item.json"),
///                        .fill = [this](Cell& cell, const Note& note) {
///                            cell.find<engine::Label>("title")->setText(note.title);
///                            cell.find<ui::Button>("btn_open")->onTap([this, id = note.id] { open(id); });
///                        }});
template <class Item>
class ListView1 : public Adapted<Item, ListFrame> {
public:
    using Adapted<Item, ListFrame>::Adapted;
};

}  // namespace salient
