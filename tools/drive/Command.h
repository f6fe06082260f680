#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace drive {

class Driver;

/// The words of a script line after the command's name. Asking for one that is missing or malformed throws.
class Args {
public:
    /// Splits at spaces; double quotes keep words together, and a word that starts with "//" begins a comment.
    static Args split(std::string_view line);

    std::size_t size() const { return words_.size(); }
    const std::string& text(std::size_t index) const;
    double number(std::size_t index) const;
    int integer(std::size_t index) const { return static_cast<int>(number(index)); }
    double numberOr(std::size_t index, double fallback) const { return index < size() ? number(index) : fallback; }
    /// The words from `index` on.
    Args from(std::size_t index) const;

private:
    std::vector<std::string> words_;
};

/// A script command. Defining one at namespace scope registers it; it fails by throwing.
///
///     const Command wait{"wait", "SECONDS", [](Driver& driver, const Args& args) { driver.wait(args.number(0)); }};
struct Command {
    using Handler = std::function<void(Driver&, const Args&)>;

    Command(std::string_view name, std::string_view usage, Handler handler);
    Command(const Command&) = delete;

    /// Throws if there is none of that name.
    static const Command& find(std::string_view name);
    /// Every command with its usage, one a line.
    static std::string help();

    std::string_view usage;
    Handler handler;
};

}  // namespace drive
