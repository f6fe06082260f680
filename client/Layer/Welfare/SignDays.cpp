/*
 * Holds the logic of the monthly sign-in apart from any screen. ofMonth() cuts the month's table
 * into rows, and tapped() either offers a recharge or sends the sign-in. On success it shows the
 * award, clears the tab's mark and passes the new state to the caller, in that order.
 */
#include "client/Layer/Welfare/SignDays.h"

#include "client/Com/Routes/Vip.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Welfare/PanelParts.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "common/Data/DataManager.h"

namespace salient::SignDays {
namespace {

/// The server says which day it has signed: a new one may have begun since the screen was filled.
void showSigned(const SignReply& before, const SignReply& after) {
    const Row& day = DataManager::requireItem("SignTemp", "month", after.month, "tempID", after.totalSign);
    Award award = Tool::splitGoods1(day.text("reward"));
    // An unchanged count means that the tap took the extra for a day already signed. From 4 to 5
    // signed days with vipSign 1, the reward came doubled at once; from 4 to 4 it is the single
    // extra.
    const bool isExtra = after.month == before.month && after.totalSign == before.totalSign;
    const bool isDoubled = !isExtra && after.vipSign == 1;
    if (isDoubled) award.num *= 2;
    PanelParts::showAwards({award}, isExtra ? "VIP签到额外奖励" : isDoubled ? "VIP签到奖励" : "签到奖励");
}

}  // namespace

std::vector<std::vector<SignDay>> ofMonth(int month) {
    std::vector<std::vector<SignDay>> rows;
    for (const Row* day : DataManager::getDataInsertTable("SignTemp", "month", month)) {
        // A month of 31 days gives six full rows and a seventh with one day.
        if (rows.empty() || rows.back().size() == kPerRow) rows.emplace_back();
        rows.back().push_back({.tempID = day->integer("tempID"),
                               .reward = Tool::splitGoods1(day->text("reward")),
                               .vipLevel = day->integer("vipLevel"),
                               .isShow = day->integer("isShow") == 1,
                               .img = day->text("img"),
                               .grayImg = day->text("imgGrey")});
    }
    return rows;
}

void tapped(Node& screen, const SignReply& state, const SignDay& day, std::function<void(const SignReply&)> onSigned) {
    // With daySign 1 the day itself is signed, so the tap can only be for the VIP extra. A player
    // at level 2 tapping a day of level 3 gets the offer and no request is sent.
    if (state.daySign == 1 && PlayerInfo::state.player.vipLevel < day.vipLevel) {
        TipsWindow::create({.msg = fmt::format("升级到VIP{}可额外获取一次签到奖励，是否前往充值？", day.vipLevel),
                            .style = TipsWindow::Style::OkCancel,
                            .callBackOk = Routes::openVip});
        return;
    }
    // The state is copied, since the screen may replace its own before the reply arrives, and
    // showSigned() has to compare with the one at the tap.
    const auto onReply = [state, onSigned = std::move(onSigned)](const SignReply& reply) {
        if (reply.refused) return;
        showSigned(state, reply);
        PanelParts::clearMark(ActivityTab::qianDao);
        onSigned(reply);
    };
    NetworkManager::sendClaim(&screen, SignInRequest{}, onReply);
}

}  // namespace salient::SignDays
