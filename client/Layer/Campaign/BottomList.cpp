#include "client/Layer/Campaign/BottomList.h"

#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "engine/UI/Button.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr float kItemSpacing = 87.6f;
constexpr float kSelectedScale = 1.2f;
constexpr Color kLockedTint{100, 100, 100};

}  // namespace

BottomList::BottomList(std::vector<BigChapterEntry> entries, int selected, std::function<void(int)> onSelected)
    : selected_(selected), onSelected_(std::move(onSelected)) {
    Node* strip = add(csh::createNormal("res/ncsui/chapter_buttom.json"));
    Node* area = strip->find("Image_8");
    list_ = area->emplace<ListView1<BigChapterEntry>>(ListOptions{.size = area->size(),
                                                                  .spacing = kItemSpacing,
                                                                  .direction = ui::Direction::Horizontal,
                                                                  .closeDrawRunner = true});
    list_->setAdapter({.array = std::move(entries),
                       .build = cellLayout("res/ncsui/Chapter_split.json"),
                       .fill = [this](Cell& cell, const BigChapterEntry& entry) { fill(cell, entry); }});
    strip->find<ui::Button>("Button_3")->onTap([this] { list_->setOffsetXIndex(-1); });
    strip->find<ui::Button>("Button_3_0")->onTap([this] { list_->setOffsetXIndex(1); });
    onSelected_(selected_);
}

void BottomList::fill(Cell& cell, const BigChapterEntry& entry) {
    auto* button = cell.find<ui::Button>("bg");
    button->setImage(fmt::format("zhangjie/zhangjie{:02}.png", entry.id));
    button->find<ui::Image>("img_name")->setImage(fmt::format("zhangjie/{:02}.png", entry.id));
    button->setScale(entry.id == selected_ ? kSelectedScale : 1);
    button->setCascadeColor(true);
    button->setColor(entry.open ? Color::White : kLockedTint);
    button->onTap([this, entry] { choose(entry); });
    cell.find("lock")->setVisible(!entry.open);
}

void BottomList::choose(BigChapterEntry entry) {
    if (!entry.open) {
        ShowText::createAndRun("完成上一章节所有关卡后开启");
    } else if (entry.id != selected_) {
        selected_ = entry.id;
        list_->updateModify();
        onSelected_(selected_);
    }
}

}  // namespace salient
