// Routes to features that do not exist yet. Whoever builds a feature moves its routes into that feature's folder.

#include "client/Com/Routes/Bars.h"
#include "client/Com/Routes/Guide.h"
#include "client/Com/Routes/LevelUp.h"
#include "client/Com/Routes/Login.h"
#include "client/Com/Routes/OpeningBattle.h"
#include "client/Com/Routes/Toast.h"
#include "client/Com/Routes/Town.h"
#include "client/Com/Routes/Vip.h"
#include "client/Widget/Geometry.h"

namespace salient::Routes {
namespace {

void notBuilt() {
    showToast("功能尚未开放");
}

std::unique_ptr<Scene> notBuiltScene() {
    auto scene = std::make_unique<Scene>();
    scene->delay(0, notBuilt);
    return scene;
}

/// Of the top bar, only the way back.
class BackButtonBar : public HeadBar {
public:
    BackButtonBar() : back_(emplace<ui::Button>("kit/back.png")) {
        back_->setName("backBtn");
        back_->setPosition(VisibleRect::leftTop() + back_->size().at({0.7, -0.7}));
    }

    void useHeadBtn() override { back_->setVisible(false); }
    void useBackBtn() override { back_->setVisible(true); }
    void showNewUI(bool) override {}
    ui::Button* backBtn() const override { return back_.get(); }

private:
    Ref<ui::Button> back_;
};

}  // namespace

void openVip() {
    notBuilt();
}

std::unique_ptr<HeadBar> headBar() {
    return std::make_unique<BackButtonBar>();
}

std::unique_ptr<Node> functionBar(const FunctionBarOptions&) {
    return std::make_unique<Node>();
}

void createHelpLogic() {}

void showHelpLayer() {}

std::unique_ptr<LevelUpPopup> levelUpPopup(const LevelUpInfo& info) {
    showToast(fmt::format("升到{}级", info.curlv));
    return std::make_unique<LevelUpPopup>();
}

void openWelcome() {
    Director::get().replaceScene(notBuiltScene());
}

std::unique_ptr<Scene> createAccountScene() {
    return notBuiltScene();
}

std::unique_ptr<Scene> openingBattleScene() {
    return createAccountScene();
}

std::unique_ptr<Scene> townScene() {
    return notBuiltScene();
}

}  // namespace salient::Routes
