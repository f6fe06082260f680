// The start screen and the screens of a new player, each reached by playing there.

#include "client/Com/Routes/Login.h"
#include "client/Network/LoadingWidget.h"
#include "client/Widget/GuildHelpLayer.h"
#include "tools/drive/Gallery.h"

using namespace salient;

namespace drive {
namespace {

void toNotice(Driver& driver) {
    driver.run("zones 23\n tap 一键登录\n expect 公告");
}

void toServerChoice(Driver& driver) {
    toNotice(driver);
    driver.run("tap Button_9\n gone GuildHelpLayer");
}

void toComic(Driver& driver) {
    toServerChoice(driver);
    driver.run("tap enterBtn\n expect StartCartoon");
}

void toName(Driver& driver) {
    toComic(driver);
    Director::get().replaceScene(Routes::createAccountScene());
}

Exhibit::Opener then(void (*first)(Driver&), const char* script) {
    return [=](Driver& driver) {
        first(driver);
        driver.run(script);
    };
}

const Exhibit start{"WelcomeLayer", "", [](Driver&) { Routes::openWelcome(); }, 5};
const Exhibit update{"WelcomeLayer-update", "",
                     [](Driver& driver) { driver.run("restart\n server update 1.0.1\n expect 更新中(*"); }, 0.2F};
const Exhibit notice{"WelcomeLayer-notice", "", toNotice};
const Exhibit mainFace{"WelcomeLayer-enter", "", toServerChoice};
const Exhibit servers{"WelcomeLayer-servers", "", then(toServerChoice, "tap selServerBtn")};
const Exhibit comic{"StartCartoon", "", toComic, 9};
const Exhibit name{"CreateAccount", "", toName};
const Exhibit avatars{"CreateAccount-avatars", "", then(toName, "tap btn_change")};
const Exhibit commanders{"CreateAccount_SelectCommander", "", then(toName, "tap btn_ok\n expect word_bg")};

const Exhibit waiting{"LoadingWidget", "", [](Driver& driver) { driver.scene().emplace<LoadingWidget>(); }};
const Exhibit help{"GuildHelpLayer", "", [](Driver&) {
                       std::string text;
                       for (int rule = 1; rule <= 12; ++rule)
                           text += fmt::format("{}. 步兵克制火炮，火炮克制坦克，坦克克制步兵。布阵之前，先看清对手。\n",
                                               rule);
                       GuildHelpLayer::create("玩法说明", text);
                   }};

}  // namespace
}  // namespace drive
