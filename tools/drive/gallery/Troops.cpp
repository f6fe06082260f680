// The troop screen with its popups, the line-up editor, the barracks and the encyclopedia.

#include "client/Com/Routes/Troop.h"
#include "client/Widget/Transition/Loading.h"
#include "common/Data/Codes.h"
#include "server/Game/OtherPlayers.h"
#include "server/Game/Player.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

/// The troop that the exhibits are about. The veteran has the fragments for its next star.
constexpr int kTroop = 433;

// The common way in for the troop exhibits. Taps are sent only after it returns, when the panel
// exists and the pause after it has passed.
void openTroops(Driver& driver) {
    // The screen wants the soldierID of the player's own card, not the number 433. It is looked up
    // while the function is being made, so the player must have the card before the transition
    // begins.
    Loading::goTo([card = requireCard(kTroop).soldierID] { return Routes::troopScene(card); });
    driver.expect("PropertyPanel");
    driver.wait(1.5);
}

// The taps run in order, each on the screen that the one before has left. With 军衔 and 提升, for
// instance, the first opens the rank popup and the second presses a button in it.
Exhibit::Opener troops(std::vector<std::string> taps) {
    return [taps = std::move(taps)](Driver& driver) {
        openTroops(driver);
        for (const std::string& target : taps) driver.tap(target);
    };
}

/// Raises the exhibits' card to the top first.
Exhibit::Opener topTroops(std::string button) {
    return [button = std::move(button)](Driver& driver) {
        // The edit comes before openTroops, so that the screen is built from the raised card.
        // Other cards are left alone, and if the player has no card of this troop nothing changes.
        driver.editPlayer([](server::Player& player) {
            for (SoldierSnap& card : player.soldiers) {
                // One assignment sets both values to the same maximum, which lets the rank and the
                // upgrade popup share this opener.
                if (card.tempID == kTroop) card.star = card.jieDuan = Constant::kMaxStar;
            }
        });
        openTroops(driver);
        driver.tap(button);
    };
}

// Passes the troop's number itself, as the encyclopedia is not tied to a card the player owns.
// With an empty list of taps it stops at the main page.
void openAtlas(Driver& driver, const std::vector<std::string>& taps) {
    Loading::goTo([] { return Routes::atlasScene(kTroop); });
    driver.expect("AtlasMainLayer");
    driver.wait(0.5);
    for (const std::string& target : taps) driver.tap(target);
}

const Exhibit screen{"TroopLayer", "veteran", openTroops};
const Exhibit combinations{"SkillPanel", "veteran", troops({"MainPanel>btn_2"})};
// Names no card and skips openTroops, since that looks up troop 433 and a rookie need not have it.
const Exhibit newcomer{"TroopLayer-rookie", "rookie",
                       [](Driver&) { Loading::goTo([] { return Routes::troopScene(); }); }, 2.5f};
const Exhibit detail{"NewDetail", "veteran", troops({"详情"})};
const Exhibit foreign{"NewDetail-foreign", "veteran", [](Driver&) {
                          // Takes the first card in the formation of the first other player. There
                          // has to be at least one such player with at least one card, because
                          // front needs a list that is not empty.
                          Routes::openForeignCard(*server::otherPlayers().front().formationWithCards().front().snap);
                      }};
const Exhibit skill{"SkillSoldier", "veteran", troops({"skill_bg>CardManager"})};
const Exhibit starUp{"NewUpStar", "veteran", troops({"军衔"})};
const Exhibit starTop{"NewUpStar-top", "veteran", topTroops("军衔")};
// Goes one tap further than the starUp exhibit and performs the raise.
const Exhibit raised{"NewUpStar-success", "veteran", troops({"军衔", "提升"}), 3.5f};
const Exhibit advance{"NewUpgrade", "veteran", troops({"进阶"})};
const Exhibit advanceTop{"NewUpgrade-top", "veteran", topTroops("进阶")};
const Exhibit advanced{"NewUpgrade-success", "veteran", troops({"进阶", "btn_confirm"}), 3.5f};
const Exhibit editor{"Lineup", "veteran", troops({"布阵", "panel5>Role"})};
const Exhibit barracks{"CardSplit", "veteran", troops({"兵营"})};
// Reaches the detail through the barracks. The last target is limited to CardSplit, so that the
// button of that screen is the one tapped.
const Exhibit stranger{"NewDetail-barracks", "veteran", troops({"兵营", "callonBtnBg", "CardSplit>detailBtn"})};
const Exhibit atlas{"AtlasMainLayer", "veteran", [](Driver& driver) { openAtlas(driver, {}); }};
const Exhibit atlasSkills{"AtlasMainLayer-skills", "veteran",
                          [](Driver& driver) { openAtlas(driver, {"groupSkillBtn"}); }};
// Opens the detail without the encyclopedia's main page, so there is no AtlasMainLayer to wait
// for.
const Exhibit atlasDetail{"AtlasDetailMain", "veteran", [](Driver&) { Routes::openAtlasDetail(kTroop); }, 3};
const Exhibit atlasSkill{"AtlasDetailMain-skill", "veteran", [](Driver& driver) {
                             // Uses a different troop from the other exhibits, so changing kTroop
                             // has no effect here.
                             Routes::openAtlasDetail(262);
                             driver.tap("tab2");
                         }};
const Exhibit atlasGroups{"AtlasDetailMain-groups", "veteran", [](Driver& driver) {
                              Routes::openAtlasDetail(kTroop);
                              driver.tap("tab3");
                          }};

}  // namespace
}  // namespace drive
