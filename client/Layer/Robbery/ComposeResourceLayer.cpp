/*
 * Ties a row of recipes, four tabs and the press together around one chosen recipe, `selectVal_`.
 * A tab or a tap in the row changes the choice, and `showEquipMaterial` then draws it on the
 * board. Composing and robbing go through the server: a composed piece returns as a merging and
 * then a card, a robbery as a window of opponents. The truce is counted down here between the
 * server's answers. While the board plays an animation, taps that would change the choice or start
 * a request are dropped.
 */
#include "client/Layer/Robbery/ComposeResourceLayer.h"

#include "client/Com/Routes/Commander.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/CommanderRed.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Layer/Robbery/AvoidWar.h"
#include "client/Layer/Robbery/ComposeCard.h"
#include "client/Layer/Robbery/DuoBaoLog.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Guide/HelpLayer.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Protocol/DuoBao.h"
#include "common/Protocol/Goods.h"

namespace salient {
namespace {

// The index is the body part, so the order and number must match the lists of
// `ComposeResourceData`.
constexpr std::array kPartTabs{"gunBtn", "hatBtn", "winePotBtn", "watchBtn"};
constexpr int kHatTab = 1;
constexpr Vec2 kPanelPlace{480, 228};

constexpr float kRecipePitch = 95;
constexpr Vec2 kRecipePlace{51, 52};
constexpr float kChosenRise = 15;
constexpr int kRecipeCardTag = 1000;
constexpr float kCardDelay = 2.5f;
constexpr Vec2 kTabRedPoint{104, 38};
constexpr Vec2 kLogRedPoint{96, 38};
constexpr Vec2 kRecipeRedPoint{38, 36};

}  // namespace

// The order matters: the controls need the board, and `showTab` needs the recipe row.
ComposeResourceLayer::ComposeResourceLayer(const ComposeChoice& choice) {
    Node* panel = add(csh::createNormal("res/ncsui/robResourcePanel.json"));
    UIScale::place(panel, kPanelPlace);
    container_ = panel->find("container");
    board_.emplace(*container_->find("bg"));
    wireControls();
    buildRecipeRow();
    getFreeTimeFromServer();
    EventHelper::addListener(this, Constant::Event::NET_RESYNCED, [this] { getFreeTimeFromServer(); });

    const Row* fragment = DataManager::getDataItem("MaterialTemp", "tempID", choice.splitTempID);
    // A fragment found in the table decides first. A given tab then sets the piece to 0, so tab 2
    // with piece 7 opens tab 2 on its first recipe and ignores the 7.
    const int equipTempID = fragment ? fragment->integer("composeEquip") : choice.bodyPart ? 0 : choice.equipTempID;
    const Row* equipment = DataManager::getEquipByTemp(equipTempID);
    showTab(equipment ? equipment->integer("bodypart") : choice.bodyPart.value_or(0));
    if (equipment) swtichEquipByID(equipTempID);
    PlayerInfo::keepShown(this, [this] {
        // While a compose request is out, a change in the bag must not cover the spent fragments
        // before their merging plays; `finishComposing` redraws them.
        if (!isComposing_) showEquipMaterial();
        showRedPoints();
    });
}

void ComposeResourceLayer::wireControls() {
    const auto onTap = [this](const char* button, std::function<void()> action) {
        container_->find<ui::Button>(button)->onTap([this, action = std::move(action)] {
            if (!board_->isInAnimation()) action();
        });
    };
    // The tabs go without the guard above, because `switchEquipByType` has its own. `advanceGuide`
    // runs even for the tab already on show, so a guided player is led on from there too.
    for (int part = 0; const char* tab : kPartTabs) {
        container_->find<ui::Button>(tab)->onTap([this, part] {
            switchEquipByType(part);
            advanceGuide(part);
        });
        ++part;
    }
    onTap("composeBtn", [this] { compose(); });
    onTap("logBtn", DuoBaoLog::open);
    onTap("exceptBtn", [this] {
        // The popup belongs to the scene, not to this screen, so the screen is checked before it
        // is told the seconds.
        runningScene().emplace<AvoidWar>([self = Ref(this)](int seconds) {
            if (self) self->updateFreeState(seconds);
        });
    });
    board_->onMissingTap([this](int fragmentID) { rob(fragmentID); });
    board_->onProductTap([this] {
        if (selectVal_ && !board_->isInAnimation()) Routes::showCommanderEquipment(selectVal_->equipTempID, 1, 0);
    });
}

// The recipes

void ComposeResourceLayer::buildRecipeRow() {
    Node* frame = container_->find("frame");
    recipes_ = frame->emplace<ListView1<ComposeRecipe>>(ListOptions{.size = frame->size(),
                                                                    .spacing = kRecipePitch,
                                                                    .direction = ui::Direction::Horizontal,
                                                                    .closeDrawRunner = true,
                                                                    .closeBorder = true});
    // `build` makes the parts of a cell, and `fill` sets all that depends on the recipe or the
    // choice. It must set each state both ways, since a cell can be filled again.
    recipes_->setAdapter({.build =
                              [](Cell& cell) {
                                  auto* card =
                                      cell.add(std::make_unique<CardManager>(MINICARD_TYPE), 0, kRecipeCardTag);
                                  card->emplace<ui::Image>("frame/zhehei.png", card->bg()->size())->setName("cover");
                              },
                          .fill = [this](Cell& cell, const ComposeRecipe& recipe) { fillRecipe(cell, recipe); },
                          .tap = [this](Cell&, const ComposeRecipe& recipe) { touchRecipe(recipe); }});
    container_->find<ui::Button>("leftBtn")->onTap([this] { recipes_->setOffsetXIndex(-1); });
    container_->find<ui::Button>("rightBtn")->onTap([this] { recipes_->setOffsetXIndex(1); });
}

void ComposeResourceLayer::fillRecipe(Cell& cell, const ComposeRecipe& recipe) const {
    const bool isChosen = selectVal_ && selectVal_->equipTempID == recipe.equipTempID;
    auto* card = cell.child<CardManager>(kRecipeCardTag);
    card->resetData(Constant::TYPETAB::GOODS, recipe.equipTempID, 1);
    // The chosen card stands 15 higher, at {51, 67} instead of {51, 52}.
    card->setPosition(kRecipePlace + Vec2{0, isChosen ? kChosenRise : 0});
    isChosen ? card->showClick() : card->hideClick();
    card->find("cover")->setVisible(recipe.isCover);
    ShowRedPoint::LogicRed(card, CommanderRed::isEquipMakeRedByEquipID(recipe.equipTempID), kRecipeRedPoint);
}

void ComposeResourceLayer::touchRecipe(const ComposeRecipe& recipe) {
    if (board_->isInAnimation()) return;
    // `selectVal_` is set here: a tapped cell means a list with entries, and `showTab` chose the
    // first of them.
    if (recipe.isCover || selectVal_->equipTempID == recipe.equipTempID) {
        ShowText::createAndRun("可通过关卡抽奖获得第一件装备碎片");
        return;
    }
    choose(recipe);
    showEquipMaterial();
}

// The choice is stored before the row is refreshed, because `fillRecipe` reads it to raise the
// card. Drawing the board is left to the caller.
void ComposeResourceLayer::choose(const ComposeRecipe& recipe) {
    selectVal_ = recipe;
    recipes_->updateModify();
}

void ComposeResourceLayer::switchEquipByType(int bodyPart) {
    if (bodyPart == equipType_ || board_->isInAnimation()) return;
    showTab(bodyPart);
    showEquipMaterial();
}

// Unlike `switchEquipByType`, this draws the tab even if `equipType_` already names it. The
// constructor needs that for tab 0, the starting value. A part outside 0 to 3 changes nothing.
void ComposeResourceLayer::showTab(int bodyPart) {
    if (bodyPart < 0 || bodyPart >= std::ssize(kPartTabs)) return;
    equipType_ = bodyPart;
    for (int part = 0; part < std::ssize(kPartTabs); ++part) {
        const bool isChosen = part == bodyPart;
        tab(part)->setZ(isChosen ? 2 : 0);
        tab(part)->find<ui::Image>("cover")->setImage(isChosen ? "frame/bantoubai.png" : "frame/bantouhei.png");
    }
    const std::vector<ComposeRecipe>& recipes = dataController_.getDataTableByBodyPart(bodyPart);
    // Set before the row gets its recipes, so that the first fill already raises the chosen card.
    selectVal_ = recipes.empty() ? std::nullopt : std::optional(recipes.front());
    recipes_->setArray(recipes);
}

// Searches the tab on show, so `showTab` must come first; a piece of another tab changes nothing.
// Unlike a tap, this also chooses a covered recipe. The caller redraws the board.
void ComposeResourceLayer::swtichEquipByID(int equipTempID) {
    if (board_->isInAnimation()) return;
    const auto recipe = std::ranges::find(recipes_->array(), equipTempID, &ComposeRecipe::equipTempID);
    if (recipe == recipes_->array().end()) return;
    choose(*recipe);
    recipes_->tableView()->scrollToItem(static_cast<int>(recipe - recipes_->array().begin()));
}

void ComposeResourceLayer::showEquipMaterial() {
    if (selectVal_) board_->show(*selectVal_);
}

ui::Button* ComposeResourceLayer::tab(int bodyPart) const {
    return container_->find<ui::Button>(kPartTabs.at(bodyPart));
}

/// The hints lead on from the tab that they point at: that of the coats, or of the piece that can be made.
void ComposeResourceLayer::advanceGuide(int bodyPart) {
    if (guideState.HELP_INDEXT == WeakGuide::Robbery && bodyPart == kHatTab) {
        GuideHost::layer().showLocalHelpLayer(Cue::RobberyFragment);
    } else if (guideState.HELP_INDEXT == WeakGuide::Compose) {
        const auto piece = HelpLogic::getLocalHelpIsAction(WeakGuide::Compose);
        if (!piece || piece->slot != bodyPart) return;
        // The tab has just chosen its first recipe. The piece that can be made must replace it
        // before the hint points at the button, which composes whatever is chosen.
        swtichEquipByID(piece->tempID);
        showEquipMaterial();
        GuideHost::layer().showLocalHelpLayer(Cue::ComposeButton);
    }
}

// Composing and robbing

void ComposeResourceLayer::compose() {
    // Set before the request goes out, and cleared by `finishComposing` on a reply as well as on a
    // failure.
    isComposing_ = true;
    NetworkManager::sendPack(
        this, ProductEquipRequest{.equipTempID = selectVal_->equipTempID},
        [this](const ProductEquipRequest::Reply& reply) { finishComposing(reply.result == 1); },
        [this] { finishComposing(false); });
    // The guides move on once the request is sent, without waiting for its result.
    if (!HelpLogic::getHelpIsPass(WeakGuide::Compose)) HelpLayer::save(WeakGuide::Compose);
    HelpLogic::begin(WeakGuide::CommanderEquip);
}

void ComposeResourceLayer::finishComposing(bool succeeded) {
    isComposing_ = false;
    // The flag must be up before the redraw, which is what plays the merging. After a failure the
    // redraw just catches up with the bag.
    if (succeeded) board_->expectMerge();
    showEquipMaterial();
    // The next hint would cover the press, so it waits for the card.
    if (!succeeded) return GuideHost::layer().hideHelpLayer();
    GuideHost::layer().removeLocalHelp();
    // The piece is captured now, since another recipe may be chosen in the 2.5 seconds before its
    // card appears.
    delay(kCardDelay, [this, equipTempID = selectVal_->equipTempID] {
        auto* card = runningScene().emplace<ComposeCard>(equipTempID);
        card->removeCallBack(this, [] { GuideHost::layer().hideHelpLayer(); });
    });
}

void ComposeResourceLayer::rob(int fragmentID) {
    // A refusal opens no window and leaves the screen as it is.
    NetworkManager::sendPack(this, ChangeEsRequest{.splitTempID = fragmentID}, Wait::AtOnce,
                             [this, fragmentID](const ChangeEsRequest::Reply& reply) {
                                 if (!reply.refused) showOpponents(reply.playerVsSnapList, fragmentID);
                             });
}

void ComposeResourceLayer::showOpponents(const std::vector<PlayerVsSnap>& opponents, int fragmentID) {
    auto* host = CoverLayerManager::create();
    host->setOutTouchEnabled(false);
    host->removeCallBack(this, [] { GuideHost::layer().hideHelpLayer(); });
    // The hint needs the window's button, which `lastRobButton` reaches through `robMianLayer_`,
    // so it is given from the callback and not while the window is being made.
    robMianLayer_ = host->setCurrentBg(std::make_unique<RobMainLayer>(opponents, fragmentID), [this] {
        GuideHost::layer().showLocalHelpLayer(Cue::RobberyOpponent, lastRobButton());
    });
}

// The truce

void ComposeResourceLayer::getFreeTimeFromServer() {
    // Clears the old truce first, so that nothing stale is shown or counted until the answer
    // comes. The -1 asks for the time left, where `AvoidWar` sends 0 or 1 to obtain a truce.
    updateFreeState(0);
    NetworkManager::sendPack(this, FbcRequest{.isGold = -1}, [this](const FbcRequest::Reply& reply) {
        if (reply.isSuc == 1) updateFreeState(reply.remainSec);
    });
}

// The server's answer, the popup and the countdown all come through here. From 2 seconds the state
// appears and the tick starts; the next call has 1, and the one after has 0, which hides the state
// and cancels the tick. More seconds during a countdown replace the number and keep the running
// tick.
void ComposeResourceLayer::updateFreeState(int seconds) {
    freeTime_ = seconds;
    Node* state = container_->find("freeStateBg");
    state->setVisible(freeTime_ > 0);
    state->find<engine::Label>("label")->setText("免战状态：" + Tool::timeToData1(freeTime_));
    if (freeTime_ <= 0) {
        freeTimeHand_.cancel();
    } else if (!freeTimeHand_.isActive()) {
        freeTimeUp();
    }
}

// Must be called with no tick active; a second one would take two seconds off for each that
// passes.
void ComposeResourceLayer::freeTimeUp() {
    freeTimeHand_ = Director::get().scheduler().every(
        this, 1, [this] { updateFreeState(freeTime_ - 1); }, TimeBase::Real);
}

// Red points

void ComposeResourceLayer::showRedPoints() {
    for (int part = 0; part < std::ssize(kPartTabs); ++part) {
        const auto& recipes = dataController_.getDataTableByBodyPart(part);
        // One recipe that can be made is enough to mark its tab.
        const bool canMake = std::ranges::any_of(recipes, CommanderRed::isEquipMakeRedByEquipID,
                                                 [](const auto& recipe) { return recipe.equipTempID; });
        ShowRedPoint::LogicRed(tab(part), canMake, kTabRedPoint);
    }
    // The recipes' own red points are set in `fillRecipe`, so the row is refreshed as well.
    recipes_->updateModify();
    ShowRedPoint::LogicRed(container_->find("logBtn"), CommonRedPoint::has(CommonRedPoint::Type::RobResource),
                           kLogRedPoint);
}

}  // namespace salient
