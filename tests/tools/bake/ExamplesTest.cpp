#include <gtest/gtest.h>

#include <regex>

#include "base/Error.h"
#include "base/File.h"
#include "tools/bake/Contract.h"
#include "tools/bake/Text.h"

namespace bake {
namespace {

namespace fs = std::filesystem;

/// Puts an example into its file. One that begins with a space continues a list there, below its own first line. What
/// has been made of it already, or has its name or id, stays.
void paste(const fs::path& file, const std::string& example) {
    const std::string present = base::readFile(file).value_or("");
    if (!example.starts_with(' ')) {
        if (present.empty()) base::writeFile(file, example);
        return;
    }
    const std::size_t firstEnd = example.find('\n') + 1;
    const std::size_t place = present.find(example.substr(0, firstEnd));
    ASSERT_NE(place, present.npos) << file << " has no " << example;
    const std::string added = example.substr(firstEnd);
    std::smatch name;
    std::regex_search(added, name, std::regex(R"(^ *(\{"name": )?\S+)"));
    if (present.find('\n' + name.str(), place) != present.npos) return;
    base::writeFile(file, std::string(present).insert(place + firstEnd, added));
}

/// What is wrong with the content, if anything.
std::vector<std::string> faultsOf(const fs::path& folder) try {
    const Bakery bakery(folder);
    Content content(bakery);
    content.checkContracts();
    return content.faults();
} catch (const base::Error& error) {
    return {error.what()};
}

/// An example of the documentation that names a file of content/ beside its language works as it is pasted.
TEST(Examples, AllBakeTogetherWithTheContent) {
    const base::TemporaryFolder copy;
    fs::copy(SOURCE_FOLDER "/content", copy.path() / "content", fs::copy_options::recursive);
    int pasted = 0;
    for (const Source& page : Sources(SOURCE_FOLDER).list("docs", ".md")) {
        const std::vector<std::string> blocks = split(replaceAll(page.read(), "```", "\f"), '\f');
        for (std::size_t index = 1; index < blocks.size(); index += 2) {
            const std::size_t headEnd = blocks[index].find('\n');
            const std::vector<std::string> head = splitWords(blocks[index].substr(0, headEnd));
            if (head.size() != 2) continue;
            SCOPED_TRACE(page.name);
            paste(copy.path() / head[1], blocks[index].substr(headEnd + 1));
            ++pasted;
        }
    }
    EXPECT_GT(pasted, 0);

    EXPECT_EQ(faultsOf(copy.path() / "content"), std::vector<std::string>())
        << "An example in docs/ no longer fits the content: it is wrong, or something has taken its place.";
}

}  // namespace
}  // namespace bake
