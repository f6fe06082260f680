/*
 * Runs the screen on which a new player settles a name and an avatar, then asks the server for the
 * role. The constructor sends the three buttons through one guard, `onAct_`. Confirming raises
 * that guard, plays an animation for a second and only then sends the request. A refusal lowers
 * the guard so that the player can try again, while success stores the role and replaces the scene
 * with the commander choice. Suggested names arrive in batches and are used up one by one from
 * `randomNames_`.
 */
#include "client/Layer/Login/CreateAccount.h"

#include <cmath>

#include "base/Random.h"
#include "client/Com/Constant.h"
#include "client/Com/Routes/Login.h"
#include "client/Com/Routes/MessageBox.h"
#include "client/Global/Lookups.h"
#include "client/Layer/Login/CreateAccount_SelectCommander.h"
#include "client/Layer/Login/Entry.h"
#include "client/Layer/Login/SceneWith.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/NewScene.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Player.h"
#include "engine/UI/Button.h"
#include "engine/UI/TableView.h"
#include "engine/UI/TextField.h"

namespace salient {
namespace {

/// What the server says when no other name would help.
constexpr int kBadToken = -1;
constexpr int kRoleExists = -4;

constexpr float kDiceSeconds = 0.2F;
constexpr float kConfirmSeconds = 1;

constexpr int kAvatarsPerRow = 3;
constexpr Size kAvatarListSize{280, 210};
constexpr Size kAvatarSize{84, 84};
// Pictures 84 high leave a gap of 11 between rows, and a list 210 high shows two rows and part of
// a third.
constexpr float kAvatarRowHeight = 95;
constexpr float kAvatarListRestSeconds = 1;
constexpr float kAvatarTapSlop = 5;

// Puts each picture at the centre of an equal share of the row: a row 280 wide gives centres near
// 47, 140 and 233. The place is handed to `add` as well, because the fill step in `initAvatarList`
// fetches the pictures by it.
void addAvatarPlaces(ui::TableCell& row) {
    const float pitch = row.width() / kAvatarsPerRow;
    for (int place = 0; place < kAvatarsPerRow; ++place) {
        auto* image = row.add(std::make_unique<ui::Image>("", kAvatarSize), 0, place);
        image->setName("choice");
        image->setPosition(pitch * (static_cast<float>(place) + 0.5F), row.height() / 2);
    }
}

// Tells a tap from a drag that scrolls the list. The axes are measured separately, so a travel of
// (5, 5) still counts and (6, 0) does not.
bool isSteadyTap(ui::TouchPhase phase, const Touch& touch) {
    const Vec2 travel = touch.travel();
    return phase == ui::TouchPhase::Ended && std::max(std::abs(travel.x), std::abs(travel.y)) <= kAvatarTapSlop;
}

}  // namespace

std::unique_ptr<Scene> Routes::createAccountScene() {
    return sceneWith<CreateAccount, NewScene>();
}

CreateAccount::CreateAccount() {
    Entry::loadCreationSheets();
    add(csh::create("res/ncsui/CreateRole_NickName.json"));
    // Needs the layout added above, and a table row for the initial `currentAvatar_`. It also
    // hides the avatar panel, so the screen starts with the list closed.
    selectedAvatar(DataManager::requireItem("IconTemp", "iconType", IconType::Avatar, "tempID", currentAvatar_));
    initAvatarList();
    Entry::watchConnection(this);

    const auto bind = [this](const char* button, void (CreateAccount::*action)()) {
        find<ui::Button>(button)->onTap([this, action] {
            if (!onAct_) (this->*action)();
        });
    };
    bind("btn_ranname", &CreateAccount::getRandomName);
    bind("btn_ok", &CreateAccount::selectCommander);
    bind("btn_change", &CreateAccount::changeAvatar);
}

void CreateAccount::onEnter() {
    getRandomName();
}

void CreateAccount::initAvatarList() {
    const Rows avatars = DataManager::getDataTable("IconTemp", "iconType", IconType::Avatar);
    // The closure outlives this method, so it holds its own copy of the rows.
    const auto fill = [this, avatars](ui::TableCell& row) {
        for (int place = 0; place < kAvatarsPerRow; ++place) {
            const auto index = static_cast<size_t>(row.index() * kAvatarsPerRow + place);
            auto* image = row.child<ui::Image>(place);
            // Set both ways, so that a cell filled again for another row shows the right places.
            // With 7 avatars the last row covers indexes 6, 7 and 8, and only the first is shown.
            image->setVisible(index < avatars.size());
            if (!image->isVisible()) continue;
            image->setImage(avatars[index]->text("headIcon"));
            image->onTouch([this, avatar = avatars[index]](ui::TouchPhase phase, const Touch& touch) {
                if (isSteadyTap(phase, touch)) selectedAvatar(*avatar);
            });
        }
    };
    // Rounds up, so that a partly filled row counts: 7 avatars give 9 / 3 = 3 rows, and none give
    // 0.
    const int rows = (static_cast<int>(avatars.size()) + kAvatarsPerRow - 1) / kAvatarsPerRow;

    Node* panel = find("panel_avatar");
    auto* list = panel->emplace<ui::TableView>(kAvatarListSize);
    list->setAnchor(Anchor::Center);
    list->setPosition(panel->localBounds().center());
    list->setSource({[rows] { return rows; }, [](int) { return kAvatarRowHeight; }, addAvatarPlaces, fill});
    list->setTouchEnabled(false);
    list->delay(kAvatarListRestSeconds, [list] { list->setTouchEnabled(true); });
}

void CreateAccount::changeAvatar() {
    Node* panel = find("panel_avatar");
    panel->setVisible(!panel->isVisible());
}

// Serves both the initial avatar and a tap in the list. The id kept here is what `createRole`
// sends as `headIcon`.
void CreateAccount::selectedAvatar(const Row& avatar) {
    currentAvatar_ = avatar.integer("tempID");
    find<ui::Image>("bg_mid/avatar")->setImage(avatar.text("headIcon"));
    find("panel_avatar")->setVisible(false);
}

void CreateAccount::getRandomName() {
    Node* dice = find("btn_ranname");
    // A tap during a turn would otherwise start from the angle reached so far: stopped at 90
    // degrees, the dice would come to rest at 90 again instead of upright.
    dice->stopAllActions();
    dice->setRotation(0);
    dice->run(act::rotateBy(kDiceSeconds, 360));

    if (!randomNames_.empty()) return takeRandomName();
    NetworkManager::sendPack(this, GainRandomNamesRequest{}, Wait::AtOnce,
                             [this](const GainRandomNamesRequest::Reply& reply) {
                                 randomNames_.assign(reply.randomNames.begin(), reply.randomNames.end());
                                 // An empty batch leaves the name field as it is, since
                                 // `takeRandomName` reads the front of the queue and must not meet
                                 // an empty one.
                                 if (!randomNames_.empty()) takeRandomName();
                             });
}

void CreateAccount::takeRandomName() {
    find<ui::TextField>("label_nickname")->setText(randomNames_.front());
    randomNames_.pop_front();
}

void CreateAccount::selectCommander() {
    // Raised before the animation, not with the request, so that a second tap during that second
    // cannot start another creation.
    onAct_ = true;
    auto* confirmation = emplace<SkeletonPlayer>("res/ui_animation/choose.json");
    confirmation->setPosition(find("bg_mid")->worldPosition());
    confirmation->playAndRemove("choose");
    delay(kConfirmSeconds, [this] { createRole(); });
}

void CreateAccount::createRole() {
    using Constant::CreateRole::CommanderIDArray;
    // One draw serves as index into both the ids and the camps, so the two arrays must keep the
    // same order. The next screen receives it too and preselects this commander.
    const auto drawn = static_cast<size_t>(base::Random::rules().between(0, CommanderIDArray.size() - 1));

    CreateRoleRequest request =
        Entry::createRoleRequest(find<ui::TextField>("label_nickname")->text(),
                                 Constant::CreateRole::CommanderCamp[drawn], CommanderIDArray[drawn]);
    request.headIcon = std::to_string(currentAvatar_);

    const auto answered = [this, drawn](const CreateRoleRequest::Reply& reply) {
        if (reply.result != Constant::Network::CODE_SUCCESS) {
            // The start screen gets a new token, and finds a role whose answer was lost.
            const bool isFinal = reply.result == kBadToken || reply.result == kRoleExists;
            Routes::showMessageBox(Entry::refusalText(reply.result), Routes::BoxStyle::Ok,
                                   isFinal ? Routes::openWelcome : nullptr);
            // After a refusal such as a duplicate name the box leads nowhere, so the player stays
            // here and needs the buttons back. On success the guard stays up while the scene
            // changes.
            onAct_ = false;
            return;
        }
        Entry::roleCreated(reply);
        Director::get().replaceScene(sceneWith<CreateAccount_SelectCommander, NewScene>(drawn));
    };
    NetworkManager::sendPack(this, request, Wait::AtOnce, answered, [this] { onAct_ = false; });
}

}  // namespace salient
