/*
 * Offers the guild emblems four to a row and hands the tapped one to the callback it was given.
 * The constructor cuts the emblems into rows, each new cell gets four named frames, and fill puts
 * pictures into as many of them as the row needs. A tap closes the panel first and then calls
 * back.
 */
#include "client/Layer/Guild/GuildIconLayer.h"

#include "client/Global/Lookups.h"
#include "client/Widget/Factories.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr std::size_t kIconsPerRow = 4;
constexpr float kIconPitch = 106;
constexpr float kIconRowHeight = 80;
constexpr int kIconRowsThatPop = 5;
constexpr float kStillSeconds = 1;
constexpr const char* kIconFrame = "card/wupingkuang.png";
constexpr Size kIconFrameSize{74, 74};
constexpr Size kIconSize{62, 62};

// Places count from 0 and names from 1, so place 0 is icon1. Building, filling and the opening
// animation all find a frame by this name, so they have to agree on it.
std::string placeName(int place) {
    return fmt::format("icon{}", place + 1);
}

}  // namespace

GuildIconLayer::GuildIconLayer(std::function<void(const std::string&)> chosen)
    : GuildPanel("res/ncsui/GuildSettingBack.json"), chosen_(std::move(chosen)) {
    panel()->find<engine::Label>("bitfont")->setText("选择图标");
    panel()->find("lab_count")->setVisible(false);
    panel()->find("lab_count_val")->setVisible(false);

    std::vector<IconRow> rows;
    for (const auto& [id, icon] : Tool::getAvatarList(IconType::GuildEmblem)) {
        // A row is begun only when an icon needs it, so ten icons make rows of 4, 4 and 2, and no
        // icons make no row.
        if (rows.empty() || rows.back().size() == kIconsPerRow) rows.emplace_back();
        rows.back().push_back(icon);
    }
    list_ = panel()->emplace<ListView1<IconRow>>(
        ListOptions{.size = {436, 324}, .pos = {28, 26}, .spacing = kIconRowHeight});
    list_->setAdapter({.array = std::move(rows),
                       .build =
                           [](Cell& cell) {
                               for (int place = 0; place < static_cast<int>(kIconsPerRow); ++place) {
                                   auto* frame = cell.emplace<ui::Image>(kIconFrame);
                                   frame->setName(placeName(place));
                                   frame->setSize(kIconFrameSize);
                                   // The centres lie at 58, 164, 270 and 376, within the list's
                                   // width of 436.
                                   frame->setPosition(58 + place * kIconPitch, kIconRowHeight / 2);
                                   // The frame's own picture only fills the place until fill sets
                                   // the emblem.
                                   auto* icon = frame->emplace<ui::Image>(kIconFrame);
                                   icon->setName("picture");
                                   icon->setSize(kIconSize);
                                   icon->setPosition(kIconFrameSize.center());
                               }
                           },
                       .fill = [this](Cell& cell, const IconRow& row) { fill(cell, row); }});
    int row = 0;
    for (Cell* cell : list_->tableView()->cells()) {
        // row is raised before the test, so it runs from 1 to 5 in the line below.
        if (++row > kIconRowsThatPop) break;
        for (int place = 0; place < static_cast<int>(kIconsPerRow); ++place) {
            // The value rises along a row and from row to row: 0.05 + 0.125 + 0.03 = 0.205 for the
            // first frame, and 0.05 + 0.625 + 0.12 = 0.795 for the last frame of the fifth row.
            growIn(*cell->find(placeName(place)), 0.05f + row / 8.0f + 0.03f * (place + 1));
        }
    }
    // The list takes no touches for the first second, so an emblem cannot be picked nor the list
    // dragged until then.
    list_->setTouchEnableds(false);
    delay(kStillSeconds, [this] { list_->setTouchEnableds(true); });
}

void GuildIconLayer::fill(Cell& cell, const IconRow& row) {
    for (int place = 0; place < static_cast<int>(kIconsPerRow); ++place) {
        auto* frame = cell.find<ui::Image>(placeName(place));
        // The last row may be short. Its spare frames are hidden and skipped, as row[place] would
        // be out of range there. Visibility is set both ways, because the cell may have shown a
        // shorter or longer row before.
        const bool isShown = place < std::ssize(row);
        frame->setVisible(isShown);
        if (!isShown) continue;
        frame->find<ui::Image>("picture")->setImage(row[place]);
        frame->onTap([this, icon = row[place]] {
            // Copied to a local variable, so that the call after closing does not go through the
            // layer's own member.
            const auto chosen = chosen_;
            CoverLayerManager::close(this);
            chosen(icon);
        });
    }
}

}  // namespace salient
