/*
 * Builds the mail scene: a main scene, on which `backToTown` is called first, and then a layer
 * with a background picture and the mail list in it.
 */
#include "client/Com/Routes/Mail.h"
#include "client/Layer/Mail/MailMain.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/BaseLayer.h"

namespace salient {

/// The mail screen.
class MailLayer : public BaseLayer {
public:
    MailLayer() {
        setBackground("tongyong/beijingtu_1.jpg");
        emplace<MailMain>();
    }
};

std::unique_ptr<Scene> Routes::mailScene() {
    auto scene = std::make_unique<NewMainScene>();
    scene->backToTown();
    scene->emplace<MailLayer>();
    return scene;
}

}  // namespace salient
