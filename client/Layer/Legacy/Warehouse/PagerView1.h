#pragma once

#include <functional>
#include <optional>
#include <string>

#include "client/Widget/List/PointCount.h"
#include "engine/UI/PageView.h"
#include "engine/UI/Panel.h"

namespace salient {

/// The pages of the older warehouse, over a row of dots. Those near the page on show are filled anew whenever a turn
/// has ended. Pages count from 1.
class PagerView1 : public Node {
public:
    struct Options {
        int pageCount = 10;
        Size size;
        Vec2 pos;  ///< The lower left corner.
    };

    /// Fills a page. `tab` is given once after each `update` with one.
    using ViewListener = std::function<void(ui::Panel& page, int number, const std::optional<std::string>& tab)>;

    explicit PagerView1(const Options& options);

    void addViewListener(ViewListener listener) { listener_ = std::move(listener); }
    /// Goes to the first page of a tab, or else only fills the page on show and its neighbours again.
    void update(std::optional<std::string> tab = {});

private:
    void turned(int number);
    void refill(int number);

    ui::PageView* pages_;
    PointCount* dots_;
    ViewListener listener_;
    std::optional<std::string> pendingTab_;
    std::optional<int> shown_;  ///< The page before the turn.
};

}  // namespace salient
