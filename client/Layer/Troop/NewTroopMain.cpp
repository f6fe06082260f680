/*
 * Ties the strip of the line-up to the panel and the bar. A selection in the strip arrives in
 * select(), which passes the card to showCard(), and that updates both. card_ is what the strip
 * has selected and shownCard_ what is on display; they can differ, since showCard() may also be
 * called from outside. The player's data is listened to only between onEnter() and onExit().
 */
#include "client/Layer/Troop/NewTroopMain.h"

#include "client/Com/Routes/LineUp.h"
#include "client/Global/Formation.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Troops.h"
#include "client/Layer/Troop/MainPanel.h"
#include "client/Layer/Troop/TroopBar.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Guide/GuideHost.h"

namespace salient {
namespace {

constexpr Vec2 kTitlePlace{480, 460};
constexpr Vec2 kPanelPlace{480, 230};
constexpr Vec2 kBarPlace{830, 230};
constexpr Vec2 kStripPlace{480, -20};
constexpr float kSelectionOpens = 0.6f;

}  // namespace

NewTroopMain::NewTroopMain(Id soldierID) : firstCard_(soldierID) {
    auto* ground = add(Sprite::create({.img = "res/not_package/budui/bg.png", .pos = VisibleRect::center()}));
    UIScale::setBmgScaleFill(ground);
    mainPanel_ = emplace<MainPanel>();
    UIScale::place(mainPanel_.get(), kPanelPlace);
    troopBar_ = emplace<TroopBar>();
    UIScale::place(troopBar_.get(), kBarPlace);
    formationControl_ = emplace<FormationControlThree>(FormationControlThree::Mode::TroopScreen);
    UIScale::place(formationControl_.get(), kStripPlace);
    UIScale::place(add(Sprite::create({.img = "wenzi/budui.png"}), 1), kTitlePlace);

    formationControl_->setSelectCardFunc([this] {
        changeLineUp();
        // The guide waits for kSelectionOpens so that it comes up after the selection asked for
        // just above.
        delay(kSelectionOpens, [] { GuideHost::layer().showHelpLayer(); });
    });
    formationControl_->setSelectCallBack([this](const FormationControlThree::Selection& card) { select(card); });
}

void NewTroopMain::onEnter() {
    const std::vector<Id>& cards = Formation::workingList();
    // The card given to the constructor wins, then the first of the working list. With neither,
    // the id is empty and nothing is selected.
    const Id first = firstCard_ || cards.empty() ? firstCard_ : cards.front();
    if (first) delay(0, [this, first] { formationControl_->setCurrent(first); });
    listeners_.add(PlayerInfo::keepShown(this, [this] { refresh(); }));
}

void NewTroopMain::refresh() {
    // Whoever has left the line-up gives way to the first.
    if (card_.soldierID && !Formation::isFielded(card_.soldierID)) formationControl_->setCurrent(card_.soldierID);
    // Redraws the card on display, which need not be the selected one.
    if (shownCard_) showCard(shownCard_);
}

void NewTroopMain::select(const FormationControlThree::Selection& card) {
    card_ = card;
    // An empty selection is still stored in card_, but the panel and the bar keep the last card.
    if (!card.soldierID) return;
    showCard(card.soldierID);
    // The lesson goes on in the panel, which must show the tank by then.
    if (HelpLogic::dueCue() == Cue::EquipmentPlace &&
        Tool::getOccupationInSoldierID(card.soldierID) == Occupation::Tank) {
        GuideHost::layer().showHelpLayer();
    }
}

void NewTroopMain::showCard(Id soldierID) {
    shownCard_ = soldierID;
    troopBar_->setNewID(soldierID);
    mainPanel_->update(soldierID);
}

void NewTroopMain::changeLineUp() {
    const auto saved = [this] {
        // The strip takes up the new line-up before the guide is shown again.
        formationControl_->uplist();
        GuideHost::layer().showHelpLayer();
    };
    Routes::openTroopSelection(this, {.mode = TroopSelectionArgs::kSaveOnly, .callBack = saved});
}

}  // namespace salient
