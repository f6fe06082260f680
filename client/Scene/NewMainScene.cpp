#include "client/Scene/NewMainScene.h"

#include "client/Com/EventHelper.h"
#include "client/Com/Routes/Town.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/LoginState.h"
#include "client/Global/Resync.h"
#include "client/Scene/FunctionBar.h"
#include "client/Scene/NoticeMarquee.h"
#include "client/Widget/Overlay.h"
#include "client/Widget/Transition/Loading.h"

namespace salient {
namespace {

/// The server has been asked for the red points.
bool& GET_RED_INFO = LoginState::make<bool>();

}  // namespace

NewMainScene::NewMainScene(HubOptions options)
    : NewScene(options.uifiles), functionBarOptions_{std::move(options.disbtn)} {
    if (!std::exchange(GET_RED_INFO, true)) PlayerInfo::askForRedPoints();
    topBar_ = add(std::make_unique<PlayerInfoLayer>(), OverlayZ::kTopBar, HeadBar::kTag);
    emplace<NoticeMarquee>();
    enableUpdate();
}

FunctionBar* NewMainScene::functionBar() const {
    return tryChild<FunctionBar>(FunctionBar::kTag);
}

void NewMainScene::backToTown(float fadeSeconds) {
    topBar_->useBackBtn();
    setBack([fadeSeconds] { Loading::goTo(Routes::townScene, fadeSeconds); });
}

void NewMainScene::onEnter() {
    playMenuMusic();
    reloadData();
    const auto beginLesson = [this] {
        HelpLogic::resumeLessons(GuidePage::Hub);
        showHelpLayer(this);
    };
    beginLesson();
    guideKnown_ = EventHelper::addListener(this, HelpLogic::NET_GUIDE_KNOWN, [this, beginLesson] {
        beginLesson();
        checkHelp();
    });
    addCardListener();
}

void NewMainScene::onExit() {
    guideKnown_.cancel();
    removeCardListener();
}

void NewMainScene::onEnterTransitionFinish() {
    // A battle stops the music as it leaves, which is after this scene has entered.
    playMenuMusic();
    checkHelp();
}

void NewMainScene::reloadData() {
    // One from an earlier enter refreshes itself, and stays below the popups that have been open since.
    if (functionBar()) return;
    add(std::make_unique<FunctionBar>(functionBarOptions_), OverlayZ::kFunctionBar, FunctionBar::kTag);
}

}  // namespace salient
