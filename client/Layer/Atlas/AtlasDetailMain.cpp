/*
 * Shows one troop template in a window that opens by growing from nothing and closes by shrinking
 * back. Routes::openAtlasDetail takes the detail layer already on the running scene or adds one,
 * and updateLayer then stores the id and star, refills the window and starts the opening
 * animation. The unit, the attributes and the tabs are all filled from that stored id and star, so
 * both must be set before fill runs. Closing only hides the layer, which keeps its window and any
 * tabs built so far.
 */
#include "client/Layer/Atlas/AtlasDetailMain.h"

#include "client/Com/Routes/Troop.h"
#include "client/Global/Lookups.h"
#include "client/Global/SpecialAttack.h"
#include "client/Global/Troops.h"
#include "client/Layer/Atlas/RightGroupSkillPanle.h"
#include "client/Layer/Atlas/RightSkillPanle.h"
#include "client/Roles/UIRole.h"
#include "client/Widget/Bar/NewStarBar.h"
#include "client/Widget/Card/RangePictures.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/List/TroopWays.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr float kUnitScale = 0.35f;
constexpr Vec2 kUnitPlace{10, -10};
constexpr float kPatternScale = 0.8f;
constexpr float kWaysWidth = 184;
constexpr float kOpenSeconds = 0.4f;
constexpr float kCloseSeconds = 0.1f;
constexpr Color kChosenTab = Color::White;
constexpr Color kOtherTab{150, 150, 150};

// In the order of the Tab values after None, because the code turns index i into Tab i + 1: index
// 0 is Attributes, index 2 is Combinations.
constexpr std::array kTabNames{"tab1", "tab2", "tab3"};

struct ArmWords {
    const char* icon;
    const char* beats;
};

// Any occupation other than Infantry or Tank gets the artillery words. The words are static, so
// the returned reference stays valid.
const ArmWords& wordsOf(Occupation occupation) {
    static constexpr ArmWords kInfantry{"icon/icon_soldier_yellow.png", "火炮"};
    static constexpr ArmWords kTank{"icon/icon_tank_yellow.png", "步兵"};
    static constexpr ArmWords kArtillery{"icon/icon_pao_yellow.png", "坦克"};
    return occupation == Occupation::Infantry ? kInfantry : occupation == Occupation::Tank ? kTank : kArtillery;
}

}  // namespace

// Looks only at direct children of the running scene. A closed layer is still among them, merely
// invisible, so it is found and opened again instead of a second one being stacked on top.
void Routes::openAtlasDetail(int tempID) {
    for (Node* child : runningScene().children()) {
        if (auto* detail = dynamic_cast<AtlasDetailMain*>(child)) return detail->updateLayer(tempID);
    }
    runningScene().emplace<AtlasDetailMain>()->updateLayer(tempID);
}

AtlasDetailMain::AtlasDetailMain() {
    setOutTouchEnabled(false);
    window_ = add(csh::createNormal("res/ncsui/AtlasDetail_Mian.json"));
    UIScale::place(window_.get());
    // Read after the window is placed and before any animation: updateLayer sets the scale to 0
    // and needs this value to grow back to.
    fullSize_ = window_->scaleX();
    for (std::size_t i = 0; i < kTabNames.size(); ++i) {
        window_->find<ui::Button>(kTabNames[i])->onTap([this, i] { changeRight(static_cast<Tab>(i + 1)); });
    }
    window_->find<ui::Widget>("Panel_20")->onTap([this] { closeScale(); });
    Node* list = window_->find("Image_4");
    ways_ = list->emplace<TroopWays>(ListOptions{
        .size = {kWaysWidth, list->height() - 12}, .pos = {(list->width() - kWaysWidth) / 2, 6}, .spacing = 55});
}

void AtlasDetailMain::updateLayer(int tempID) {
    id_ = tempID;
    const SoldierSnap* card = Tool::cardOfTroop(tempID);
    star_ = card ? card->star : DataManager::requireItem("SoldierTemp", "tempID", tempID).integer("starLevel");
    endClosing();
    setVisible(true);
    // A closing sequence still running would end by hiding the layer that is being opened, so it
    // is stopped before the new fade starts.
    stopAllActions();
    run(act::fadeTo(kOpenSeconds, kDim.a));

    fill();
    window_->setScale(0);
    // Drops a shrink left over from closeScale, which would otherwise work against the growth
    // started next.
    window_->stopAllActions();
    window_->run(act::scaleTo(kOpenSeconds, fullSize_).eased(Ease::BackOut));
}

void AtlasDetailMain::fill() {
    showUnit();
    showAttributes();
    ways_->show(id_);
    // With None stored, changeRight does not return early even if Attributes was the last tab, so
    // the colours and panes are set anew for each troop.
    tab_ = Tab::None;
    changeRight(Tab::Attributes);
}

void AtlasDetailMain::showUnit() {
    const Row& troop = DataManager::requireItem("SoldierTemp", "tempID", id_);
    Node* ground = window_->find("rolenode");
    // The same window serves one troop after another, so the previous figure has to go first; the
    // stars below are replaced likewise.
    ground->removeAllChildren();
    RoleArgs args;
    args.id = id_;
    args.jieduan = 1;
    auto* unit = ground->emplace<UIRole>(args, kUnitScale);
    unit->setPosition(kUnitPlace);
    unit->showLampstand();
    Node* stars = window_->find("starnode");
    stars->removeAllChildren();
    stars->emplace<NewStarBar>(NewStarBar::Family::Large)->updateStar(star_);

    window_->find<ui::Image>("guojiaBg")->setImage(Tool::getGuojiBackground(troop.integer("camp")));
    window_->find<engine::Label>("namebg/name")->setText(troop.text("title"));
    window_->find<ui::Image>("bingzhongimg")->setImage(wordsOf(Occupation{troop.integer("occupation")}).icon);
}

void AtlasDetailMain::showAttributes() {
    const Row& troop = DataManager::requireItem("SoldierTemp", "tempID", id_);
    // The troop needs a row for level 1, since the result is dereferenced at once.
    const Row& level = *DataManager::getLevel(id_, 1);
    const SpecialAttack& special = SpecialAttack::of(troop);
    const MainStats stats = Tool::soldierProperty(id_, star_).white;

    const auto write = [this](int row, const std::string& value) {
        window_->find<engine::Label>(fmt::format("detail{}/value", row))->setText(value);
    };
    const auto writeNumber = [&](int row, double value) { write(row, Tool::attributeText(value)); };
    write(1, wordsOf(Occupation{troop.integer("occupation")}).beats);
    writeNumber(2, troop.number("zhanli"));
    writeNumber(3, stats.physicAttack);
    writeNumber(4, stats.physicDefense);
    writeNumber(5, stats.hpMax);
    writeNumber(6, stats.attackSpeed);
    window_->find<engine::Label>("detail7/name")->setText(special.kind + std::string("攻击"));
    // Fills rows 7 to 10: first the attack column that suits this troop's special attack, whose
    // name was just written beside row 7, then the three defences.
    for (int row = 7; const char* column : {special.column, "explosionDefense", "punctureDefense", "shockDefense"}) {
        writeNumber(row++, level.number(column));
    }
    writeNumber(11, troop.number("decOil"));
    // The count starts again at 13, so these five columns land in detail13 to detail17.
    for (int row = 13; const char* column : {"hit", "dodge", "criticalGaiLv", "DefenseCrit", "criticalBeiLv"}) {
        writeNumber(row++, level.number(column));
    }

    const auto show = [this](const char* place, std::unique_ptr<Node> picture) {
        Node* holder = window_->find(place);
        holder->removeAllChildren();
        holder->add(std::move(picture))->setScale(kPatternScale);
    };
    show("mapRange", RangePictures::onMap(troop));
    show("battleRange", RangePictures::inBattle(AttackMode{troop.integer("actionWay")}));
}

void AtlasDetailMain::changeRight(Tab tab) {
    // A tap on the tab already chosen does nothing, so its content is not filled again.
    if (tab_ == tab) return;
    tab_ = tab;
    for (std::size_t i = 0; i < kTabNames.size(); ++i) {
        const bool isChosen = static_cast<Tab>(i + 1) == tab;
        Node* button = window_->find(kTabNames[i]);
        button->setZ(isChosen ? 1 : 0);
        button->setColor(isChosen ? kChosenTab : kOtherTab);
    }
    Node* pane = window_->find("Image_7");
    // The two skill panes are made on their first visit and kept. Until then their references are
    // null, hence the checks before the visibility is set.
    if (tab == Tab::Skill && !skill_) skill_ = pane->emplace<RightSkillPanle>();
    if (tab == Tab::Combinations && !combinations_) combinations_ = pane->emplace<RightGroupSkillPanle>();
    pane->find("ScrollView_4")->setVisible(tab == Tab::Attributes);
    if (skill_) skill_->setVisible(tab == Tab::Skill);
    if (combinations_) combinations_->setVisible(tab == Tab::Combinations);
    // Filled on every switch to the tab, not just when the pane is made, because the troop may
    // have changed since the pane was last shown.
    if (tab == Tab::Skill) skill_->update(id_);
    if (tab == Tab::Combinations) combinations_->update(id_, star_);
}

// Goes no further when beginClosing refuses. The window shrinks while the layer fades over the
// same tenth of a second, and only then is the layer hidden, so the animation can be seen to its
// end.
void AtlasDetailMain::closeScale() {
    if (!beginClosing()) return;
    window_->run(act::scaleTo(kCloseSeconds, 0));
    run(act::sequence({act::fadeTo(kCloseSeconds, 0), act::call([this] { setVisible(false); })}));
}

}  // namespace salient
