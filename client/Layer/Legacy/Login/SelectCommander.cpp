/*
 * Builds the screen where a new player picks a commander and a name, then asks the server to
 * create the role. choose() sets chosen_, which idle(), changeMood() and createRole() read to find
 * the avatar or the candidate. Names arrive in batches: rollName() takes from nameArray_ while it
 * lasts and asks the server for more once it is empty. A successful answer to createRole() ends in
 * WelcomeLayer; a refusal or a failure leaves the screen usable for another try.
 */
#include "client/Layer/Legacy/Login/SelectCommander.h"

#include "base/Random.h"
#include "client/Com/Constant.h"
#include "client/Layer/Login/Entry.h"
#include "client/Layer/Login/WelcomeLayer.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Player.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"
#include "engine/UI/TextField.h"

namespace salient {
namespace {

// The commander number picks the avatar, looks up the name and goes into the request; the camp
// goes into the request alone. A candidate's index in the table is also its index in avatars_.
struct Candidate {
    int commander;
    int camp;
    const char* button;
    const char* star;
};

constexpr Candidate kCandidates[] = {
    {120, 4, "btn_1", "star_1"}, {115, 3, "btn_2", "star_2"}, {105, 2, "btn_3", "star_3"}};
constexpr Color kNotChosen{100, 100, 100};
constexpr float kPictureEdge = 3;
constexpr float kDiceSeconds = 0.2f;

struct Mood {
    void (CommanderAvatar::*play)(CommanderAvatar::Callback, bool);
    const char* line;
};

/// The first is idling, which says nothing.
constexpr Mood kMoods[] = {{&CommanderAvatar::PlayIdle, ""},
                           {&CommanderAvatar::PlayAngry, "别碰我的勋章！"},
                           {&CommanderAvatar::PlayHappy, "哈哈，干得漂亮！"},
                           {&CommanderAvatar::PlayShock, "什么？敌袭！"},
                           {&CommanderAvatar::PlayDepress, "唉，又要加班了……"},
                           {&CommanderAvatar::PlayDie, "我……中弹了……"}};

}  // namespace

SelectCommander::SelectCommander() {
    add(csh::create("res/ccsui/SelectCommander.json"));
    Node* area = find("img_bg");
    for (std::size_t index = 0; index < std::size(kCandidates); ++index) {
        auto* avatar = area->emplace<CommanderAvatar>(AvatarDesc{.id = kCandidates[index].commander});
        // Half of the spare width centres the picture: an area of 400 and a frame of 300 give x =
        // 50.
        avatar->setPosition((area->width() - avatar->frameSize().width) / 2, kPictureEdge);
        avatars_.emplace_back(avatar);
        find<ui::Button>(kCandidates[index].button)->onTap([this, index] { choose(index); });
    }
    find<ui::Widget>("img_bg")->onTap([this] { changeMood(); });
    find<ui::Button>("btn_randomname")->onTap([this] { rollName(); });
    find<ui::Button>("btn_entergame")->onTap([this] { createRole(); });
    Entry::watchConnection(this);
    // Must follow the loop above, because choose() reads an avatar for every candidate.
    choose(0);
    rollName();
}

void SelectCommander::choose(std::size_t index) {
    chosen_ = index;
    for (std::size_t each = 0; each < std::size(kCandidates); ++each) {
        const bool isChosen = each == index;
        avatars_[each]->setVisible(isChosen);
        Node* button = find(kCandidates[each].button);
        button->setCascadeColor(true);
        button->setColor(isChosen ? Color::White : kNotChosen);
        if (!isChosen) continue;
        find("frame")->setPosition(button->position());
        find("star_selected")->setPosition(find(kCandidates[each].star)->position());
    }
    find<engine::Label>("label_commandername")
        ->setText(
            DataManager::requireItem("ZhiHuiGuanTemp", "leaderTempID", kCandidates[index].commander).text("name"));
    idle();
}

void SelectCommander::idle() {
    mood_ = 0;
    find("duibai_bg")->setVisible(false);
    avatars_[chosen_]->PlayIdle(nullptr, true);
}

void SelectCommander::changeMood() {
    // One of the others, each as likely.
    const int count = static_cast<int>(std::size(kMoods));
    // Adding 1 to 5 and wrapping at 6 can't land on the present mood: from 4, a draw of 3 gives 7
    // % 6 = 1. Landing on 0 means going back to idling.
    mood_ = (mood_ + base::Random::cosmetics().between(1, count - 1)) % count;
    if (mood_ == 0) return idle();
    const Mood& mood = kMoods[mood_];
    find("duibai_bg")->setVisible(true);
    find<engine::Label>("duibai_text")->setText(mood.line);
    ((*avatars_[chosen_]).*mood.play)([this] { idle(); }, false);
}

void SelectCommander::rollName() {
    Node* dice = find("btn_randomname");
    // Without the stop and the reset, a tap in mid-spin would add a full turn to a half-done one
    // and leave the dice tilted.
    dice->stopAllActions();
    dice->setRotation(0);
    dice->run(act::rotateBy(kDiceSeconds, 360));
    if (!nameArray_.empty()) return takeName();
    NetworkManager::sendPack(this, GainRandomNamesRequest{}, Wait::None,
                             [this](const GainRandomNamesRequest::Reply& reply) {
                                 nameArray_.assign(reply.randomNames.begin(), reply.randomNames.end());
                                 if (!nameArray_.empty()) takeName();
                             });
}

// Needs a name in nameArray_, since front() on an empty deque is undefined; both calls in
// rollName() check first.
void SelectCommander::takeName() {
    find<ui::TextField>("tf_usernickname")->setText(nameArray_.front());
    nameArray_.pop_front();
}

void SelectCommander::createRole() {
    // A second tap does nothing while a request is out. The flag falls again on a refusal or a
    // failure, but stays up after success, when WelcomeLayer opens.
    if (std::exchange(isCreating_, true)) return;
    const Candidate& candidate = kCandidates[chosen_];
    const auto answered = [this](const CreateRoleRequest::Reply& reply) {
        if (reply.result == Constant::Network::CODE_SUCCESS) {
            Entry::roleCreated(reply);
            return WelcomeLayer::open(WelcomeLayer::Form::Reentry);
        }
        isCreating_ = false;
        TipsWindow::create({.msg = Entry::refusalText(reply.result), .style = TipsWindow::Style::Ok});
    };
    NetworkManager::sendPack(
        this,
        Entry::createRoleRequest(find<ui::TextField>("tf_usernickname")->text(), candidate.camp, candidate.commander),
        Wait::AtOnce, answered, [this] { isCreating_ = false; });
}

}  // namespace salient
