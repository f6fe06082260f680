/*
 * Builds the whole scene of a guide row in the constructor: first the picture with its podium if
 * the row names one, then the speaker, then the bubble. The side of the bubble is settled up
 * front, because the speaker's mirroring, his sideways shift and the bubble's tail all follow from
 * it. Afterwards just the bubble can move: `keepClear` shifts it up or down, using the pointer
 * that `addBubble` left in `bubble_`, which stays null for a row shown without one.
 */
#include "client/Widget/Guide/GuideTalk.h"

#include "client/Widget/Card/CommanderAvatar.h"
#include "engine/Render/Sprite.h"
#include "engine/Text/Label.h"

namespace salient {

namespace {

// Values of the row's `headType`. With any other value `addSpeaker` returns early and nobody is
// drawn.
enum HeadType { kFigure = 1, kStill = 2, kAdjutant = 4 };
// The podium must stay above the speaker, as it hides his lower part, and the bubble above both.
enum Depth { kSpeakerZ = 10, kPodiumZ = 11, kBubbleZ = 13 };

constexpr std::string_view kPictures = "res/not_package/xingshouyingdao/";
constexpr int kAdjutantID = 199;
const std::map<int, std::string_view> kPortraits{
    {120, "balujun.png"}, {115, "luzhandui.png"}, {101, "jinweijun.png"}, {kAdjutantID, "huangjun.png"}};

/// By `talkDirection`.
const std::map<int, Vec2> kStandPoints{{1, {0, 40}}, {2, {700, 40}}, {3, {124, 180}}};
constexpr Vec2 kSpeakerShift{215, 0};
constexpr Vec2 kBubbleOnRight{420, 120};
constexpr Vec2 kBubbleOnLeft{-250, 120};
constexpr Vec2 kBubbleAtPicture{50, 120};
constexpr Vec2 kPicturePoint{530, 270};
constexpr Vec2 kPodiumPoint{350, 183};
constexpr float kGuideScale = 1.5f;

constexpr float kTalkFontSize = 20;
constexpr Size kLeastText{200, 100};
constexpr Size kBubbleMargins{60, 30};
/// The text keeps away from the bubble's tail.
constexpr float kTextShift = 10;
/// The least room between the bubble and the screen's edge, or what it keeps clear of.
constexpr float kEdgeGap = 8;

std::string picture(std::string_view file) {
    return fmt::format("{}{}", kPictures, file);
}

/// A commander without a portrait of his own has the adjutant speak for him.
std::string portraitOf(int leaderTempID) {
    // The fallback key is itself in the map, so `at` always finds an entry: 115 gives
    // luzhandui.png, while an unlisted 130 gives huangjun.png.
    return fmt::format("res/not_package/new_help_icon/{}",
                       kPortraits.at(kPortraits.contains(leaderTempID) ? leaderTempID : kAdjutantID));
}

}  // namespace

GuideTalk::GuideTalk(const Row& row, bool showsBubble) {
    // An unlisted direction is no error: the stand point is then the origin.
    const auto standPoint = kStandPoints.find(row.integer("talkDirection"));
    const Vec2 stand = standPoint == kStandPoints.end() ? Vec2{} : standPoint->second;
    const bool hasPicture = !row.text("img").empty();
    const bool bubbleOnLeft = hasPicture || row.integer("isImage") == 1;
    const bool mirrored = bubbleOnLeft && !hasPicture;

    const int head = row.integer("headType");
    // A mirrored figure and an unmirrored still portrait are shifted sideways; the adjutant and
    // speakers beside a picture are not. With `talkDirection` 2, `isImage` 1, `headType` 1 and no
    // `img`, the figure stands at x 700 + 215 = 915, and its bubble is centred at 700 - 250 = 450.
    Vec2 foot = stand + ((mirrored && head == kFigure) || (!bubbleOnLeft && head == kStill) ? kSpeakerShift : Vec2{});
    if (hasPicture) {
        emplace<engine::Sprite>(picture(row.text("img")))->setPosition(kPicturePoint);
        add(std::make_unique<engine::Sprite>(picture("yanjiangtai.png")), kPodiumZ)->setPosition(kPodiumPoint);
    } else {
        // A speaker is drawn from the waist up, so without a podium he stands on the screen's edge, wherever that is.
        foot.y = Director::get().visibleRect().bottom();
    }
    addSpeaker(row, foot, mirrored);

    if (!showsBubble) return;
    // Measured from the stand point, not from `foot`, so neither the speaker's shift nor the
    // screen's edge moves the bubble.
    const Vec2 offset = hasPicture ? kBubbleAtPicture : mirrored ? kBubbleOnLeft : kBubbleOnRight;
    addBubble(row.text("talkWords"), stand + offset, bubbleOnLeft);
}

void GuideTalk::addSpeaker(const Row& row, Vec2 foot, bool mirrored) {
    const int head = row.integer("headType");
    const int leader = CommanderAvatar::inUse();
    Node* speaker = nullptr;
    if (head == kFigure) {
        auto* figure = emplace<CommanderAvatar>(AvatarDesc{.id = leader, .scale = kGuideScale});
        figure->PlaySpeak(nullptr, true);
        speaker = figure;
    } else if (head == kStill || head == kAdjutant) {
        speaker = emplace<engine::Sprite>(portraitOf(head == kStill ? leader : kAdjutantID));
        speaker->setAnchor(Anchor::Bottom);
    } else {
        return;
    }
    speaker->setName("speaker");
    speaker->setZ(kSpeakerZ);
    speaker->setPosition(foot);
    speaker->setScaleX(mirrored ? -1 : 1);
}

void GuideTalk::addBubble(const std::string& words, Vec2 middle, bool pointsRight) {
    auto label = std::make_unique<engine::Label>(words, kTalkFontSize);
    label->setTextColor(Color::Black);
    label->setWrapWidth(kLeastText.width);
    // The width follows the wrapped text, but the height has a floor: a label of 180 by 48 gives a
    // bubble of 240 by max(48, 100) + 30 = 130.
    const Size size{label->width() + kBubbleMargins.width,
                    std::max(label->height(), kLeastText.height) + kBubbleMargins.height};
    label->setPosition(size.center() + Vec2{pointsRight ? -kTextShift : kTextShift, 0});

    auto* bubble = emplace<engine::NineSlice>(picture(pointsRight ? "duihuakuang2.png" : "duihuakuang.png"), size);
    bubble->setName("bubble");
    bubble->setZ(kBubbleZ);
    // Held off the left edge by its centre: with the edge at 0 and a width of 240, x is at least 0
    // + 8 + 120 = 128.
    bubble->setPosition(std::max(middle.x, Director::get().visibleRect().left() + kEdgeGap + size.width / 2), middle.y);
    bubble->add(std::move(label));
    bubble_ = bubble;
}

void GuideTalk::keepClear(const Rect& area) {
    if (!bubble_ || !bubble_->bounds().intersects(area)) return;
    // Distance from the bubble's middle to the edge of `area`. At a height of 130 it is 65 + 8 =
    // 73, so below an area whose bottom is 200 the bubble lies at y 127 and spans 62 to 192. With
    // the bottom at 100 there is no room, as 100 - 146 is below a screen edge at 0, and it goes
    // above instead.
    const float reach = bubble_->height() / 2 + kEdgeGap;
    const bool fitsBelow = area.bottom() - 2 * reach >= Director::get().visibleRect().bottom();
    bubble_->setY(fitsBelow ? area.bottom() - reach : area.top() + reach);
}

}  // namespace salient
