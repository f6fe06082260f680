#pragma once

#include "client/Com/Engine.h"
#include "engine/UI/PageView.h"

namespace salient {

/// The contents of a pager's pages, each placed from the lower left corner of the visible area.
using PagerAdapter = std::vector<std::unique_ptr<Node>>;

/// Pages that each fill the visible area.
class PagerView : public ui::PageView {
public:
    PagerView();

    /// Replaces the pages. Each content gets a clipping panel whose tag is its number, from 1.
    void setAdapter(PagerAdapter contents);
    /// Shows a page, counted from 0, at once.
    void setEnterPage(int page = 0) { turnTo(page, 0); }
};

}  // namespace salient
