/*
 * Lays out a list of tabs beside a panel, with the contents built a moment after the window opens.
 * The server's reply names the closed tabs; the rest of kTabs goes into the list as pointers into
 * that static table. Both a reply and a tap change the panel through updateRightPanel(), which
 * moves shown_, and the list is refreshed afterwards because fillRow() compares each row with
 * shown_ to light it. Until build() has run, list_ and rightBg_ are empty.
 */
#include "client/Layer/Welfare/ActivityWindow.h"

#include <algorithm>
#include <utility>

#include "base/Clock.h"
#include "client/Com/Routes/Welfare.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/ActivityRed.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Layer/Welfare/Panels.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/csh.h"
#include "common/Protocol/Operat.h"

namespace salient {
namespace {

constexpr float kOpeningSeconds = 0.4f;
constexpr ListOptions kTabList{
    .size = {170, 395}, .pos = {63, 41}, .spacing = 54, .drawRunnerPra = {.pos = {{40, 41}}}};

constexpr int kPoppingRows = 8;
constexpr float kPopSeconds = 0.2f;
constexpr float kPopDelay = 0.1f;
constexpr float kPulseSeconds = 0.05f;
constexpr float kPulseScale = 1.05f;

constexpr Vec2 kRedMark{156, 43};
constexpr Vec2 kYellowMark{44, 34};

}  // namespace

/// The names of the pictures in yunYingImg/ and, for the icons and titles, its anniuzi/. The second of each is lit.
struct ActivityWindow::Tab {
    ActivityTab id;
    const char* bg;
    const char* icon;
    const char* icon2;
    const char* text;
    const char* text2;
};

// The order here is the order of the list, and the first open entry is the one shown at the start.
// Rows and shown_ hold addresses of these entries, so comparing pointers is enough to tell tabs
// apart, even after the list has been filled again.
const ActivityWindow::Tab ActivityWindow::kTabs[] = {
    {ActivityTab::gongGao, "gonggao", "btn_gonggao", "btn_gonggao_lv", "btn_gonggao02", "btn_gonggao02_lv"},
    {ActivityTab::shouChong, "shouchong", "btn_libao", "btn_libao_lv", "btn_libao02", "btn_libao02_lv"},
    {ActivityTab::yueKa, "shuangchongdali", "btn_fanhuan", "btn_fanhuan_lv", "btn_fanhuan02", "btn_fanhuan02_lv"},
    {ActivityTab::lianXu, "bg_01", "btn_lianxuchongzhi", "btn_lianxuchongzhi_lv", "btn_lianxuchongzhi_02",
     "btn_lianxuchongzhi_02_lv"},
    {ActivityTab::qianDao, "qiandao", "btn_qiandao", "btn_qiandao_lv", "btn_qiandao02", "btn_qiandao02_lv"},
    {ActivityTab::zaiXian, "bg_03", "btn_zaixianjiangli", "btn_zaixianjiangli_lv", "btn_zaixianjiangli_02",
     "btn_zaixianjiangli_02_lv"},
    {ActivityTab::baTian, "bg_02", "btn_batian", "btn_batian_lv", "btn_batian02", "btn_batian02_lv"},
    {ActivityTab::dengJi, "bg_08", "btn_dengji", "btn_dengji_lv", "btn_dengji02", "btn_dengji02_lv"},
    {ActivityTab::buChong, "bg_09", "btn_buchongtili_02", "btn_buchongtili_02_lv", "btn_buchongtili",
     "btn_buchongtili_lv"},
    {ActivityTab::huoYue, "meirihuoyue", "btn_meirihuoyue_02", "btn_meirihuoyue_02_lv", "btn_meirihuoyue",
     "btn_meirihuoyue_lv"},
    {ActivityTab::vipAward, "vipdi", "btn_vip_zongse", "btn_vip", "btn_vip02", "btn_vip02_lv"},
};

void Routes::openActivityWindow() {
    runningScene().emplace<ActivityWindow>();
}

ActivityWindow::ActivityWindow()
    : Window({.back = "frame/kuang2.png", .size = {840, 525}, .closeImg = "button/guanbi.png"}) {
    PlayerInfo::keepShown(this, [this] {
        // The player's data can change before the delayed build() has made the list.
        if (list_) list_->updateModify();
    });
    delay(kOpeningSeconds, [this] { build(); });
}

void ActivityWindow::build() {
    rightBg_ = bg()->add(csh::createNormal("res/yunyingUI/YunYingUiRight.json"))->find<ui::Image>("Image_5");
    createListView();
    sendListMsg();
}

// Replies use list_ and rightBg_, so build() calls this last. It may be called again later: the
// earlier subscription is cancelled first, so that only one keeps feeding showTabs().
void ActivityWindow::sendListMsg() {
    asked_.cancel();
    asked_ = NetworkManager::keepFresh(this, OperatFunRequest{}, Wait::AtOnce,
                                       [this](const OperatFunRequest::Reply& reply) { showTabs(reply.closes); });
}

void ActivityWindow::showTabs(const std::vector<int>& closeData) {
    std::vector<const Tab*>& tabs = list_->array();
    tabs.clear();
    for (const Tab& tab : kTabs) {
        if (std::ranges::count(closeData, static_cast<int>(tab.id)) == 0) tabs.push_back(&tab);
    }
    // The player goes on where he is, unless that tab has closed.
    if (std::ranges::count(tabs, shown_) == 0 && !tabs.empty()) updateRightPanel(tabs.front());
    list_->updateModify();
}

void ActivityWindow::createListView() {
    list_ = bg()->emplace<ListView1<const Tab*>>(kTabList);
    const auto build = [layout = cellLayout("res/yunyingUI/ActivityListItem.json")](Cell& row) {
        layout(row);
        // Rows from index 8 on appear at full size at once; the earlier ones start at scale 0 and
        // pop in one after another. Row 0 waits 0.1 * 2 = 0.2 seconds, row 7 waits 0.9.
        if (row.index() >= kPoppingRows) return;
        Node* body = row.children().front();
        body->setScale(0);
        body->run(act::sequence({act::delay(kPopDelay * static_cast<float>(row.index() + 2)), popIn(kPopSeconds)}));
    };
    list_->setAdapter({.build = build,
                       .fill = [this](Cell& row, const Tab* tab) { fillRow(row, tab); },
                       .tap = [this](Cell& row, const Tab* tab) { choose(row, tab); }});
}

void ActivityWindow::fillRow(Cell& row, const Tab* tab) {
    const auto button = [](std::string_view name) { return fmt::format("yunYingImg/anniuzi/{}.png", name); };
    const bool isLit = tab == shown_;
    row.setName(fmt::format("tab_{}", static_cast<int>(tab->id)));
    row.find("Image_2")->setVisible(isLit);
    row.find<ui::Image>("Image_3")->setImage(button(isLit ? tab->text2 : tab->text));
    row.find<ui::Image>("Image_4")->setImage(button(isLit ? tab->icon2 : tab->icon));

    Node* marked = row.children().front();
    // Yellow wins: a tab with both marks shows the yellow one alone. Both calls are made for every
    // fill, so that a mark that no longer holds is switched off too.
    const bool isYellow = ActivityRed::isYellow(tab->id);
    ShowRedPoint::LogicYellow(marked, isYellow, kYellowMark);
    ShowRedPoint::LogicRed(marked, !isYellow && ActivityRed::isRed(tab->id), kRedMark);
}

bool ActivityWindow::acceptsTap() {
    const std::int64_t now = base::Clock::now();
    // The time is stored and the earlier one returned in a single step. Taps at seconds 100, 100
    // and 101 give true, false and true.
    return std::exchange(lastTouchTime_, now) != now;
}

void ActivityWindow::choose(Cell& row, const Tab* tab) {
    if (!acceptsTap()) return;
    row.children().front()->run(
        act::sequence({act::scaleTo(kPulseSeconds, kPulseScale), act::scaleTo(kPulseSeconds, 1)}));
    // The panel moves shown_ first; the refresh then lights this row and puts out the one before.
    updateRightPanel(tab);
    list_->updateModify();
}

void ActivityWindow::updateRightPanel(const Tab* tab) {
    // Replies and repeated taps on the lit tab end here, so a panel in use is not torn down and
    // built anew.
    if (tab == shown_) return;
    shown_ = tab;
    rightBg_->setImage(fmt::format("yunYingImg/{}.png", tab->bg));
    rightBg_->removeAllChildren();
    // A tab for which no panel is created shows its background alone.
    if (std::unique_ptr<Node> panel = createActivityPanel(tab->id, *this)) rightBg_->add(std::move(panel));
}

}  // namespace salient
