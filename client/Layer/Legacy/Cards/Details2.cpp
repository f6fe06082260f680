/*
 * Builds the older detail window of one card, filling a ready-made layout once in the constructor.
 * The header comes from the card's snapshot and its table rows, the worn pieces go into their slot
 * panels, and a scrolling sheet takes the skill, the range and the attributes. Nothing here
 * listens for later changes, so the window keeps the values it was opened with. The two buttons
 * pass only the card's ID on to the merge and advance routes.
 */
#include "client/Layer/Legacy/Cards/Details2.h"

#include "client/Com/Routes/LegacyTroop.h"
#include "client/Layer/Legacy/Cards/CardViews.h"
#include "client/Layer/Troop/TroopCards.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Card/RangePictures.h"
#include "client/Widget/Card/SkillBlock.h"
#include "client/Widget/Card/TroopSheet.h"
#include "client/Widget/Older/GoodsCard1.h"
#include "client/Widget/csh.h"
#include "common/Stats/Parsers.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr std::string_view kFolder = "ccsui";
constexpr Size kSheetSize{240, 345};
constexpr Vec2 kSheetPlace{0, 2};
constexpr float kSkillBlockHeight = 90;
constexpr float kMapRangeHeight = 88;
constexpr float kWornScale = 0.75f;
constexpr float kLineBelow = 34;

}  // namespace

// An ID that has no card data opens nothing, so callers need not check it first.
void Routes::openOlderCardDetail(Id soldierID, bool withButtons) {
    if (const auto card = DataManager::getDataBySoldierID(soldierID)) {
        runningScene().emplace<Details2>(*card, withButtons);
    }
}

Details2::Details2(const CardData& card, bool withButtons)
    : Window({.back = "bingzhongshengji_dikuang.png", .size = {600, 426}, .closeImg = "cha.png"}) {
    bg()->add(csh::createNormal("res/ccsui/BuiDuiXiangXi.json"))->setPosition(bg()->size().center());
    showHeader(card);
    showEquipment(card.serverData);
    addSheet(card);
    showButtons(withButtons, card.serverData.soldierID);
}

// The labels are found by the names in the layout file, so a name changed there must be changed
// here too.
void Details2::showHeader(const CardData& card) {
    const SoldierSnap& snap = card.serverData;
    const auto write = [this](const char* label, std::string text) {
        find<engine::Label>(label)->setText(std::move(text));
    };
    CardViews::showUnit(*find("RolePanel"), snap);
    find<ui::Image>("Image_9")->setImage(CardPictures::nameBar(snap.jieDuan));
    find<ui::Image>("XingJiPanel")->setImage(CardPictures::gradeLetter(card.soldier->integer("starLevel")));
    find<ui::Image>("BingZhongPanel")->setImage(CardPictures::largeOccupationIcon(card.occupation()));
    write("Label_8_0", card.fusion().text("jieDuanName"));
    write("Label_9", fmt::format("等级:{}", snap.level));
    write("Label_9_2", fmt::format("经验:{}", snap.exp));
    write("Label_9_4", fmt::format("战斗力:{}", snap.fightValue));
    write("Label_9_3", "统率力:" + card.soldier->text("levelPoint"));
    write("Label_9_2_0", "克制兵种: " + TroopCards::beatenArm(card.occupation()));
}

void Details2::showEquipment(const SoldierSnap& card) {
    for (const BagGoodsSnap& worn : card.soldierEquipslotList) {
        // The panels count from 1 and the slots from 0: slotIndex 2 goes into Panel_33. A slot
        // without a snapshot, or without a panel in the layout, is skipped.
        Node* place = worn.snap ? tryFind(fmt::format("Panel_3{}", worn.slotIndex + 1)) : nullptr;
        if (!place) continue;
        auto* piece = place->emplace<GoodsCard1>(GoodsCard1Desc{.id = worn.snap->goodsTempID, .pos = {}});
        piece->setScale(kWornScale);
        piece->setPosition(place->size().center());
    }
}

void Details2::addSheet(const CardData& card) {
    auto* sheet = find("Image_5")->emplace<TroopSheet>(kSheetSize, kFolder);
    sheet->setAnchor({});
    sheet->setPosition(kSheetPlace);

    // A card without an active skill gets no block, and the sheet then starts with the range
    // heading.
    if (const Row* skill = TroopCards::activeSkill(card.serverData)) {
        auto block = std::make_unique<SkillBlock>(kFolder);
        block->showSkill(*skill);
        // The block must be set up before it moves into the sheet, because the pointer here is
        // empty afterwards.
        block->find(/*given*/ "badge")->setVisible(false);
        sheet->place(std::move(block), kSkillBlockHeight);
    }
    sheet->heading("攻击范围");
    sheet->place(RangePictures::onMap(*card.soldier), kMapRangeHeight);

    // Sums up what the worn pieces add. Each attribute below reads its base value from the level
    // row and its addition from this sum, under the same column name.
    const PropertyAddition worn = EquipPropertyParser::getParser(card.serverData.soldierEquipslotList);
    const auto ofLevel = [&](const char* name, const char* column) {
        sheet->attribute(name, card.level->number(column), worn.column(column));
    };
    sheet->heading("基本属性");
    ofLevel("血量", "hpMax");
    ofLevel("攻击", "physicAttack");
    ofLevel("防御", "physicDefense");
    ofLevel("速度", "attackSpeed");
    sheet->fieldAttributes(card);
    sheet->heading("战术属性");
    sheet->attribute("视野范围", card.soldier->number("view"));
    ofLevel("雨天适应性", "rainyDay");
    ofLevel("雪天适应性", "snowyDay");
    ofLevel("山地适应性", "mountain");
    ofLevel("城镇适应性", "thetown");
    sheet->scrollToPercent(0);
}

void Details2::showButtons(bool shown, Id soldierID) {
    auto* merge = find<ui::Button>("Button_7");
    auto* advance = find<ui::Button>("Button_7_0");
    merge->setVisible(shown);
    advance->setVisible(shown);
    // The handlers copy the ID, since they run after the card reference given to the constructor
    // may be gone.
    merge->onTap([soldierID] { Routes::openCardMerge(soldierID); });
    advance->onTap([soldierID] { Routes::openOlderAdvance(soldierID); });
    // Without the buttons the command points move to 34 below the fight value: with that label at
    // y 100, they stand at y 66.
    if (!shown) find("Label_9_3")->setPosition(find("Label_9_4")->position() - Vec2{0, kLineBelow});
}

}  // namespace salient
