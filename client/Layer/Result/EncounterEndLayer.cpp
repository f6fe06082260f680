/*
 * Builds the result screen of a map event in two ways that share one private constructor, which
 * lays out the crest, the node files and the return button. An encounter has its names and rewards
 * at hand and fills them in at once. A field battle hides the name plates, reports itself first,
 * and gets its title, stars and rewards when the reply comes. Both end in the same reward list,
 * and the button leads back to the stage map through the loading screen.
 */
#include "client/Layer/Result/EncounterEndLayer.h"

#include <algorithm>

#include "client/Com/Routes/Campaign.h"
#include "client/Global/BattleOptions.h"
#include "client/Global/Reports.h"
#include "client/Global/RunState.h"
#include "client/Layer/Result/ResultCrest.h"
#include "client/Scene/FightScene.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Factories.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/Transition/Loading.h"
#include "client/Widget/csh.h"

namespace salient {
namespace {

constexpr Color kEncounterVeil{0, 0, 0, 178};
constexpr Color kPlayerColor{0, 119, 94};
constexpr Color kOpponentColor{231, 120, 74};
constexpr Vec2 kGroundPlace{0, -140};
constexpr float kLeaveSeconds = 0.5f;

constexpr const char* kLostTitle = "jiesuan/shibaijiangli.png";
constexpr const char* kStarTitles[] = {"jiesuan/zi_03.png", "jiesuan/zi_04.png", "jiesuan/zi_05.png"};
/// In the order in which they are earned.
constexpr const char* kStars[] = {"Image_5", "Image_6", "Image_4"};

constexpr float kEncounterCardPitch = 92;
constexpr int kCardTag = 123;

}  // namespace

std::unique_ptr<Node> Routes::encounterResult(EncounterEndArgs args) {
    return std::make_unique<EncounterEndLayer>(args);
}

EncounterEndLayer::EncounterEndLayer(bool isWin) : Veil(kEncounterVeil) {
    Tool::setInitGameSpeed();
    auto* crest = emplace<ResultCrest>(isWin);
    // The crest itself is given no stars: those of a won field battle are put on the centre image
    // by showFieldResult.
    crest->showStars(0);
    crest->add(Sprite::create({.img = "jiesuan/jiesuandi.png", .pos = kGroundPlace}), -1);
    crest->paper()->add(csh::createNormal("res/ncsui/encounterNode.json"));
    crest->paper()->add(csh::createNormal("res/ncsui/encounterBtn.json"));
    // Lookups by name, here and in the other constructors, need the node files above to be in the
    // tree already.
    find<ui::Button>("returnBtn")->onTap([this] { onNextButtonClicked(); });
}

EncounterEndLayer::EncounterEndLayer(const EncounterEndArgs& args)
    : EncounterEndLayer(args.isWin == FightOutcome::Won) {
    const bool isWin = args.isWin == FightOutcome::Won;
    // args.leftName keeps the player's colour on either side: after a win it goes on the left
    // plate, after a loss on the right one. Any outcome other than Won is laid out as a loss.
    showName(isWin ? "leftNameBg" : "rightNameBg", args.leftName, kPlayerColor);
    showName(isWin ? "rightNameBg" : "leftNameBg", args.rightName, kOpponentColor);
    find<ui::Image>("awardTitle")->setImage(isWin ? "jiesuan/huoshengjiangli.png" : kLostTitle);
    createListView(args.itemid);
}

EncounterEndLayer::EncounterEndLayer(const FieldBattle& battle) : EncounterEndLayer(battle.isWin == FightOutcome::Won) {
    find("leftNameBg")->setVisible(false);
    find("rightNameBg")->setVisible(false);
    const bool isWin = battle.isWin == FightOutcome::Won;
    // The star count is reported as it came; showFieldResult limits it just for display.
    const RunEventRequest request{.guanKaTempID = runState.YEZHAN_GUANKATEMPID,
                                  .isWin = isWin,
                                  .starLevel = battle.star,
                                  .pickMoney = runState.ThearticlefallsGold};
    // The reply may come after the constructor has returned, so battle is captured as a copy, and
    // after the layer has gone, so self is tested first. A refused reply leaves the title and the
    // list unfilled, but the return button has been wired by then.
    const auto show = [=, self = Ref(this)](const RunEventRequest::Reply& reply) {
        if (reply.refused || !self) return;
        self->showFieldResult(isWin, battle.star);
        self->createListView(Tool::zipAwards(reply.awardTypes, reply.awardTempIDs, reply.awardCounts));
    };
    PlayerInfo::reportUntilServed<RunEventRequest>(request, show);
}

void EncounterEndLayer::showName(const char* plate, const std::string& name, Color color) {
    auto* label = find(plate)->child<engine::Label>("nameLabel");
    label->setText(name);
    label->setTextColor(color);
}

void EncounterEndLayer::showFieldResult(bool isWin, int star) {
    // Keeps the index into kStarTitles and kStars within 1 to 3: 0 is shown as one star and 5 as
    // three. With 2, the title is zi_04.png and Image_5 and Image_6 light up. A loss uses neither
    // array.
    star = std::clamp<int>(star, 1, std::ssize(kStars));
    find<ui::Image>("awardTitle")->setImage(isWin ? kStarTitles[star - 1] : kLostTitle);
    auto* centre = find<ui::Image>("centerSprite");
    centre->setImage(isWin ? "jiesuan/zi_07.png" : "jiesuan/zi_06.png");
    if (!isWin) return;
    const Node* stars = centre->add(csh::createNormal("res/ncsui/fightEndStar.json"));
    for (int i = 0; i < star; ++i) stars->find(kStars[i])->setVisible(true);
}

void EncounterEndLayer::createListView(std::vector<Award> awards) {
    find("nothing")->setVisible(awards.empty());
    Node* container = find("awardContainer");
    // The list is as wide as its cards, up to the container, and is centred in it. In a container
    // 400 wide, two awards give 2 * 92 = 184 and a start at 108; five would need 460, so the list
    // takes all 400 and starts at 0. Without awards the width is 0 and the "nothing" node shows
    // instead.
    const Size size{std::min(container->width(), kEncounterCardPitch * static_cast<float>(awards.size())),
                    container->height()};
    auto* list = container->emplace<ListView1<Award>>(ListOptions{.size = size,
                                                                  .pos = {(container->width() - size.width) / 2, 0},
                                                                  .spacing = kEncounterCardPitch,
                                                                  .direction = ui::Direction::Horizontal,
                                                                  .closeDrawRunner = true,
                                                                  .closeBorder = true});
    // build makes the card of a cell and fill puts an award into it; kCardTag is what lets fill
    // find the card again.
    const auto build = [list](Cell& cell) {
        auto* card = cell.add(std::make_unique<CardManager>(GOODSCARD_TYPE), 0, kCardTag);
        card->setPosition(cell.size().center());
        card->showClickTips();
        card->setLocalNode(list->tableView());
    };
    const auto fill = [](Cell& cell, const Award& award) { cell.child<CardManager>(kCardTag)->resetData(award); };
    // The awards are moved away only here, because the width above is worked out from their
    // number.
    list->setAdapter({.array = std::move(awards), .build = build, .fill = fill});
}

void EncounterEndLayer::onNextButtonClicked() {
    if (!beginClosing()) return;
    Loading::createAndRun([] { leaveBattleFor(Routes::lastStageMapScene(), kLeaveSeconds); }, true);
}

}  // namespace salient
