// The older login, on a device that holds a token.

#include "client/Layer/Legacy/Login/GameLogoLayer.h"
#include "client/Layer/Legacy/Login/LoadingLayer.h"
#include "client/Layer/Legacy/Login/SelectCommander.h"
#include "client/Layer/Login/SceneWith.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

// Leaves the driver on the older loading scene with its enter button in place, which is where the
// exhibits that call it go on.
void toServers(Driver& driver) {
    // Three commands in one script, one to a line. The login must have got as far as 公告 before the
    // scene is replaced, as the older loading scene relies on what that login leaves behind.
    driver.run("zones 23\n tap 一键登录\n expect 公告");
    Director::get().replaceScene(sceneWith<LoadingLayer>());
    driver.run("expect LoadingLayer>enterBtn");
}

const Exhibit start{"LoadingLayer", "", toServers};
const Exhibit servers{"LoadingLayer-servers", "", [](Driver& driver) {
                          toServers(driver);
                          driver.tap("selectServerBtn");
                      }};
const Exhibit newRole{"SelectCommander", "", [](Driver& driver) {
                          // Must come before toServers: the login then belongs to a fresh start,
                          // and enterBtn leads to the choice of a commander and not into an
                          // existing game.
                          driver.startAfresh();
                          toServers(driver);
                          driver.run("tap enterBtn\n expect SelectCommander");
                      }};
const Exhibit logo{"GameLogoLayer", "", [](Driver& driver) { driver.scene().emplace<GameLogoLayer>(); }};

}  // namespace
}  // namespace drive
