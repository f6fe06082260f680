#pragma once

#include <optional>

#include "client/Layer/Troop/EquipPlaces.h"

namespace salient {

struct CardData;
class NewStarBar;

/// The first tab of the troop panel: the selected card with its attributes, its active skill, its equipment and the
/// fragments towards its next star.
class PropertyPanel : public Node {
public:
    PropertyPanel();

    /// A card that the player does not own leaves the panel as it was.
    void update(Id soldierID);
    /// The card widget of a body part.
    Node* equipPlace(int bodyPart) const { return places_->card(bodyPart); }

private:
    void showStats(const CardData& card);
    void showSkill(const CardData& card);
    void showEquipment(const CardData& card);
    void showFragments(const CardData& card);

    void tapPlace(int bodyPart);
    void openSkill() const;
    void downCard();
    void callDetail() const;

    Id id_;
    int tempID_ = 0;
    std::optional<EquipPlaces> places_;
    Ref<NewStarBar> stars_;
    Ref<CardManager> skill_;
    Ref<Node> flash_;
};

}  // namespace salient
