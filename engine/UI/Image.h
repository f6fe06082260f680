#pragma once

#include "engine/Render/Frame.h"
#include "engine/UI/Widget.h"

namespace engine::ui {

/// A picture that can take touches. It is as large as its picture until it is given a size, which it then keeps.
/// Art that declares insets keeps its corners at any size.
class Image : public Widget {
public:
    /// `image` is a name for `FrameCache`; without one nothing is drawn.
    explicit Image(std::string_view image = {}, std::optional<Size> size = {});

    void setImage(std::string_view image);
    const std::string& image() const { return frame_.name; }

protected:
    const Frame& frame() const { return frame_; }
    void draw(Renderer& renderer, const DrawState& state) override;
    /// A subclass that overrides this calls it too.
    void onResize() override { keepsSize_ = true; }

private:
    Frame frame_;
    bool keepsSize_ = false;
};

}  // namespace engine::ui
