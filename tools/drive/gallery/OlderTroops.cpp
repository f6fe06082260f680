// The older troop panels, which nothing in the game opens.

#include "client/Com/Routes/Bars.h"
#include "client/Global/Formation.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Legacy/Troop/Details.h"
#include "client/Layer/Legacy/Troop/Inheritance.h"
#include "client/Layer/Legacy/Troop/StudySkill.h"
#include "client/Layer/Legacy/Troop/TroopMain.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/Popup/Window.h"
#include "client/Widget/Transition/Loading.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

/// The player's oldest card that he does not field.
Id spareCard() {
    const auto isSpare = [](const auto& entry) { return !Formation::isSaved(entry.first); };
    return std::ranges::find_if(PlayerInfo::state.soldierSnapList, isSpare)->first;
}

/// Opens the sheet, and whatever the taps lead to.
Exhibit::Opener details(std::vector<std::string> taps) {
    return [taps = std::move(taps)](Driver& driver) {
        OlderPanel::openInWindow(std::make_unique<Details>(spareCard()));
        for (const std::string& target : taps) driver.tap(target);
    };
}

/// Opens the older troop screen on a shell whose back button leads to the town.
Exhibit::Opener troopScreen(std::vector<std::string> taps) {
    return [taps = std::move(taps)](Driver& driver) {
        Loading::goTo([] {
            auto scene = std::make_unique<NewMainScene>();
            scene->emplace<TroopMain>();
            scene->backToTown();
            return scene;
        });
        driver.expect("TroopMain");
        driver.wait(0.5);
        for (const std::string& target : taps) driver.tap(target);
    };
}

/// Opens the screen, and has its slot panel do what no control asks of it.
Exhibit::Opener slotPanel(std::vector<std::string> taps, std::function<void(SlotPanel&)> action) {
    return [open = troopScreen(std::move(taps)), action = std::move(action)](Driver& driver) {
        open(driver);
        for (Node* layer : runningScene().children()) {
            if (auto* troops = dynamic_cast<TroopMain*>(layer)) action(*troops->slotPanel());
        }
    };
}

/// The line-up's first card learns. The town's top bar is without a back button.
void openStudy(Driver&) {
    auto* window = Window::create({.back = "", .isClose = false, .layer = OverlayZ::kUnderTopBar});
    window->emplace<StudySkill>(PlayerInfo::state.formationGridSnapList.front().soldierID)
        ->setOnCloseTap(window, [window] {
            runningScene().child<HeadBar>(HeadBar::kTag)->useHeadBtn();
            window->removeMe();
        });
}

const Exhibit screen{"TroopMain", "veteran", troopScreen({})};
const Exhibit skills{"TroopMain-skills", "veteran", troopScreen({"btn_skills"})};
const Exhibit actions{"EquipActions", "veteran", slotPanel({}, [](SlotPanel& slots) { slots.openActions(0); })};
const Exhibit books{"SkillBooks", "veteran", slotPanel({"btn_skills"}, [](SlotPanel& slots) { slots.studyFor(2); })};
const Exhibit locked{"SlotPanel-locked", "comrade",
                     slotPanel({"btn_skills"}, [](SlotPanel& slots) { slots.studyFor(4); }), 0.3f};
const Exhibit sheet{"Details", "veteran", details({})};
const Exhibit upgrade{"Upgrade", "veteran", details({"Details>升级"})};
const Exhibit select{"SelectCards", "veteran", details({"Details>升级", "材料1"})};
const Exhibit preview{
    "Upgrade-preview", "veteran",
    details({"Details>升级", "材料1", "SaleCard>btn_d", "SaleCard>飞燕轻坦", "SaleCard>竹节山炮", "确认"})};
const Exhibit advance{"TroopAdvanced", "veteran", details({"Details>进阶"})};
const Exhibit study{"StudySkill", "veteran", openStudy};
const Exhibit inheritance{"Inheritance", "veteran",
                          [](Driver&) { OlderPanel::openInWindow(std::make_unique<Inheritance>()); }};

}  // namespace
}  // namespace drive
