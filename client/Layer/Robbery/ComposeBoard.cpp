/*
 * Lays a recipe of three or four fragments out over fixed places, beside the card of what they
 * make. `show` fills the places, enables the button if every fragment is held, and then picks the
 * animation. `expectMerge` has to come before the `show` that is to play the merging. Events
 * inside the animations hide the fragments and bring them back.
 */
#include "client/Layer/Robbery/ComposeBoard.h"

#include <algorithm>
#include <array>

#include "client/Widget/Factories.h"
#include "client/Widget/MainButton.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

// Place 0 belongs to the triangle alone, 1 and 2 to the square alone, 3 and 4 to both, and the
// last to the product. The tables below index into this order.
constexpr std::array<Vec2, 6> kSlotPlaces{{{187, 288}, {115, 248}, {258, 248}, {115, 166}, {257, 165}, {490, 240}}};
/// Which places show a recipe of three or of four fragments.
constexpr std::array<std::size_t, 3> kTriangle{0, 3, 4};
constexpr std::array<std::size_t, 4> kSquare{1, 2, 3, 4};
constexpr float kFragmentScale = 0.7f;

constexpr float kPressHeight = 0.7f;
constexpr int kPressZ = 1;
constexpr float kButtonDelay = 0.35f;
constexpr float kReturnDelay = 1;

constexpr MainButton::CaptionColors kComposeColors{{87, 130, 12}, {128, 128, 128}};

std::span<const std::size_t> placesFor(std::size_t fragments) {
    if (fragments == kTriangle.size()) return kTriangle;
    if (fragments == kSquare.size()) return kSquare;
    return {};
}

}  // namespace

ComposeBoard::ComposeBoard(Node& board)
    : board_(&board),
      composeBtn_(board.find<ui::Button>("composeBtn")),
      four_(makePress("res/ui_animation/duobao.json")),
      three_(makePress("res/ui_animation/duobao_01.json")) {
    for (const Vec2 place : kSlotPlaces) {
        auto* card = board.emplace<CardManager>(GOODSCARD_TYPE);
        card->setPosition(place);
        card->setName(fmt::format("fragment{}", slots_.size() + 1));
        auto* cover = card->emplace<ui::Image>("frame/zhezhao_xiao.png", card->bg()->size());
        cover->setVisible(false);
        slots_.push_back({card, cover});
    }
    for (std::size_t i = 0; i + 1 < slots_.size(); ++i) slots_[i].card->setScale(kFragmentScale);
    slots_.back().card->setName("product");
    slots_.back().isUsed = true;
}

// The handlers keep `this`, so the board must stay where it was built. `board_` is used here and
// must be declared before the presses.
ComposeBoard::Press ComposeBoard::makePress(std::string_view file) {
    auto* skeleton = board_->add(std::make_unique<SkeletonPlayer>(file), kPressZ);
    skeleton->setPosition(board_->width() / 2, board_->height() * kPressHeight);
    skeleton->setVisible(false);
    skeleton->addEventHandler("hide", [this] { hideFragments(true); });
    skeleton->addEventHandler("show", [this] { board_->delay(kReturnDelay, [this] { hideFragments(false); }); });
    return {skeleton};
}

void ComposeBoard::onProductTap(std::function<void()> handler) {
    slots_.back().card->bg()->onTap(std::move(handler));
}

void ComposeBoard::show(const ComposeRecipe& recipe) {
    const auto places = placesFor(recipe.fragments.size());
    if (places.empty()) return setComposable(false);
    for (std::size_t i = 0; i + 1 < slots_.size(); ++i) slots_[i].isUsed = std::ranges::count(places, i) > 0;
    // One of each fragment is enough. With two of three held, `held` is 2 against 3 places, and
    // the button stays off.
    std::size_t held = 0;
    for (std::size_t i = 0; i < places.size(); ++i) {
        const bool isHeld = ComposeResourceData::isMaterialInBag(recipe.fragments[i].id);
        fill(slots_[places[i]], recipe.fragments[i], isHeld);
        held += isHeld;
    }
    // The new recipe may use other places, so visibility is set again, but with the current state:
    // a `show` during the merging must not bring hidden fragments back.
    hideFragments(areHidden_);
    slots_.back().card->resetData(Constant::TYPETAB::GOODS, recipe.equipTempID, 1);
    setComposable(held == places.size());
    updateComposeAnimation(places.size(), held);
}

void ComposeBoard::fill(Slot& slot, const Material& fragment, bool isHeld) {
    slot.card->resetData(Constant::TYPETAB::GOODS, fragment.id, isHeld ? fragment.num : 0);
    slot.card->showNum();
    slot.card->showClickTips(isHeld);
    slot.cover->setVisible(!isHeld);
    slot.cover->onTap([this, id = fragment.id] {
        if (!isInAnimation_ && onMissingTap_) onMissingTap_(id);
    });
}

void ComposeBoard::setComposable(bool composable) {
    MainButton::setUsable(*composeBtn_, *composeBtn_->find<engine::Label>("label"), composable, kComposeColors);
}

// One press is in sight at a time, but each remembers in `isOpen` that it was opened, so a
// complete recipe shown again does not replay the opening.
void ComposeBoard::updateComposeAnimation(std::size_t needed, std::size_t held) {
    Press& press = needed == kSquare.size() ? four_ : three_;
    four_.skeleton->setVisible(&press == &four_);
    three_.skeleton->setVisible(&press == &three_);

    const bool isComplete = held == needed;
    if (isComplete && !press.isOpen) {
        press.isOpen = true;
        play(press, "open", 1);
    } else if (press.isOpen && isInMerge_) {
        // If spares still complete the recipe, the press stays marked open and `open` follows the
        // merging. Otherwise it is marked shut, and the next complete recipe opens it.
        press.isOpen = isComplete;
        isInMerge_ = false;
        play(press, "merge", 0);
        if (isComplete) press.skeleton->addAnimation("open");
    } else if (!isComplete && !isInMerge_) {
        composeBtn_->setZ(0);
    }
}

// Taps are refused from here until the player calls back. The button changes depth 0.35 seconds
// in, not at once.
void ComposeBoard::play(Press& press, std::string_view animation, int buttonZ) {
    isInAnimation_ = true;
    press.skeleton->Play(animation, false, [this] { isInAnimation_ = false; });
    board_->delay(kButtonDelay, [this, buttonZ] { composeBtn_->setZ(buttonZ); });
}

void ComposeBoard::hideFragments(bool hidden) {
    areHidden_ = hidden;
    for (std::size_t i = 0; i + 1 < slots_.size(); ++i) slots_[i].card->setVisible(slots_[i].isUsed && !hidden);
}

}  // namespace salient
