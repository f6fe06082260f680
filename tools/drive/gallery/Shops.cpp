// The shops, the purchase of coins, and recharge.

#include "client/Com/Routes/Shop.h"
#include "client/Com/Routes/Vip.h"
#include "server/Game/Player.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;
using Routes::ShopPage;

const Exhibit dealer{"NewShopLayer", "veteran", [](Driver&) { Routes::openShop(ShopPage::ArmsDealer); }};
const Exhibit market{"NewShopLayer-market", "veteran", [](Driver& driver) {
                         // No route is used here: the script drags 800 units to the right in 0.3
                         // seconds and reaches the market by tapping, as a player would. The first
                         // confirmation is followed to its success message, the second ends the
                         // exhibit.
                         driver.run("drag 100 260 900 260 0.3");
                         driver.tap("panel_2");
                         driver.tap("TipsWindow>确定");
                         driver.expect("购买成功");
                         // The first dialog must be gone before the next taps, since the last step
                         // looks for a TipsWindow again and could otherwise find the old one.
                         driver.run("gone TipsWindow");
                         driver.tap("panel_2");
                         // The prefix limits the search to the shop, so a button of the same title
                         // elsewhere is not tapped.
                         driver.tap("NewShopLayer>购买");
                         driver.tap("TipsWindow>确定");
                     }};
const Exhibit poor{"NewShopLayer-poor", "veteran", [](Driver& driver) {
                       // The money is emptied before the shop opens, so its page is built for a
                       // player who cannot pay.
                       driver.editPlayer([](server::Player& player) { player.record.money = 0; });
                       Routes::openShop(ShopPage::ArmsDealer);
                   }};

const Exhibit coins{"HandMidas", "rookie", [](Driver&) { Routes::openCoinPurchase(); }};
const Exhibit fiveCoins{"HandMidas-results", "veteran", [](Driver& driver) {
                            Routes::openCoinPurchase();
                            // Using five at once asks for confirmation in a TipsWindow, so the
                            // results follow only after the second tap.
                            driver.tap("使用5次");
                            driver.tap("TipsWindow>确定");
                        }};

const Exhibit offers{"VipLayer", "rookie", [](Driver&) { Routes::openVip(); }};
const Exhibit privileges{"VipLayer-privileges", "veteran", [](Driver& driver) {
                             Routes::openVip();
                             // Waits for the text of an offer, and not just for the layer, so that
                             // the page has its contents before the tap moves on to the
                             // privileges.
                             driver.expect("60钻石");
                             driver.tap("VipLayer>特权");
                         }};

}  // namespace
}  // namespace drive
