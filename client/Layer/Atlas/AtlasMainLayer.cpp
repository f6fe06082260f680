/*
 * Runs the encyclopedia scene, where a list of troops and a list of combination skills share one
 * area and one of them shows at a time. switchView makes a list when it is first needed, swaps the
 * buttons that go with it and ends in filter, which stores the chosen code and loads the visible
 * list through troops or skills. Cells have a build step, which creates cards and taps, and a fill
 * step, which finds those cards again by name or tag and sets what they show. refresh reloads the
 * visible list under the stored filter.
 */
#include "client/Layer/Atlas/AtlasMainLayer.h"

#include "client/Com/Routes/Town.h"
#include "client/Com/Routes/Troop.h"
#include "client/Global/PlayerInfo.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/Card/Benefits.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Card/CardParts.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Popup/JumpWindow.h"
#include "client/Widget/csh.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

constexpr float kHeadingHeight = 44;
constexpr float kTroopsHeight = 145;
constexpr float kSkillHeight = 170;
constexpr float kFirstTroopX = 65;
constexpr float kTroopPitch = 112;
// fillTroops looks at no more places than this, so a longer row would lose its last troops;
// atlasRows likewise packs six to a row.
constexpr int kPlacesPerRow = 6;
constexpr int kFirstTroopTag = 1;
// Given to a card by addCard inside its "card" holder; the fill functions fetch the card by the
// same tag.
constexpr int kAtlasCardTag = 10;
constexpr float kMemberScale = 0.8f;
constexpr int kGrades = 6;

// The order sets the camp codes: the constructor and filter both count along from 1, so
// "germanyBtn" is camp 1 and "chinaBtn" camp 4.
constexpr std::array kCampButtons{"germanyBtn", "russiaBtn", "americaBtn", "chinaBtn"};

constexpr Color kTabOn{255, 255, 255};
constexpr Color kTabOff{198, 203, 178};

/// The hub's own lessons do not show in the encyclopedia, and it has none.
class AtlasScene : public NewMainScene {
public:
    using NewMainScene::NewMainScene;
    void showHelpLayer(Node* = nullptr, Node* = nullptr) override {}
};

// One pulse takes a second, half of it up to full opacity and half down to 100, without end.
Action marking() {
    return act::forever(act::sequence({act::fadeTo(0.5f, 255), act::fadeTo(0.5f, 100)}));
}

std::string_view headingOf(Occupation occupation) {
    switch (occupation) {
        case Occupation::Tank: return "title/tanke.png";
        case Occupation::Artillery: return "title/huopao.png";
        default: return "title/bubing.png";
    }
}

CardManager* addCard(Node& holder) {
    return holder.add(std::make_unique<CardManager>(MINICARD_TYPE), {}, kAtlasCardTag);
}

// Places count from 0 and the layout's names from 1: place 0 is "cardContainer1".
std::string memberName(std::size_t place) {
    return fmt::format("cardContainer{}", place + 1);
}

// Makes a card for the largest possible number of members, whatever the skill; fillSkill hides
// those that an entry does not need.
void buildSkill(Cell& cell) {
    cellLayout("res/ncsui/groupSkillCell.json")(cell);
    for (std::size_t place = 0; place < GroupSkillEntry::kMostTroops; ++place) {
        Node* holder = cell.find(memberName(place))->find("card");
        CardManager* card = addCard(*holder);
        card->setScale(kMemberScale);
        // The id is read at the tap and not when the cell is built, so a cell that has been filled
        // again opens the troop it now shows.
        CardParts::listenForTap(*card->bg(), CardParts::Axis::Vertical,
                                [card](const Touch&) { JumpWindow::run(Constant::TYPETAB::SOLDIER, card->id()); });
    }
}

// A troop in the formation shows its plain card. One that is owned but not fielded gets the cover
// and a tip, and one not owned gets the lock as well.
void fillMember(Node& place, const NeededTroop& troop) {
    auto* card = place.find("card")->child<CardManager>(kAtlasCardTag);
    card->resetData(Constant::TYPETAB::SOLDIER, troop.tempID, 1);
    card->hideLevel();
    card->hideAttack();
    card->hideStar();
    card->hideNum();
    const bool isFielded = troop.use == TemplateUse::InFormation;
    place.find("cover")->setVisible(!isFielded);
    place.find("tips")->setVisible(!isFielded);
    place.find("lock")->setVisible(troop.use == TemplateUse::NotOwned);
    // A fielded troop gets the second picture too, which does not matter because its tip is
    // hidden.
    place.find<ui::Image>("tips")->setImage(troop.use == TemplateUse::Owned ? "title/daishangzhen.png"
                                                                            : "title/daihuode.png");
}

void fillSkill(Cell& cell, const GroupSkillEntry& entry) {
    for (std::size_t place = 0; place < GroupSkillEntry::kMostTroops; ++place) {
        Node* member = cell.find(memberName(place));
        // Set both ways on each fill, since the cell may have shown a skill with more or fewer
        // troops before. With three needed troops, places 0 to 2 show.
        member->setVisible(place < entry.needed.size());
        if (member->isVisible()) fillMember(*member, entry.needed[place]);
    }
    const Row& skill = *entry.row;
    cell.find<ui::Image>("skillIcon")->setImage(fmt::format("{}{}.png", CardPictures::kSkillFolder, skill.text("img")));
    cell.find<engine::Label>("nameLabel")->setText(skill.text("skillName"));
    cell.find<ui::Image>("starLv")->setImage(fmt::format("title/{}.png", skill.text("skillStarLevel")));
    showBenefits(cell, skill, "提升 ");
}

}  // namespace

std::unique_ptr<Scene> Routes::atlasScene(int tempID) {
    auto scene = std::make_unique<AtlasScene>(
        HubOptions{.uifiles = {"res/package/budui_1.plist", "res/package/tujian_1.plist"}});
    scene->emplace<AtlasMainLayer>(tempID);
    scene->backToTown(0);
    return scene;
}

AtlasMainLayer::AtlasMainLayer(int pointID) : pointID_(pointID) {
    UIScale::setBmgScaleFill(add(Sprite::create({.img = "tongyong/beijingtu_1.jpg", .pos = VisibleRect::center()})));
    Node* panel = add(csh::createNormal("res/ncsui/armyInfoMainPanel.json"));
    UIScale::place(panel, {480, 225});
    container_ = panel->find("container");

    container_->find<ui::Button>("armyCardBtn")->onTap([this] { switchView(View::Troops); });
    container_->find<ui::Button>("groupSkillBtn")->onTap([this] { switchView(View::Skills); });
    container_->find<ui::Button>("allBtn")->onTap([this] { filter(0); });
    for (int camp = 1; const char* button : kCampButtons) {
        // The number is captured by value, so each button keeps its own camp although the counter
        // moves on.
        container_->find<ui::Button>(button)->onTap([this, camp] { filter(camp); });
        ++camp;
    }
    for (int grade = 1; grade <= kGrades; ++grade) {
        container_->find<ui::Button>(fmt::format("skillBtn_{}", grade))->onTap([this, grade] { filter(grade); });
    }
    // view_ is still empty here, so the switch is not skipped; it builds the troop list and loads
    // it with all camps.
    switchView(View::Troops);
    // Comes after the switch, because refresh writes into the current view's list and that list
    // must exist by then.
    PlayerInfo::keepShown(this, [this] { refresh(); });
}

void AtlasMainLayer::buildTroopList() {
    Node* area = container_->find("list");
    troops_ = area->emplace<ListView1<AtlasRow>>(ListOptions{.size = area->size(), .spacing = kTroopsHeight});
    troops_->setAdapter(
        {.build =
             [this](Cell& cell) {
                 // Every cell gets both a heading and six slots, so any cell can serve as either
                 // kind of row; fillTroops shows the one and hides the other.
                 cell.emplace<ui::Image>()->setName("heading");
                 cell.find("heading")->setPosition(cell.width() / 2, kHeadingHeight / 2);
                 for (int place = 0; place < kPlacesPerRow; ++place) {
                     Node* slot = cell.add(csh::createNormal("res/ncsui/armyInfoCell.json"), 0, kFirstTroopTag + place);
                     // Slot centres run from x = 65 in steps of 112, so the sixth stands at 65 + 5
                     // * 112 = 625.
                     slot->setPosition(kFirstTroopX + kTroopPitch * static_cast<float>(place), kTroopsHeight / 2);
                     CardManager* card = addCard(*slot->find("card"));
                     // The pulse starts once and goes on for the life of the slot; fillTroop only
                     // switches the mark's visibility.
                     slot->find("selected")->run(marking());
                     CardParts::listenForTap(*card->bg(), CardParts::Axis::Vertical,
                                             [card](const Touch&) { Routes::openAtlasDetail(card->id()); });
                 }
             },
         .fill = [this](Cell& cell, const AtlasRow& row) { fillTroops(cell, row); },
         .spacing = [](const AtlasRow& row) { return row.entries.empty() ? kHeadingHeight : kTroopsHeight; }});
}

void AtlasMainLayer::buildSkillList() {
    Node* area = container_->find("list");
    skills_ = area->emplace<ListView1<GroupSkillEntry>>(ListOptions{.size = area->size(), .spacing = kSkillHeight});
    skills_->setAdapter({.build = buildSkill, .fill = fillSkill});
}

void AtlasMainLayer::switchView(View view) {
    // Tapping the tab of the current view changes nothing, so its filter and its place in the list
    // remain.
    if (view_ == view) return;
    view_ = view;
    const bool showsTroops = view == View::Troops;
    if (showsTroops && !troops_) buildTroopList();
    if (!showsTroops && !skills_) buildSkillList();
    // Needs no null check, unlike skills_: the constructor opens the troop view first, so this
    // list exists before any other switch.
    troops_->setVisible(showsTroops);
    if (skills_) skills_->setVisible(!showsTroops);

    for (const char* button : kCampButtons) container_->find(button)->setVisible(showsTroops);
    for (int grade = 1; grade <= kGrades; ++grade) {
        container_->find(fmt::format("skillBtn_{}", grade))->setVisible(!showsTroops);
    }
    const auto drawTab = [this](const char* name, bool isChosen) {
        auto* tab = container_->find<ui::Button>(name);
        tab->setImage(isChosen ? "button/btn01.png" : "button/btn02.png");
        for (Node* label : tab->children()) label->as<engine::Label>()->setTextColor(isChosen ? kTabOn : kTabOff);
    };
    drawTab("armyCardBtn", showsTroops);
    drawTab("groupSkillBtn", !showsTroops);
    // A code means a camp in one view and a grade in the other, so it cannot be carried over. This
    // also gives a newly built list its first data and brings a list that was hidden up to date.
    filter(0);
}

// Takes effect on the current view alone: it marks the button of the code, or "allBtn" for 0, and
// gives the list a new array.
void AtlasMainLayer::filter(int code) {
    filter_ = code;
    const auto mark = [this](const std::string& name, bool isChosen) {
        auto* button = container_->find(name);
        button->setZ(isChosen ? 2 : 0);
        button->find<ui::Image>("cover")->setImage(isChosen ? "frame/bantoubai.png" : "frame/bantouhei.png");
    };
    mark("allBtn", code == 0);
    if (view_ == View::Troops) {
        // The counter advances after each comparison, so code 3 marks the third button. Code 0
        // matches none of them and clears the camp marks.
        for (int camp = 1; const char* button : kCampButtons) mark(button, code == camp++);
        troops_->setArray(troops());
    } else {
        for (int grade = 1; grade <= kGrades; ++grade) mark(fmt::format("skillBtn_{}", grade), code == grade);
        skills_->setArray(skills());
    }
}

std::vector<AtlasRow> AtlasMainLayer::troops() const {
    // The roster expects no value for "all"; a plain 0 would be compared with the camp column as
    // if it were a camp.
    return atlasRows(filter_ == 0 ? std::nullopt : std::optional(filter_));
}

std::vector<GroupSkillEntry> AtlasMainLayer::skills() const {
    std::vector<GroupSkillEntry> entries;
    for (const Row* row : atlasSkills(filter_ == 0 ? std::nullopt : std::optional(filter_))) {
        entries.emplace_back(*row);
    }
    return entries;
}

// A row without entries is a heading and hides all six slots. Otherwise the heading is hidden and
// slots show up to the number of entries, so a last row of two troops leaves four slots hidden.
void AtlasMainLayer::fillTroops(Cell& cell, const AtlasRow& row) {
    auto* heading = cell.child<ui::Image>("heading");
    heading->setVisible(row.entries.empty());
    heading->setImage(headingOf(row.occupation));
    for (int place = 0; place < kPlacesPerRow; ++place) {
        Node* slot = cell.child(kFirstTroopTag + place);
        slot->setVisible(place < std::ssize(row.entries));
        if (slot->isVisible()) fillTroop(*slot, row.entries[static_cast<std::size_t>(place)]);
    }
}

// Below the card one of three states shows: nothing more for a recruited troop, the recruit button
// once the fragments suffice, or the progress panel while they do not. The cover lies over the
// card in both of the latter.
void AtlasMainLayer::fillTroop(Node& slot, const AtlasEntry& entry) {
    auto* card = slot.find("card")->child<CardManager>(kAtlasCardTag);
    // The card is drawn as a new one, at level 1, even if the player's own is higher; only the
    // star comes from the entry.
    card->resetData(Constant::TYPETAB::SOLDIER, entry.tempID(), 1,
                    CardSnap{.tempID = entry.tempID(), .level = 1, .jieDuan = 1, .star = entry.star});
    card->hideLevel();
    card->hideAttack();
    card->hideNum();
    slot.find("cover")->setVisible(!entry.isRecruited);
    slot.find("selected")->setVisible(entry.tempID() == pointID_);

    auto* button = slot.find<ui::Button>("recruitBtn");
    button->setVisible(entry.canRecruit());
    // Set again on each fill, as the slot may have belonged to another troop. The id is copied, so
    // the tap does not depend on the entry still existing.
    button->onTap([this, tempID = entry.tempID()] { recruit(tempID); });
    slot.find("infoBg")->setVisible(!entry.isRecruited && !entry.canRecruit());
    slot.find<engine::Label>("numLabel")->setText(fmt::format("{}/{}", entry.fragments, entry.fragmentsNeeded()));
    // Starting with 100.0 keeps the fraction: 1 of 3 fragments gives 33.3 and not 33.
    slot.find<ui::LoadingBar>("barFg")->setPercent(100.0 * entry.fragments / entry.fragmentsNeeded());
}

// Only sends the request; neither the entries nor the cells change here.
void AtlasMainLayer::recruit(int tempID) {
    NetworkManager::sendPack(ProSoldierRequest{.isAll = false, .soldierTempID = tempID});
}

/// Keeps the list where it has been scrolled to.
void AtlasMainLayer::refresh() {
    if (view_ == View::Troops) {
        // Replaces the content of the list's own array, where filter would hand over a new one
        // with setArray. The hidden list is left as it is, since switchView loads it again before
        // it is seen.
        troops_->array() = troops();
        troops_->updateModify();
    } else {
        skills_->array() = skills();
        skills_->updateModify();
    }
}

}  // namespace salient
