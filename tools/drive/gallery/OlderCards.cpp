// The older screens about troop cards. No screen that a player reaches opens them.

#include "client/Com/Routes/LegacyTroop.h"
#include "client/Global/CardRows.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Legacy/Cards/OldNewUpStar.h"
#include "client/Layer/Legacy/Cards/SuccessPanel.h"
#include "client/Layer/Legacy/Cards/UpStarList.h"
#include "client/Widget/Older/CardPicker.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

/// The host names the cards that it has been given.
Exhibit::Opener picker(CardPick mode) {
    // Captures only the mode; the formation is read at opening, not when the exhibit is
    // constructed.
    return [mode](Driver&) {
        // Only the line-up mode has a card to replace, the first of the formation; the other modes
        // pass an empty Id. The formation must hold a card in that mode, as front() has no meaning
        // on an empty list, but it is not evaluated in the others.
        const Id replaced = mode == CardPick::LineUp ? PlayerInfo::state.formationGridSnapList.front().soldierID : Id{};
        CardPicker* list = OlderPanel::openInWindow(Routes::cardPicker(mode, replaced));
        // Answers a choice with a text instead of acting on it. Two picked cards give 选定 and then
        // both names, each after a space; an empty choice gives 选定 alone. Each Id must still
        // belong to a card, since the result of the lookup is dereferenced unchecked.
        list->setCallBack(list, [](const std::vector<Id>& picked) {
            std::string names = "选定";
            for (const Id id : picked) names += " " + DataManager::getDataBySoldierID(id)->fusion().text("jieDuanName");
            ShowText::createAndRun(names);
        });
    };
}

// Goes from the template number, which is fixed in the constants below, to the soldierID that the
// routes take. It is called inside openers and not at namespace scope, so the card is looked up in
// the state that the player has at that time.
Id cardOfTroop(int tempID) {
    return requireCard(tempID).soldierID;
}

/// One that wears equipment, and a reserve at the level cap of its stage.
constexpr int kFieldedTroop = 433;
constexpr int kReserveTroop = 132;
// The card that receives in the merge exhibits.
constexpr int kFreshTroop = 401;

// The panel goes into the cover layer first; setCurrentBg takes it over and gives back the pointer
// through which update fills it.
void showOldStarUp(Id soldierID) {
    CoverLayerManager::create()->setCurrentBg(std::make_unique<OldNewUpStar>())->update(soldierID);
}

// One exhibit for each mode that picker is given here. The line-up one alone depends on the
// formation.
const Exhibit sale{"SaleCard", "veteran", picker(CardPick::Sale)};
const Exhibit look{"SaleCard-look", "veteran", picker(CardPick::Look)};
const Exhibit lineUp{"SaleCard-line-up", "veteran", picker(CardPick::LineUp)};
const Exhibit upToSix{"SaleCard-six", "veteran", picker(CardPick::UpToSix)};
const Exhibit one{"SaleCard-one", "veteran", picker(CardPick::One)};

const Exhibit detail{"Details2", "veteran", [](Driver&) { Routes::openOlderCardDetail(cardOfTroop(kFieldedTroop)); }};
// The false overrides a default that the exhibit above leaves in place.
const Exhibit plainDetail{"Details2-plain", "veteran",
                          [](Driver&) { Routes::openOlderCardDetail(cardOfTroop(kReserveTroop), false); }};

/// A trained reserve goes into a fresh card.
void openMerge(Driver& driver) {
    // The order of the taps matters, as each needs what the one before has opened: the giving
    // card, found by its shown name, is there to be tapped only after Image_2_0 and btn_a, and 确认
    // then takes the choice.
    Routes::openCardMerge(cardOfTroop(kFreshTroop));
    driver.tap("Image_2_0");
    driver.tap("btn_a");
    driver.tap("野牛中坦Ⅲ");
    driver.tap("确认");
    // The success exhibit goes on tapping as soon as this returns, so the pause lies between 确认
    // and its next tap.
    driver.wait(0.5);
}

// Leaves out the taps of openMerge, so that no giving card is chosen.
const Exhibit mergeEmpty{"ChuanCheng-empty", "veteran",
                         [](Driver&) { Routes::openCardMerge(cardOfTroop(kFreshTroop)); }};
const Exhibit merge{"ChuanCheng", "veteran", openMerge};
const Exhibit merged{"ChuanCheng-success", "veteran",
                     [](Driver& driver) {
                         // Starts from the filled screen. Button_5 brings up a TipsWindow, and the
                         // merge goes through only once its 确定 is tapped, which is why the success
                         // text is expected last.
                         openMerge(driver);
                         driver.tap("Image_2_1_2>Button_5");
                         driver.tap("TipsWindow>确定");
                         driver.expect("传承成功");
                     },
                     1};
const Exhibit advance{"Advanced", "veteran", [](Driver&) { Routes::openOlderAdvance(cardOfTroop(kReserveTroop)); }};
const Exhibit advanceTop{"Advanced-top", "veteran",
                         [](Driver&) { Routes::openOlderAdvance(cardOfTroop(kFieldedTroop)); }};
const Exhibit advanced{"Advanced-success", "veteran",
                       [](Driver& driver) {
                           // Uses the reserve because it stands at the level cap of its stage;
                           // btn_confirm then has an advance to carry out.
                           Routes::openOlderAdvance(cardOfTroop(kReserveTroop));
                           driver.tap("btn_confirm");
                           driver.expect("进阶成功");
                       },
                       1};
const Exhibit starUp{"OldNewUpStar", "veteran", [](Driver&) { showOldStarUp(cardOfTroop(kFieldedTroop)); }};
/// More skills than a troop of the sample game has, so that one that opens next lies below the edge.
const Exhibit skillsBelow{"UpStarList", "veteran", [](Driver&) {
                              constexpr Size kSize{390, 350};
                              // A view 350 high with rows 175 apart has room for two of them, so
                              // the third row and those after it start below the edge.
                              auto* list = CoverLayerManager::create()->setCurrentBg(
                                  std::make_unique<UpStarList>(ListOptions{.size = kSize, .spacing = 175}));
                              // Takes off half the size, {195, 175}, so that the point at which
                              // the list was put becomes its middle and not its corner.
                              list->setPosition(list->position() - kSize.center());
                              std::vector<UpStarRow> rows;
                              // Troop 101 comes twice, which makes the list longer without the
                              // need for a third troop: its skills stand before and after those of
                              // 431.
                              for (const int troop : {101, 431, 101}) {
                                  for (GroupSkillEntry& skill : groupSkillsOf(troop, 1)) rows.push_back({skill});
                              }
                              list->update(std::move(rows));
                          }};
const Exhibit success{"SuccessPanel", "veteran",
                      [](Driver&) {
                          auto* panel = CoverLayerManager::create()->setCurrentBg(std::make_unique<SuccessPanel>());
                          panel->show(cardOfTroop(kReserveTroop));
                          // Fills the same panel a second time after a delay of 3, so the second
                          // card has to replace what the first one left there.
                          panel->delay(3, [panel] { panel->show(cardOfTroop(kFieldedTroop)); });
                      },
                      2.5f};

}  // namespace
}  // namespace drive
