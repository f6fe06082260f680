// How a unit is made, and its panel and marks.
#include "client/Roles/Role.h"

#include "client/Com/Constant.h"
#include "client/Roles/BoneBinder.h"
#include "common/Data/ParseNumber.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Soldier.h"

namespace salient {
namespace {

constexpr std::string_view kHelperBossRig = "mob_jushu";
constexpr float kHelperBossScale = 0.5f;
constexpr std::string_view kRunawayPack = "common/Animation effect/beibao/beibao";
constexpr Vec2 kEmoticonPosition{-40, 80};
/// In front of the followers and the wounds, behind the marks.
constexpr int kPanelZ = 5;

float baseScaleOf(Occupation occupation) {
    switch (occupation) {
        case Occupation::Infantry: return Constant::Role::SCALE_SOLDIER;
        case Occupation::Tank: return Constant::Role::SCALE_TANK;
        case Occupation::Artillery: return Constant::Role::SCALE_CANNON;
        default: return Constant::Role::SCALE_DEFAULT;
    }
}

/// A column that holds a percentage, as a factor; 1 when it is missing or empty.
float factorOf(const UnitProperties& properties, std::string_view column) {
    const bool isGiven = properties.has(column) && !properties.text(column).empty();
    // A column of 80 gives 0.8.
    return isGiven ? static_cast<float>(properties.number(column) / 100) : 1;
}

/// White unless the text is three numbers.
Color parseTint(std::string_view text) {
    std::vector<int> channels;
    for (const std::string& part : Tool::stringSplit(text, ',')) {
        // One bad part spoils the whole text: "255,0,0" is red, while "255,x,0" and "255,0" both
        // give white.
        const auto channel = parseNumber<int>(part);
        if (!channel) return Color::White;
        channels.push_back(*channel);
    }
    return channels.size() == 3 ? Color{channels[0], channels[1], channels[2]} : Color::White;
}

}  // namespace

RoleArgs RoleArgs::ofCard(const SoldierSnap& card) {
    RoleArgs args{UnitSpec::ofCard(card)};
    args.soldierID = card.soldierID;
    return args;
}

/// What has to be known before the rig can be loaded.
struct Role::Build {
    Build(const RoleArgs& args, std::optional<float> baseScale) : unit(Combatant::create(args)) {
        file = fmt::format("res/roles/{}.json", args.isFightHelperBoss ? kHelperBossRig : unit.p.text("cid"));
        // The helper boss keeps its own rig and size, even when the caller passes a base scale.
        scale = args.isFightHelperBoss ? kHelperBossScale : baseScale.value_or(baseScaleOf(unit.occupation));
        // With a "scale" column of 80, a configScale of 150 and an extraFightScale of 1, the base
        // size is multiplied by 0.8 * 1.5 = 1.2.
        scale *= factorOf(unit.p, "scale") * static_cast<float>(args.configScale / 100 * args.extraFightScale);
    }

    Combatant unit;
    std::string file;
    float scale = 1;
};

Role::Role(const RoleArgs& args, std::optional<float> scale) : Role(args, Build(args, scale)) {}

// The order matters here. The base class reads build.unit before it is moved into combat_, and
// followers_ and panel_ read combat_ afterwards, so combat_ must stay declared ahead of them in
// the class.
Role::Role(const RoleArgs& args, Build build)
    : UnitFigure(build.file, build.scale, build.unit.occupation, {.weakened = 1, .wreck = 0.9f, .ghost = 1}),
      args_(args),
      combat_(std::move(build.unit)),
      followers_(*this, args.isFightHelperBoss ? 0 : Followers::countFor(combat_), build.file,
                 build.scale * factorOf(combat_.p, "entourageSize"), combat_.occupation),
      panel_(add(std::make_unique<RolePanel>(combat_), kPanelZ)) {
    pulse(parseTint(args.configColor));
    if (args.isTaopao) setAttachment("pack", kRunawayPack);
    if (!args.skin.empty()) SwitchSkin(args.skin);
    listenForTouches();
    Stand();
    panel_->placeOn(*this, combat_.isTacticsFight);
    // Waiting lets the bars include what the host sets right after construction. The timer runs on
    // panel_, which must exist by now.
    later(0, [this] { resetUI(); });
}

void Role::listenForTouches() {
    // Holds the handler member by reference, not its present value, so a handler set after
    // construction is still found. An unset one is skipped.
    const auto forward = [](const TouchHandler& handler) {
        return [&handler](const Touch& touch) {
            if (handler) handler(touch);
        };
    };
    const auto began = [this](const Touch& touch) {
        if (!touchBegan_ || !isShown()) return false;
        const Size size = bounds().size;
        // The touch area stands on the unit's origin and is centred sideways: a size of 80 by 120
        // covers x from -40 to 40 and y from 0 to 120 in the unit's own space.
        if (!Rect({-size.width / 2, 0}, size).contains(toLocal(touch.location))) return false;
        touchBegan_(touch);
        return true;
    };
    listenToTouches({.swallow = true,
                     .began = began,
                     .moved = forward(touchMoved_),
                     .ended = forward(touchEnded_),
                     .cancelled = forward(touchEnded_)});
}

void Role::setFlipX(bool flipped) {
    // Taking the absolute value first makes repeated calls harmless: flipping a unit that faces
    // left already leaves it facing left.
    setScaleX(flipped ? -std::abs(scaleX()) : std::abs(scaleX()));
    // The panel is a child and would be mirrored along with the unit, so it is placed again for
    // the new scale.
    panel_->placeOn(*this, combat_.isTacticsFight);
}

void Role::resetUI() {
    panel_->placeOn(*this, combat_.isTacticsFight);
    // Writes the same health back for the sake of the redraw that comes with setHP; the skill
    // gauge below works the same way.
    setHP(getHP());
    setSkillCD(getSkillCD());
    if (args_.isTaopao) panel_->showEscapeRounds(args_.taopaoRound);
}

void Role::HideUI() {
    panel_->setVisible(false);
    hideWeakened();
    for (Follower* follower : followTable()) follower->hideWeakened();
}

void Role::ShowUI() {
    panel_->setVisible(true);
    if (args_.isTaopao) marks_.showEscapeMark();
}

void Role::setSkillCD(int count) {
    combat_.setSkillCD(count);
    const int total = s().coolDownRoundTotal;
    // Reads the count back after combat_ has cut it to range. One round of four fills a quarter of
    // the bar, and a skill without a cool-down shows as full.
    panel_->showSkillCharge(total > 0 ? static_cast<double>(getSkillCD()) / total : 1);
}

void Role::SetTaopaoRound(int rounds) {
    // Kept in args_ as well, so that a later resetUI shows this number and not the one the unit
    // was made with.
    args_.taopaoRound = rounds;
    panel_->showEscapeRounds(rounds);
}

void Role::Flash(Color color) {
    pulse(color);
    for (Follower* follower : followTable()) follower->pulse(color);
}

void Role::PlayEmoticon(Emote emote, std::function<void()> callback, bool loop) {
    // Made on first use and then reused. The mirroring for monsters is settled here once; as a
    // child it still turns with any later setFlipX.
    if (!emoticon_) {
        emoticon_ = add(std::make_unique<Emoticon>(), kPanelZ);
        emoticon_->setPosition(kEmoticonPosition);
        if (combat_.isMonster) emoticon_->setScaleX(-1);
    }
    emoticon_->Play(emote, std::move(callback), loop);
}

void Role::driftStains(float distance) {
    driftStain(distance);
    for (Follower* follower : followTable()) follower->driftStain(distance);
}

void Role::removeBindToBone(Node& node) {
    // A node that hangs anywhere else is left alone, as is every node while nothing has been bound
    // yet.
    if (binder_ && node.parent() == binder_.get()) node.delay(0, [&node] { node.removeFromParent(); });
}

Node* Role::bindToBone(std::unique_ptr<Node> node, std::string bone) {
    if (!binder_) binder_ = emplace<BoneBinder>();
    return binder_->bind(std::move(node), std::move(bone));
}

}  // namespace salient
