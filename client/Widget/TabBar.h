#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Com/Engine.h"

namespace salient {

struct TabPictures {
    std::string on = "button/btn_small_normal.png";
    std::string off = "button/btn_small_disable.png";
    Color dimCaption{121, 75, 15};
};

/// A bar of tabs, one of which is lit. Its layout is a panel of buttons, whose names are those of the tabs; the first
/// is "btn_1" and lit at first.
///
///     auto* bar = panel->emplace<TabBar>("note_bar", std::vector<std::string>{"来\n信", "草\n稿"});
///     bar->setClickListener([this](const std::string& tab) { show(tab); });
class TabBar : public Node {
public:
    /// `layout` is a file of res/ncsui/, without its folder and extension. The captions go to the buttons in their
    /// order; a button beyond them has none.
    explicit TabBar(std::string_view layout, const std::vector<std::string>& captions = {}, TabPictures pictures = {});

    /// Hears of every tap, also on the tab that is lit.
    void setClickListener(std::function<void(const std::string& tab)> listener) { listener_ = std::move(listener); }
    /// Lights a tab without telling the listener.
    void set_Logic_Click(std::string_view tab);

    Rect localBounds() const override { return tabs_->bounds(); }

private:
    Ref<Node> tabs_;
    TabPictures pictures_;
    std::function<void(const std::string&)> listener_;
};

}  // namespace salient
