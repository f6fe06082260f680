/*
 * Shows the blocks of eight login days and lets the player claim one or look at what another will
 * bring. Replies set claimable_, and a tap then leads either to a shake and the preview or to a
 * claim. An accepted claim runs through blowUp(), scatter() and showBaTianReward(), each started
 * by the end of the step before. A modal layer is up during these steps; it also makes show()
 * ignore replies, so that the block being animated is not removed under way.
 */
#include <algorithm>

#include "client/Effect/EffectManager.h"
#include "client/Layer/Welfare/ActivityWindow.h"
#include "client/Layer/Welfare/BaTianInfo.h"
#include "client/Layer/Welfare/PanelParts.h"
#include "client/Layer/Welfare/Panels.h"
#include "client/Scene/NewMainScene.h"
#include "client/Scene/ShowCard.h"
#include "client/Widget/Popup/ModalLayer.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Player.h"

namespace salient {
namespace {

constexpr int kLastDay = 8;
constexpr std::string_view kGlow = "glow";

constexpr float kBlockShakeSeconds = 0.5f;
constexpr float kBlockShake = 3;
constexpr float kScatterSeconds = 0.2f;
constexpr float kScatterScale = 2;
constexpr Vec2 kPanelCenter{295, 190};
constexpr int kAnimationZ = 10;
constexpr int kRevealZ = 2001;

/// Whether the shell presents the troops that the player gains.
void showNewCards(bool enabled) {
    auto* shell = dynamic_cast<NewMainScene*>(&runningScene());
    if (shell) enabled ? shell->addCardListener() : shell->removeCardListener();
}

/// The rewards of the first eight days. Each day lies under a block, which is blown up to claim it; under them all
/// waits the troop of the last.
class EightDaysPanel : public Node {
public:
    explicit EightDaysPanel(ActivityWindow& window);

protected:
    // The layer is added to the top and not to this panel, so it would outlive a panel that goes
    // away in mid animation.
    void onExit() override { removeModalLayer(); }

private:
    void show(const KeepLoginReply& reply);
    void openBlock(int day);
    void claim();
    void blowUp(int day);
    void scatter(int day);
    void play(std::string_view skeleton, Vec2 place, std::function<void()> done);
    void showBaTianReward(int day);
    void addModalLayer();
    void removeModalLayer();

    // For blocks that are known to be there. Claimed ones are taken off the board, which is why
    // show() looks them up with tryChild().
    Node* blockOf(int day) const { return board_->child(fmt::format("Image_Day_{}", day)); }

    ActivityWindow& window_;
    Ref<Node> board_;
    int claimable_ = 0;  ///< The day that can be claimed; 0 for none.
    /// What the last claim has brought in place of a troop that the player had already.
    std::optional<ShowCardArgs::Fragments> fragments_;
    Ref<ModalLayer> modalLayer_;
};

EightDaysPanel::EightDaysPanel(ActivityWindow& window) : window_(window) {
    // The tap that chose this tab has just been recorded by the window. Without this, a tap on a
    // block within the same second would be refused.
    window_.forgetTap();
    Node* layout = add(csh::createNormal("res/yunyingUI/BaTianDengLu.json"));
    board_ = layout->find("board");
    // Hidden until the first reply, so that blocks already claimed are not seen.
    board_->setVisible(false);
    for (int day = 1; day <= kLastDay; ++day) {
        blockOf(day)->as<ui::Image>()->onTap([this, day] { openBlock(day); });
    }
    NetworkManager::keepFresh(this, KeepLoginRequest{}, Wait::Overlay,
                              [this](const KeepLoginReply& reply) { show(reply); });
    NetworkManager::addPushListener<SplitChangeNotify>(this, [this](const SplitChangeNotify& push) {
        if (push.isChange == 1 && push.owner == SplitOwner::Soldier) {
            // The number is what was gained: from 10 to 40 makes 30.
            fragments_ = {push.tempID, push.curCount - push.orgCount};
        }
    });
}

void EightDaysPanel::show(const KeepLoginReply& reply) {
    if (modalLayer_) return;  // a block is being blown up
    // The day after the last one claimed, if nothing was claimed today: 3 gives 4. Once all are
    // claimed the result is 9, which matches no block.
    claimable_ = reply.todayIsReceive == 0 ? std::min(reply.lastReceiveDay, kLastDay) + 1 : 0;
    for (int day = 1; day <= kLastDay; ++day) {
        Node* block = board_->tryChild(fmt::format("Image_Day_{}", day));
        if (!block) continue;
        if (day <= reply.lastReceiveDay) {
            block->removeFromParent();
            continue;
        }
        // Replies come repeatedly, so the old glow goes before one may be added.
        block->removeChild(kGlow);
        block->child("wenhao")->setVisible(day != claimable_);
        if (day == claimable_) {
            auto* glow = block->emplace<ui::Image>(fmt::format("yunYingImg/qiandao_0{}_faguang.png", day));
            glow->setName(std::string(kGlow));
            glow->setPosition(block->size().center());
        }
    }
    board_->setVisible(true);
}

void EightDaysPanel::openBlock(int day) {
    if (!window_.acceptsTap()) return;
    if (day == claimable_) return claim();
    addModalLayer();
    EffectManager::Shake(blockOf(day), kBlockShakeSeconds, kBlockShake);
    delay(kBlockShakeSeconds, [this, day] {
        // The layer goes first, so that it does not lie in the way of the popup.
        removeModalLayer();
        BaTianInfo::show(day);
    });
}

void EightDaysPanel::claim() {
    // The troop of the last day is to show only once its block is gone.
    showNewCards(false);
    // Only fragments pushed from now on can belong to this claim.
    fragments_.reset();
    const auto claimed = [this](const KeepLoginReply& reply) {
        // Switched on again before the check, so that a refused claim restores it too.
        showNewCards(true);
        if (reply.refused) return;
        // Keeps a further tap from claiming the same day again. The block to blow up is the one
        // that the reply names.
        claimable_ = 0;
        blowUp(reply.lastReceiveDay);
    };
    const auto lost = [] { showNewCards(true); };
    // A claim that was not sent is treated like a lost one, so the presentation of troops is
    // restored here as well.
    if (!NetworkManager::sendClaim(this, KeepLoginReceiveAwardRequest{}, claimed, lost)) lost();
}

void EightDaysPanel::blowUp(int day) {
    addModalLayer();
    Node* block = blockOf(day);
    block->removeChild(kGlow);
    // The block sits on the board while the animations are children of the panel, so its place is
    // converted to the panel's coordinates.
    const Vec2 place = toLocal(block->worldPosition());
    play("res/ui_animation/bomb.json", place, [this, day, place] {
        play("res/efx/boom.json", place, [this, day] {
            EffectManager::Shake(blockOf(day), kBlockShakeSeconds, kBlockShake);
            delay(kBlockShakeSeconds, [this, day] { scatter(day); });
        });
    });
}

void EightDaysPanel::scatter(int day) {
    Node* block = blockOf(day);
    // Lets the parts inside the block fade along with it.
    block->setCascadeOpacity(true);
    block->run(act::spawn({act::scaleTo(kScatterSeconds, kScatterScale), act::fadeOut(kScatterSeconds)}));
    const auto finish = [this, day] {
        removeModalLayer();
        blockOf(day)->removeFromParent();
        showBaTianReward(day);
    };
    delay(kScatterSeconds, [this, day, finish] {
        // The last day plays one more animation before the end; the others finish at once.
        day == kLastDay ? play("res/ui_animation/denglu.json", kPanelCenter, finish) : finish();
    });
}

void EightDaysPanel::play(std::string_view skeleton, Vec2 place, std::function<void()> done) {
    auto* player = add(std::make_unique<SkeletonPlayer>(skeleton), kAnimationZ);
    player->setPosition(place);
    player->Play("animation", false, [player, done = std::move(done)] {
        player->removeFromParent();
        done();
    });
}

void EightDaysPanel::showBaTianReward(int day) {
    std::vector<Award> rewards =
        Tool::splitActivityAward(DataManager::requireItem("keepLoginTemp", "tempID", day).text("reward"));
    const auto troop = std::ranges::find(rewards, Constant::TYPETAB::SOLDIER, &Award::type);
    std::optional<ShowCardArgs> reveal;
    if (day == kLastDay && troop != rewards.end()) {
        reveal = {.id = troop->id};
        // The pushed fragments count only if they are for the very troop of this reward. The
        // reveal then tells of the exchange, and the list of awards names the fragments in place
        // of the troop.
        if (fragments_ && fragments_->id == troop->id) {
            reveal->splitReplaceCard = fragments_;
            *troop = {Constant::TYPETAB::SUIPIAN, fragments_->id, fragments_->number};
        }
    }
    // Copies the rewards, so it must come after the exchange above.
    const auto showAll = [rewards] { PanelParts::showAwards(rewards, "开服登录奖励"); };
    if (reveal) {
        // With a troop to reveal, the awards wait until its card is closed.
        window_.add(std::make_unique<ShowCard>(*reveal), kRevealZ)->setOnCloseTap(&window_, showAll);
    } else {
        showAll();
    }
    PanelParts::clearMark(ActivityTab::baTian);
}

void EightDaysPanel::addModalLayer() {
    // Keeps at most one layer, since modalLayer_ could not reach an older one.
    removeModalLayer();
    modalLayer_ = ModalLayer::addToTop();
}

void EightDaysPanel::removeModalLayer() {
    if (modalLayer_) modalLayer_->remove();
}

}  // namespace

std::unique_ptr<Node> createBaTian(ActivityWindow& window) {
    return std::make_unique<EightDaysPanel>(window);
}

}  // namespace salient
