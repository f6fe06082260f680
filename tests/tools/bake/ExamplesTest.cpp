#include <gtest/gtest.h>

#include "base/File.h"
#include "tools/bake/Contract.h"
#include "tools/bake/Text.h"

namespace bake {
namespace {

namespace fs = std::filesystem;

/// Puts an example into its file: a new one, or below the example's first line, which stands in the file already.
void paste(const fs::path& file, const std::string& example, bool isNew) {
    const std::string present = isNew ? "" : base::readFile(file).value_or("");
    const std::size_t firstEnd = example.find('\n') + 1;
    const std::size_t place = present.find(example.substr(0, firstEnd));
    ASSERT_TRUE(isNew || place != present.npos) << file << " has no " << example;
    const std::string added = isNew ? example : example.substr(firstEnd);
    base::writeFile(file, std::string(present).insert(isNew ? 0 : place + firstEnd, added));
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
            paste(copy.path() / head[1], blocks[index].substr(headEnd + 1),
                  !fs::exists(fs::path(SOURCE_FOLDER) / head[1]));
            ++pasted;
        }
    }
    EXPECT_GT(pasted, 0);

    const Bakery bakery(copy.path() / "content");
    Content content(bakery);
    content.checkContracts();
    EXPECT_EQ(content.faults(), std::vector<std::string>());
}

}  // namespace
}  // namespace bake
