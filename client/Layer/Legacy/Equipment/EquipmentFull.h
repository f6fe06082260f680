#pragma once

#include <functional>
#include <optional>
#include <string>

#include "client/Com/Listeners.h"
#include "client/Layer/Legacy/Equipment/EquipmentSidePanel.h"
#include "client/Widget/Older/MiniCard.h"
#include "client/Widget/Older/OlderPanel.h"
#include "client/Widget/SkeletonPlayer.h"
#include "common/Data/FunctionID.h"
#include "common/Stats/DyProperty.h"

namespace salient {

struct BagChangeNotify;

/// Has the older equipment popup show the stars and properties of another text, or its own again.
struct EquipPreview {
    enum Type { kShow, kBack };

    std::string data;
    Type type = kShow;
    Ref<ui::Button> btn;  ///< What asked for the preview; it rests meanwhile.
};

/// The older popup of a piece of troop equipment: its refined properties, stars and stats. A panel for refining, for
/// stars or for levels slides in beside it.
class EquipmentFull : public OlderPanel {
public:
    EquipmentFull(Vec2 pos, const GoodsSnap& piece);

protected:
    void onEnter() override;
    void onExit() override;

private:
    void createUI();
    template <class Panel>
    void openPanel(OpenControl::func function);

    void resetData();
    void resetBg1(const DyProperty& property);
    void createOneUI(Node& box, int row, const std::string& img, const std::string& name, const std::string& value);

    /// The record of the same piece among `places`.
    void follow(const std::vector<BagGoodsSnap>& places);
    void followWearer();
    void showCardAction(int levels);
    void refresh();
    void preview(const EquipPreview& wish);

    GoodsSnap snap_;
    std::optional<std::string> preview_;  ///< The text shown in place of the piece's own.
    Ref<ui::Button> lookBtn_;
    MiniCard* card_ = nullptr;
    Ref<SkeletonPlayer> growth_;
    Ref<EquipmentSidePanel> panel_;
    Listeners listeners_;
};

}  // namespace salient
