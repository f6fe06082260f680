/*
 * Turns the command line into window and app options, opens the window, builds the app on it and
 * runs the welcome screen until the window's loop ends. The window comes before the app, because
 * the app takes its screen size from it. An exception from any of these steps ends in the handler
 * of main, which reports it and returns failure.
 */
#include <CLI/CLI.hpp>
#include <random>

#include "base/Error.h"
#include "base/StartError.h"
#include "client/App/App.h"
#include "client/Com/Routes/Login.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "engine/Files/Files.h"
#include "engine/Host/Window.h"
#include "engine/Render/FrameCache.h"
#include "native/SimulatedChannel.h"

namespace {

/// A channel whose payments the player makes, or not, in a message box.
std::shared_ptr<salient::SimulatedChannel> makeTestPayments() {
    using salient::SimulatedChannel;
    const auto channel = std::make_shared<SimulatedChannel>(SimulatedChannel::Login::None);
    // The callback captures a plain pointer, since the channel keeps the callback: a shared
    // pointer in it would make the channel own itself and never be freed.
    channel->onOrder([channel = channel.get()] {
        salient::TipsWindow::create({.msg = "模拟支付，不会产生任何费用",
                                     .style = salient::TipsWindow::Style::OkCancel,
                                     .callBackOk = [channel] { channel->completePayment(); },
                                     .callBackCle = [channel] { channel->declinePayment(); }});
    });
    return channel;
}

}  // namespace

int main(int argc, char** argv) try {
    salient::AppOptions options{.home = engine::files::userDataFolder("salient"), .seed = std::random_device{}()};
    engine::WindowOptions windowOptions{.title = "Salient"};
    std::string size = fmt::format("{}x{}", windowOptions.size.width, windowOptions.size.height);
    std::optional<std::uint64_t> frames;

    CLI::App cli("Salient, a military strategy and card game. The mouse is your finger; its wheel scrolls lists.");
    // Options copy these defaults when they are added, so this has to come before them. It makes
    // the help show the variables' present values.
    cli.option_defaults()->always_capture_default();
    cli.add_option("--size", size, "The window's size, as WxH");
    cli.add_flag("--fullscreen", windowOptions.fullscreen,
                 "Begins on the whole display; Alt+Enter leaves it, and enters it again");
    cli.add_option("--home", options.home, "The folder for settings and saved games");
    cli.add_option("--server", options.server, "HOST[:PORT] of a root server; by default a local one is started");
    bool takesTestPayments = false;
    cli.add_flag("--test-payments", takesTestPayments, "Lets you try recharges; no money is ever taken");
    cli.add_option("--frames", frames, "Quits after so many frames, and fails if an error was reported");
    // On a bad argument or a request for help the macro returns from main by itself, before a
    // window is opened.
    CLI11_PARSE(cli, argc, argv);
    // Tested only after parsing, because --home may supply the folder that the environment did
    // not.
    if (options.home.empty()) {
        throw base::StartError("There is no folder for saved games, since HOME is not set. Name one with --home DIR.");
    }

    const engine::Size pixels = salient::parseScreenSize(size);
    windowOptions.size = {static_cast<int>(pixels.width), static_cast<int>(pixels.height)};
    engine::Window window(windowOptions);
    // Read back from the window, whose size may differ from the requested one, as with
    // --fullscreen.
    options.screen = window.size();
    if (takesTestPayments) options.testPayments = makeTestPayments();
    options.browser = engine::Window::openUrl;
    salient::App app(options);
    window.setIcon(engine::FrameCache::get("icon.png"));
    salient::Routes::openWelcome();
    window.run(app.director(), frames);
    // Reports count only in a run with --frames; otherwise the exit code is success whatever was
    // reported.
    return frames && !base::takeReports().empty() ? EXIT_FAILURE : EXIT_SUCCESS;
} catch (...) {
    base::reportCurrentException();
    return EXIT_FAILURE;
}
