#pragma once

#include "client/Com/Engine.h"
#include "common/Data/Id.h"

namespace salient {

class PropertyPanel;
class SkillPanel;

/// The panel with the two tabs of a troop card: its attributes and its combination skills. Only the tab that shows is
/// kept up to date.
class MainPanel : public Node {
public:
    MainPanel();

    void update(Id soldierID);
    /// The card widget of an equipment place; null before the attributes have shown.
    Node* equipPlace(int bodyPart) const;

private:
    enum class Tab { Attributes, Combinations };

    void choose(Tab tab);
    void redraw();

    Tab selected_ = Tab::Attributes;
    Id id_;
    Ref<PropertyPanel> attributes_;
    Ref<SkillPanel> combinations_;
};

}  // namespace salient
