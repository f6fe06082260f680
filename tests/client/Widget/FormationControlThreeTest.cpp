/*
 * Drives a strip of card slots against a simulated server and checks what the strip shows, what it
 * reports and what ends up stored. Taps and strip calls change the line-up on the client, and the
 * stored result is read from PlayerInfo::state once the server has replied. The working list in
 * Formation and that stored list can differ while an edit is open, so the save test checks both.
 */
#include "client/Widget/Card/FormationControlThree.h"

#include <gtest/gtest.h>

#include "client/Com/Routes/LineUp.h"
#include "client/Global/Formation.h"
#include "client/Global/PlayerInfo.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Geometry.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "tools/drive/Driver.h"

namespace salient {
namespace {

using Mode = FormationControlThree::Mode;

/// A player with the cards a, b and c in three open slots.
class LineUp : public testing::Test {
protected:
    LineUp() {
        driver.login("rookie", drive::Driver::Landing::Backdrop);
        const std::vector<Id>& cards = Formation::workingList();
        a = cards.at(0), b = cards.at(1), c = cards.at(2);
    }

    FormationControlThree& addStrip(Mode mode) {
        auto* strip = driver.scene().emplace<FormationControlThree>(mode);
        UIScale::place(strip, {480, 0});
        return *strip;
    }

    static std::vector<Id> firstFour(const FormationControlThree& strip) {
        std::vector<Id> shown;
        // Positions count from 1, and an empty slot shows the default Id.
        for (int index = 1; index <= 4; ++index)
            shown.push_back(strip.helpBtnAt(index)->as<CardManager>()->soldierID());
        return shown;
    }

    void openFourthSlot() {
        // Works on the server's player. Adding the exp of one upgrade at a time stops as soon as a
        // fourth slot is open.
        driver.editPlayer([](server::Player& player) {
            while (server::openSlots(player) < 4) server::gainExp(player, player.record.expOfUpgrade);
        });
    }

    drive::Driver driver;
    Id a, b, c;
};

TEST_F(LineUp, AMercenaryKeepsHisSlotAndUsesOneUp) {
    openFourthSlot();
    FormationControlThree& strip = addStrip(Mode::PreBattle);
    EmploySnap offer;
    const Id hired = offer.soldierID = Id(77);
    offer.tempID = 101;
    offer.level = offer.jieDuan = offer.star = 1;

    strip.removeCard(c, true);
    ASSERT_TRUE(strip.addMercenary(offer));
    // The strip goes from {a, b, hired, empty} to {b, empty, hired, empty}: own cards close up to
    // the left, but the mercenary stays in slot 3. Cards added later go around him, c into slot 2
    // and a into slot 4.
    strip.removeCard(a, true);
    EXPECT_EQ(firstFour(strip), (std::vector{b, Id(), hired, Id()}));
    strip.addCard(c);
    strip.addCard(a);
    EXPECT_EQ(firstFour(strip), (std::vector{b, c, hired, a}));
    EXPECT_FALSE(strip.addCard(Id(78)));

    // With the mercenary gone, a moves up from slot 4 to slot 3.
    strip.removeCard(hired, true);
    EXPECT_EQ(firstFour(strip), (std::vector{b, c, a, Id()}));
}

TEST_F(LineUp, SelectionsCoalesceAndFallBackToTheFirstCard) {
    FormationControlThree& strip = addStrip(Mode::TroopScreen);
    std::vector<Id> selected;
    strip.setSelectCallBack([&](const auto& selection) { selected.push_back(selection.soldierID); });

    strip.setCurrent(b);
    // No time passes between the two calls, so b is never reported on its own and the first entry
    // is c.
    strip.setCurrent(c);
    driver.wait(0.2);
    strip.setCurrent(Id(77));
    driver.wait(0.2);
    driver.tap("CardManager[2]");
    // Removing a leaves {b, c}, and b is reported a second time. From here on the second slot
    // holds c.
    Formation::downFormation(&strip, a, [&] { strip.removeCard(a); });
    driver.wait(1);
    strip.setCurrent(b);
    driver.tap("CardManager[2]");
    driver.wait(0.2);
    EXPECT_EQ(selected, (std::vector{c, a, b, b, c})) << "a tap outdoes a selection that is still due";
    EXPECT_EQ(PlayerInfo::state.formationGridSnapList.size(), 2u);
}

TEST_F(LineUp, ALevelUpOpensASlotThatIsMarkedUntilTapped) {
    FormationControlThree& strip = addStrip(Mode::Town);
    int emptySlotTaps = 0;
    strip.setSelectCardFunc([&] { ++emptySlotTaps; });
    // The slot is still locked: the tap shows the level it needs and does not reach the empty-slot
    // callback, which is why the count is 1 at the end and not 2.
    driver.tap("CardManager[4]");
    driver.expect("20级可开启上阵");

    openFourthSlot();
    driver.wait(11);  // for the level-up popup to go
    const Node* redPoint = strip.helpBtnAt(4)->parent()->find("redPoint");
    EXPECT_TRUE(redPoint->isVisible());
    driver.tap("CardManager[4]");
    EXPECT_EQ(emptySlotTaps, 1);
    EXPECT_FALSE(redPoint->isVisible());
}

TEST_F(LineUp, ASaveIsStoredAndReportedAfterItsScreenIsGoneAndAClosedScreenSavesNothing) {
    int saved = 0;
    int closed = 0;
    const auto takeOneOut = [&](std::string_view exit) {
        Routes::openTroopSelection(&driver.scene(),
                                   {TroopSelectionArgs::kSaveOnly, [&] { ++saved; }, [&] { ++closed; }});
        driver.tap("FormationControlThree>CardManager[1]");
        driver.tap(exit);
        driver.run("gone ReadyFigthLayer");
    };

    takeOneOut("btn_close");
    // The tap had taken a card out, so leaving by the close button must put the working list back
    // as well as send nothing.
    EXPECT_EQ(Formation::workingList(), (std::vector{a, b, c}));
    EXPECT_EQ(PlayerInfo::state.formationGridSnapList.size(), 3u);

    driver.run("server delay 2 FilterFormationRequest");
    takeOneOut("保存");
    // The reply is held back for two seconds and the screen is already gone. The callback must
    // therefore outlive the screen that started the save.
    EXPECT_EQ(saved, 0);
    driver.wait(3);
    EXPECT_EQ(PlayerInfo::state.formationGridSnapList.size(), 2u);
    EXPECT_EQ(saved, 1);
    EXPECT_EQ(closed, 1);
}

}  // namespace
}  // namespace salient
