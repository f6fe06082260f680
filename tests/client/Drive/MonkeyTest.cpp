// A monkey that finds nothing proves something only if each of its checks can fail.

#include "tools/drive/monkey/Monkey.h"

#include <gtest/gtest.h>

#include "client/Global/PlayerState.h"
#include "client/Layer/Result/LuckyDraw.h"
#include "client/Widget/Card/AwardShow.h"
#include "server/Game/Awards.h"
#include "tools/drive/Target.h"

namespace salient {
namespace {

/// Of these cards only the crate is said to be won.
void turnLuckyCard(Scene& scene) {
    const int goods = static_cast<int>(Constant::TYPETAB::GOODS);
    // The second card carries the flag of the win, and the complaint has to name it as 1,8302.
    const std::vector<GuanKaRandomSnap> cards{{goods, 8001, 1, false, false}, {goods, 8302, 1, false, true}};
    auto* draw = scene.add(std::make_unique<LuckyDraw>(cards, LuckyDraw::Events{.picked = [] {}}), OverlayZ::kModal);
    draw->setPosition(Director::get().visibleRect().center());
    Director::get().touches().press(draw->middleCard()->worldBounds().center());
    Director::get().touches().release(draw->middleCard()->worldBounds().center());
}

TEST(Monkey, NoticesEachKindOfBreakage) {
    // Each pattern must match the error that play() throws. The harm is done in the client alone:
    // awards shown that the server never gave, a card turned over, 7 honor added to the local
    // player, and a bare scene in place of the town.
    const std::pair<const char*, std::function<void(Scene&)>> cases[] = {
        {"*were shown, but 0 were granted*",
         [](Scene& scene) {
             scene.add(std::make_unique<AwardShow>(std::vector(5, server::goods(8302, 1)), "任务奖励"),
                       OverlayZ::kPopup);
         }},
        {"*award 1,8302 were shown, but 0 were granted*", turnLuckyCard},
        {"*differs from the server; merit*", [](Scene&) { playerState().player.honor += 7; }},
        {"*did not lead back to the town*", [](Scene&) { Director::get().replaceScene(std::make_unique<Scene>()); }},
    };
    for (const auto& [complaint, breakIt] : cases) {
        // Every case logs in anew, so the harm done by one cannot cause the complaint that the
        // next one expects.
        drive::Driver driver;
        driver.login("rookie");
        drive::Monkey monkey(driver, "test");
        breakIt(driver.scene());
        // Gives the awards time to appear before the monkey starts.
        driver.wait(2);
        try {
            monkey.play(1);
            // Reached only if play() returns normally. It records a failure without ending the
            // test, so the remaining cases still run.
            ADD_FAILURE() << "no complaint like " << complaint;
        } catch (const std::exception& error) {
            EXPECT_TRUE(drive::matches(complaint, error.what())) << error.what();
        }
    }
}

}  // namespace
}  // namespace salient
