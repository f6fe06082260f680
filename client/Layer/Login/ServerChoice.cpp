/*
 * Shows the current server, lets the player pick another from a paged list, and passes the wish to
 * enter on to `handlers_`. `show` must run before the screen is used, since it supplies the list
 * and the current server that the taps rely on. `setOpen` switches between the main face and the
 * list. A tap on a group changes the page, and a tap on a slot goes through `pick` to
 * `setCurServer`, which also writes the choice to `chosenServer`.
 */
#include "client/Layer/Login/ServerChoice.h"

#include <fmt/format.h>

#include "client/Global/ChosenServer.h"
#include "client/Global/Settings.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"
#include "engine/UI/TableView.h"

namespace salient {
namespace {

using engine::Label;

constexpr const char* kHealthNotice =
    "抵制不良游戏，\n拒绝盗版游戏。\n注意自我保护，\n谨防受骗上当。\n"
    "适度游戏益脑，\n沉迷游戏伤身。\n合理安排时间，\n享受健康生活。";
constexpr float kNoticeFontSize = 20;
constexpr float kNoticeMargin = 10;

constexpr float kGroupRowHeight = 50;
constexpr Size kGroupPlateSize{184, 46};
constexpr float kGroupFontSize = 22;
constexpr float kGroupListShare = 0.7F;
constexpr float kGroupListBottom = 64;
constexpr float kLabelGap = 8;

constexpr const char* kMainFace[] = {"allButtonBG", "selectServerBtn", "waringword"};
constexpr const char* kOpenFace[] = {"lastServerBg", "serverListBg", "AllServerBg"};

constexpr Color kGrey = Color::rgb(0xa5a9a2);
// Indexed by `GameServer::Load`, so the colours must keep the order of its values.
constexpr Color kColorOfLoad[] = {Color::rgb(0x8fe05a), Color::rgb(0xf2cd45), Color::rgb(0xff7058), kGrey};

Color colorOf(GameServer::Load load) {
    return kColorOfLoad[static_cast<size_t>(load)];
}

std::string slotName(int slot) {
    return fmt::format("server{}", slot + 1);
}

// The labels that show one server; their names begin alike.
struct ServerLabels {
    Label* number;
    Label* name;
    Label* state;  // The button of the current server has none.

    ServerLabels(const Node& parent, const std::string& prefix)
        : number(parent.find<Label>(prefix + "NumberLabel")),
          name(parent.find<Label>(prefix + "NameLabel")),
          state(parent.tryFind<Label>(prefix + "StateLabel")) {}

    // The order matters, as each step measures the one before: the name starts where the number
    // ends, and "10区" ends further right than "9区". The state is set before its left edge is read
    // as the limit. With the name at 60 and the state at 200, the name gets 200 - 8 - 60 = 132.
    void show(int id, std::string shownName, std::string stateText = {}) const {
        number->setText(fmt::format("{}区", id));
        name->setX(number->bounds().right() + kLabelGap);
        name->setText(std::move(shownName));
        if (state) state->setText(std::move(stateText));
        const float limit = state ? state->bounds().left() : name->parent()->width();
        name->shrinkToFit({limit - kLabelGap - name->x(), 0});
    }
};

}  // namespace

ServerChoice::ServerChoice(Handlers handlers) : handlers_(std::move(handlers)) {
    add(csh::create("res/ncsui/selectServerLayer.json"));
    addHealthNotice();
    addGroupList();

    find<ui::Button>("enterBtn")->onTap([this] { handlers_.enter(*current_); });
    for (const char* name : {"selServerBtn", "selectServerBtn"})
        find<ui::Button>(name)->onTap([this] { setOpen(true); });
    for (int slot = 0; slot < ServerList::kPageSize; ++slot) {
        // The button knows only its slot; which server that means is worked out at the tap, from
        // the page then shown.
        find<ui::Button>(slotName(slot))->onTap([this, slot] { pick(slot); });
    }
    // Hidden until `show` has set `current_`, which the enter button dereferences.
    setVisible(false);
}

void ServerChoice::show(ServerList list) {
    list_ = std::move(list);
    // Comes before the list is drawn, because `setServerList` marks the current server and needs
    // `current_`.
    setCurServer(list_.preselected());
    find<ui::TableView>("groups")->reload();
    setServerList(list_.pageOf(current_->id()));
    find<Label>("versioncode")->setText("版本号:" + Tool::getCurrentVersion());
    setOpen(false);
    setVisible(true);
}

void ServerChoice::addHealthNotice() {
    Node* panel = find("waringword");
    auto* notice = panel->emplace<Label>(kHealthNotice, kNoticeFontSize);
    notice->setAnchor(Anchor::TopLeft);
    // With the anchor at the top left the text grows downwards from just below the panel's upper
    // edge.
    notice->setPosition(kNoticeMargin, panel->height() - kNoticeMargin);
}

void ServerChoice::addGroupList() {
    Node* panel = find("AllServerBg");
    auto* groups = panel->emplace<ui::TableView>(Size{panel->width(), panel->height() * kGroupListShare});
    groups->setName("groups");
    groups->setPosition(0, kGroupListBottom);

    // Looks the group up in `list_` at each call, so the rows follow a list that a later `show`
    // brings in.
    const auto groupOf = [this](const ui::TableCell& row) {
        return list_.groups().at(static_cast<size_t>(row.index()));
    };
    // `build` creates the plate and an empty label, and `fill` only sets the text, finding the
    // label by the name given in `build`.
    groups->setSource({
        .count = [this] { return static_cast<int>(list_.groups().size()); },
        .length = [](int) { return kGroupRowHeight; },
        .build =
            [](ui::TableCell& row) {
                row.emplace<ui::Image>("denglu/slot.png", kGroupPlateSize)->setPosition(row.localBounds().center());
                auto* label = row.emplace<Label>("", kGroupFontSize);
                label->setName("range");
                label->setPosition(row.localBounds().center());
            },
        .fill = [groupOf](ui::TableCell& row) { row.child<Label>("range")->setText(ServerList::label(groupOf(row))); },
    });
    groups->onCellTap([this, groupOf](ui::TableCell& row) { setServerList(groupOf(row)); });
}

void ServerChoice::setOpen(bool isOpen) {
    for (const char* name : kMainFace) find(name)->setVisible(!isOpen);
    for (const char* name : kOpenFace) find(name)->setVisible(isOpen);
    // The page may have been drawn for an earlier choice, so it is filled again to move the mark
    // to the current server.
    if (isOpen) setServerList(page_);
    handlers_.faceChanged(isOpen);
}

void ServerChoice::setCurServer(const GameServer& server) {
    // A copy, so the current server stays valid when `list_` is replaced.
    current_ = server;
    server.store();
    chosenServer.GAME_CUR_SERVER_ID = server.id();
    chosenServer.GAME_CUR_SERVER_NAME = server.name();

    ServerLabels(*find("selectServerBtn"), "server").show(server.id(), server.name());
    const ServerLabels row(*find("lastServerBg"), "lastServer");
    row.show(server.id(), server.markedName(), server.stateText());

    // Unlike the list, this row does not grey a server that its back state keeps closed.
    const bool keepsColors = !server.isInService();
    for (Label* label : {row.number, row.name})
        label->setTextColor(keepsColors || server.canEnter() ? Color::White : kGrey);
    row.state->setTextColor(keepsColors ? Color::White : colorOf(server.load()));
}

void ServerChoice::setServerList(ServerList::Page page) {
    page_ = page;
    // A page includes both ends, so `last` below `first` means that it holds nothing. The
    // difference is then negative, and no slot is shown below.
    const bool isEmpty = page.last < page.first;
    find<Label>("serverListTitleLabel")
        ->setText(isEmpty ? "服务器" : fmt::format("服务器 {}-{}", page.first, page.last));

    for (int slot = 0; slot < ServerList::kPageSize; ++slot) {
        Node* button = find(slotName(slot));
        button->setVisible(slot <= page.last - page.first);
        if (!button->isVisible()) continue;

        // Ids on a page run without gaps: on a page from 11 to 13, slot 2 is server 13 and slot 3
        // is hidden.
        const int id = page.first + slot;
        const GameServer& server = list_.at(id);
        const std::string state = server.stateText();
        const ServerLabels labels(*button, "server1");
        // A server without a state text is shown here as "忙碌"; the row of the current server
        // leaves it blank.
        labels.show(id, server.markedName(), state.empty() ? "忙碌" : state);
        for (Label* label : {labels.number, labels.name}) label->setTextColor(server.canEnter() ? Color::White : kGrey);
        labels.state->setTextColor(colorOf(server.load()));
        button->child("server1Select")->setVisible(id == current_->id());
    }
}

void ServerChoice::pick(int slot) {
    const GameServer& server = list_.at(page_.first + slot);
    // A tap on a closed server changes nothing and leaves the list open.
    if (!server.canEnter()) return;
    setCurServer(server);
    setOpen(false);
}

}  // namespace salient
