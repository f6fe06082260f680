#pragma once

#include "client/Com/Routes/Bars.h"

namespace salient {

/// The base of a feature screen that carries its own background, top bar and function bar, each made on first use.
/// Its constructor usually begins:
///
///     setBackground("res/not_package/zhihuiguanzhuye/bg.png");
///     showBack([] { Loading::goTo(Routes::townScene); });
///     showFunctionBar();
class BaseLayer : public Layer {
public:
    /// The tags of the three, the same on a scene shell as here.
    static constexpr int kBackgroundTag = 2004;
    static constexpr int kHeadBarTag = 2005;
    static constexpr int kFunctionBarTag = 2006;

    /// The first picture is centred and made to fill the screen; a later one takes over its place and scale.
    void setBackground(std::string_view image);

    HeadBar* showHeadBar();
    void hideHeadBar();

    // These change the top bar's form, but do not bring back one that is hidden.
    void showHead() { headBar().useHeadBtn(); }
    /// `back` replaces what the back button did before.
    void showBack(std::function<void()> back = nullptr);
    void showNewUI() { headBar().showNewUI(true); }
    void hideNewUI() { headBar().showNewUI(false); }

    /// The options count only the first time.
    void showFunctionBar(const FunctionBarOptions& options = {});
    void hideFunctionBar();

private:
    HeadBar& headBar();
};

}  // namespace salient
