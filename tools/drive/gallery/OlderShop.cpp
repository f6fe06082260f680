/*
 * Shows the older recruit shop and the layer that reveals what was drawn. The shop sits in an
 * emptied scene and is tapped for a draw of ten; the reveal layer is opened directly, without a
 * draw, on rewards that fromLibrary puts together from row numbers.
 */
#include "client/Com/Routes/Legacy.h"
#include "client/Layer/Legacy/Shop/ShowDepotItemLayer.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

void openRecruitShop(Driver& driver) {
    driver.showEmptyScene();
    driver.scene().add(Routes::olderRecruitShop());
    driver.expect("免费招募*");
}

// Takes the arguments by value and moves them on, so the list of rewards is not copied again on
// its way to the layer.
void showDrawn(Driver& driver, ShowDepotItemLayer::Args args) {
    driver.showEmptyScene();
    driver.scene().emplace<ShowDepotItemLayer>(std::move(args));
}

const Exhibit recruitShop{"ShopLayer", "veteran", openRecruitShop};
const Exhibit tenCards{"ShopLayer-cards", "veteran",
                       [](Driver& driver) {
                           openRecruitShop(driver);
                           driver.tap("十连招募");
                       },
                       4};

/// Rows of the library, as a server of the older reveal names what was drawn.
std::vector<DrawnThing> fromLibrary(const std::vector<std::string>& rows) {
    Draw draw;
    // Keeps the order of the rows and does not merge equal ones: {"1", "2", "3"} gives three
    // awards, which things() then turns into the form that the layer takes.
    for (const std::string& row : rows) draw.awards.push_back(ShowDepotItemLayer::rewardOf(row, false));
    return draw.things();
}

const Exhibit oneDrawn{"ShowDepotItemLayer", "veteran", [](Driver& driver) {
                           showDrawn(driver, {.rewards = fromLibrary({"3"}), .price = 200, .costType = 2});
                       }};
const Exhibit threeDrawn{
    "ShowDepotItemLayer-three", "veteran",
    [](Driver& driver) {
        showDrawn(driver, {.rewards = fromLibrary({"1", "2", "3"}), .price = 1800, .costType = 2, .designatedID = 131});
    },
    0.9f};

}  // namespace
}  // namespace drive
