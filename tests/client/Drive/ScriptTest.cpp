// A script's check proves something only if it can fail.

#include <gtest/gtest.h>

#include "base/Error.h"
#include "client/Widget/Popup/ShowText.h"
#include "tools/drive/Driver.h"

namespace salient {
namespace {

TEST(Script, GoneIsForWhatHasShownAndNeverForWhatHasNot) {
    drive::Driver driver;
    driver.showEmptyScene();
    driver.run("never 金币不足\n never ShowText[2]");
    EXPECT_THROW(driver.run("gone 金币不足"), base::Error);

    driver.scene().emplace<ShowText>("金币不足", 1);
    EXPECT_THROW(driver.run("gone 金币不足 0"), base::Error) << "it still shows";
    driver.run("wait 5\n gone 金币不足\n gone ShowText\n never ShowText[2]");
    EXPECT_THROW(driver.run("never 金币不足"), base::Error);
}

}  // namespace
}  // namespace salient
