// Script commands that let the monkey loose, or make its checks.

#include "tools/drive/monkey/Monkey.h"

#include "base/Error.h"
#include "tools/drive/Gallery.h"
#include "tools/drive/Target.h"
#include "tools/drive/monkey/Mirror.h"

namespace drive {
namespace {

/// Does `opening` under the monkey's eyes, and lets it play.
void play(Driver& driver, int taps, std::string_view name, const std::function<void()>& opening) {
    Monkey monkey(driver, name);
    opening();
    monkey.play(taps);
    fmt::print(stderr, "monkey: {} touches from {}\n", monkey.touches(), name);
}

void playHere(Driver& driver, const Args& args) {
    play(driver, args.integer(0), "here", [] {});
}

/// Each exhibit gets a game of its own, and a failure does not keep the others from being played.
void playExhibits(Driver& driver, const Args& args) {
    std::vector<const Exhibit*> exhibits = Exhibit::all();
    std::erase_if(exhibits,
                  [&](const Exhibit* one) { return one->account.empty() || !matches(args.text(1), one->name); });
    base::require(!exhibits.empty(), "no exhibit with an account has such a name");
    int failures = 0;
    for (const Exhibit* exhibit : exhibits) {
        driver.startAfresh();
        const auto playIt = [&] { play(driver, args.integer(0), exhibit->name, [&] { exhibit->open(driver); }); };
        if (!driver.attempt(fmt::format("monkey-{}", exhibit->name), playIt)) ++failures;
    }
    base::require(failures == 0, "the monkey broke {} of {} games", failures, exhibits.size());
}

const Command monkey{"monkey", "TAPS [EXHIBIT-PATTERN]", [](Driver& driver, const Args& args) {
                         (args.size() > 1 ? playExhibits : playHere)(driver, args);
                     }};

const Command agree{"agree", "[SECONDS]", [](Driver& driver, const Args& args) {
                        awaitAgreement(driver, args.numberOr(0, Driver::kPatience));
                    }};

}  // namespace
}  // namespace drive
