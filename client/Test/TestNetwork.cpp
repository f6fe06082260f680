/*
 * Two buttons beside the centre open and close a raw socket connection, and the socket's reports
 * go to one receiver that logs them. The handlers and the receiver are static, so a report that
 * comes after the layer has closed touches none of its state.
 */
#include "client/Test/TestNetwork.h"

#include "base/Log.h"
#include "client/Com/Config.h"
#include "client/Widget/Factories.h"
#include "native/Game.h"

namespace salient {
namespace {

constexpr float kButtonDistance = 100;

std::unique_ptr<ui::Button> makeButton(std::string title, float x) {
    return Button::create({.img = {.normal = BUTTON_DEFAULT_NORMAL_SKIN,
                                   .pressed = "res/ui_img/component/button/button_default_selected.png",
                                   .disabled = "res/ui_img/component/button/button_default_disabled.png"},
                           .title = {std::move(title)},
                           .pos = VisibleRect::center() + Vec2{x, 0}});
}

}  // namespace

TestNetwork::TestNetwork() {
    add(makeButton("Connect", -kButtonDistance))->onTap(onConnectClicked);
    add(makeButton("Disconnect", kButtonDistance))->onTap(onDisconnectClicked);
}

void TestNetwork::onConnectClicked() {
    base::log("onConnectClicked");
    // The port is configured as text, and std::stoi throws if that text does not begin with a
    // number.
    Game::NetInitRaw(Config::TEST_SOCKET_IP, std::stoi(Config::TEST_SOCKET_PORT), "", recv);
}

void TestNetwork::onDisconnectClicked() {
    base::log("onDisconnectClicked");
    Game::NetDisconnect();
}

void TestNetwork::recv(const SocketReport& report) {
    const bool isMessage = report.code == SocketCode::Message;
    // The packet body is printed only for a message. For the other codes the reason is logged in
    // its place.
    base::log("code {} data {}", static_cast<int>(report.code), isMessage ? report.packet.body.dump() : report.reason);
}

}  // namespace salient
