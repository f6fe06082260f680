/*
 * Shows the line-up of another player or of a computer's army in a small window. A caller that has
 * the units uses `openLineUpViewer`; one that has only a player goes through `lookUpLineUp`, which
 * asks the server and opens the window if the answer holds any units. The type held by `Army`
 * tells the two kinds apart, and both the texts and the strip of units depend on it. The
 * constructor fills the window in one pass.
 */
#include "client/Layer/Arena/QualifyingLayer.h"

#include "client/Com/Routes/MessageBox.h"
#include "client/Global/Lookups.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CommanderAvatar.h"
#include "client/Widget/Card/FormationControlThree.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr int kViewerZ = 2001;  ///< Above the windows that open it.
constexpr Size kViewerSize{623, 317};
constexpr Vec2 kViewerDrop{0, -10};
constexpr Vec2 kViewerStripPlace{kViewerSize.width / 2, -12};
/// Without ranks and wins, the power of a computer's army takes their place.
constexpr Vec2 kNpcPowerShift{40, 50};

constexpr float kViewerFlagScale = 0.85f;

}  // namespace

QualifyingLayer::QualifyingLayer(const ViewedPlayer& player, const Army& army, const ViewedCommander& commander)
    : Window(
          {.back = "background/xingzhi.png", .size = kViewerSize, .closeImg = "button/guanbi.png", .layer = kViewerZ}),
      info_(bg()->add(csh::createNormal("res/ncsui/PaiWeiHeroHand.json"))) {
    info_->setPosition(kViewerSize.center() + kViewerDrop);
    describe(player, std::holds_alternative<std::vector<int>>(army));
    createBottomCard(army);
    createCommander(commander);
}

void QualifyingLayer::describe(const ViewedPlayer& player, bool isNpc) {
    // An absent value hides its label instead of leaving the layout's text to show.
    const auto write = [this](const char* label, const std::optional<std::string>& text) {
        auto* widget = info_->find<engine::Label>(label);
        widget->setVisible(text.has_value());
        if (text) widget->setText(*text);
    };
    const auto number = [](std::optional<int> value) {
        return value ? std::optional(std::to_string(*value)) : std::nullopt;
    };
    write("Label_3_7", player.name);
    write("Label_3_8", fmt::format("等级:{}", player.level));
    info_->find<ui::Image>("head_icon")->setImage(Tool::getAvatartPathByID(player.headIcon));

    write("Label_4", number(player.rank));
    // These parts belong to the rank and disappear with it, so that no caption stands without a
    // number.
    for (const char* part : {"Label_3", "line_2"}) info_->find(part)->setVisible(player.rank.has_value());
    write("Label_3_5", number(player.winNumber));
    info_->find("Label_3_3")->setVisible(player.winNumber.has_value());

    // A custom value takes the place of the power, and `customString` can replace the caption.
    // Without the latter the layout's own caption stays.
    write("Label_3_6", number(player.customValue ? player.customValue : player.fight));
    auto* caption = info_->find<engine::Label>("Label_3_4");
    caption->setVisible(player.customString || player.fight);
    if (player.customString) caption->setText(*player.customString);
    // The shift adds to the present position, so it must run once per window; the constructor's
    // single call to `describe` ensures this.
    if (!isNpc || player.customValue) return;
    for (const char* part : {"Label_3_4", "Label_3_6"}) {
        info_->find(part)->setPosition(info_->find(part)->position() + kNpcPowerShift);
    }
}

void QualifyingLayer::createCommander(const ViewedCommander& commander) {
    info_->find("Image_1")->emplace<CommanderAvatar>(AvatarDesc{.id = commander.leaderID});
    info_->find("panel_flag")->emplace<ui::Image>(Tool::getGuojiBackground(commander.camp))->setScale(kViewerFlagScale);
    info_->find("img_name")->child<engine::Label>("name")->setText(commander.leaderName);
}

void QualifyingLayer::createBottomCard(const Army& army) {
    using Mode = FormationControlThree::Mode;
    // The mode follows from the same alternative that `std::visit` passes on below, so it matches
    // the kind of units that `updateList` gets.
    const bool isNpc = std::holds_alternative<std::vector<int>>(army);
    auto* strip = bg()->emplace<FormationControlThree>(isNpc ? Mode::Computer : Mode::OtherPlayer);
    strip->setPosition(kViewerStripPlace);
    std::visit([strip](const auto& units) { strip->updateList(units); }, army);
}

void viewLineUp(const QualifyingSnap& player) {
    // The ranking entry already holds what the window tells of the player; the reply adds the
    // units and the commander.
    Routes::lookUpLineUp({.roleID = player.playerID, .fucID = LookFormationRequest::kByPlayerId, .ext = ""},
                         {.name = player.name,
                          .level = player.level,
                          .headIcon = player.headIcon,
                          .rank = player.rank,
                          .winNumber = player.winNumber,
                          .fight = player.fight});
}

void Routes::openLineUpViewer(const ViewedPlayer& player, const LookFormationRequest::Reply& lineUp) {
    runningScene().emplace<QualifyingLayer>(player, lineUp.formationGridSnaps,
                                            ViewedCommander{lineUp.leaderName, lineUp.leaderID, lineUp.camp});
}

// No request is needed here, as the caller supplies the monsters and the commander.
void Routes::openLineUpViewer(const ViewedPlayer& player, const std::vector<int>& monsterIDs,
                              const ViewedCommander& commander) {
    runningScene().emplace<QualifyingLayer>(player, monsterIDs, commander);
}

void Routes::lookUpLineUp(const LookFormationRequest& request, const ViewedPlayer& player) {
    // The player is copied into the callback, which can run after this method has returned.
    NetworkManager::sendPack(&runningScene(), request, Wait::AtOnce,
                             [player](const LookFormationRequest::Reply& lineUp) {
                                 // Refusal is tested first, so that a refused reply without units
                                 // does not raise the notice that the opponent has no line-up.
                                 if (lineUp.refused) return;
                                 if (lineUp.formationGridSnaps.empty()) {
                                     Routes::showNotice("对方无布阵信息");
                                 } else {
                                     openLineUpViewer(player, lineUp);
                                 }
                             });
}

}  // namespace salient
