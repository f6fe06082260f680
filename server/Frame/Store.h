#pragma once

#include <filesystem>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "base/StartError.h"
#include "common/Data/Id.h"

struct sqlite3;

namespace salient::server {

/// The saved games cannot be read or written, for a reason outside the program. The message is for whoever runs the
/// server, and the tip for the player.
class SaveError : public base::StartError {
public:
    SaveError(std::string_view tip, std::string_view message) : StartError("{}", message), tip(tip) {}

    std::string tip;
};
inline constexpr std::string_view kDamagedSave = "存档已损坏，请换回以前的备份";

/// Everything that the server remembers, in one SQLite file. Failures of the database throw.
class Store {
public:
    /// An empty path keeps it in memory. Throws a `SaveError` if the file is damaged or cannot be written.
    explicit Store(const std::filesystem::path& file);

    /// What is written during its life is lost unless it is committed.
    class Transaction {
    public:
        explicit Transaction(Store& store);
        ~Transaction();
        Transaction(const Transaction&) = delete;
        Transaction& operator=(const Transaction&) = delete;

        void commit();

    private:
        Store& store_;
    };

    /// The user behind a device or a channel's session id; a new one for an identity not seen before.
    std::string userFor(std::string_view identity);

    /// A new random token. Like identities, tokens are stored only as hashes.
    std::string issueToken(std::string_view user);
    std::optional<std::string> userOfToken(std::string_view token);
    void revokeTokens();

    /// The user's role in a zone, or none.
    Id findRole(std::string_view user, int zone);
    int zoneOf(Id roleID);
    bool isNameTaken(std::string_view name, int zone);
    Id addRole(std::string_view user, int zone, std::string_view name);

    /// Documents are JSON texts, filed by owner (a role, a zone, or none for the server's own) and key.
    std::optional<std::string> readDocument(Id owner, std::string_view key);
    void writeDocument(Id owner, std::string_view key, std::string_view text);

private:
    /// What to throw after this result code of SQLite.
    SaveError failure(int status) const;
    /// Runs a statement with `values` bound to its "?"s, and returns the first cell of its first row.
    std::optional<std::string> query(const char* sql, std::initializer_list<std::string_view> values = {});

    std::string file_;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> database_;
};

}  // namespace salient::server
