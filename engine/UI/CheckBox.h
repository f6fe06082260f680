#pragma once

#include "engine/UI/Button.h"

namespace engine::ui {

/// A button that a tap checks and unchecks. Its handler hears of the tap after the change.
class CheckBox : public Button {
public:
    /// `mark` is drawn in the middle of `box` while it is checked.
    explicit CheckBox(std::string_view box = {}, std::string_view mark = {}, std::optional<Size> size = {});

    void setChecked(bool checked) { checked_ = checked; }
    bool isChecked() const { return checked_; }

protected:
    void handleTouch(TouchPhase phase, const Touch& touch) override;
    void draw(Renderer& renderer, const DrawState& state) override;

private:
    Frame mark_;
    bool checked_ = false;
};

}  // namespace engine::ui
