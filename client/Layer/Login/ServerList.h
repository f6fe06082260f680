#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace salient {

/// One record of the server list.
class GameServer {
public:
    /// How a server's state is coloured.
    enum class Load { Smooth, Busy, Full, Unavailable };

    /// Reads ten fields joined by ","; those that are missing are empty.
    explicit GameServer(std::string_view record);

    /// The server that was current at the last login, as it was then.
    static std::optional<GameServer> stored();
    void store() const;
    /// Takes the address and port of a newer record.
    void moveTo(const GameServer& record);

    int id() const;
    const std::string& name() const;
    const std::string& address() const;
    int port() const;

    /// Its back state lets players in, provided that it is open.
    bool isInService() const;
    bool canEnter() const;
    /// What the older start screen goes by alone.
    bool isOpen() const;
    int loadState() const;
    Load load() const;
    /// The name with "(新)" or "(推荐)" where they apply.
    std::string markedName() const;
    /// Empty for a back state that this client does not know.
    std::string stateText() const;

private:
    static constexpr size_t kFieldCount = 10;

    int number(size_t field) const;

    std::array<std::string, kFieldCount> fields_;
};

/// The servers in ascending order of id, from 1 and without gaps, and their pages of ten.
class ServerList {
public:
    static constexpr int kPageSize = 10;

    /// A range of ids; `last` is below `first` when it holds none.
    struct Page {
        int first = 0;
        int last = 0;
    };

    /// Reads records joined by "|". The empty text holds none.
    explicit ServerList(std::string_view text = {});

    int count() const { return static_cast<int>(servers_.size()); }
    /// `id` runs from 1 to `count`.
    const GameServer& at(int id) const;
    /// The server of the last login, where the list says that it is now; else the first.
    GameServer preselected() const;

    /// The page on which `id` would be.
    Page pageOf(int id) const;
    /// Every page, the newest servers first.
    std::vector<Page> groups() const;
    /// "011 - 020 区".
    static std::string label(Page group);

private:
    std::vector<GameServer> servers_;
};

}  // namespace salient
