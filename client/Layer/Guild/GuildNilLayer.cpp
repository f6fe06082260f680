/*
 * Runs three tabs that share one content slot and moves on to a rebuilt guild scene once the
 * player belongs to a guild. openTab() removes the former page before it adds the next, so
 * content_ is the page in view. The list of guilds to join is drawn from offered_, which outlives
 * the page. Founding a guild, joining an open one and the push for members all end in toScene(),
 * which merges them into one change of scene.
 */
#include "client/Layer/Guild/GuildNilLayer.h"

#include <charconv>

#include "client/Com/CacheManager.h"
#include "client/Layer/Guild/GuildIconLayer.h"
#include "client/Layer/Guild/GuildPanel.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Rules/GuildRules.h"
#include "engine/UI/Button.h"
#include "engine/UI/TextField.h"

namespace salient {
namespace {

constexpr const char* kFirstEmblem = "res/not_package/guild_icon/1.png";
// The order is that of the tab numbers passed to openTab(): list, create, find.
constexpr const char* kTabMarks[] = {"Image_63", "Image_63_0", "Image_63_1"};
constexpr float kSceneDelay = 1;
constexpr int kSceneAction = 1;
constexpr float kGuildRowPitch = 90;
constexpr float kRowNoticeHeight = 40;
constexpr int kPoppingRows = 5;
constexpr int kAnybodyJoins = 1;

// Rule 0 takes members on application and rule 1 at once. Any other value, such as -1, counts as
// closed and gets the grey button.
bool takesMembers(int rule) {
    return rule == 0 || rule == kAnybodyJoins;
}

std::string_view joinCaption(int rule) {
    return rule == 0 ? "申请加入" : rule == kAnybodyJoins ? "直接加入" : "无法加入";
}

void showNotice(Cell& cell, const GuildSnap& guild) {
    auto* notice = cell.find<engine::Label>("lab_notice");
    notice->setText(guild.notice.empty() ? "军团宣言:无" : guild.notice);
    notice->shrinkToFit({0, kRowNoticeHeight});
}

}  // namespace

GuildNilLayer::GuildNilLayer(std::vector<GuildSnap> offered) : offered_(std::move(offered)) {
    CacheManager::addSpriteFrames("res/package/juntuan_1.plist");
    setBackground("background/bg.png");
    panel_ = add(csh::createNormal("res/ncsui/GuildNilLayerMain.json"));
    UIScale::place(panel_.get());
    panel_->find<ui::Button>("tab_list")->onTap([this] { showInsertGuild(); });
    panel_->find<ui::Button>("tab_create")->onTap([this] { showCreateGuild(); });
    panel_->find<ui::Button>("tab_find")->onTap([this] { showFindGuild({}, "找到的军团会显示在这里"); });
    showInsertGuild();
    waitForReader(*this);
    // Only members are told: the player has just become one.
    NetworkManager::addPushListener<GuildMemberNotify>(this, [this](const auto&) { toScene(); });
}

// The new guilds are stored even when another tab is open, and showInsertGuild() picks them up the
// next time it runs.
void GuildNilLayer::refresh(std::vector<GuildSnap> offered) {
    offered_ = std::move(offered);
    if (!list_) return;
    list_->array() = offered_;
    list_->updateModify();
    waitForReader(*this);
}

// The page is owned by the node named panel; content_ only refers to it. The mark of the chosen
// tab is shown and the others are hidden.
Node* GuildNilLayer::openTab(int tab, std::unique_ptr<Node> content) {
    for (int i = 0; i < std::ssize(kTabMarks); ++i) panel_->find(kTabMarks[i])->setVisible(i == tab);
    // Removing the first tab's page also takes its list away, which is what the test of list_ in
    // refresh() relies on.
    if (content_) content_->removeFromParent();
    content_ = panel_->find("panel")->add(std::move(content));
    return content_.get();
}

void GuildNilLayer::showInsertGuild() {
    Node* page = openTab(0, std::make_unique<Node>());
    list_ = page->emplace<ListView1<GuildSnap>>(ListOptions{.size = {674, 385}, .spacing = kGuildRowPitch});
    list_->setAdapter(
        {.array = offered_,
         .build = cellLayout("res/ncsui/GuildAllListItem.json"),
         .fill =
             [this](Cell& cell, const GuildSnap& guild) {
                 cell.find<engine::Label>("lab_name")
                     ->setText(fmt::format("{}({}/{})", guild.name, guild.count, guild.limitCount));
                 cell.find<engine::Label>("lab_level")->setText(fmt::format("需要等级: {}", guild.joinMinLevel));
                 showNotice(cell, guild);
                 cell.find<ui::Image>("icon")->setImage(guildEmblem(guild.icon));
                 auto* join = cell.find<ui::Button>("btn_join");
                 join->setText(std::string(joinCaption(guild.isAutoAgree)));
                 join->setImage(takesMembers(guild.isAutoAgree) ? "kit/button_green.png" : "kit/button_grey.png");
                 // The ID and rule are copied, since refresh() may replace the array while the
                 // cell stays.
                 join->onTap([this, id = guild.guildID, rule = guild.isAutoAgree] { sendAddMsg(id, rule); });
             },
         .tap = [](Cell& cell, const GuildSnap&) { bounceRow(*cell.find("back")); }});
    int row = 0;
    for (Cell* cell : list_->tableView()->cells()) {
        // Rows one to five start after 0.2, 0.3, 0.4, 0.5 and 0.6 s; later ones are there at once.
        if (++row <= kPoppingRows) growIn(*cell->find("back"), 0.1f + row / 10.0f);
    }
}

void GuildNilLayer::showCreateGuild() {
    Node* form = openTab(1, csh::createNormal("res/ncsui/GuildCreateLayer.json"));
    form->find<engine::Label>("lab_name")->setText("军团名称");
    form->find<engine::Label>("lab_icon")->setText("军团图标");
    form->find<engine::Label>("lab_cost")->setText("创建花费");
    form->find<engine::Label>("lab_price")->setText(fmt::format("X {}", kGuildFoundingPrice));
    // Reset whenever the form opens, so an emblem chosen on an earlier visit is not sent with a
    // fresh form.
    guildIconName_ = kFirstEmblem;
    form->find<ui::Button>("btn_icon")->onTap([this] { showAllIcon(); });
    form->find<ui::Button>("btn_create")->onTap([this] { sendMsgCreateGuild(); });
}

void GuildNilLayer::showAllIcon() {
    openGuildPanel<GuildIconLayer>([self = Ref(this)](const std::string& icon) {
        if (!self) return;
        self->guildIconName_ = icon;
        // By now content_ may be a page without such a node, so its absence is accepted; the path
        // is kept in guildIconName_ either way.
        if (auto* picture = self->content_->tryFind<ui::Image>("icon")) picture->setImage(icon);
    });
}

void GuildNilLayer::sendMsgCreateGuild() {
    const CreateGuildRequest request{.name = content_->find<ui::TextField>("txt_name")->text(), .icon = guildIconName_};
    NetworkManager::sendPack(this, request, [this](const CreateGuildRequest::Reply& reply) {
        // Without success the form stays open with what was typed.
        if (reply.isSuccess != 1) return;
        ShowText::createAndRun("创建成功");
        toScene();
    });
}

// Builds the whole page again for each result, so the number typed before is cleared. It serves
// the first opening too, with no guilds and a hint as the note.
void GuildNilLayer::showFindGuild(std::vector<GuildSnap> found, const std::string& note) {
    Node* page = openTab(2, csh::createNormal("res/ncsui/GuildFindLayer.json"));
    page->find<engine::Label>("lab_id")->setText("军团ID");
    page->find<ui::Button>("btn_find")->onTap([this] { sendMsgFindGuild(); });
    page->find<engine::Label>("lab_note")->setText(note);
    // Kept in a local and not in list_, so refresh() cannot overwrite a search result with the
    // guilds on offer.
    auto* list =
        page->find("list")->emplace<ListView1<GuildSnap>>(ListOptions{.size = {674, 320}, .spacing = kGuildRowPitch});
    list->setAdapter(
        {.array = std::move(found),
         .build = cellLayout("res/ncsui/GuildAllListItem.json"),
         .fill =
             [this](Cell& cell, const GuildSnap& guild) {
                 cell.find<engine::Label>("lab_name")->setText(guild.name);
                 cell.find<engine::Label>("lab_level")->setText(fmt::format("等级: {}", guild.level));
                 showNotice(cell, guild);
                 cell.find<ui::Image>("icon")->setImage(guildEmblem(guild.icon));
                 cell.find<ui::Button>("btn_join")->onTap([this, id = guild.guildID, rule = guild.isAutoAgree] {
                     sendAddMsg(id, rule);
                 });
             },
         .tap = [](Cell& cell, const GuildSnap&) { bounceRow(*cell.find("back")); }});
    for (Cell* cell : list->tableView()->cells()) growIn(*cell->find("back"), 0.2f);
}

void GuildNilLayer::sendMsgFindGuild() {
    const std::string text = content_->find<ui::TextField>("txt_code")->text();
    int code = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), code);
    // The whole text must be one number that fits an int. "12" passes; "12a" stops at the letter,
    // so end falls short; an empty text and a number too large set error.
    if (error != std::errc{} || end != text.data() + text.size()) {
        ShowText::createAndRun("军团ID不存在", 0.5f);
        return;
    }
    // The request belongs to the page, not the layer, so an answer that comes after a change of
    // tab does not pull the player back to the search.
    NetworkManager::sendPack(content_.get(), SearchGuildRequest{.guildCode = code}, Wait::None,
                             [this](const SearchGuildRequest::Reply& reply) {
                                 if (reply.refused) return;
                                 // The guild is copied into the argument before the call removes
                                 // the page that owns this request.
                                 if (reply.snap) return showFindGuild({*reply.snap}, "");
                                 showFindGuild({}, "没有找到这个军团");
                             });
}

// The rule is the one shown when the button was tapped, and it decides only what happens after
// success.
void GuildNilLayer::sendAddMsg(Id guildID, int joinRule) {
    NetworkManager::sendPack(this, AppJoinGuildRequest{.guildID = guildID}, Wait::None,
                             [this, joinRule](const AppJoinGuildRequest::Reply& reply) {
                                 if (reply.isSuccess != 1) return;
                                 ShowText::createAndRun("申请成功");
                                 // Under rule 1 the player is a member straight away. Under rule 0
                                 // the application still waits for approval, so the layer stays
                                 // until GuildMemberNotify arrives.
                                 if (joinRule == kAnybodyJoins) toScene();
                             });
}

void GuildNilLayer::toScene() {
    // Both the reply and the news for members lead there.
    stopAction(kSceneAction);
    // A second call starts the wait afresh: with a reply at 0 s and the push at 0.3 s, the scene
    // changes once, at 1.3 s.
    delay(
        kSceneDelay, [] { rebuildGuildScene(); }, kSceneAction);
}

}  // namespace salient
