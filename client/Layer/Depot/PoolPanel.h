#pragma once

#include <functional>

#include "client/Com/Engine.h"
#include "client/Layer/Depot/DrawPool.h"
#include "engine/UI/Button.h"

namespace salient {

/// One pool in the supply station: a cover that slides up to show the buttons of the draws. It works on the layout's
/// nodes and owns none.
class PoolPanel {
public:
    explicit PoolPanel(Node* panel);

    /// `opened` runs when the cover has slid away.
    void wire(std::function<void()> opened, std::function<void(int times)> draw) const;
    void show(const DrawPool& pool) const;
    /// Those of the third pool, which change every day.
    void showHotCards(const DrawPool& pool) const;
    void place(float x) const;
    void hide() const { panel_->setVisible(false); }

    ui::Button* openButton() const { return cover_->find<ui::Button>("threeBtn"); }
    ui::Button* oneButton() const { return draws_->find<ui::Button>("oneBtn"); }

private:
    void slide(bool toDraws, std::function<void()> done) const;

    Ref<Node> panel_;
    Ref<Node> cover_;
    Ref<Node> draws_;
};

}  // namespace salient
