/*
 * Switches between two pages that show the same card. A tap on a tab goes through choose() and a
 * new card through update(); both end in redraw(), which builds a page on its first showing, hides
 * the other and hands the card's id to the visible one. Until update() has given an id, redraw()
 * does nothing, so the constructor can choose a tab before a card is known.
 */
#include "client/Layer/Troop/MainPanel.h"

#include "client/Layer/Troop/PropertyPanel.h"
#include "client/Layer/Troop/SkillPanel.h"
#include "client/Widget/csh.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

struct TabLook {
    const char* button;
    const char* chosen;
    const char* other;
};
/// In the order of the tabs.
constexpr TabLook kTabs[] = {{"btn_1", "budui/jichushuxing.png", "budui/jichushuxing_huise.png"},
                             {"btn_2", "budui/zuhejineng_baise.png", "budui/zuhejineng.png"}};
constexpr int kAttributesTag = 100;
constexpr int kCombinationsTag = 101;
constexpr int kPageZ = 1;

}  // namespace

MainPanel::MainPanel() {
    add(csh::createNormal("res/ncsui/TroopMain.json"));
    find<ui::Button>("btn_1")->onTap([this] { choose(Tab::Attributes); });
    find<ui::Button>("btn_2")->onTap([this] { choose(Tab::Combinations); });
    choose(Tab::Attributes);
}

void MainPanel::choose(Tab tab) {
    selected_ = tab;
    for (const TabLook& look : kTabs) {
        // The tab's number is its index in kTabs, so Attributes is 0 and picks btn_1. Comparing
        // addresses works only while look is a reference into the table and not a copy.
        const bool isChosen = &look == &kTabs[static_cast<std::size_t>(tab)];
        auto* button = find<ui::Button>(look.button);
        button->setImage(isChosen ? "button/btn01.png" : "button/btn02.png");
        button->setZ(isChosen ? 2 : 0);
        button->find<ui::Image>("caption")->setImage(isChosen ? look.chosen : look.other);
    }
    redraw();
}

void MainPanel::update(Id soldierID) {
    id_ = soldierID;
    redraw();
}

void MainPanel::redraw() {
    if (!id_) return;
    Node* page = find("page");
    const bool showsAttributes = selected_ == Tab::Attributes;
    if (showsAttributes && !attributes_) {
        attributes_ = page->add(std::make_unique<PropertyPanel>(), kPageZ, kAttributesTag);
    } else if (!showsAttributes && !combinations_) {
        combinations_ = page->add(std::make_unique<SkillPanel>(), kPageZ, kCombinationsTag);
    }
    if (attributes_) attributes_->setVisible(showsAttributes);
    if (combinations_) combinations_->setVisible(!showsAttributes);
    // The chosen page exists by now. The hidden one keeps its old card until choose() comes back
    // through here.
    showsAttributes ? attributes_->update(id_) : combinations_->update(id_);
}

Node* MainPanel::equipPlace(int bodyPart) const {
    return attributes_ ? attributes_->equipPlace(bodyPart) : nullptr;
}

}  // namespace salient
