/*
 * Runs the four buttons beside the troop panel and their red points. setNewID() stores the card,
 * which the star-up and advance taps read when they come; the other two buttons need no card. Both
 * growth popups open through openGrowth(), which updates them and then has the guide point at
 * their confirm button.
 */
#include "client/Layer/Troop/TroopBar.h"

#include "client/Com/Routes/Troop.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Global/Tutorial.h"
#include "client/Layer/Troop/NewUpStar.h"
#include "client/Layer/Troop/NewUpgrade.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/csh.h"

namespace salient {
namespace {

constexpr Vec2 kRedPoint{75, 70};
constexpr float kPopupOpens = 0.5f;

/// Opens a popup for a card, whose confirm button a hint then points at.
template <class Popup>
void openGrowth(Node& owner, Id soldierID, Cue hint) {
    // Without a card the tap does nothing.
    if (!soldierID) return;
    auto* host = CoverLayerManager::create();
    host->setOutTouchEnabled(false);
    Popup* popup = host->setCurrentBg(std::make_unique<Popup>());
    popup->update(soldierID);
    // The player may close the popup within the half second, so it is held by a Ref and tested
    // before its button is used.
    owner.delay(kPopupOpens, [popup = Ref(popup), hint] {
        if (popup) GuideHost::layer().showLocalHelpLayer(hint, popup->btn_confirm());
    });
}

void openBarracks() {
    Routes::openBarracks([] {
        GuideHost::layer().showHelpLayer();
        // The running scene need not be a hub scene when the barracks call back, hence the cast.
        if (auto* scene = dynamic_cast<NewMainScene*>(&runningScene())) scene->backToTown();
    });
}

}  // namespace

TroopBar::TroopBar() {
    add(csh::createNormal("res/ncsui/TroopFunction.json"));
    const auto onTap = [this](Button which, std::function<void()> action) {
        button(which)->as<ui::Widget>()->onTap(std::move(action));
    };
    onTap(Button::Barracks, openBarracks);
    onTap(Button::StarUp, [this] { openGrowth<NewUpStar>(*this, id_, Cue::StarUpConfirm); });
    onTap(Button::Advance, [this] { openGrowth<NewUpgrade>(*this, id_, Cue::AdvanceConfirm); });
    onTap(Button::LineUp, [] { Routes::openLineUpEditor(); });
}

Node* TroopBar::button(Button which) const {
    // The enum value is part of the node's name: StarUp is 2 and gives "btn_2". Reordering the
    // enum would bind the actions to other buttons.
    return find(fmt::format("btn_{}", static_cast<int>(which)));
}

void TroopBar::setNewID(Id soldierID) {
    id_ = soldierID;
    const auto mark = [this](Button which, bool marked) { ShowRedPoint::LogicRed(button(which), marked, kRedPoint); };
    mark(Button::Barracks, TroopRead::checkZhaoMu());
    // Either a possible star or a skill matter is enough for this mark.
    mark(Button::StarUp, TroopRead::checkStar(id_) || TroopRead::checkSkill(id_));
    mark(Button::Advance, TroopRead::checkJinjie(id_));
}

}  // namespace salient
