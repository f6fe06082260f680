#include <numeric>
#include <set>

#include "tools/bake/Contract.h"
#include "tools/bake/Text.h"

namespace {

using base::Json;

const std::set<std::string_view> kImageKeys = {"src", "pressed", "disabled", "mark"};

/// Checks that the images and fonts which one layout file names exist.
class LayoutCheck {
public:
    LayoutCheck(bake::Content& content, std::string origin) : content_(content), origin_(std::move(origin)) {}

    /// `copies` holds the numbers that "{i}" stands for here.
    void walk(const Json& value, const std::vector<std::int64_t>& copies) const {
        if (value.isArray()) {
            for (const Json& item : value.items()) walk(item, copies);
        } else if (value.isObject()) {
            walkWidget(value, copies);
        }
    }

private:
    void walkWidget(const Json& widget, std::vector<std::int64_t> copies) const {
        const bool isSkeleton = widget.contains("skeleton") || widget.contains("play");
        if (widget["repeat"].isInteger() || widget["each"].isArray()) {
            copies.resize(widget["repeat"].integerOr(widget["each"].size()));
            std::iota(copies.begin(), copies.end(), widget["start"].integerOr(1));
        }
        for (const auto& [key, value] : widget.members()) {
            if (!value.isText()) {
                walk(value, copies);
            } else if (key == "font" || (key == "src" && isSkeleton)) {
                content_.expect(content_.hasFile(value.text()), "{}: there is no file {}", origin_, value.text());
            } else if (kImageKeys.contains(key) && !value.text().empty()) {
                for (const std::int64_t copy : copies)
                    checkImage(bake::replaceAll(value.text(), "{i}", std::to_string(copy)));
            }
        }
    }

    void checkImage(const std::string& name) const {
        content_.expect(content_.hasImage(name), "{}: there is no image {}", origin_, name);
    }

    bake::Content& content_;
    std::string origin_;
};

}  // namespace

CONTRACT(Layouts) {
    for (const bake::Source& source : content.sources().list("layouts", ".json")) {
        LayoutCheck(content, source.origin).walk(Json::parse(source.read(), source.origin), {1});
    }
}
