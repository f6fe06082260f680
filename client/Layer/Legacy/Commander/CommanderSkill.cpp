/*
 * Lists a commander's skills and asks the server to use the one tapped. Name, picture and
 * description come from the tables by the skill's template, while the request names the skill by
 * its skillID. A tap goes from the item's button through its callback to onItemTap. The list is
 * built once from the record, so a later change of the skill in use does not show in it.
 */
#include "client/Layer/Legacy/Commander/CommanderSkill.h"

#include "client/Global/Commanders.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/BaseRichText.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/UI/ListView.h"

namespace salient::older {
namespace {

constexpr float kSkillDescSize = 15;
constexpr Color kSkillDescColor = Color::rgb(0x3a2a16);

// Gives the rows of both tables one shape, so that the card and the item need not know where a
// skill comes from.
struct SkillText {
    std::string name;
    std::string picture;
    std::string desc;
    std::string values;  ///< For the markers of `desc`.
};

/// Troops' skills and commanders' are in two tables.
SkillText textOf(int skillTempID) {
    // The troops' table is asked first and wins if both have the id. Only when it gives no row is
    // the commanders' table consulted, which must then have one.
    if (const Row* skill = DataManager::getSkill(skillTempID)) {
        return {skill->text("name"), CardPictures::icon(CardPictures::kSkillFolder, skillTempID),
                skill->text("skillDesc"), skill->text("number")};
    }
    const Row& skill = DataManager::requireItem("ZhiHuiGuanSkillTemp", "tempID", skillTempID);
    // Here the picture's name comes from the img column, not from the template.
    return {skill.text("name"), std::string(CardPictures::kSkillFolder) + skill.text("img"), skill.text("skillDesc"),
            skill.text("number")};
}

}  // namespace

CommanderSkillCard::CommanderSkillCard(int skillTempID) {
    add(csh::createNormal("res/ccsui/MiniCard.json"));
    const SkillText skill = textOf(skillTempID);
    find<engine::Label>("name")->setText(skill.name);
    find<ui::Image>("icon")->setImage(skill.picture);
}

CommanderSkillItem::CommanderSkillItem(const Desc& desc) {
    Node* panel = add(csh::createNormal("res/ccsui/CommanderSkillItem.json"));
    // The layout is only a child, so the item itself is given its size.
    setSize(panel->size());
    panel->find("card")->emplace<CommanderSkillCard>(desc.id);
    const SkillText skill = textOf(desc.id);
    Node* box = panel->find("desc");
    // The text gets the whole box, centred in it.
    box->add(BaseRichText::create(
        skill.desc, skill.values,
        {.pos = box->size().center(), .size = box->size(), .defColor = kSkillDescColor, .fontSize = kSkillDescSize}));
    auto* button = panel->find<ui::Button>("btn_use");
    button->setText(desc.isUse ? "使用中" : "使用");
    // The skill in use cannot be chosen again.
    button->setEnabled(!desc.isUse);
    // Copies the id, since desc is only a reference to the caller's object.
    button->onTap([this, id = desc.skillID] {
        if (onTap_) onTap_(id);
    });
}

CommanderSkill::CommanderSkill(int leaderTempID) : leaderTempID_(leaderTempID) {
    Node* panel = add(csh::createNormal("res/ccsui/CommanderSkill.json"));
    // Only runs the callback: it neither sends a choice, as the items do that, nor closes the
    // panel.
    panel->find<ui::Button>("btn_ok")->onTap([this] {
        if (onTap_) onTap_();
    });
    panel->find<ui::Button>("btn_close")->onTap([this] { removeFromParent(); });
    auto* list = panel->find<ui::ListView>("skills");
    for (const SkillSnap& skill : PlayerInfo::getCommanderByID(leaderTempID)->skillSnapList) {
        auto item = std::make_unique<CommanderSkillItem>(
            CommanderSkillItem::Desc{skill.tempID, skill.skillID, skill.isUse, leaderTempID});
        // Every item reports here with its own skillID, so one handler serves them all.
        item->setOnTap([this](Id skillID) { onItemTap(skillID); });
        list->addItem(std::move(item));
    }
}

// Sends without waiting for a reply. The commander is looked up at the tap, because the request
// needs his leaderID and the panel keeps only the template.
void CommanderSkill::onItemTap(Id skillID) const {
    const CommanderEntry& commander = *PlayerInfo::getCommanderByID(leaderTempID_);
    NetworkManager::sendPack(ChooseLeaderSkillRequest{.leaderID = commander.leaderID, .skillID = skillID});
}

}  // namespace salient::older
