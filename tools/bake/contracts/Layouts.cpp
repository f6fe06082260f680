/*
 * Walks every layout's widget tree for images and fonts that don't exist, then loads the layout
 * with the real loader to catch what the walk can't see. Both steps report to the same content
 * object.
 */
#include "base/Error.h"
#include "engine/Files/Files.h"
#include "engine/UI/Layout.h"
#include "tools/bake/Contract.h"

namespace {

using engine::ui::WidgetPlan;

constexpr const char* kImageKeys[] = {"src", "pressed", "disabled", "mark"};

/// The images and fonts that a widget and its children name exist.
void checkResources(bake::Content& content, const std::string& layout, const WidgetPlan& widget) {
    const auto expect = [&](bool exists, const std::string& name) {
        content.expect(exists, "layouts/{}: the widget \"{}\" names the missing {}", layout, widget.path, name);
    };
    const std::string font = widget.keys["font"].textOr("");
    expect(font.empty() || content.hasFile(font), font);
    for (const char* key : kImageKeys) {
        const std::string name = widget.keys[key].textOr("");
        // A skeleton widget's keys name files, those of other kinds name images. A key that is
        // absent reads as "" and passes.
        expect(name.empty() || (widget.kind == "skeleton" ? content.hasFile(name) : content.hasImage(name)), name);
    }
    for (const WidgetPlan& child : widget.children) checkResources(content, layout, child);
}

}  // namespace

CONTRACT(Layouts) {
    for (const auto& [layout, root] : content.layouts()) {
        const std::size_t faults = content.faults().size();
        checkResources(content, layout, root);
        // Loading is tried only if the walk added no fault, so that one missing resource isn't
        // reported twice, and only if the layout exists as a file.
        if (content.faults().size() > faults || !engine::files::exists(layout)) continue;
        try {
            // The loaded layout is thrown away; what matters is whether an error is thrown.
            engine::ui::loadLayout(layout);
        } catch (const base::Error& error) {
            content.blameLayout(layout, error.what());
        }
    }
}
