/*
 * Shows the older main screen and the screens and small parts around it. Whole scenes replace the
 * running one, panels go into a window, and parts that cannot stand alone get a host: an empty
 * scene, or the older shell that shell() builds. Some exhibits must first bring the player or the
 * scene into the right state, such as a granted card or hidden bars, and there the order of the
 * steps matters.
 */
#include "client/Com/Routes/Legacy.h"
#include "client/Com/Routes/LegacyTroop.h"
#include "client/Com/Routes/Town.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Legacy/Main/FormationControl.h"
#include "client/Layer/Legacy/Main/JumpToHelper.h"
#include "client/Layer/Legacy/Main/ManoeuveringSecond.h"
#include "client/Layer/Legacy/Main/PlayHandLayer.h"
#include "client/Layer/Legacy/Main/SettingLayer.h"
#include "client/Layer/Legacy/Main/Task.h"
#include "client/Layer/Rank/RankMain.h"
#include "client/Scene/MainScene.h"
#include "client/Widget/BaseLayer.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Older/OlderScenery.h"
#include "client/Widget/Popup/ShowText.h"
#include "server/Game/Awards.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

// Takes a plain function pointer, which is enough for the static makers used here; a lambda with
// captures would not fit. The scene is made at opening.
Exhibit::Opener sceneOf(std::unique_ptr<Scene> (*make)()) {
    return [make](Driver&) { Director::get().replaceScene(make()); };
}

const Exhibit mainScreen{"MainLayer", "veteran",
                         [](Driver& driver) {
                             Director::get().replaceScene(Routes::olderMainScene());
                             // The GuildHelpLayer is looked for in the older main scene, so this
                             // tap can only follow the change of scene.
                             driver.tap("GuildHelpLayer>Button_9");
                         },
                         2};
const Exhibit mall{"MallLayer", "veteran", sceneOf(Routes::olderShopScene)};
const Exhibit lineUpEditor{"Manoeuvering", "veteran",
                           [](Driver&) { OlderPanel::openInWindow(Routes::olderLineUpEditor()); }};
const Exhibit lineUpChooser{"ManoeuveringSecond2", "rookie", [](Driver& driver) {
                                // The grant must come first: it brings up a ShowCard, which the
                                // next step closes so that the editor can be opened and tapped.
                                // The chooser then comes from the second add button, as the index
                                // counts from 0.
                                driver.editPlayer([](server::Player& player) { grant(player, "11,220,1"); });
                                driver.run("tap ShowCard>确定");
                                OlderPanel::openInWindow(Routes::olderLineUpEditor());
                                driver.tap("Manoeuvering>add_btn[1]");
                            }};
const Exhibit troopExchange{"ManoeuveringSecond", "veteran", [](Driver&) {
                                auto* editor = OlderPanel::openInWindow(std::make_unique<Manoeuvering>());
                                // The exchange is given the editor's slots, so the editor must
                                // exist first. It is added to the editor's parent, which makes the
                                // two siblings and not one a part of the other.
                                auto* exchange = editor->parent()->emplace<ManoeuveringSecond>(editor->slots());
                                exchange->setOnCloseTap(exchange, nullptr, true);
                                // Comes last, once the panel knows what to do on a close tap.
                                exchange->open();
                            }};

const Exhibit levelTasks{"Task1Layer", "veteran", sceneOf(Task1Layer::scene), 1};
const Exhibit settings{"SettingLayer", "veteran", sceneOf(SettingLayer::scene)};
/// The older shell, with a way back to the town.
std::unique_ptr<MainScene> shell() {
    // Callers get the scene before it runs and can still add to it; they must pass it to the
    // Director themselves, since nothing here does.
    auto scene = std::make_unique<MainScene>();
    scene->isShowButtom(false);
    scene->hand()->useBackBtn();
    scene->backTo(Routes::townScene);
    // The scenery gets a layer of its own, added before anything that a caller puts into the
    // scene.
    addOlderScenery(*scene->emplace<Layer>());
    return scene;
}

const Exhibit strip{"FormationControl", "veteran", [](Driver&) {
                        auto scene = shell();
                        auto* control = scene->emplace<FormationControl>(FormationControl::Mode::Remove);
                        UIScale::place(control);
                        // The strip hands over the removal as a function and leaves the decision
                        // to the callback. This one agrees at once; without the call to remove()
                        // the card would stay.
                        control->setRemoveCallBack([](Id, const std::function<void()>& remove) { remove(); });
                        // Gives up ownership, so scene is null from here on and control must have
                        // been set up before.
                        Director::get().replaceScene(std::move(scene));
                    }};
const Exhibit rankTabs{"RankMain-tabs", "veteran", [](Driver& driver) {
                           driver.showEmptyScene();
                           // The tabs need a parent to sit in. The node gets the size of the
                           // design area and a centred anchor before it is placed, and only then
                           // are the buttons added to it.
                           Node* area = driver.scene().emplace<Node>();
                           area->setSize(UIScale::disSize);
                           area->setAnchor(Anchor::Center);
                           UIScale::place(area);
                           RankMain::createButtions(*area);
                       }};
const Exhibit headerBar{"PlayHandLayer", "veteran", [](Driver& driver) {
                            // Hides the scene's own head and function bars, since the older bar
                            // takes their place in the same scene. Both must be there, as the
                            // result of child() is used unchecked.
                            for (const int bar : {BaseLayer::kHeadBarTag, BaseLayer::kFunctionBarTag}) {
                                driver.scene().child(bar)->setVisible(false);
                            }
                            driver.scene().add(std::make_unique<PlayHandLayer>(), OverlayZ::kTopBar);
                        }};
const Exhibit icon{"PlayerIcon", "veteran", [](Driver& driver) {
                       driver.showEmptyScene();
                       driver.scene().emplace<PlayerIcon>(PlayerInfo::state.player.playerID, VisibleRect::center());
                   }};
const Exhibit jump{"JumpToHelper", "rookie",
                   [](Driver&) {
                       // The arena is locked.
                       const auto layer =
                           JumpToHelper::JumpToFunction(104, [] { ShowText::createAndRun("留在当前界面"); });
                       // Takes away the layer that the jump returns, so that the scene stays in
                       // view with the answer to a locked feature. The pointer must not be null.
                       layer->removeFromParent();
                   },
                   0.3f};

}  // namespace
}  // namespace drive
