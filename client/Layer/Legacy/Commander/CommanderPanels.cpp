/*
 * Builds panels about a commander from layout files and fills them from the player's records. They
 * keep his template and look the record up at each updateUI, which also runs when they enter the
 * scene. The item cards on two of them are chosen once, in the constructor, so his record must
 * exist by then. What the main buttons do is left to callbacks from the owner.
 */
#include "client/Layer/Legacy/Commander/CommanderPanels.h"

#include <algorithm>

#include "client/Global/Commanders.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Legacy/Commander/OfficerPictures.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/UI/Button.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

// Ordered from the lowest, so that a grade less one is the index: 1 gives d and 5 gives s.
constexpr std::string_view kGradeLetters = "dcbas";
// The columns of the row. They pair by index with the widget names on the next line, so both lists
// must keep the same order and length.
constexpr const char* kOfficerArms[] = {"buBing", "tank", "huoPao"};
constexpr const char* kArmWidgets[] = {"bubing", "tank", "huopao"};
constexpr int kPropertySlots = 4;
constexpr int kMenuButtons = 4;

/// Of an affinity, from "1" to "5"; anything else is the lowest.
char gradeLetter(const CommanderEntry& commander, const char* arm) {
    const int grade = commander.row.integer(arm);
    return kGradeLetters[grade >= 1 && grade <= std::ssize(kGradeLetters) ? grade - 1 : 0];
}

void showWho(const Node& panel, const CommanderEntry& commander) {
    panel.find<engine::Label>("name")->setText(commander.name);
    panel.find<ui::Image>("portrait")->setImage(OfficerPictures::portrait(commander.leaderTempID));
    const std::string flag = OfficerPictures::flag(commander.camp);
    // An empty path means that there is no flag for his camp; the widget is then hidden and keeps
    // its old image.
    panel.find("flag")->setVisible(!flag.empty());
    if (!flag.empty()) panel.find<ui::Image>("flag")->setImage(flag);
}

}  // namespace

// The id has to be set before updateUI, which looks up both name and picture by it.
CommanderItemCard::CommanderItemCard(int goodsTempID) : id(goodsTempID) {
    add(csh::createNormal("res/ccsui/MiniCard.json"));
    updateUI();
}

void CommanderItemCard::updateUI() {
    find<engine::Label>("name")->setText(DataManager::getGoodsData(id)->text("name"));
    find<ui::Image>("icon")->setImage(CardPictures::icon(CardPictures::kItemFolder, id));
}

CommanderProperty::CommanderProperty(int leaderTempID) : id_(leaderTempID) {
    add(csh::createNormal("res/ccsui/CommanderProperty.json"));
    for (int slot = 1; slot <= kPropertySlots; ++slot) {
        // The slots show no equipment here; a tap on one only says that the function is not open
        // yet.
        find<ui::Button>(fmt::format("equip_{}", slot))->onTap([] { ShowText::createAndRun("此功能暂未开放!"); });
    }
}

void CommanderProperty::updateUI() {
    const CommanderEntry& commander = *PlayerInfo::getCommanderByID(id_);
    // Shared with the unlock panel, whose layout therefore needs the same names for these widgets.
    showWho(*this, commander);
    const auto write = [this](const char* label, std::string text) {
        find<engine::Label>(label)->setText(std::move(text));
    };
    write("level", fmt::format("Lv {}", commander.level));
    write("command", commander.row.text("consumeLevelPoint"));
    write("yongqi", commander.row.text("yongQi"));
    write("moulue", commander.row.text("mouLue"));
    write("meili", commander.row.text("meiLi"));
    write("yizhi", commander.row.text("yiZhi"));
    // The bar shows the same two numbers as a percentage: 50 of 200 gives 25. Its divisor is kept
    // at 1 or more, so a needed amount of 0 does not divide by zero.
    write("exp", fmt::format("{}/{}", commander.exp, commander.expOfUpgrade));
    // A locked commander takes no experience yet.
    find<ui::LoadingBar>("exp_bar")->setPercent(100.0 * commander.exp / std::max(1, commander.expOfUpgrade));
    find<ui::Image>("badge")->setImage(OfficerPictures::badge(commander.jieDuan));
    for (std::size_t i = 0; i < std::size(kOfficerArms); ++i) {
        // The letter is part of the file name here, in lower case: grade 4 takes the picture
        // ending in a.
        find<ui::Image>(kArmWidgets[i])
            ->setImage(
                fmt::format("zhihuiguan/zhihuiguan_icon_pingzhi_{}.png", gradeLetter(commander, kOfficerArms[i])));
    }
}

CommanderPropertyUnlock::CommanderPropertyUnlock(int leaderTempID) : id_(leaderTempID) {
    add(csh::createNormal("res/ccsui/CommanderUnlock.json"));
    // Tells which item the price is counted in; showPrice later reads the id back from this card.
    card_ = find("card")->emplace<CommanderItemCard>(PlayerInfo::getCommanderByID(id_)->row.integer("itemid"));
}

void CommanderPropertyUnlock::setOnTap(std::function<void()> callback) {
    find<ui::Button>("btn_unlock")->onTap(std::move(callback));
}

void CommanderPropertyUnlock::updateUI() {
    const CommanderEntry& commander = *PlayerInfo::getCommanderByID(id_);
    showWho(*this, commander);
    for (std::size_t i = 0; i < std::size(kOfficerArms); ++i) {
        // Written as text and not as a picture, so it is a capital: grade 4 reads A.
        const auto letter = static_cast<char>(std::toupper(gradeLetter(commander, kOfficerArms[i])));
        find<engine::Label>(kArmWidgets[i])->setText(std::string(1, letter));
    }
    showPrice(commander);
}

void CommanderPropertyUnlock::showPrice(const CommanderEntry& commander) {
    // Counted in items from the bag, not in the commander's fragments. With a price of 50 and 30
    // held, the text says that 20 are lacking and the bar stands at 60. From 50 on he can be
    // unlocked, and a surplus takes the percentage above 100.
    const int price = commander.row.integer("itemcount");
    const int held = PlayerInfo::getBagItemCountByID(card_->id);
    find<engine::Label>("text")->setText(held < price ? fmt::format("还差{}解锁", price - held) : "可解锁");
    find<ui::LoadingBar>("progress")->setPercent(100.0 * held / price);
}

CommanderLevelUp::CommanderLevelUp(int leaderTempID) : id_(leaderTempID) {
    add(csh::createNormal("res/ccsui/CommanderLevelUp.json"));
    card_ = find("card")->emplace<CommanderItemCard>(PlayerInfo::getCommanderByID(id_)->row.integer("itemid"));
    // The panel closes itself, without telling its owner.
    find<ui::Button>("btn_back")->onTap([this] { removeFromParent(); });
}

void CommanderLevelUp::setOnTap(std::function<void()> callback) {
    find<ui::Button>("btn_up")->onTap(std::move(callback));
}

void CommanderLevelUp::updateUI() {
    // Only the badge is refreshed; the item card stays as the constructor made it.
    find<ui::Image>("badge")->setImage(OfficerPictures::badge(PlayerInfo::getCommanderByID(id_)->jieDuan));
}

CommanderMenu::CommanderMenu() {
    add(csh::createNormal("res/ccsui/CommanderMenu.json"));
    for (int number = 1; number <= kMenuButtons; ++number) {
        auto* button = find<ui::Button>(fmt::format("button_{}", number));
        // Looks at onTap_ when the tap comes, so the callback may be set after construction, and
        // without one nothing happens. The number passed on is the tag from the layout, not the
        // one in the button's name.
        button->onTap([this, tag = button->tag()] {
            if (onTap_) onTap_(tag);
        });
    }
}

}  // namespace salient
