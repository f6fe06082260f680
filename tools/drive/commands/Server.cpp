// What happens outside the client: accounts, the local server's faults, the channel and the build's settings.

#include <map>

#include "base/Clock.h"
#include "base/Error.h"
#include "base/Log.h"
#include "client/App/App.h"
#include "client/Com/Config.h"
#include "common/Data/Tool.h"
#include "native/SimulatedChannel.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Target.h"

using namespace salient;
using server::Fault;
using server::Outage;
using server::Service;

namespace drive {
namespace {

// The keys are views, so the text behind them must outlive the map; the tables here use literals.
template <class Value>
using Words = std::map<std::string_view, Value>;

// The value that goes with a word. The reference points into `words`, so the map must live as long
// as the result is used. An unknown word fails with a message that lists the known ones in
// alphabetical order, as the map sorts them.
template <class Value>
const Value& choose(const Words<Value>& words, std::string_view word) {
    const auto found = words.find(word);
    if (found != words.end()) return found->second;
    std::string known;
    for (const auto& [name, value] : words) known += fmt::format(" {}", name);
    base::fail("\"{}\" is none of:{}", word, known);
}

// Makes one command out of several: the first argument picks the handler, which gets only the
// arguments after it and so counts its own from 0. The table is moved into the returned handler,
// as it has to be there at every later call.
Command::Handler oneOf(Words<Command::Handler> handlers) {
    return [handlers = std::move(handlers)](Driver& driver, const Args& args) {
        choose(handlers, args.text(0))(driver, args.from(1));
    };
}

// Rounds to the nearest, so a product that falls just short of a whole number does not lose a
// millisecond; 1.25 gives 1250.
std::int64_t milliseconds(double seconds) {
    return std::llround(seconds * 1000);
}

/// `args` are [REQUEST [TIMES]].
Fault faultOf(Fault::Kind kind, const Args& args) {
    // Without TIMES the fault is for one time; a fraction is cut off, so 2.7 counts as 2.
    return {kind, args.size() > 0 ? args.text(0) : "", static_cast<int>(args.numberOr(1, 1))};
}

// Fixes the kind when the table of commands is built; the request and the number of times are read
// at each call.
Command::Handler injecting(Fault::Kind kind) {
    return [kind](Driver& driver, const Args& args) { driver.server().inject(faultOf(kind, args)); };
}

void delay(Driver& driver, const Args& args) {
    // SECONDS comes first here, so `faultOf` gets the arguments behind it. In `server delay 1.5 X
    // 2`, `oneOf` has taken off `delay`, the request is X, the times are 2 and `delayMs` becomes
    // 1500.
    Fault fault = faultOf(Fault::Kind::Delay, args.from(1));
    fault.delayMs = milliseconds(args.number(0));
    driver.server().inject(fault);
}

void outage(Driver& driver, const Args& args) {
    const Words<Service> services{{"root", Service::Root},
                                  {"version", Service::Version},
                                  {"token", Service::Token},
                                  {"download", Service::Download}};
    const Words<Outage> outages{{"fail", Outage::Fail},
                                {"down", Outage::Down},
                                {"garbage", Outage::Garbage},
                                {"refuse", Outage::Refuse},
                                {"mute", Outage::Mute}};
    // Both words are looked up before the server is told anything, so a misspelt one changes
    // nothing.
    driver.server().setOutage(choose(services, args.text(0)), choose(outages, args.text(1)));
}

void disconnect(Driver& driver, const Args&) {
    driver.step();
    // The client may be connected before the server has accepted it, so once may not be enough.
    do {
        // Drops at least once, even with the client's socket closed already, and repeats until the
        // client itself sees its socket closed.
        driver.server().dropConnections();
    } while (Game::traffic().socketOpen);
}

/// Also waits until all that shows has been asked for anew. Events are not delivered during a transition.
void moveClockBy(Driver& driver, std::int64_t ms) {
    constexpr double kResyncSeconds = 0.2;
    driver.waitUntil([] { return !Director::get().isInTransition(); }, "the transition to end");
    driver.server().moveClock(ms);
    driver.catchUp();
    driver.wait(kResyncSeconds);
}

// Moves the clock by a span, where `until` works one out from a time of day.
void moveClock(Driver& driver, const Args& args) {
    moveClockBy(driver, milliseconds(args.number(0)));
}

/// `args` are HH:MM [YYYY-MM-DD].
void moveClockTo(Driver& driver, const Args& args) {
    // In seconds, as is the difference below; only `moveClockBy` takes milliseconds.
    const std::int64_t now = base::Clock::now();
    base::Clock::LocalTime then = base::Clock::toLocal(now);
    const std::vector<int> time = Tool::splitIntegers(args.text(0), ':');
    base::require(time.size() == 2, "a time of day is HH:MM");
    // Seconds are set to 0, so that the clock lands on the full minute. Year, month and day are
    // still today's at this point.
    std::tie(then.hour, then.minute, then.second) = std::tuple(time[0], time[1], 0);
    if (args.size() > 1) {
        const std::vector<int> day = Tool::splitIntegers(args.text(1), '-');
        base::require(day.size() == 3, "a day is YYYY-MM-DD");
        std::tie(then.year, then.month, then.day) = std::tuple(day[0], day[1], day[2]);
    } else if (base::Clock::fromLocal(then) <= now) {
        // Without a date the time is the next one to come: at 14:30:00 `until 15:00` moves 1800
        // seconds ahead, while `until 14:00` means tomorrow. A time equal to the present also goes
        // to the next day.
        ++then.day;
    }
    const std::int64_t seconds = base::Clock::fromLocal(then) - now;
    // Matters for a given date, which is taken as it stands and not moved on; the clock is only to
    // go forward.
    base::require(seconds > 0, "that time has passed");
    moveClockBy(driver, seconds * 1000);
}

// The version is also the content of the one file in the update, so the file tells which version
// it came with.
void offerUpdate(Driver& driver, const Args& args) {
    driver.server().offerUpdate(args.text(0), {{"res/update.txt", args.text(0)}});
}

const Command account{"account", "NAME",
                      [](Driver& driver, const Args& args) { driver.server().useAccount(args.text(0)); }};

// Lands in the town unless the second word is `backdrop`; another word there fails.
const Command login{"login", "ACCOUNT [backdrop]", [](Driver& driver, const Args& args) {
                        const Words<Driver::Landing> landings{{"backdrop", Driver::Landing::Backdrop}};
                        driver.login(args.text(0),
                                     args.size() > 1 ? choose(landings, args.text(1)) : Driver::Landing::Town);
                    }};

// The usage text and the table are kept apart, so a new word has to go into both. The six faults
// that share `injecting` take the same optional arguments.
const Command faults{"server",
                     "drop|cut|mute|refuse|damage|garble [REQUEST [TIMES]] | delay SECONDS [REQUEST [TIMES]] | "
                     "outage SERVICE HOW | heal | disconnect | revoke | clock SECONDS | until HH:MM [YYYY-MM-DD] | "
                     "update VERSION | force-update",
                     oneOf({
                         {"drop", injecting(Fault::Kind::Drop)},
                         {"cut", injecting(Fault::Kind::Cut)},
                         {"mute", injecting(Fault::Kind::Mute)},
                         {"refuse", injecting(Fault::Kind::Refuse)},
                         {"damage", injecting(Fault::Kind::Damage)},
                         {"garble", injecting(Fault::Kind::Garble)},
                         {"delay", delay},
                         {"outage", outage},
                         {"heal", [](Driver& driver, const Args&) { driver.server().heal(); }},
                         {"disconnect", disconnect},
                         {"revoke", [](Driver& driver, const Args&) { driver.server().revokeTokens(); }},
                         {"clock", moveClock},
                         {"until", moveClockTo},
                         {"update", offerUpdate},
                         {"force-update", [](Driver& driver, const Args&) { driver.server().forceUpdate(); }},
                     })};

// Changes a copy of the options and restarts with it, so the other settings are kept.
const Command zones{"zones", "COUNT", [](Driver& driver, const Args& args) {
                        DriverOptions options = driver.options();
                        options.zones = args.integer(0);
                        driver.restart(options);
                    }};

void switchChannelOn(Driver& driver, const Args&) {
    DriverOptions options = driver.options();
    options.hasChannel = true;
    driver.restart(options);
}

// Touches only `hasPayments`; whether there is a channel stays as it was.
void switchPaymentsOn(Driver& driver, const Args&) {
    DriverOptions options = driver.options();
    options.hasPayments = true;
    driver.restart(options);
}

/// Decides on the open order, or on what became of it, and waits for what the server makes of that.
Command::Handler paying(void (SimulatedChannel::*decide)()) {
    return [decide](Driver& driver, const Args&) {
        // A repeated notice is about an order already decided, so there is no open one to wait
        // for; completing or declining needs one.
        const auto isNotice = decide == &SimulatedChannel::repeatNotice;
        driver.waitUntil([&] { return isNotice || driver.channel().isOrderOpen(); }, "the channel's order");
        (driver.channel().*decide)();
        driver.step();
        driver.catchUp();
    };
}

// Waits first, so that signing in or cancelling meets an open login. `logout` does without this,
// as it needs none.
SimulatedChannel& openLogin(Driver& driver) {
    driver.waitUntil([&] { return driver.channel().isLoginOpen(); }, "the channel's login");
    return driver.channel();
}

const Command channel{"channel", "on | payments | login SESSION | cancel | logout | pay | decline | repeat",
                      oneOf({
                          {"on", switchChannelOn},
                          {"payments", switchPaymentsOn},
                          {"pay", paying(&SimulatedChannel::completePayment)},
                          {"decline", paying(&SimulatedChannel::declinePayment)},
                          {"repeat", paying(&SimulatedChannel::repeatNotice)},
                          {"login", [](Driver& driver, const Args& args) { openLogin(driver).signIn(args.text(0)); }},
                          {"cancel", [](Driver& driver, const Args&) { openLogin(driver).cancelLogin(); }},
                          {"logout", [](Driver& driver, const Args&) { driver.channel().signOut(); }},
                      })};

// Checks only the page opened last, and does not wait for it. The test for an empty list has to
// come first, as `back()` needs an element.
const Command opened{"opened", "URL-PATTERN", [](Driver& driver, const Args& args) {
                         base::require(!driver.pages().empty() && matches(args.text(0), driver.pages().back()),
                                       "no such page was opened");
                     }};

// The table holds pointers, so the looked-up setting is written in place. Any number but 0 turns
// it on.
const Command config{"config", "debug|skipFirst|charge|hotUpdate 0|1", [](Driver&, const Args& args) {
                         const Words<bool*> settings{{"debug", &Config::debug},
                                                     {"skipFirst", &Config::skipFirst},
                                                     {"charge", &Config::charge},
                                                     {"hotUpdate", &Config::hotUpdate}};
                         *choose(settings, args.text(0)) = args.integer(1) != 0;
                         // The log follows `debug`. This runs after a change to the other settings
                         // too, where it just confirms the present value.
                         base::setLogEnabled(Config::debug);
                     }};

}  // namespace
}  // namespace drive
