/*
 * Draws ten cards three times in the depot and compares what the reveal shows with what the
 * account gained. Each round copies the account first, adds up the cards on screen, confirms the
 * presentations one by one and only then reads the account again.
 */
#include <gtest/gtest.h>

#include "client/Com/Routes/Shop.h"
#include "client/Widget/Card/MiniNewCard.h"
#include "server/Game/Awards.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Target.h"

namespace salient {
namespace {

TEST(Draws, TheRevealShowsWhatWasGrantedAndPresentsEachTroop) {
    drive::Driver driver;
    driver.login("veteran", drive::Driver::Landing::Backdrop);
    Director::get().replaceScene(Routes::depotScene());
    driver.tap("bg3>查看补给");
    bool hasSeenFragments = false;
    for (int draw = 0; draw < 3; ++draw) {
        server::Account before;
        driver.editPlayer([&](server::Player& player) { before = player; });
        driver.tap("bg3>抽取10次");
        driver.expect("btn_confirm");

        std::map<std::pair<int, int>, Award> shown;
        for (Node* node : drive::findTarget("ShowDepotLayer>CardManager")) {
            const auto* card = node->as<MiniNewCard>();
            // Cards of one type and id are summed, since two equal draws must match a single gain.
            // A count of 0 stands for one piece.
            Award& sum = shown[{static_cast<int>(card->type()), card->id()}];
            sum = {card->type(), card->id(), sum.num + std::max(1, card->data()->count)};
        }
        int presentations = 0;
        for (; !drive::findTarget("ShowCard").empty(); ++presentations) {
            hasSeenFragments = hasSeenFragments || !drive::findTarget("由于你已经拥有了此部队*").empty();
            driver.tap("ShowCard>确定");
            driver.wait(0.2);
        }
        EXPECT_GE(presentations, 1);
        driver.editPlayer([&](server::Player& player) {
            int cards = 0;
            for (const auto& [kind, award] : shown) {
                EXPECT_EQ(server::countOf(player, award), server::countOf(before, award) + award.num) << award.id;
                ++cards;
            }
            // Equal cards were merged above, so ten draws can leave fewer than ten entries.
            EXPECT_LE(cards, 10);
        });
        driver.tap("btn_confirm");
    }
    // A single draw may bring no troop that is already owned, so this is asked of the three
    // together.
    EXPECT_TRUE(hasSeenFragments);
}

}  // namespace
}  // namespace salient
