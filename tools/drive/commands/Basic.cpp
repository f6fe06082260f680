// Fingers, eyes and patience: what every script needs.

#include "base/Error.h"
#include "tools/drive/Gallery.h"
#include "tools/drive/Target.h"

namespace drive {
namespace {

// `Exhibit::open` does not wait for the exhibit to settle, so the command does, just as the
// gallery does before its picture.
const Command open{"open", "EXHIBIT", [](Driver& driver, const Args& args) {
                       const Exhibit& exhibit = Exhibit::find(args.text(0));
                       exhibit.open(driver);
                       driver.wait(exhibit.settle);
                   }};

const Command tap{"tap", "TARGET", [](Driver& driver, const Args& args) { driver.tap(args.text(0)); }};

const Command hold{"hold", "TARGET SECONDS",
                   [](Driver& driver, const Args& args) { driver.tapAt(driver.locate(args.text(0)), args.number(1)); }};

const Command drag{
    "drag", "X Y X Y [SECONDS] | TARGET TARGET [SECONDS]", [](Driver& driver, const Args& args) {
        constexpr double kSeconds = 0.5;
        // The number of words tells the forms apart: "drag 10 20 30 40 1" goes from 10,20 to 30,40
        // in one second, while two or three words are two targets and perhaps a time.
        if (args.size() >= 4) {
            driver.drag({args.number(0), args.number(1)}, {args.number(2), args.number(3)}, args.numberOr(4, kSeconds));
        } else {
            // Both ends are located before the drag begins, so the second target has to be on the
            // screen already.
            const engine::Vec2 from = driver.locate(args.text(0));
            driver.drag(from, driver.locate(args.text(1)), args.numberOr(2, kSeconds));
        }
    }};

// Leaves the finger down, so that a script can look at or do other things before it says
// `release`.
const Command press{"press", "TARGET", [](Driver& driver, const Args& args) {
                        engine::Director::get().touches().press(driver.locate(args.text(0)));
                        driver.step();
                    }};

// Locates its target anew, so the finger may be lifted somewhere other than where it was pressed.
const Command release{"release", "TARGET", [](Driver& driver, const Args& args) {
                          engine::Director::get().touches().release(driver.locate(args.text(0)));
                          driver.step();
                      }};

// Scrolls vertically only; the horizontal part is fixed at 0.
const Command wheel{"wheel", "TARGET NOTCHES", [](Driver& driver, const Args& args) {
                        engine::Director::get().touches().wheel(driver.locate(args.text(0)), {0, args.number(1)});
                        driver.step();
                    }};

const Command type{"type", "TEXT", [](Driver& driver, const Args& args) {
                       const engine::Keyboard& keyboard = engine::Director::get().keyboard();
                       // Without this check, a script that had not tapped a field first would fail
                       // only later, where it misses the text.
                       base::require(keyboard.hasFocus(), "no text field has the focus");
                       keyboard.type(args.text(0));
                       driver.step();
                   }};

const Command erase{"erase", "CHARACTERS", [](Driver& driver, const Args& args) {
                        const engine::Keyboard& keyboard = engine::Director::get().keyboard();
                        // Backspace deletes before the cursor, so moving to the end first makes
                        // the count apply to the last characters. A count of 0 deletes nothing.
                        keyboard.press(engine::Key::End);
                        for (int left = args.integer(0); left > 0; --left) keyboard.press(engine::Key::Backspace);
                        driver.step();
                    }};

const Command wait{"wait", "SECONDS", [](Driver& driver, const Args& args) { driver.wait(args.number(0)); }};

const Command expect{"expect", "TARGET [SECONDS]", [](Driver& driver, const Args& args) {
                         driver.expect(args.text(0), args.numberOr(1, Driver::kPatience));
                     }};

// Wants the target to have shown before, since a misspelt one would otherwise count as gone at
// once. Only then does it wait until the target can no longer be found.
const Command gone{"gone", "TARGET [SECONDS]", [](Driver& driver, const Args& args) {
                       base::require(driver.hasShown(args.text(0)),
                                     "\"{}\" has not shown at all; if that is right, say `never`", args.text(0));
                       driver.waitUntil([&] { return findTarget(args.text(0)).empty(); },
                                        fmt::format("\"{}\" to go", args.text(0)), args.numberOr(1, Driver::kPatience));
                   }};

// Asks about what the driver has seen so far and not just about the present screen, so a popup
// that has come and gone still fails it.
const Command never{"never", "TARGET", [](Driver& driver, const Args& args) {
                        base::require(!driver.hasShown(args.text(0)), "\"{}\" has shown", args.text(0));
                    }};

const Command until{"until", "TARGET COMMAND...", [](Driver& driver, const Args& args) {
                        constexpr int kMaxRounds = 200;
                        constexpr double kPause = 0.5;
                        // Looks before each round, so the command does not run at all if the
                        // target is already there. The 200 rounds allow 100 seconds of pauses,
                        // besides the time the command itself takes, and the target is looked for
                        // once more after the last.
                        for (int round = 0; findTarget(args.text(0)).empty(); ++round) {
                            base::require(round < kMaxRounds, "\"{}\" never came", args.text(0));
                            driver.run(args.from(1));
                            driver.wait(kPause);
                        }
                    }};

const Command repeat{"repeat", "TIMES COMMAND...", [](Driver& driver, const Args& args) {
                         // Runs the rest of the line as a command each time, without the pause
                         // that `until` makes. With 0 nothing runs.
                         for (int left = args.integer(0); left > 0; --left) driver.run(args.from(1));
                     }};

const Command include{"include", "FILE", [](Driver& driver, const Args& args) { driver.runFile(args.text(0)); }};

const Command tolerate{"tolerate", "ERROR-PATTERN",
                       [](Driver& driver, const Args& args) { driver.tolerate(args.text(0)); }};

const Command restart{"restart", "", [](Driver& driver, const Args&) { driver.restart(); }};

const Command shot{"shot", "FILE", [](Driver& driver, const Args& args) { driver.shot(args.text(0)); }};

// `describeTree` ends each line itself, while `visibleTexts` does not, which is why only `texts`
// adds a line break.
const Command tree{"tree", "", [](Driver&, const Args&) { fmt::print("{}", describeTree()); }};

const Command texts{"texts", "", [](Driver&, const Args&) { fmt::print("{}\n", visibleTexts()); }};

}  // namespace
}  // namespace drive
