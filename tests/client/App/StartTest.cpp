/*
 * Tests how the client starts: bad folders, screen sizes and server addresses must end in a
 * StartError, and the visible picture must keep to the supported shapes.
 */
#include <gtest/gtest.h>

#include "base/StartError.h"
#include "client/App/App.h"
#include "tools/drive/Driver.h"

namespace salient {
namespace {

TEST(Start, WhatThePlayerCanMendIsToldWithoutAStack) {
    const base::TemporaryFolder folder;
    // Held for the whole test, so the first App finds its folder taken; the second is pointed at
    // the lock file, where no folder can be.
    const base::FolderLock otherRun(folder.path(), "--home");
    EXPECT_THROW(App({.home = folder.path()}), base::StartError) << "it is running already";
    EXPECT_THROW(App({.home = folder.path() / "lock"}), base::StartError) << "no folder can be made there";
    // The first three are malformed; "12x7" has the right form and is refused all the same.
    for (const char* size : {"1280", "1280*720", "1280x720p", "12x7"}) {
        EXPECT_THROW(parseScreenSize(size), base::StartError) << size;
    }
    // A fresh, unlocked home, so that only the address can be what fails. The cases are a port of
    // letters, no port, no host and a port above 65535.
    const base::TemporaryFolder home;
    for (const char* server : {"127.0.0.1:abc", "127.0.0.1:", ":8501", "localhost:85010"}) {
        EXPECT_THROW(App({.home = home.path(), .server = server}), base::StartError) << server;
    }
}

TEST(Start, ThePictureKeepsToTheShapesThatTheScreensAreLaidOutFor) {
    // Each pair is a screen and what it must show. Shapes from 3:2 to 16:9 are kept, wider ones
    // are held at 16:9, and 4:3 is the narrowest, so even an upright screen gets 853 by 640.
    const std::pair<Size, Size> cases[] = {{{2560, 1080}, {960, 540}},
                                           {{1280, 720}, {960, 540}},
                                           {{960, 640}, {960, 640}},
                                           {{1024, 768}, {853, 640}},
                                           {{600, 1000}, {853, 640}}};
    for (const auto& [screen, visible] : cases) {
        drive::Driver driver({.size = screen});
        const Size shown = Director::get().visibleRect().size;
        // At 4:3 a height of 640 gives a width of 853.33, so the width is rounded down before
        // comparing.
        EXPECT_EQ(Size(std::floor(shown.width), shown.height), visible) << screen.width;
    }
}

}  // namespace
}  // namespace salient
