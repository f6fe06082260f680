/*
 * Runs the older main screen, where the fielded troops stand on a turning wheel with a panel and
 * buttons for the one in focus. addTanks() fills tanks_ and the wheel from PlayerInfo, and focus()
 * shows the troop that touched() finds. Two numbers are kept apart: touchIndex_ is a place on the
 * wheel, counted from 1, while currentIndex_ is the slot serial of the troop last focused, by
 * which rebuild() finds it again. change() and remove() go through save(), and the wheel is
 * refilled when NET_CARD_UPDATE comes.
 */
#include "client/Layer/Legacy/Main/MainLayer.h"

#include <algorithm>

#include "client/Com/Routes/Legacy.h"
#include "client/Com/Routes/LegacyTroop.h"
#include "client/Com/Routes/Town.h"
#include "client/Com/Routes/Welfare.h"
#include "client/Global/Countdowns.h"
#include "client/Global/LoginState.h"
#include "client/Global/MsgQueue.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Resync.h"
#include "client/Global/Tutorial.h"
#include "client/Layer/Login/Entry.h"
#include "client/Roles/Role.h"
#include "client/Scene/MainScene.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Older/CardPicker.h"
#include "client/Widget/Older/LineUpRoom.h"
#include "client/Widget/Older/OlderScenery.h"
#include "client/Widget/Older/StageNames.h"
#include "client/Widget/Openers.h"
#include "client/Widget/Popup/GuildHelpLayer.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Protocol/Notice.h"
#include "common/Protocol/Player.h"
#include "common/Rules/Slot.h"
#include "common/Stats/Parsers.h"

namespace salient {
namespace {

// Each is asked for once in a login.
bool& mayOfferLoginReward = LoginState::make<bool>(true);
bool& mayShowNotice = LoginState::make<bool>(true);

constexpr int kFrontZ = 1;
constexpr Vec2 kDotsPlace{-55, 140};
constexpr float kDotPitch = 22;

constexpr float kUnitScale = 1.3f;
constexpr float kFocusSeconds = 0.3f;
constexpr float kFocusScale = 1.2f;
constexpr float kCrosshairScale = 0.8f;
constexpr float kCrosshairFocusScale = 0.65f;
constexpr Vec2 kCrosshairOffset{0, 70};
constexpr float kFadeFrames = 10;

/// What waits until the picked card has been fielded.
constexpr float kTaskPromptSeconds = 1;
/// The slots that a new troop may get.
constexpr int kNewcomerSlots = 6;

struct StageLook {
    Color color;
    const char* frame;
};

constexpr StageLook kStages[] = {
    {COLOR_WHITE, "tongyong/dengji/icon_pinzhi_d.png"},  {COLOR_GREEN, "tongyong/dengji/icon_pinzhi_c.png"},
    {COLOR_BLUE, "tongyong/dengji/icon_pinzhi_b.png"},   {COLOR_PURPLE, "tongyong/dengji/icon_pinzhi_a.png"},
    {COLOR_ORANGE, "tongyong/dengji/icon_pinzhi_s.png"}, {COLOR_ORANGE, "tongyong/dengji/icon_pinzhi_s.png"},
    {COLOR_ORANGE, "tongyong/dengji/icon_pinzhi_s.png"},
};

std::unique_ptr<Role> wheelUnit(const SoldierSnap& card) {
    RoleArgs args = RoleArgs::ofCard(card);
    args.extraFightScale = kUnitScale;
    auto unit = std::make_unique<Role>(args);
    unit->HideUI();
    unit->Run();
    return unit;
}

}  // namespace

std::unique_ptr<Scene> Routes::olderMainScene() {
    auto scene = std::make_unique<MainScene>();
    scene->hand()->useBackBtn();
    scene->backTo(Routes::townScene);
    scene->emplace<MainLayer>();
    return scene;
}

MainLayer::MainLayer() {
    addOlderScenery(*this);
    wheel_ = emplace<MainRotateNode>();
    dots_ = emplace<PointCount>(PointCountOptions{.maxPoint = MainRotateNode::kSlots, .magin = kDotPitch});
    dots_->setPosition(VisibleRect::bottom() + kDotsPlace);
    panel_ = add(csh::createNormal("res/ccsui/vwk_main_panel.json"), kFrontZ);
    buttons_ = add(csh::createNormal("res/ccsui/vwk_main_buttons.json"), kFrontZ);
    for (Node* part : {panel_, buttons_}) {
        part->setPosition(VisibleRect::center());
        Tool::setAllChildrenOpacity(*part);
    }

    wheel_->setOnItemClickListener([this](ui::TouchPhase phase, Node*, int slot) { wheelTouched(phase, slot); });
    wheel_->setScollListener([this](int slot) { dots_->setCurPoint(slot); });
    // The buttons need a troop under touchIndex_. That holds because they stay hidden until
    // focus() has found one, and a new touch on the wheel hides them again.
    const std::pair<const char*, std::function<void()>> actions[] = {
        {"btn_1", [this] { Routes::openCardMerge(touched()->card.serverData.soldierID); }},
        {"btn_2", [this] { Routes::openOlderAdvance(touched()->card.serverData.soldierID); }},
        {"btn_3", [this] { change(); }},
        {"btn_4", [this] { remove(); }},
    };
    for (const auto& [name, action] : actions) buttons_->child<ui::Button>(name)->onTap(action);

    addTanks();
    hidePanel();
    focus();
}

void MainLayer::addTanks() {
    tanks_.clear();
    for (const FormationGridSnap& slot : PlayerInfo::state.formationGridSnapList) {
        const auto card = DataManager::getDataBySoldierID(slot.soldierID);
        // A slot without a known card is passed over, so the places close up: serials 1, 3 and 5
        // stand at places 1, 2 and 3.
        if (!card) continue;
        Tank& tank = tanks_.emplace_back(slot.serial, *card);
        const int place = static_cast<int>(tanks_.size());
        // Troops beyond the wheel's places stay in tanks_, where they count for the line-up, but
        // have no figure.
        if (place > MainRotateNode::kSlots) continue;
        auto unit = wheelUnit(card->serverData);
        tank.unit = unit.get();
        wheel_->insert(std::move(unit), place);
    }
}

void MainLayer::rebuild() {
    const bool wasShown = panel_->isVisible();
    // Comes before resetAll(), because the sights hang on one of the wheel's slots and that slot
    // has to go back to its own size.
    loseFocus();
    wheel_->resetAll();
    addTanks();
    // The focus follows the troop and not the place: if serial 3 stood second and serial 1 has
    // left, touchIndex_ becomes 1.
    const auto current = std::ranges::find(tanks_, currentIndex_, &Tank::serial);
    if (current == tanks_.end()) return hidePanel();
    touchIndex_ = static_cast<int>(current - tanks_.begin()) + 1;
    if (wasShown) focus();
}

void MainLayer::wheelTouched(ui::TouchPhase phase, int slot) {
    // A touch on the wheel ends the focus at once; the troop is chosen only when the touch ends.
    // An empty place then leads to picking a newcomer, if there is room.
    if (phase == ui::TouchPhase::Began) {
        loseFocus();
        hidePanel();
    }
    if (phase != ui::TouchPhase::Ended) return;
    touchIndex_ = slot;
    dots_->setCurPoint(slot);
    if (touched()) return focus();
    if (hasLineUpRoom(static_cast<int>(tanks_.size()))) change();
}

// With three troops, place 3 gives the last one and place 4 gives null. The pointer holds until
// addTanks() runs again.
const MainLayer::Tank* MainLayer::touched() const {
    return touchIndex_ <= static_cast<int>(tanks_.size()) ? &tanks_[touchIndex_ - 1] : nullptr;
}

void MainLayer::focus() {
    const Tank* tank = touched();
    if (!tank || !tank->unit) return;
    currentIndex_ = tank->serial;
    fillPanel(*tank);
    // Shown but fully transparent, since the fade waits for the sights' event in aimAt(). Stopping
    // the actions keeps a fade from an earlier focus from running on.
    for (Node* part : {panel_, buttons_}) {
        part->setVisible(true);
        part->stopAllActions();
        part->setOpacity(0);
    }
    aimAt(*tank->unit);
}

/// The panel comes once the sights have closed in.
void MainLayer::aimAt(Node& unit) {
    Node* slot = unit.parent();
    slot->setZ(kFrontZ);
    slot->run(act::scaleTo(kFocusSeconds, kFocusScale));

    crosshair_ = slot->emplace<SkeletonPlayer>("res/ui_animation/main_menu.json", kCrosshairScale);
    crosshair_->setPosition(unit.position() + kCrosshairOffset);
    // Set before the animation starts, so that its "show0" event can't be missed; without it the
    // panel would stay transparent. The fade takes 10 / 60, about 0.17 seconds.
    crosshair_->addEventHandler("effect", [this](const std::string& text) {
        if (text != "show0") return;
        for (Node* part : {panel_, buttons_}) part->run(act::fadeIn(kFadeFrames / 60));
    });
    crosshair_->setAnimation("show");
    crosshair_->addAnimation("adle", true);
    crosshair_->run(act::scaleTo(kFocusSeconds, kCrosshairFocusScale));
}

void MainLayer::loseFocus() {
    if (!crosshair_) return;
    Node* slot = crosshair_->parent();
    slot->setZ(0);
    slot->run(act::scaleTo(kFocusSeconds, 1));
    crosshair_->removeFromParent();
}

void MainLayer::hidePanel() {
    panel_->setVisible(false);
    buttons_->setVisible(false);
}

void MainLayer::fillPanel(const Tank& tank) {
    const CardData& card = tank.card;
    const Occupation occupation = card.occupation();
    // Worn equipment is added to the level's own values: 120 and 30 show as 150, without decimals.
    const PropertyAddition worn = EquipPropertyParser::getParser(card.serverData.soldierEquipslotList);
    const std::pair<const char*, std::string> texts[] = {
        {"name", card.fusion().text("jieDuanName")},
        {"lv", card.level->text("level")},
        {"attack", fmt::format("{:.0f}", card.level->number("physicAttack") + worn.physicAttack)},
        {"defense", fmt::format("{:.0f}", card.level->number("physicDefense") + worn.physicDefense)},
    };
    for (const auto& [label, text] : texts) panel_->find<engine::Label>(label)->setText(text);

    panel_->find<ui::Image>("own")->setImage(CardPictures::occupationIcon(occupation));
    const Occupation beaten = Tool::checkOcc(occupation).value_or(Occupation::Tank);
    panel_->find<ui::Image>("beaten")->setImage(CardPictures::largeOccupationIcon(beaten));
    panel_->find<ui::Image>("quality")->setImage(CardPictures::gradeLetter(card.soldier->integer("starLevel")));

    const int stage = card.serverData.jieDuan;
    // Stage 1 reads entry 0; outside 1 to 7 kStages has no entry.
    if (stage < 1 || stage > static_cast<int>(std::size(kStages))) return;
    const StageLook& look = kStages[stage - 1];
    panel_->find<ui::Image>("stage")->setImage(look.frame);
    auto* label = panel_->find<engine::Label>("stageText");
    label->setText(kStageNames.at(stage - 1));
    label->setTextColor(look.color);
}

void MainLayer::change() {
    const Tank* replaced = touched();
    // Copied now, because a card update while the picker is open refills tanks_ and ends the life
    // of `replaced`. An empty place gives no serial, which save() takes as a newcomer.
    const Id card = replaced ? replaced->card.serverData.soldierID : Id{};
    const std::optional<int> serial = replaced ? std::optional(replaced->serial) : std::nullopt;
    CardPicker* picker = OlderPanel::openInWindow(Routes::cardPicker(CardPick::LineUp, card));
    picker->setCallBack(this, [this, serial, picker = Ref(picker)](const std::vector<Id>& picked) {
        delay(kTaskPromptSeconds, [this] {
            if (MsgQueue::takeMsg()) runningScene().child<PlayerInfoLayer>(HeadBar::kTag)->showTastWind();
        });
        // The picker closes only after the line-up has been saved, so a failure leaves it open for
        // another choice. front() needs at least one picked card.
        save(picked.front(), serial, [picker] {
            if (picker) picker->close();
        });
    });
}

void MainLayer::remove() {
    if (tanks_.size() <= 1) {
        ShowText::createAndRun("至少要上阵1个部队");
    } else {
        // An empty id under the troop's serial clears its slot.
        save({}, touched()->serial);
    }
}

void MainLayer::save(Id soldierID, std::optional<int> serial, std::function<void()> done) {
    // The whole line-up is passed on, not the one change, so the present cards are laid out first:
    // serial 3 goes to index 2, and unused slots stay empty ids.
    std::vector<Id> cards(kSlots.size());
    for (const FormationGridSnap& slot : PlayerInfo::state.formationGridSnapList)
        cards[slot.serial - 1] = slot.soldierID;
    // A newcomer takes the first empty slot of the first five; when they are all full, the search
    // stops at the sixth and that one is written.
    if (serial) {
        cards[*serial - 1] = soldierID;
    } else {
        *std::find(cards.begin(), cards.begin() + kNewcomerSlots - 1, Id{}) = soldierID;
    }
    PlayerInfo::updateFormation(cards, this, [done = std::move(done)](bool isSaved) {
        if (isSaved && done) done();
    });
}

void MainLayer::onEnter() {
    PlayerInfo::askForCountdowns();
    PlayerInfo::askForRedPoints();
    showNotices();
    listeners_.onAny(
        this, [this] { rebuild(); }, Constant::Event::NET_CARD_UPDATE);
}

void MainLayer::showNotices() {
    const bool isTaught = PlayerInfo::getHelpIndext(Lesson::FirstStage);
    // Held back until the first-stage lesson is done, and on the first login. The flag falls with
    // the reply, so a request that got no answer is sent again when the layer is next entered.
    if (mayOfferLoginReward && isTaught && Entry::loginCount() > 1) {
        NetworkManager::sendPack(this, KeepPopUpRequest{}, Wait::None, [](const KeepPopUpRequest::Reply& reply) {
            mayOfferLoginReward = false;
            if (reply.isPop == 1) Routes::openTimedRewards(Routes::TimedReward::EightDays);
        });
    }
    if (mayShowNotice) {
        NetworkManager::sendPack(this, GetGengXinNoticeRequest{}, Wait::None, [](const auto& reply) {
            // An empty notice counts as shown as well, though no window opens.
            mayShowNotice = false;
            if (!reply.content.empty()) GuildHelpLayer::create("公告", reply.content);
        });
    }
}

}  // namespace salient
