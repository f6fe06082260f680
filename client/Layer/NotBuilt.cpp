// Routes to features that do not exist yet. Whoever builds a feature moves its routes into that feature's folder.

#include "client/Com/Routes/Legacy.h"
#include "client/Com/Routes/LegacyTroop.h"
#include "client/Com/Routes/Login.h"
#include "client/Com/Routes/Robbery.h"
#include "client/Com/Routes/Toast.h"
#include "client/Com/Routes/Town.h"
#include "client/Widget/Older/OlderPanel.h"

namespace salient::Routes {
namespace {

void notBuilt() {
    showToast("功能尚未开放");
}

/// Leaves the player somewhere that he can go on from.
std::unique_ptr<Scene> townInstead() {
    auto scene = townScene();
    scene->delay(0, notBuilt);
    return scene;
}

/// Closes at once, so that its window does not stay.
class MissingPanel : public OlderPanel {
public:
    MissingPanel() { setView(*emplace<Node>()); }

protected:
    void onEnter() override {
        notBuilt();
        delay(0, [this] { close(); });
    }
};

}  // namespace

std::unique_ptr<Scene> robberySceneFor(int) {
    return townInstead();
}

std::unique_ptr<Scene> robberyScene(std::optional<int>) {
    return townInstead();
}

std::unique_ptr<OlderPanel> olderEquipmentPopup(Vec2, const GoodsSnap&) {
    return std::make_unique<MissingPanel>();
}

}  // namespace salient::Routes
