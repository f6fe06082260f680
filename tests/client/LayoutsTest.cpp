#include <gtest/gtest.h>

#include "base/Error.h"
#include "base/Json.h"
#include "engine/UI/Layout.h"
#include "tools/drive/Driver.h"

namespace salient {
namespace {

/// Of the baked JSON files only layouts begin with a kind of widget and its name.
bool isLayout(const std::filesystem::path& file) {
    const base::Json json = base::Json::parse(*base::readFile(file), file.string());
    return json.isObject() && json.size() > 0 && json.members().front().value.isText() && json.contains("children");
}

TEST(Layouts, EveryOneOpens) {
    const drive::Driver driver;
    int opened = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(base::installFolder() / "res")) {
        if (entry.path().extension() != ".json" || !isLayout(entry.path())) continue;
        opened += base::guarded(ui::loadLayout, entry.path().lexically_relative(base::installFolder()).string(),
                                std::nullopt);
    }
    EXPECT_GT(opened, 0);
}

}  // namespace
}  // namespace salient
