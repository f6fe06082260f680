// Mail, tasks, achievements, leaderboards, the profile and the settings.

#include "client/Com/Config.h"
#include "client/Com/Routes/Achievements.h"
#include "client/Com/Routes/Mail.h"
#include "client/Com/Routes/Profile.h"
#include "client/Com/Routes/Rank.h"
#include "client/Com/Routes/Tasks.h"
#include "client/Global/LevelUp.h"
#include "client/Global/Settings.h"
#include "server/Game/Player.h"
#include "server/Game/Training.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

// Takes the driver without using it, so that the function can serve directly as an opener. The
// letter exhibit also calls it and then taps one mail in the list.
void openMail(Driver&) {
    Director::get().replaceScene(Routes::mailScene());
}

void openAchievements(Driver&) {
    Routes::openAchievements();
}

const Exhibit mail{"MailLayer", "rookie", openMail};
const Exhibit letter{"MailDetail", "rookie", [](Driver& driver) {
                         openMail(driver);
                         driver.tap("任命状");
                     }};

const Exhibit tasks{"NewTaskLayer", "veteran", [](Driver&) { Routes::openTaskList(); }};
const Exhibit openTasks{"NewTaskLayer-open", "rookie", [](Driver& driver) {
                            // Cleared before the level is set to 7, so the flag is already false
                            // by the time the change of level takes effect.
                            PlayerInfo::POP_LVUP_LAYER = false;
                            driver.editPlayer([](server::Player& player) { server::setLevel(player, 7); });
                            Routes::openTaskList();
                        }};

const Exhibit achievements{"AchievementLayer", "veteran", openAchievements};
// Builds on the plain achievements opener and then taps twice in order; the second target is
// looked for on the page that the first tap leaves open.
const Exhibit titles{"AchievementLayer-titles", "veteran", [](Driver& driver) {
                         openAchievements(driver);
                         driver.tap("部队");
                         driver.tap("Panel_16");
                     }};
// The opener is the same as for the veteran's list. Only the account differs, and with it what
// there is to show.
const Exhibit noAchievements{"AchievementLayer-empty", "rookie", openAchievements};

const Exhibit ranking{"RankLayer", "veteran", [](Driver&) { Director::get().replaceScene(Routes::rankScene()); }};

const Exhibit profile{"PlayerInformation", "veteran", [](Driver&) {
                          // The title screen, which an exhibit's login skips, is what records the version.
                          if (Tool::getCurrentVersion().empty()) Tool::setCurrentVersion(Config::PUBLISH_CLIENT_VER);
                          // Opened after the version has been filled in, so the profile can read
                          // it. A version that was already recorded is kept, because the check
                          // replaces only an empty one.
                          Routes::openProfile();
                      }};
// Needs no scene of its own, as the route opens the settings from wherever the login has left the
// client.
const Exhibit settings{"Setting", "rookie", [](Driver&) { Routes::openSettings(); }};

}  // namespace
}  // namespace drive
