/*
 * Sends touches and key presses through the director and checks what widgets make of them: which
 * touches a button hears, when one is cancelled, and how a text field edits, composes and copies.
 * The button tests share one button in a panel, whose handler logs the phases in heard. The text
 * tests add a field, focus it by a tap or directly, and then type on the director's keyboard,
 * which reaches the field only while it has the focus.
 */
#include "engine/UI/Widget.h"

#include "engine/UI/CheckBox.h"
#include "engine/UI/Panel.h"
#include "engine/UI/TextField.h"
#include "tests/engine/Stage.h"

namespace engine::ui {
namespace {

using enum TouchPhase;

class WidgetTest : public Stage {
protected:
    static constexpr Vec2 kOn{100, 100};
    static constexpr Vec2 kOff{500, 500};

    WidgetTest() {
        button->setPosition(kOn);
        button->onTouch([this](TouchPhase phase, const Touch&) { heard.push_back(phase); });
    }
    void tap(Vec2 point) {
        director.touches().press(point);
        director.touches().release(point);
    }

    // The button at (100, 100) lies outside this panel of 50 by 50, so a clipping panel hides it.
    // The panel has to be declared first, as the button's initialiser uses it.
    Panel* panel = scene->emplace<Panel>(Size{50, 50});
    Button* button = panel->emplace<Button>("", Size{80, 40});
    std::vector<TouchPhase> heard;
};

TEST_F(WidgetTest, ATouchEndsOnlyOnTheWidgetAndIsAnnouncedOnce) {
    int announced = 0;
    director.events().listen(scene, kButtonTouchedEvent, [&](const std::any&) { ++announced; });
    tap(kOn);
    director.touches().press(kOn);
    EXPECT_TRUE(button->isPressed());
    director.touches().move(kOff);
    EXPECT_FALSE(button->isPressed());
    director.touches().release(kOff);
    // Leaving the button does not yet end the touch: the move is heard, and the release outside
    // turns into Cancelled instead of Ended.
    EXPECT_EQ(heard, (std::vector{Began, Ended, Began, Moved, Cancelled}));
    EXPECT_EQ(announced, 2);
}

TEST_F(WidgetTest, WhatTakesATap) {
    const struct {
        const char* what;
        std::function<void(bool)> set;
        bool takes;
    } cases[] = {
        {"transparent", [&](bool on) { button->setOpacity(on ? 0 : 255); }, true},
        {"dimmed", [&](bool on) { button->setBright(!on); }, true},
        {"switched off", [&](bool on) { button->setTouchEnabled(!on); }, false},
        {"disabled, then given its handler again",
         [&](bool on) {
             button->setEnabled(!on);
             // Giving a handler must not switch a disabled button on again.
             button->onTouch([this](TouchPhase phase, const Touch&) { heard.push_back(phase); });
         },
         false},
        {"hidden parent", [&](bool on) { panel->setVisible(!on); }, false},
        {"clipped away", [&](bool on) { panel->setClipping(on); }, false},
        {"scaled to nothing", [&](bool on) { panel->setScale(on ? 0 : 1); }, false},
    };
    for (const auto& [what, set, takes] : cases) {
        heard.clear();
        set(true);
        tap(kOn);
        set(false);
        EXPECT_EQ(!heard.empty(), takes) << what;
    }
}

TEST_F(WidgetTest, SwitchingOffOrLeavingCancelsTheTouch) {
    director.touches().press(kOn);
    button->setTouchEnabled(false);
    director.touches().release(kOn);
    button->setTouchEnabled(true);
    director.touches().press(kOn);
    // Keeps the panel alive, and with it the button that is asked below.
    const auto detached = panel->detach();
    EXPECT_EQ(heard, (std::vector{Began, Cancelled, Began, Cancelled}));
    EXPECT_FALSE(button->isPressed());
}

TEST_F(WidgetTest, AHandlerMayReplaceItselfAndRemoveItsWidget) {
    std::string log;
    // The handler reads word after it has replaced itself, so the running one must be kept until
    // it returns; 40 characters are too many to be stored inside the string object. The second
    // handler takes the button away, so the third tap adds nothing.
    button->onTap([&, word = std::string(40, 'a')] {
        button->onTap([&] {
            panel->removeFromParent();
            log += "b";
        });
        log += word.front();
    });
    for (int i = 0; i < 3; ++i) tap(kOn);
    EXPECT_EQ(log, "ab");
}

TEST_F(WidgetTest, SwallowingCanBeSwitchedOff) {
    auto* box = scene->emplace<CheckBox>("", "", Size{300, 300});
    tap(kOn);
    EXPECT_TRUE(box->isChecked());
    EXPECT_TRUE(heard.empty());
    box->setSwallowTouches(false);
    director.stepFor(0.4f);
    tap(kOn);
    EXPECT_FALSE(box->isChecked());
    EXPECT_EQ(heard.size(), 2u);
}

TEST_F(WidgetTest, AFieldEditsByCharactersAndKeepsACompositionOnceItIsLeft) {
    auto* field = scene->emplace<TextField>(Size{200, 40});
    field->setPosition(kOff);
    field->setMaxLength(3);
    field->setHint("名字");
    EXPECT_EQ(field->visibleText(), "名字");

    tap(kOff);
    Keyboard& keyboard = director.keyboard();
    keyboard.compose("tan");
    // While a composition is open, Enter leaves both it and the text alone. The typing below then
    // takes the composition's place.
    keyboard.press(Key::Enter);
    EXPECT_EQ(field->visibleText(), "tan");
    EXPECT_EQ(field->text(), "");
    // Five characters go in and three stay: a single line drops the line break, and the limit
    // counts characters, not UTF-8 bytes.
    keyboard.type("坦克\n连长");
    EXPECT_EQ(field->text(), "坦克连");
    keyboard.press(Key::Backspace);
    field->setPassword(true);
    EXPECT_EQ(field->visibleText(), "••");

    // Two characters are offered and one has room, so leaving the field keeps only the first. What
    // is typed afterwards goes nowhere.
    keyboard.compose("连长");
    tap(kOn);
    keyboard.type("x");
    EXPECT_EQ(field->text(), "坦克连");
    EXPECT_EQ(heard.size(), 2u) << "the touch that ends the editing still counts";
}

TEST_F(WidgetTest, AFieldEditsAtItsCaret) {
    using enum Key;
    auto* field = scene->emplace<TextField>(Size{200, 80});
    field->setMultiline(true);
    field->setMaxLength(7);
    field->focus();
    const struct {
        std::vector<Key> keys;
        const char* typed;
        const char* becomes;
    } cases[] = {
        {{Left}, "x", "坦克\n连x长"},
        {{Right, Delete, Backspace}, "x", "坦克\n连x"},
        {{Home, Delete}, "x", "坦克\nx长"},
        {{Home, Backspace}, "x", "坦克x连长"},
        {{Left, Up}, "x", "坦x克\n连长"},
        {{Up, Home, Left, Backspace, End}, "x", "坦克x\n连长"},
        {{Up, Up, Home, Down, Enter}, "x", "坦克\n\nx连长"},
        {{Home}, "xyz", "坦克\nxy连长"},
    };
    // setText() puts the caret at the end. Left, Up thus leads from column 1 of the second line to
    // column 1 of the first. Keys with nowhere to go do nothing, like Right and Delete at the end.
    // The line break counts as a character, so with 5 of 7 taken only two of xyz fit.
    for (const auto& [keys, typed, becomes] : cases) {
        field->setText("坦克\n连长");
        for (const Key key : keys) director.keyboard().press(key);
        director.keyboard().type(typed);
        EXPECT_EQ(field->text(), becomes);
    }
}

TEST_F(WidgetTest, AFieldsWholeTextIsCopiedAndReplaced) {
    auto* field = scene->emplace<TextField>(Size{200, 40});
    field->setMaxLength(3);
    const auto copied = [&] {
        director.keyboard().selectAll();
        return director.keyboard().copy();
    };
    field->setText("坦克连");
    EXPECT_EQ(copied(), "") << "without the keyboard";
    field->focus();
    EXPECT_EQ(copied(), "坦克连");
    director.keyboard().type("步兵");
    EXPECT_EQ(field->text(), "步兵");
    director.keyboard().type("连");
    EXPECT_EQ(field->text(), "步兵连") << "only what was selected is replaced";
    director.keyboard().selectAll();
    director.keyboard().compose("坦克");
    field->blur();
    EXPECT_EQ(field->text(), "坦克");
    field->focus();

    field->setPassword(true);
    EXPECT_EQ(copied(), "");
    // copied() gave nothing but has left everything selected, so one Delete empties the field.
    director.keyboard().press(Key::Delete);
    EXPECT_EQ(field->text(), "");
}

TEST_F(WidgetTest, ATapPlacesTheCaretInAScrolledField) {
    auto* field = scene->emplace<TextField>(Size{62, 40});  // three characters and the caret
    field->setAnchor(Anchor::BottomLeft);
    field->setPosition(kOff);
    field->setText("一二三四五六");
    // With the caret at the end the field shows 四五六, so the tap lands after 四. Home scrolls back
    // to 一二三, and the same point then lies after 一. The bottom left anchor makes the 23 count from
    // the field's left edge.
    const Vec2 afterTheFirstShown = kOff + Vec2{23, 20};
    Keyboard& keyboard = director.keyboard();

    tap(afterTheFirstShown);
    keyboard.compose("x");
    EXPECT_EQ(field->visibleText(), "一二三四x五六");
    keyboard.type("七");
    keyboard.press(Key::Home);
    tap(afterTheFirstShown);
    keyboard.type("八");
    EXPECT_EQ(field->text(), "一八二三四七五六");
}

}  // namespace
}  // namespace engine::ui
