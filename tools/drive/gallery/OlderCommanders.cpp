/*
 * Puts the older commander screens and panels on show. The main screen is built from a server
 * reply, while the panels go into an empty scene, a window or the scene that is already running.
 * Two helpers carry most of the panels: showPanel empties the scene and centres the panel, and
 * answering adds a callback to its main button that only shows a text. The skill exhibit also
 * edits the player on the server before its panel is made.
 */
#include "client/Com/Routes/Legacy.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Legacy/Commander/CommanderEquipDetailLayer.h"
#include "client/Layer/Legacy/Commander/CommanderPanels.h"
#include "client/Layer/Legacy/Commander/CommanderSkill.h"
#include "client/Layer/Legacy/Commander/PropertyTipsLayer.h"
#include "client/Layer/Legacy/Commander/SplitGetWayLayer.h"
#include "client/Layer/Legacy/Commander/UnlockCommanderSuccess.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Popup/ShowText.h"
#include "common/Protocol/Player.h"
#include "server/Game/Army.h"
#include "server/Game/Player.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

constexpr int kNewcomer = 105;

void openOfficers(Driver& driver) {
    // The scene needs the splitSnapList of the reply, so it is made in the handler and not after
    // the call.
    NetworkManager::sendPack(Owner::none(), LeaderSplitRequest{}, Wait::None, [](const SplitListReply& reply) {
        Director::get().replaceScene(Routes::olderCommanderScene(reply.splitSnapList));
    });
    // The scene changes only when the reply is in, so the opener looks for CommanderMain before it
    // hands back control.
    driver.expect("CommanderMain");
}

/// In the middle of an empty scene.
template <class Panel, class... Args>
Panel* showPanel(Driver& driver, Args... args) {
    // Has to come first, as the panel is added to whatever scene the driver holds afterwards.
    driver.showEmptyScene();
    // The scene owns the panel; callers get a plain pointer, good for setting it up while that
    // scene lasts.
    auto* panel = driver.scene().template emplace<Panel>(args...);
    panel->setPosition(VisibleRect::center());
    return panel;
}

// Needs a current leader, since the pointer is followed unchecked. Call it while opening, when the
// player's state is there.
int commanderInUse() {
    return PlayerInfo::state.currentLeader->leaderTempID;
}

/// A panel whose main button says so.
template <class Panel>
Exhibit::Opener answering(int leaderTempID = 0) {
    // A number of 0 stands for the commander in use, looked up at each opening:
    // answering<CommanderLevelUp>() shows that one, while
    // answering<CommanderPropertyUnlock>(kNewcomer) shows 105.
    return [leaderTempID](Driver& driver) {
        auto* panel = showPanel<Panel>(driver, leaderTempID ? leaderTempID : commanderInUse());
        panel->setOnTap([] { ShowText::createAndRun("好的"); });
    };
}

const Exhibit officers{"CommanderMain", "veteran", openOfficers};
const Exhibit welcome{"UnlockCommanderSuccess", "veteran",
                      [](Driver& driver) { driver.scene().emplace<UnlockCommanderSuccess>(kNewcomer); }};
const Exhibit wornPiece{"CommanderEquipDetailLayer", "veteran", [](Driver&) {
                            OlderPanel::openInWindow(std::make_unique<CommanderEquipDetailLayer>(30004, TakeOnArgs{}));
                        }};
const Exhibit affinity{"PropertyTipsLayer", "veteran",
                       [](Driver&) { OlderPanel::openInWindow(std::make_unique<PropertyTipsLayer>()); }};
const Exhibit fragmentWays{"SplitGetWayLayer", "veteran", [](Driver&) { SplitGetWayLayer::create(kNewcomer); }};
/// He has learned all of his skills, but leads too few troops for most of them.
const Exhibit skillChoice{"CommanderSkill", "veteran", [](Driver& driver) {
                              driver.editPlayer([](server::Player& player) {
                                  // Cuts the formation down to its first entry, which is what
                                  // leaves most skills short of troops.
                                  player.formation.resize(1);
                                  for (SkillSnap& skill : player.leader().skillSnapList) {
                                      // Skills at level 1 or above stay as they are and bring no
                                      // point.
                                      if (skill.skillLevel > 0) continue;
                                      // The point is granted just before the raise that needs it,
                                      // so three unlearned skills bring three points, one at a
                                      // time.
                                      server::grantSkillPoints(player.leader(), 1);
                                      server::raiseSkill(player.leader(), skill);
                                  }
                              });
                              // The first pair of brackets makes the opener and the second runs
                              // it. This comes after the edit, so that the panel is made from the
                              // changed player.
                              answering<older::CommanderSkill>()(driver);
                          }};
// Goes straight to showPanel, as this panel gets no tap callback.
const Exhibit papers{"CommanderProperty", "veteran",
                     [](Driver& driver) { showPanel<CommanderProperty>(driver, commanderInUse()); }};
const Exhibit unlocking{"CommanderPropertyUnlock", "veteran", answering<CommanderPropertyUnlock>(kNewcomer)};
const Exhibit rankUp{"CommanderLevelUp", "veteran", answering<CommanderLevelUp>()};
const Exhibit menu{
    "CommanderMenu", "veteran", [](Driver& driver) {
        // This panel takes no commander, and its callback is told which entry was tapped: a tag of
        // 2 shows 第2项.
        showPanel<CommanderMenu>(driver)->setOnTap([](int tag) { ShowText::createAndRun(fmt::format("第{}项", tag)); });
    }};

}  // namespace
}  // namespace drive
