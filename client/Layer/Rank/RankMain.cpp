/*
 * Shows four leaderboards under tabs, one at a time, and the player's own place. `choose` marks a
 * tab and asks the server for its list; `resolveNetwork` puts the reply into the list, which calls
 * `setModeData` for the rows. `chosen_` changes with the tap and `shown_` with the reply, so a
 * difference between them means that an answer is outstanding. A tap on a row fetches that
 * player's formation and opens the line-up viewer.
 */
#include "client/Layer/Rank/RankMain.h"

#include <algorithm>

#include "client/Com/Routes/LineUpViewer.h"
#include "client/Global/Lookups.h"
#include "client/Global/PlayerInfo.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"
#include "engine/UI/Button.h"

namespace salient {

// Ties a tab to its request type, its list in the reply and the name of its values. A new
// leaderboard needs an entry here as well as a button and pictures named after `tab`.
struct RankMain::Category {
    std::string_view tab;
    RankType type;
    // A pointer to member: it names which of the reply's lists to read, and is applied in
    // `resolveNetwork`.
    std::vector<RankData> RankRequest::Reply::*rows;
    std::string_view typeName;

    static const std::array<Category, 4> kAll;
};

// The order matters, as `onEnterTransitionFinish` picks the first and the last entry by position.
// The entries are static, so pointers and references to them stay valid for callbacks.
const std::array<RankMain::Category, 4> RankMain::Category::kAll{{
    {"zhanli", RankType::FightValue, &RankRequest::Reply::fightValueRankDataList, "战力"},
    {"caifu", RankType::Money, &RankRequest::Reply::moneyRankDataList, "金币"},
    {"guanka", RankType::GuanKa, &RankRequest::Reply::guanKaRankDataList, "关卡数"},
    {"chengjiu", RankType::Chengjiu, &RankRequest::Reply::chengjiuRankDataList, "成就点"},
}};

namespace {

using engine::Label;

constexpr Size kListSize{545, 320};
constexpr int kMedals = 3;
constexpr int kSlidingRows = 4;
constexpr float kSlideSeconds = 0.2f;
constexpr float kSlideSecondsPerRank = 0.1f;
constexpr int kLastExactRank = 200;
constexpr int kChosenTabZ = 2;

// Ranks 1 to 3 get a medal in place of the number: rank 2 loads "rank/02.png" and "rank/n2.png".
// From rank 4 on the number is shown and the medal hidden. Both are switched each time, since the
// frame may have held another rank before.
void showRank(ui::Image& frame, int rank) {
    const bool hasMedal = rank <= kMedals;
    frame.setImage(hasMedal ? "rank/tou.png" : "rank/tou02.png");
    auto* number = frame.child<Label>("lab_title");
    auto* medal = frame.child<ui::Image>("Image_28");
    number->setText(std::to_string(rank));
    number->setVisible(!hasMedal);
    medal->setVisible(hasMedal);
    if (!hasMedal) return;
    medal->setImage(fmt::format("rank/0{}.png", rank));
    medal->child<ui::Image>("Image_29")->setImage(fmt::format("rank/n{}.png", rank));
}

}  // namespace

RankMain::RankMain(RankType tab) : root_(add(csh::createNormal("res/ncsui/vwk_rank_main.json"))), firstTab_(tab) {
    UIScale::place(root_.get());
    // Without an icon the picture from the layout stays.
    if (const std::string& icon = PlayerInfo::state.player.headIcon; !icon.empty()) {
        root_->find<ui::Image>("Image_24")->setImage(Tool::getAvatartPathByID(icon));
    }
    root_->find<Label>("Label_25")->setText(PlayerInfo::state.player.name);
    for (const Category& category : Category::kAll) {
        root_->child<ui::Button>(category.tab)->onTap([this, &category] { choose(category); });
    }
    createListView();
    EventHelper::addListener(this, Constant::Event::NET_RESYNCED, [this] {
        // Asks again for a tab whose answer has not come. Before the first choice both pointers
        // are null and therefore equal, so `chosen_` is never dereferenced while null.
        if (chosen_ != shown_) choose(*chosen_);
    });
}

std::string RankMain::rankText(int myRank) {
    // 0 stands for unranked. 200 is written as "200", while 201 becomes "201+".
    return myRank == 0 ? "未上榜" : fmt::format("{}{}", myRank, myRank > kLastExactRank ? "+" : "");
}

void RankMain::sort() {
    std::ranges::stable_sort(list_->array(), std::greater{}, &RankData::value);
    list_->updateModify();
}

Node* RankMain::createButtions(Node& container) {
    constexpr Vec2 kInset{15, -50};
    Node* panel = container.add(csh::createNormal("res/ccsui/vwk_rank_buttons.json")->child("panel")->detach());
    panel->setAnchor(Anchor::TopLeft);
    panel->setPosition(Vec2{0, container.height()} + kInset);
    return panel;
}

void RankMain::onEnterTransitionFinish() {
    // Achievement points open the last entry; any other type, money and stages included, opens the
    // first. The request waits until the scene transition is over.
    delay(0, [this] { choose(firstTab_ == RankType::Chengjiu ? Category::kAll.back() : Category::kAll.front()); });
}

void RankMain::createListView() {
    list_ = root_->find("Panel_9/Image_20")
                ->emplace<ListView1<RankData>>(ListOptions{.size = kListSize, .pos = {12, 12}, .spacing = 80});
    list_->setAdapter({
        .build = [](Cell& cell) { cell.add(csh::createNormal("res/ncsui/vwk_rank_item.json"), 0, csh::kRootTag); },
        .fill = [this](Cell& cell, const RankData& row) { setModeData(cell, row); },
        .tap = [this](Cell& cell, const RankData& row) { look_palyer(row, cell.index() + 1); },
    });
}

void RankMain::choose(const Category& category) {
    // Set before the request goes out, so that a resync can tell which tab still lacks its answer.
    chosen_ = &category;
    for (const Category& other : Category::kAll) {
        const bool isChosen = &other == &category;
        auto* tab = root_->child<ui::Button>(other.tab);
        tab->setImage(isChosen ? "button/btn_small_normal.png" : "button/btn_small_disable.png");
        // The picture follows the tab's name: "rank/caifu02.png" when chosen, "rank/caifu.png"
        // otherwise.
        tab->child<ui::Image>("Image")->setImage(fmt::format("rank/{}{}.png", other.tab, isChosen ? "02" : ""));
        // Draws the chosen tab above its neighbours.
        tab->setZ(isChosen ? kChosenTabZ : 0);
    }
    NetworkManager::sendPack(this, RankRequest{.type = category.type}, Wait::AtOnce,
                             [this, &category](const RankRequest::Reply& reply) { resolveNetwork(category, reply); });
}

void RankMain::resolveNetwork(const Category& category, const RankRequest::Reply& reply) {
    shown_ = &category;
    // Must be set before the list is filled, as `setModeData` writes it into the rows.
    typeName_ = category.typeName;
    // Holds only during `setArray`. Rows filled at that time may slide in; rows filled later, such
    // as by scrolling, appear in place.
    isReloading_ = true;
    list_->setArray(reply.*category.rows);
    isReloading_ = false;
    // A refusal gets a word of its own, to keep it apart from rank 0, which means unranked.
    root_->find<Label>("Label_26")->setText(reply.refused ? "未知" : rankText(reply.myRank));
}

void RankMain::setModeData(Cell& cell, const RankData& row) const {
    // The rank is the row's position in the list, not a field of the data, so the rows have to
    // arrive in order.
    const int rank = cell.index() + 1;
    Node* item = cell.child(csh::kRootTag);
    Node* plate = item->child("btn_bg");
    showRank(*plate->child<ui::Image>("img_bg1"), rank);
    plate->child<ui::Image>("img_msg")->setImage(Tool::getAvatartPathByID(row.headIcon));
    plate->child<Label>("lab_title")->setText(row.name);
    plate->child<Label>("lab_time")->setText(std::to_string(row.level));
    plate->find<Label>("lab_attack")->setText(typeName_);
    plate->find<Label>("lab_att_val")->setText(Tool::numberFormat(row.value));

    const bool slidesIn = isReloading_ && rank <= kSlidingRows;
    // A slide begun for earlier content would otherwise go on moving the item after it is placed.
    item->stopAllActions();
    // Starts one list width to the right, at x 545, if it slides in. Otherwise it goes straight to
    // 0, which also undoes a slide that was cut short.
    item->setPosition(slidesIn ? kListSize.width : 0, 0);
    // Lower rows take longer: rank 1 needs 0.3 seconds and rank 4 needs 0.6, so they settle one
    // after the other.
    if (slidesIn) item->run(act::moveTo(kSlideSeconds + kSlideSecondsPerRank * rank, {0, 0}));
}

void RankMain::look_palyer(const RankData& row, int rank) {
    const LookFormationRequest request{.roleID = row.playerID, .fucID = LookFormationRequest::kByPlayerId, .ext = ""};
    // Copies the row, since the list may hold other data by the time the answer arrives.
    const auto answered = [this, row, rank](const LookFormationRequest::Reply& reply) {
        if (!reply.formationGridSnaps.empty()) return create_info_layer(row, rank, reply);
        // An empty formation that was not refused means there is nothing to show for this player.
        // A refusal gets no message here.
        if (!reply.refused) ShowText::createAndRun("无此玩家信息!");
    };
    NetworkManager::sendPack(this, request, Wait::AtOnce, answered);
}

void RankMain::create_info_layer(const RankData& row, int rank, const LookFormationRequest::Reply& reply) {
    Routes::openLineUpViewer({.name = row.name,
                              .level = row.level,
                              .headIcon = row.headIcon,
                              .rank = rank,
                              .customValue = row.value,
                              .customString = typeName_},
                             reply);
}

}  // namespace salient
