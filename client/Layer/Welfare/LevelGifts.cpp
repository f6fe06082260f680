/*
 * Lists the level gifts the player has not taken, two to a row, with one button that takes the
 * first of them. The panel needs both the player's level and the server's list of taken levels; a
 * change in either leads to refresh. refresh works out the gifts left through levelGiftsLeft,
 * stores the first one's level in lingquMiniLevel_ and sets the button by it. A successful claim
 * appends to taken_ and goes through the same refresh.
 */
#include <algorithm>
#include <array>
#include <optional>

#include "client/Global/PlayerInfo.h"
#include "client/Layer/Welfare/LevelGiftOrder.h"
#include "client/Layer/Welfare/PanelParts.h"
#include "client/Layer/Welfare/Panels.h"
#include "client/Widget/Card/CardRecord.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Operat.h"

namespace salient {
namespace {

using Constant::TYPETAB;

constexpr int kHeldBackAbove = 100;
// Stands for "no gift left". isOpen compares it with the player's level, so the button stays
// locked as long as that level is below it.
constexpr int kNoGiftLevel = 50000;

constexpr Vec2 kGiftButtonPlace{310, 70};
constexpr Vec2 kGiftButtonShift{-30, 10};
constexpr ListOptions kGiftList{.size = {500, 290}, .pos = {30, 90}, .spacing = 105};
constexpr float kHalfScale = 0.9f;
constexpr float kHalves[] = {40, 305};

std::string nameOf(const Award& award) {
    // An award without a template row gives an empty name. Fragments use the title with a suffix,
    // soldiers the title alone, and other types the name.
    const Row* row = CardLookup::templateOf(award.type, award.id);
    if (!row) return "";
    if (award.type == TYPETAB::SUIPIAN) return row->text("title") + std::string(CardLookup::kFragmentSuffix);
    return row->text(award.type == TYPETAB::SOLDIER ? "title" : "name");
}

/// The gifts for reaching a level, which are taken in their order.
class LevelGiftsPanel : public Node {
public:
    LevelGiftsPanel();

private:
    /// A row of the list.
    using Pair = std::array<const Row*, 2>;

    void refresh();
    void listGifts();
    static void fillHalf(Node& half, const Row* gift);
    bool isOpen() const { return lingquMiniLevel_ <= PlayerInfo::state.player.level; }
    void take();

    std::optional<std::vector<int>> taken_;  ///< The levels of the gifts taken, once known.
    int lingquMiniLevel_ = kNoGiftLevel;     ///< The level of the first gift left.
    Ref<ui::Button> button_;
    Ref<ListView1<Pair>> list_;
};

LevelGiftsPanel::LevelGiftsPanel() {
    button_ = PanelParts::addButton(*this, "ChongZhiBtn", kGiftButtonPlace, kGiftButtonShift);
    // Hidden until the taken levels are known, as neither of its texts could be right before then.
    button_->setVisible(false);
    button_->onTap([this] { take(); });
    list_ = emplace<ListView1<Pair>>(kGiftList);
    const auto build = [](Cell& row) {
        for (int side = 0; side < 2; ++side) {
            Node* half = row.add(csh::createNormal("res/yunyingUI/DengJiLiBaoItem.json"), 0, side);
            half->setScale(kHalfScale);
            half->setX(kHalves[side]);
        }
    };
    list_->setAdapter({.build = build, .fill = [](Cell& row, const Pair& pair) {
                           for (int side = 0; side < 2; ++side) fillHalf(*row.child(side), pair[side]);
                       }});
    PlayerInfo::keepShown(this, [this] { refresh(); });
    NetworkManager::keepFresh(this, ViewLevelRequest{}, Wait::AtOnce, [this](const ViewLevelRequest::Reply& reply) {
        taken_ = reply.levels;
        refresh();
    });
}

void LevelGiftsPanel::refresh() {
    // The player's data may call this before the server has answered. Treating unknown as "nothing
    // taken" would offer gifts the player already has.
    if (!taken_) return;
    // Must come before the button is set, because isOpen reads the lingquMiniLevel_ that this
    // computes.
    listGifts();
    PanelParts::showButton(*button_, isOpen(), isOpen() ? "领取奖励" : "不可领取");
    button_->setTouchEnabled(isOpen());
    button_->setVisible(true);
}

void LevelGiftsPanel::listGifts() {
    std::vector<int> levels;
    for (const Row* gift : DataManager::getTempData("levelReward")) levels.push_back(gift->integer("level"));
    const std::vector<int> left = levelGiftsLeft(levels, *taken_);
    lingquMiniLevel_ = left.empty() ? kNoGiftLevel : left.front();

    // Rounds up: five gifts make (5 + 1) / 2 = 3 rows, and the fifth, i = 4, lands in row 2 on the
    // left. The right half there stays null and fillHalf hides it.
    std::vector<Pair> pairs((left.size() + 1) / 2);
    for (std::size_t i = 0; i < left.size(); ++i) {
        pairs[i / 2][i % 2] = &DataManager::requireItem("levelReward", "level", left[i]);
    }
    list_->array() = std::move(pairs);
    list_->updateModify();
}

void LevelGiftsPanel::fillHalf(Node& half, const Row* gift) {
    // Set both ways, so that a half hidden for want of a gift returns when its row is filled with
    // one.
    half.setVisible(gift != nullptr);
    if (!gift) return;
    half.find<engine::Label>("Label_4")->setText(gift->text("title"));
    half.find("Image_1")->setVisible(PlayerInfo::state.player.level >= gift->integer("level"));

    std::string diamonds, coins, item;
    for (const Award& award : Tool::splitActivityAward(gift->text("reward"))) {
        if (award.type == TYPETAB::GOOLD) {
            diamonds = fmt::format("钻石: X{}", award.num);
        } else if (award.type == TYPETAB::MONEY) {
            coins = fmt::format("金币: X{}", award.num);
        } else {
            item = fmt::format("{}: X{}", nameOf(award), award.num);
        }
    }
    // Diamonds come first, then coins, then the item, whatever their order in the reward text.
    // Empty lines are dropped so the rest move up, and the resize brings back blanks that clear
    // the unused labels. With coins and an item, the third label is emptied.
    std::vector<std::string> lines{diamonds, coins, item};
    std::erase(lines, "");
    lines.resize(3);
    const char* const labels[] = {"Label_4_0", "Label_4_1", "Label_4_2"};
    for (int i = 0; i < 3; ++i) half.find<engine::Label>(labels[i])->setText(lines[i]);
}

void LevelGiftsPanel::take() {
    if (!isOpen()) {
        ShowText::createAndRun("没有可领取的奖励", PanelParts::kToastSeconds);
        return;
    }
    // The level is copied because refresh may move lingquMiniLevel_ on before the answer comes.
    const auto taken = [this, level = lingquMiniLevel_](const LevelRewardRequest::Reply& reply) {
        if (reply.refused) return;
        // An answer can be accepted and still report failure; then a message is shown and the gift
        // stays in the list.
        if (reply.isSuccess != 1) {
            ShowText::createAndRun("领取失败!", PanelParts::kToastSeconds);
            return;
        }
        ShowText::createAndRun("领取成功!", PanelParts::kToastSeconds);
        PanelParts::showAwards(
            Tool::splitActivityAward(DataManager::requireItem("levelReward", "level", level).text("reward")),
            "等级礼包");
        // Has to go at the end, since levelGiftsLeft takes the last entry as the gift taken most
        // recently.
        taken_->push_back(level);
        refresh();
        PanelParts::clearMark(ActivityTab::dengJi);
    };
    NetworkManager::sendClaim(this, LevelRewardRequest{.level = lingquMiniLevel_}, taken);
}

}  // namespace

std::vector<int> levelGiftsLeft(const std::vector<int>& gifts, const std::vector<int>& taken) {
    // Relies on gifts being in ascending order and on taken being in the order of taking. With
    // gifts 90, 100, 110 and 120, a last entry of 90 leaves the untaken ones up to 100. A last
    // entry of 100 leaves just 110, one of 110 leaves 120, and after 120 nothing is left.
    const int last = taken.empty() ? 0 : taken.back();
    if (last >= kHeldBackAbove) {
        const auto found = std::ranges::find(gifts, last);
        if (found == gifts.end() || found + 1 == gifts.end()) return {};
        return {found[1]};
    }
    std::vector<int> left;
    std::ranges::copy_if(gifts, std::back_inserter(left),
                         [&](int level) { return level <= kHeldBackAbove && std::ranges::count(taken, level) == 0; });
    return left;
}

std::unique_ptr<Node> createLiBao() {
    return std::make_unique<LevelGiftsPanel>();
}

}  // namespace salient
