// Routes to features that do not exist yet. Whoever builds a feature moves its routes into that feature's folder.

#include "base/Log.h"
#include "client/Com/Routes/Guide.h"
#include "client/Com/Routes/LevelUp.h"
#include "client/Com/Routes/Login.h"
#include "client/Com/Routes/MessageBox.h"
#include "client/Com/Routes/OpeningBattle.h"
#include "client/Com/Routes/Toast.h"
#include "client/Com/Routes/Town.h"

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

}  // namespace

void showToast(std::string_view text, std::optional<float>) {
    base::log("toast: {}", text);
}

Node* showMessageBox(std::string_view text, BoxStyle, std::function<void()>) {
    showToast(text);
    return nullptr;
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
