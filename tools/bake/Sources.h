#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace bake {

/// One file of the content folder.
struct Source {
    std::string name;    ///< Its path below the folder it was listed from: "ncsui/mail.json".
    std::string origin;  ///< Its path below the content folder, for messages: "layouts/ncsui/mail.json".
    std::filesystem::path path;

    std::string read() const;
};

/// The content folder.
class Sources {
public:
    explicit Sources(std::filesystem::path root);

    /// The files at any depth below `folder` whose names end in `suffix`, in name order. Hidden files are left out.
    std::vector<Source> list(std::string_view folder, std::string_view suffix = "") const;

    /// The file with this `origin`.
    std::string read(std::string_view origin) const;

private:
    std::filesystem::path root_;
};

}  // namespace bake
