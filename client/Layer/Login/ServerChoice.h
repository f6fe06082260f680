#pragma once

#include <functional>
#include <optional>

#include "client/Com/Engine.h"
#include "client/Layer/Login/ServerList.h"

namespace salient {

/// The start screen's choice of a game server. Its main face shows the current server and the enter button; opened,
/// it shows the groups and a page of ten instead. The current server is kept in `chosenServer` and for the next run.
class ServerChoice : public Node {
public:
    struct Handlers {
        std::function<void(const GameServer& current)> enter;
        std::function<void(bool isOpen)> faceChanged;
    };

    explicit ServerChoice(Handlers handlers);

    /// Shows the main face with the stored server, or else the first of `list`, which must not be empty.
    void show(ServerList list);

private:
    void addHealthNotice();
    void addGroupList();
    void setOpen(bool isOpen);
    void setCurServer(const GameServer& server);
    void setServerList(ServerList::Page page);
    void pick(int slot);

    Handlers handlers_;
    ServerList list_;
    ServerList::Page page_;
    std::optional<GameServer> current_;
};

}  // namespace salient
