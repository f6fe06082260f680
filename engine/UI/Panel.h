#pragma once

#include "engine/Render/Frame.h"
#include "engine/UI/Widget.h"

namespace engine::ui {

/// A container, anchored at its lower left corner. It may have a fill and a background, and may clip its children.
class Panel : public Widget {
public:
    explicit Panel(Size size = {});

    /// A colour behind the background; clear at first.
    void setFill(Color color) { fill_ = color; }
    /// A picture stretched over the panel. The empty name takes it away.
    void setBackground(std::string_view image);
    /// Whether what lies outside the panel is neither shown nor touched.
    void setClipping(bool clips) { clips_ = clips; }

protected:
    void draw(Renderer& renderer, const DrawState& state) override;
    void drawTree(Renderer& renderer, const DrawState& state, const DrawState& forChildren) override;
    bool clipsChildrenAt(Vec2 world) const override;

private:
    Color fill_ = Color::Clear;
    Frame background_;
    bool clips_ = false;
};

}  // namespace engine::ui
