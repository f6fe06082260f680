/*
 * Runs a dialogue line by line. The constructor collects the lines, records the talk as played and
 * shows the first; `showNextLine` then advances by tap or, after `playByItself`, by timer, and
 * ends in `finish`. `shown_` counts the lines shown so far and is thus the index of the next.
 * `latest` is shared by all dialogues and lets `isPlaying` answer without an instance.
 */
#include "client/Widget/Guide/StoryTalkLayer.h"

#include "base/Error.h"
#include "client/Com/EventHelper.h"
#include "client/Com/Events.h"
#include "client/Global/Celebrations.h"
#include "client/Global/Settings.h"
#include "client/Widget/Card/CommanderAvatar.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "engine/Render/Sprite.h"
#include "engine/Text/Label.h"

namespace salient {

namespace {

constexpr Color kStoryDim{0, 0, 0, 150};
constexpr std::string_view kPlayedKey = "talkIDGroup";
constexpr int kInstructor = 114;

// Places are shares of the visible area, from its middle, for a speaker on the right.
constexpr Vec2 kPortraitPlace{0.3, -0.12};
constexpr Vec2 kFigurePlace{0.5, -0.3};
constexpr Vec2 kBoxPlace{0, -0.35};
constexpr float kSpeakerScale = 1.2f;

constexpr Size kBoxSize{860, 136};
constexpr int kBoxZ = 2;
constexpr float kTextMargin = 45;
/// The box's tail takes up its top, so the text lies below its middle.
constexpr float kTextDrop = 14;
constexpr float kStoryFontSize = 20;
constexpr Color kStoryInk{27, 12, 2};

// Tag of the waiting action, by which a new wait replaces the one before.
constexpr int kReadingAction = 1;
constexpr float kReadingSeconds = 4;

/// The dialogue that entered the running scene last.
Ref<Node> latest;

// `onLeft` mirrors the share about the middle: in an area of 1000 by 600, {0.3, -0.12} lies 300 to
// the right of the middle and 72 below it, or 300 to the left.
Vec2 placeOf(Vec2 share, bool onLeft = false) {
    return Director::get().visibleRect().at(Anchor::Center + Vec2{onLeft ? -share.x : share.x, share.y});
}

// Keeps the order of `Talks` and leaves out lines without a row. An unknown talk gives an empty
// list, which the constructor handles.
Rows linesOf(int talkID) {
    const Row* talk = DataManager::getDataItem("Duihualiu", "TalkId", talkID);
    if (!talk) base::report("Duihualiu has no talk {}", talkID);
    Rows lines;
    for (const int lineID : talk ? talk->integers("Talks", ',') : std::vector<int>{}) {
        if (const Row* line = DataManager::getDataItem("Duihua", "ID", lineID)) {
            lines.push_back(line);
        } else {
            base::report("Duihua has no line {}", lineID);
        }
    }
    return lines;
}

// Appends to a comma-separated list: an empty one becomes "7", then "7,12". A talk played again is
// listed again, which does no harm, as `wasPlayed` asks for a count above 0.
void notePlayed(int talkID) {
    const std::string played = Tool::getStringForKey(kPlayedKey);
    Tool::setStringForKey(kPlayedKey, fmt::format("{}{}{}", played, played.empty() ? "" : ",", talkID));
}

}  // namespace

StoryTalkLayer::StoryTalkLayer(int talkID, bool isFightHelper)
    : ColorLayer(kStoryDim),
      lines_(linesOf(talkID)),
      ownSpeaker_(isFightHelper ? kInstructor : CommanderAvatar::inUse()) {
    // Comes before the check for lines, so a talk without any also counts as played and is not
    // started again by `StoryCheck::talk`.
    if (!isFightHelper) notePlayed(talkID);
    if (lines_.empty()) {
        // Put off because the layer has no parent yet while it is being constructed, so it could
        // not be removed.
        delay(0, [this] { finish(); });
        return;
    }
    listenToTouches({.swallow = true, .ended = [this](const Touch&) { showNextLine(); }});
    showNextLine();
}

bool StoryTalkLayer::wasPlayed(int talkID) {
    return std::ranges::count(Tool::splitIntegers(Tool::getStringForKey(kPlayedKey), ','), talkID) > 0;
}

bool StoryTalkLayer::isPlaying() {
    return latest && latest->isRunning() && latest->isShown();
}

void StoryTalkLayer::onEnter() {
    // Set on entering and not on construction, so a dialogue still waiting to be added does not
    // replace the one on show.
    latest = this;
    Celebrations::begin(*this);
}

void StoryTalkLayer::showNextLine() {
    // With three lines the constructor shows the first, two taps show the others, and the third
    // tap finds `shown_` at 3 and ends the dialogue.
    if (shown_ == lines_.size()) return finish();
    resetTalkContent(*lines_[shown_++]);
    if (playsByItself_) awaitReader();
}

void StoryTalkLayer::playByItself() {
    playsByItself_ = true;
    // The line on show was put up before the flag was set, so its wait has to start here.
    awaitReader();
}

// The wait is stretched by the time scale, which the scheduler then takes out again: at double
// speed 8 game seconds pass in 4 real ones.
void StoryTalkLayer::awaitReader() {
    // Nobody reads faster because the game runs faster.
    const float seconds = kReadingSeconds * Director::get().scheduler().timeScale();
    // After a tap the old wait would still be running and would cut the new line short.
    stopAction(kReadingAction);
    run(act::sequence({act::delay(seconds), act::call([this] { showNextLine(); })}), kReadingAction);
}

void StoryTalkLayer::resetTalkContent(const Row& line) {
    const bool onLeft = line.integer("Position") == 0;
    showSpeaker(line, onLeft);

    if (box_) box_->removeFromParent();
    // Narrow screens shrink the box: a visible width of 800 gives 800 - 22.5 = 777.5, and the text
    // wraps at 777.5 - 90 = 687.5.
    const Size size{std::min(kBoxSize.width, Director::get().visibleRect().size.width - kTextMargin / 2),
                    kBoxSize.height};
    auto* box = add(std::make_unique<engine::NineSlice>("frame/duihuakuang.png", size), kBoxZ);
    box->setFlippedX(!onLeft);
    box->setPosition(placeOf(kBoxPlace));
    box_ = box;

    auto* text = box->emplace<engine::Label>(line.text("Content"), kStoryFontSize);
    text->setTextColor(kStoryInk);
    text->setWrapWidth(size.width - 2 * kTextMargin);
    text->setPosition(size.center() - Vec2{0, kTextDrop});
}

void StoryTalkLayer::showSpeaker(const Row& line, bool onLeft) {
    if (speaker_) speaker_->removeFromParent();
    // The left side belongs to the player's own speaker, so `Head` counts just for lines on the
    // right.
    const int speakerID = onLeft ? ownSpeaker_ : line.integer("Head");
    const bool isAnimated = line.integer("isEffects") == 1;
    if (isAnimated) {
        auto* figure = emplace<CommanderAvatar>(AvatarDesc{.id = speakerID, .scale = kSpeakerScale});
        figure->PlayByName(line.text("action"));
        speaker_ = figure;
    } else {
        speaker_ = emplace<engine::Sprite>(fmt::format("generalico_b/{}.png", speakerID));
    }
    speaker_->setPosition(placeOf(isAnimated ? kFigurePlace : kPortraitPlace, onLeft));
    speaker_->setScaleX(onLeft ? 1 : -1);
}

void StoryTalkLayer::finish() {
    // The event goes out after the removal and uses no member, as the layer may not outlive its
    // removal.
    removeFromParent();
    EventHelper::sendEvent(Constant::Event::NET_TALK_OVER);
}

}  // namespace salient
