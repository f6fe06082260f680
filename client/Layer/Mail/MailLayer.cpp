#include "client/Com/Routes/Mail.h"
#include "client/Com/Routes/Town.h"
#include "client/Layer/Mail/MailMain.h"
#include "client/Widget/BaseLayer.h"
#include "client/Widget/Loading.h"
#include "client/Widget/Pointer.h"

namespace salient {

/// The mail screen.
class MailLayer : public BaseLayer {
public:
    MailLayer() {
        setBackground("tongyong/beijingtu_1.jpg");
        showBack([] { Loading::goTo(Routes::townScene); });
        showFunctionBar();
        emplace<MailMain>();
    }
};

std::unique_ptr<Scene> Routes::mailScene() {
    auto scene = std::make_unique<Scene>();
    scene->add(Pointer::getPointerLayer());
    scene->emplace<MailLayer>();
    return scene;
}

}  // namespace salient
