/*
 * Runs the local server as a program of its own. It reads the options, then locks the save folder,
 * opens the game data, starts the server and sleeps until it is told to stop. An error on the way
 * ends it with a failure code.
 */
#include <CLI/CLI.hpp>
#include <csignal>
#include <random>

#include "base/Error.h"
#include "base/File.h"
#include "base/FolderLock.h"
#include "base/Log.h"
#include "common/Data/Codes.h"
#include "common/Data/DataManager.h"
#include "server/Server.h"

namespace {

constexpr int kRootPort = 8501;

// Returning is what shuts things down: the locals are destroyed in reverse, so the server stops
// before the folder lock is released.
void serve(const salient::server::Options& options, const std::vector<std::string>& accounts) {
    // Blocked before any thread starts, so that only the wait below sees them.
    sigset_t stopSignals;
    sigemptyset(&stopSignals);
    sigaddset(&stopSignals, SIGINT);
    sigaddset(&stopSignals, SIGTERM);
    // Threads inherit the mask of the thread that starts them, so this must stay ahead of the
    // server's construction.
    pthread_sigmask(SIG_BLOCK, &stopSignals, nullptr);

    // The path is made absolute first, because a bare name such as "salient-server.db" has an
    // empty parent path.
    const base::FolderLock lock(std::filesystem::absolute(options.saveFile).parent_path(), "--save");
    salient::DataManager::open(base::installFolder() / "res" / salient::Constant::DB_NAME);
    salient::server::Server server(options);
    if (!accounts.empty()) server.useAccounts(accounts);
    // Scripts read the first line.
    fmt::print("Play with --server {}:{}\nThe games are saved in {}\n", server.kHost, server.httpPort(),
               std::filesystem::absolute(options.saveFile).string());
    // Output to a pipe is buffered in blocks, so without this a script would wait for its line
    // until the server ends.
    std::fflush(stdout);
    int signal = 0;
    // Takes the blocked signal instead of letting it kill the process, so the destructors get to
    // run.
    sigwait(&stopSignals, &signal);
}

}  // namespace

int main(int argc, char** argv) {
    // The seed differs from run to run unless `--seed` replaces it.
    salient::server::Options options{.httpPort = kRootPort, .seed = std::random_device{}()};
    std::string saveFile = "salient-server.db";
    std::vector<std::string> accounts;
    bool isVerbose = false;

    CLI::App app("The local server of Salient. It listens on the loopback address only.");
    app.add_option("--port", options.httpPort, "The port of the root configuration; 0 takes a free one")
        ->check(CLI::Range(0, 65535))
        ->capture_default_str();
    app.add_option("--save", saveFile, "The file that keeps the accounts")->capture_default_str();
    app.add_option("--seed", options.seed, "The seed of the server's chance");
    app.add_option(
        "--account", accounts,
        "Lends every device this ready-made account, such as veteran, until the server ends; repeated, each goes to "
        "the next device, so that several can play at once, and who had one gets it again");
    app.add_flag("--test-payments", options.testPayments, "Takes recharges, whose payments are simulated");
    app.add_flag("--verbose", isVerbose, "Logs every request");
    // On a bad option, and also on `--help`, this macro returns from main, so nothing below runs.
    CLI11_PARSE(app, argc, argv);

    // Must follow the parsing, which fills the separate string rather than the path in the
    // options.
    options.saveFile = saveFile;
    base::setLogEnabled(isVerbose);
    return base::guarded(serve, options, accounts) ? EXIT_SUCCESS : EXIT_FAILURE;
}
