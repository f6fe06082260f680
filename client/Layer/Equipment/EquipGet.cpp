/*
 * Follows an item down through its materials, with `path_` as the one record of where the player
 * is. descend() appends a step and returnTo() cuts the path back; both end in show(), which
 * redraws the column and the right side from it. The constructor takes the first step, and the
 * path must keep at least that one, since show() reads its last entry.
 */
#include "client/Layer/Equipment/EquipGet.h"

#include "client/Widget/Card/NewGoodsCard.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Stats/EquipmentHelper.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr std::size_t kMostSteps = 6;
constexpr float kStepCardScale = 0.7f;

}  // namespace

EquipGet::EquipGet(int tempID) : root_(add(csh::createNormal("res/ccsui/EquipGet.json"))) {
    Node* right = root_->child("bg_right");
    recipe_ = right->emplace<EquipmentRight1>([this](int material) { descend(material); });
    ways_ = right->emplace<EquipmentRight2>([this] { returnTo(path_.size() - 1); });
    for (std::size_t step = 1; step <= kMostSteps; ++step) {
        auto* panel = root_->find<ui::Widget>(fmt::format("Panel_{}", step));
        auto* card = panel->emplace<GoodsCardManager>();
        card->setPosition(panel->size().center());
        card->setScale(kStepCardScale);
        // Tapping step 2 of a path of 4 leaves the first two. Panels beyond the path are hidden,
        // so this shortens it or leaves it as it is.
        panel->onTap([this, step] { returnTo(step); });
    }
    descend(tempID);
}

void EquipGet::descend(int tempID) {
    // The layout has six step panels, so a material tapped on the sixth step leads no further.
    if (path_.size() == kMostSteps) return;
    path_.push_back(tempID);
    show();
}

void EquipGet::returnTo(std::size_t steps) {
    path_.resize(steps);
    show();
}

void EquipGet::show() {
    for (std::size_t step = 1; step <= kMostSteps; ++step) {
        Node* panel = root_->find(fmt::format("Panel_{}", step));
        panel->setVisible(step <= path_.size());
        if (step > path_.size()) continue;
        auto* card = panel->children().front()->as<GoodsCardManager>();
        card->resetData(path_[step - 1], Constant::TYPETAB::GOODS, 0);
        card->hideNum();
        // Moves on with each visible step and so ends up on the last one.
        root_->find("img_bg")->setPosition(panel->position());
    }
    const int tempID = path_.back();
    const Row* item = DataManager::getGoodsData(tempID);
    root_->find<engine::Label>("img_title")->setText(item ? item->text("name") : "");

    const Row* recipe = EquipmentHelper::getEquipMaterial(tempID);
    recipe_->setVisible(recipe);
    ways_->setVisible(!recipe);
    if (recipe) {
        recipe_->update(*recipe);
    } else {
        // The flag says whether there is a step to go back to. From the first one, going back
        // would empty the path.
        ways_->update(tempID, path_.size() > 1);
    }
}

}  // namespace salient
