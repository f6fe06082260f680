/*
 * Checks the order in which a closing ShowCard reports to the guide host, the event listeners and
 * its own callback, and that a second touch reports nothing more.
 */
#include "client/Scene/ShowCard.h"

#include "client/Com/EventHelper.h"
#include "client/Widget/Guide/GuideHost.h"
#include "tests/client/Widget/Screen.h"

namespace salient {
namespace {

struct Page : Node, GuideHost {
    void showHelpLayer(Node*, Node*) override { onHelp(); }
    std::function<void()> onHelp;
};

using ShowCardTest = Screen;

TEST_F(ShowCardTest, ClosingTellsTheGuideAndTheListenersBeforeTheCallbackAndOnlyOnce) {
    Page* page = driver.scene().add(std::make_unique<Page>(), 0, GuideHost::kPageTag);
    page->onHelp = says("guide");
    EventHelper::addListener(page, Constant::Event::NET_SHOW_CARD_CLOSE, says("event"));

    // The Ref turns false once the card is destroyed, which the last check relies on.
    const Ref<ShowCard> reveal = page->emplace<ShowCard>(ShowCardArgs{.id = 333});
    EXPECT_TRUE(IS_IN_RECRUITLAYER);
    reveal->setOnCloseTap(page, says("callback"));
    // The flag falls as soon as a close callback is set, while the card is still open.
    EXPECT_FALSE(IS_IN_RECRUITLAYER);

    driver.wait(0.4);
    touch(reveal->find("closeBtn"));
    touch(reveal->find("closeBtn"));
    driver.wait(0.1);
    EXPECT_EQ(heard, "guide event callback ");
    EXPECT_FALSE(reveal);
}

}  // namespace
}  // namespace salient
