/*
 * Turns the "|"-joined server text into records of ten text fields and answers questions about
 * them. Numbers are parsed from the text at each call, so a record can be stored and compared
 * field by field. A player can enter only if both the open flag and the back state allow it, and
 * the load and marked name depend on that. One record is kept in the preferences, and preselection
 * joins it with the address in the current list. Pages are worked out from ids alone, which relies
 * on a server's id being its position plus one.
 */
#include "client/Layer/Login/ServerList.h"

#include <fmt/format.h>

#include <algorithm>

#include "common/Data/Tool.h"
#include "engine/Files/Preferences.h"

namespace salient {
namespace {

enum Field : size_t { kId = 0, kOpenFlag = 4, kLoadState, kName, kBackState, kAddress, kPort };

// The order matters: every value from `kNew` upwards counts as in service, along with `kNormal`.
enum BackState { kClosed = 0, kNormal, kMaintenance, kOpeningSoon, kNew = 10, kRecommended, kNewAndRecommended };

std::string storageKey(size_t field) {
    return fmt::format("defaultServerInfo{}", field + 1);
}

}  // namespace

GameServer::GameServer(std::string_view record) {
    std::vector<std::string> fields = Tool::stringSplit(record, ',');
    // Pads a short record with empty fields and cuts a long one, so the move below fits the array
    // exactly.
    fields.resize(kFieldCount);
    std::ranges::move(fields, fields_.begin());
}

std::optional<GameServer> GameServer::stored() {
    GameServer server("");
    for (size_t field = 0; field < kFieldCount; ++field) {
        server.fields_[field] = engine::preferences::getString(storageKey(field));
    }
    // An empty id means that nothing is stored, or that a write was broken off before its last
    // step.
    if (server.fields_[kId].empty()) return std::nullopt;
    return server;
}

void GameServer::store() const {
    if (const auto before = stored(); before && before->fields_ == fields_) return;
    // The id says that a server is stored. It goes first and comes last, so that a kill leaves no mix of two servers.
    engine::preferences::erase(storageKey(kId));
    // Runs from the last field down to the id. The test compares before it decrements, so the
    // unsigned index reaches 0 in the body and then the loop ends.
    for (size_t field = kFieldCount; field-- > 0;) engine::preferences::setString(storageKey(field), fields_[field]);
}

void GameServer::moveTo(const GameServer& record) {
    for (const Field field : {kAddress, kPort}) fields_[field] = record.fields_[field];
}

int GameServer::id() const {
    return number(kId);
}

const std::string& GameServer::name() const {
    return fields_[kName];
}

const std::string& GameServer::address() const {
    return fields_[kAddress];
}

int GameServer::port() const {
    return number(kPort);
}

bool GameServer::canEnter() const {
    return isInService() && isOpen();
}

bool GameServer::isOpen() const {
    return number(kOpenFlag) == 1;
}

int GameServer::loadState() const {
    return number(kLoadState);
}

GameServer::Load GameServer::load() const {
    if (!canEnter()) return Load::Unavailable;
    switch (loadState()) {
        case 0: return Load::Smooth;
        case 1: return Load::Busy;
        default: return Load::Full;
    }
}

std::string GameServer::markedName() const {
    if (!canEnter()) return name();
    switch (number(kBackState)) {
        case kNew: return name() + "(新)";
        case kRecommended: return name() + "(推荐)";
        case kNewAndRecommended: return name() + "(新)+(推荐)";
        default: return name();
    }
}

std::string GameServer::stateText() const {
    constexpr const char* kTextOfLoad[] = {"流畅", "繁忙", "爆满", "维护"};
    // The texts follow the order of `Load`. A server that is in service but not open has the load
    // `Unavailable` and so reads "维护".
    if (isInService()) return kTextOfLoad[static_cast<size_t>(load())];
    switch (number(kBackState)) {
        case kClosed: return "关闭";
        case kMaintenance: return "维护";
        case kOpeningSoon: return "即将开启";
        default: return "";
    }
}

int GameServer::number(size_t field) const {
    return Tool::toInt(fields_[field]);
}

bool GameServer::isInService() const {
    return number(kBackState) == kNormal || number(kBackState) >= kNew;
}

ServerList::ServerList(std::string_view text) {
    // Without this, the count for an empty text would depend on what the split makes of it.
    if (text.empty()) return;
    for (const std::string& record : Tool::stringSplit(text, '|')) servers_.emplace_back(record);
}

const GameServer& ServerList::at(int id) const {
    // An id of 0 wraps to a huge index, which `vector::at` rejects with an exception, as it does
    // an id above the count.
    return servers_.at(static_cast<size_t>(id - 1));
}

GameServer ServerList::preselected() const {
    std::optional<GameServer> server = GameServer::stored();
    if (!server) return at(1);
    // A stored id that the list does not hold leaves the record with its old address.
    if (server->id() >= 1 && server->id() <= count()) server->moveTo(at(server->id()));
    return *server;
}

ServerList::Page ServerList::pageOf(int id) const {
    // Integer division rounds down to the page start: ids 11 to 20 all give 11. Ids below 1 count
    // as 1.
    const int first = (std::max(id, 1) - 1) / kPageSize * kPageSize + 1;
    // With 23 servers, id 21 gives min(20, 13) + 10 = 23, and id 5 gives min(0, 13) + 10 = 10.
    // Taking the minimum before adding keeps a huge id from overflowing. An empty list gives 1 to
    // 0, a page without ids.
    return {first, std::min(first - 1, count() - kPageSize) + kPageSize};
}

std::vector<ServerList::Page> ServerList::groups() const {
    std::vector<Page> pages;
    // Steps from each page to the id just before it: 23 servers give 21-23, 11-20 and 1-10, then
    // `last` is 0 and the loop ends.
    for (int last = count(); last > 0; last = pages.back().first - 1) pages.push_back(pageOf(last));
    return pages;
}

std::string ServerList::label(Page group) {
    return fmt::format("{:03} - {:03} 区", group.first, group.last);
}

}  // namespace salient
