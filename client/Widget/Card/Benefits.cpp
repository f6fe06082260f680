/*
 * Spreads the texts of one skill row over four fixed places of a view.
 */
#include "client/Widget/Card/Benefits.h"

#include <fmt/format.h>

#include "common/Rules/GroupSkill.h"
#include "engine/Text/Label.h"

namespace salient {

void showBenefits(Node& view, const Row& skill, std::string_view sign) {
    constexpr std::size_t kPlaces = 4;
    const std::vector<std::string> texts = benefitTexts(GroupSkill::of(skill), sign);
    for (std::size_t i = 0; i < kPlaces; ++i) {
        Node* place = view.find(fmt::format("bonus{}", i + 1));
        // Two texts show `bonus1` and `bonus2` and hide the rest; a fifth text would not be shown.
        place->setVisible(i < texts.size());
        if (place->isVisible()) place->find<engine::Label>("text")->setText(texts[i]);
    }
}

}  // namespace salient
