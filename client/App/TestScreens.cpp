/*
 * Replaces the running scene with a fresh one that holds a single developer screen; of the four,
 * just the role screen has sprite sheets loaded for it first.
 */
#include "client/App/TestScreens.h"

#include "client/Test/Sheets.h"
#include "client/Test/TestAvatar.h"
#include "client/Test/TestMonster.h"
#include "client/Test/TestRole.h"
#include "client/Test/Test_Data.h"

namespace salient {
namespace {

template <class Screen>
void startWith() {
    auto scene = std::make_unique<Scene>();
    scene->emplace<Screen>();
    Director::get().replaceScene(std::move(scene));
}

}  // namespace

void startTestRole() {
    loadUnitSheets();
    // Loaded before the screen is constructed, so that its constructor finds the frames.
    loadInstalledSheets({"res/ui_img/ui_b2_02.plist", "res/ui_img/army_avatar.plist", "res/ui_img/item_icon.plist"});
    startWith<TestRole>();
}

void startTestAvatar() {
    startWith<TestAvatar>();
}

void startTestMonster() {
    startWith<TestMonster>();
}

void startTestData() {
    startWith<Test_Data>();
}

}  // namespace salient
