// The start screen and the screens of a new player, each reached by playing there.

#include "client/Com/Routes/Login.h"
#include "client/Network/LoadingWidget.h"
#include "client/Widget/Popup/GuildHelpLayer.h"
#include "tools/drive/Gallery.h"

using namespace salient;

namespace drive {
namespace {

// First link of a chain in which each function plays on from the one before: notice, server
// choice, comic, name. The lines of a script run in order, so a changed label here affects every
// later screen.
void toNotice(Driver& driver) {
    driver.run("zones 23\n tap 一键登录\n expect 公告");
}

// The notice has to be gone before this returns, since callers go on to tap the buttons of the
// screen beneath it.
void toServerChoice(Driver& driver) {
    toNotice(driver);
    driver.run("tap Button_9\n gone GuildHelpLayer");
}

void toComic(Driver& driver) {
    toServerChoice(driver);
    driver.run("tap enterBtn\n expect StartCartoon");
}

// The fresh start must come before the chain, which begins at the login again. The comic is not
// played to its end: the scene is replaced as soon as it has appeared.
void toName(Driver& driver) {
    driver.startAfresh();  // An installation makes its role only once.
    toComic(driver);
    Director::get().replaceScene(Routes::createAccountScene());
}

// Joins a way to a screen with a script to run there. Only the two pointers are copied, so the
// script must be a string literal or live as long as the opener.
Exhibit::Opener then(void (*first)(Driver&), const char* script) {
    return [=](Driver& driver) {
        first(driver);
        driver.run(script);
    };
}

const Exhibit start{"WelcomeLayer", "", [](Driver&) { Routes::openWelcome(); }, 5};
// The update is announced to the server after the restart command, and the progress text is
// expected last.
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
                       // The array's length is deduced, so a rule can be added or removed without
                       // touching a count.
                       constexpr std::array kRules{"步兵克制火炮，火炮克制坦克，坦克克制步兵。布阵之前，先看清对手。",
                                                   "前排承受炮火，后排负责输出。",
                                                   "指挥点随战斗积累，足够时即可发动指挥官技能。",
                                                   "战术地图上每走一步都要消耗行动力，行动力耗尽会引来强敌。",
                                                   "集齐教材和臂章即可进阶，等级上限随之提高。",
                                                   "特定的部队同时上阵，可以触发组合技能。",
                                                   "达成评价条件可得星星，星星可以开启章节宝箱。",
                                                   "已经通过的关卡可以扫荡，每次消耗一张扫荡券。",
                                                   "体力随时间恢复，也可以用钻石购买。",
                                                   "完成任务与成就之后，别忘了领取奖励。"};
                       std::string text;
                       // Numbers start at 1 and follow the order of the array, so the ten rules
                       // read "1. " to "10. ", each closed by a blank line.
                       for (std::size_t i = 0; i < kRules.size(); ++i)
                           text += fmt::format("{}. {}\n\n", i + 1, kRules[i]);
                       GuildHelpLayer::create("玩法说明", text);
                   }};

}  // namespace
}  // namespace drive
