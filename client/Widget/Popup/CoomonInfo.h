#pragma once

#include "client/Widget/Overlay.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {

/// The popup of the equipment screens: an info panel that a function panel can join, or a single panel.
/// It starts with all of them hidden; `runningScene().emplace<CoomonInfo>()` puts it at the popups' level.
class CoomonInfo : public Veil {
public:
    /// A filler fills the area that it is given, and may return what is to run once the panel has opened.
    using WhenOpen = std::function<void()>;
    using InfoFiller = std::function<WhenOpen(Node& area, engine::Label& title)>;
    using FunctionFiller = std::function<WhenOpen(Node& area, int index)>;

    CoomonInfo();

    void setInfoUI(InfoFiller filler) { fillInfo_ = std::move(filler); }
    void setFunctionUI(FunctionFiller filler) { fillFunction_ = std::move(filler); }
    /// Its area is the whole single panel.
    void setInfoUI_1(InfoFiller filler) { fillSingle_ = std::move(filler); }
    /// Sets what runs when the popup has shrunk away; it is dropped if its owner has gone by then.
    void closeCallBack(Owner owner, std::function<void()> callback) { onClose_ = {owner, std::move(callback)}; }

    void infoShow();
    /// Moves the info panel aside and opens the function panel, filled anew each time.
    void funcitonShow(int index);
    void infoShowOnly();

    /// Closes as its close button does, but with `next` in place of the tutorial's next hint.
    void leave(std::function<void()> next);
    /// Goes at once. Only the close callback runs.
    void dismiss();

    /// The info panel's close button.
    ui::Button* btn_close() const { return info_->child<ui::Button>("btn_close"); }

private:
    Node* takePanel(Node& layout, std::string_view name, Vec2 position);
    void open(Node& panel, WhenOpen whenOpen);

    Ref<Layer> panels_;
    Ref<Node> info_;
    Ref<Node> function_;
    Ref<Node> single_;
    InfoFiller fillInfo_;
    FunctionFiller fillFunction_;
    InfoFiller fillSingle_;
    OwnedCallback onClose_;
};

}  // namespace salient
