#pragma once

#include "client/Com/Engine.h"
#include "client/Global/Commanders.h"
#include "engine/UI/Widget.h"

namespace salient::older {

/// A commander in the older screen's list, which he stands out of while he is selected.
class CommanderCard : public ui::Widget {
public:
    static constexpr Size kSize{120, 140};

    explicit CommanderCard(int leaderTempID);

    int id() const { return id_; }
    void updateUI();
    void setSelected(bool selected, float seconds = 0);

protected:
    void onEnter() override;

private:
    int id_;
    Ref<Node> card_;
};

}  // namespace salient::older
