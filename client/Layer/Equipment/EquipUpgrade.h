#pragma once

#include "client/Widget/SkeletonPlayer.h"
#include "common/Data/Row.h"
#include "common/Protocol/GoodsRecords.h"
#include "engine/UI/Button.h"

namespace salient {

class CardManager;

/// The advance side of the equipment popup: what the piece can become, what that takes and what it brings.
class EquipUpgrade : public Node {
public:
    explicit EquipUpgrade(const GoodsSnap& piece);

    /// A piece of another template has advanced: it is shown after the animation.
    void update(const GoodsSnap& piece);

    ui::Button* helpBtn1() const { return root_->find<ui::Button>("btn_confirm"); }

private:
    void showAll();
    void drawMaterials(const Row& advance);
    void drawAttributes(int cap, int nextCap);
    void drawPrice(const Row* advance);
    void playAdvance();
    void advance();

    GoodsSnap snap_;
    Ref<Node> root_;
    Ref<CardManager> leftCard_;
    Ref<CardManager> rightCard_;
    Ref<SkeletonPlayer> arrow_;
    Ref<SkeletonPlayer> effect_;
    bool isPlaying_ = false;
};

}  // namespace salient
