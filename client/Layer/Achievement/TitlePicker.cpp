/*
 * Lets the player pick one of his titles from a drop-down. A tap on the panel opens or closes the
 * list, and a tap on an entry goes through `select`, which stores the achievement's number, shows
 * its title and closes the list. The selection is only local: the owner reads it through
 * `selected` and sends it.
 */
#include "client/Layer/Achievement/TitlePicker.h"

#include "client/Com/SoundEffects.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"
#include "engine/UI/Widget.h"

namespace salient {
namespace {

constexpr float kArrowDown = 90;
constexpr float kArrowUp = -90;

}  // namespace

TitlePicker::TitlePicker()
    : panel_(add(csh::createNormal("res/ncsui/Chengjiu_title.json"), 1)),
      dropDown_(add(csh::createNormal("res/ncsui/Chengjiu_nameList.json"))) {
    panel_->find<ui::Widget>("Panel_16")->onTap([this] {
        se::PlayEffect(se::sounds::button_touch);
        setOpen(!dropDown_->isVisible());
    });
    // While it is open, a touch anywhere else closes it and does nothing more.
    dropDown_->listenToTouches({.swallow = true, .ended = [this](const Touch&) { setOpen(false); }});

    list_ = dropDown_->find("img_curTitleBg")
                ->emplace<ListView1<Achievement>>(
                    ListOptions{.size = {146, 126}, .pos = {8, 12}, .spacing = 35, .closeBorder = true});
    list_->setAdapter({
        .build = cellLayout("res/ncsui/ChengJiu_curName.json"),
        .fill = [](Cell& cell,
                   const Achievement& title) { cell.find<engine::Label>("lb_name")->setText(title.title()); },
        .tap = [this](Cell&, const Achievement& title) { select(title); },
    });
    // Hides the list at the start and brings the arrow into line with that.
    setOpen(false);
}

void TitlePicker::setTitles(std::vector<Achievement> titles, int wornID) {
    list_->array() = std::move(titles);
    list_->updateModify();
    // Follows the worn title only when it changes, so that a refresh does not undo the player's
    // own choice. If he wears 5 and has picked 7, another call with 5 leaves 7 selected.
    if (std::exchange(wornID_, wornID) == wornID) return;
    for (const Achievement& title : list_->array()) {
        if (title.tempID() == wornID) select(title);
    }
}

void TitlePicker::clearSelection() {
    selected_.reset();
    panel_->find<engine::Label>("Label_7")->setText("没有称号");
}

void TitlePicker::select(const Achievement& title) {
    selected_ = title.tempID();
    panel_->find<engine::Label>("Label_7")->setText(title.title());
    setOpen(false);
}

void TitlePicker::setOpen(bool open) {
    dropDown_->setVisible(open);
    panel_->find("btn_CurName")->setRotation(open ? kArrowUp : kArrowDown);
}

}  // namespace salient
