#pragma once

#include "client/Com/Routes/MessageBox.h"
#include "client/Widget/Overlay.h"
#include "engine/UI/Button.h"

namespace salient {

/// The message box: a title, a text and up to two buttons over a dimmed screen. One is open at a time.
///
///     TipsWindow::create({.msg = "出售这些物品？", .style = TipsWindow::Style::OkCancel, .callBackOk = [this] {
///     sell(); }});
class TipsWindow : public Veil {
public:
    using Style = Routes::BoxStyle;

    struct Desc {
        std::string msg = "错误!";
        std::string title = "通知";
        Style style = Style::Notice;
        std::string okText = "确定";
        std::optional<std::string> cancelText;  ///< of the left button: by default "取消", or "去充值"
        /// These run in the frame after the tap, and may open another box.
        std::function<void()> callBackOk;
        std::function<void()> callBackCle;
        Owner owner = Owner::none();  ///< name one if the callbacks use a node that may go while the box is open
        std::optional<Vec2> pos;      ///< by default the visible centre
        Size size{370, 269};
        float fontSize = 25;
        float titleSize = 25;
        int bgOpatity = 175;
    };

    /// Shows a box on the running scene. While another is open there, nothing is shown or queued, and this gives null.
    static TipsWindow* create(Desc desc);

    /// Null if its style has no such button.
    ui::Button* buttonOk() const { return buttonOk_.get(); }
    ui::Button* buttonCel() const { return buttonCel_.get(); }

private:
    explicit TipsWindow(Desc desc);
    void showTexts(const Desc& desc);
    ui::Button* showButton(std::string_view name, std::string text, std::function<void()> action);
    Action closing(Action beforeShrinking);

    Owner owner_;
    Ref<Node> frame_;
    Ref<ui::Button> buttonOk_;
    Ref<ui::Button> buttonCel_;
    bool refusesOthers_ = true;
};

}  // namespace salient
