/*
 * Lists the big chapters in a strip, marks the chosen one by its size and tells the owner of each
 * change. Both the selection and the locks are drawn in fill, so whatever changes one of them has
 * the list filled again through updateModify. choose is the one place where selected_ changes
 * after construction.
 */
#include "client/Layer/Campaign/BottomList.h"

#include <numeric>

#include "client/Global/PlayerInfo.h"
#include "client/Layer/Campaign/StageView.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/UI/Button.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr float kItemSpacing = 87.6f;
constexpr float kSelectedScale = 1.2f;
constexpr Color kLockedTint{100, 100, 100};

}  // namespace

BottomList::BottomList(int selected, std::function<void(int)> onSelected)
    : selected_(selected), onSelected_(std::move(onSelected)) {
    Node* strip = add(csh::createNormal("res/ncsui/chapter_buttom.json"));
    Node* area = strip->find("Image_8");
    list_ = area->emplace<ListView1<int>>(ListOptions{.size = area->size(),
                                                      .spacing = kItemSpacing,
                                                      .direction = ui::Direction::Horizontal,
                                                      .closeDrawRunner = true});
    // The ids are made from the number of rows, counting from 1: three rows give 1, 2 and 3.
    std::vector<int> ids(DataManager::getTempData("BigChapterTemp").size());
    std::iota(ids.begin(), ids.end(), 1);
    list_->setAdapter({.array = std::move(ids),
                       .build = cellLayout("res/ncsui/Chapter_split.json"),
                       .fill = [this](Cell& cell, int id) { fill(cell, id); }});
    // New player data can open a big chapter, and filling the cells again lets fill check the
    // locks anew.
    PlayerInfo::keepShown(this, [this] { list_->updateModify(); });
    strip->find<ui::Button>("Button_3")->onTap([this] { list_->setOffsetXIndex(-1); });
    strip->find<ui::Button>("Button_3_0")->onTap([this] { list_->setOffsetXIndex(1); });
    // This comes last and runs inside the owner's own constructor, so whatever the callback uses
    // must exist before the owner creates this strip.
    onSelected_(selected_);
}

void BottomList::fill(Cell& cell, int id) {
    const bool isOpen = isBigChapterOpen(id);
    auto* button = cell.find<ui::Button>("bg");
    button->setImage(fmt::format("zhangjie/zhangjie{:02}.png", id));
    button->find<ui::Image>("img_name")->setImage(fmt::format("zhangjie/{:02}.png", id));
    // Both cases are set, here and for the tint and the lock, so a cell that is filled again keeps
    // nothing of its former state.
    button->setScale(id == selected_ ? kSelectedScale : 1);
    button->setCascadeColor(true);
    button->setColor(isOpen ? Color::White : kLockedTint);
    button->onTap([this, id] { choose(id); });
    cell.find("lock")->setVisible(!isOpen);
}

void BottomList::choose(int id) {
    if (!isBigChapterOpen(id)) {
        ShowText::createAndRun("完成上一章节所有关卡后开启");
    } else if (id != selected_) {
        // selected_ must change before the list is updated, because fill compares each id with it.
        // A tap on the selected chapter gets this far in neither branch and does nothing.
        selected_ = id;
        list_->updateModify();
        onSelected_(selected_);
    }
}

}  // namespace salient
