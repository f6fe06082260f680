#include "client/Com/Routes/Legacy.h"
#include "client/Com/Routes/LegacyTroop.h"
#include "client/Widget/Older/OlderPanel.h"
#include "server/Game/Awards.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

Exhibit::Opener sceneOf(std::unique_ptr<Scene> (*make)()) {
    return [make](Driver&) { Director::get().replaceScene(make()); };
}

const Exhibit mainScreen{"MainLayer", "veteran",
                         [](Driver& driver) {
                             Director::get().replaceScene(Routes::olderMainScene());
                             driver.tap("GuildHelpLayer>Button_9");
                         },
                         2};
const Exhibit mall{"MallLayer", "veteran", sceneOf(Routes::olderShopScene)};
const Exhibit lineUpEditor{"Manoeuvering", "veteran",
                           [](Driver&) { OlderPanel::openInWindow(Routes::olderLineUpEditor()); }};
const Exhibit lineUpChooser{"ManoeuveringSecond2", "rookie", [](Driver& driver) {
                                driver.editPlayer([](server::Player& player) { grant(player, "11,220,1"); });
                                driver.run("tap ShowCard>确定");
                                OlderPanel::openInWindow(Routes::olderLineUpEditor());
                                driver.tap("Manoeuvering>add_btn[1]");
                            }};

}  // namespace
}  // namespace drive
