/*
 * Keeps the effects in a list, oldest first, and fills four fixed icons from its end. Changes to
 * the list are followed by a redraw of all four.
 */
#include "client/Roles/BuffBar.h"

#include <algorithm>

#include "base/Log.h"

namespace salient {
namespace {

constexpr Vec2 kPlaces[] = {{0, 0}, {24, 0}, {0, -24}, {24, -24}};

}  // namespace

BuffBar::BuffBar() {
    for (std::size_t place = 0; place < icons_.size(); ++place) {
        icons_[place] = emplace<engine::Sprite>();
        icons_[place]->setPosition(kPlaces[place]);
    }
    redraw();
}

void BuffBar::setBuffs(const std::vector<int>& ids) {
    buffs_.clear();
    for (const int id : ids) addBuff(id);
    redraw();
}

void BuffBar::addBuff(int id) {
    // A repeated effect keeps its old place and does not become the newest.
    if (std::ranges::count(buffs_, id, &EffectTemplate::id) > 0) return;
    EffectTemplate effect = EffectTemplate::load(id);
    if (effect.effectIcon.empty()) return base::log("没有找到对应的buff数据 {}", id);
    buffs_.push_back(std::move(effect));
    redraw();
}

void BuffBar::removeBuff(int id) {
    std::erase_if(buffs_, [id](const EffectTemplate& buff) { return buff.id == id; });
    redraw();
}

std::vector<int> BuffBar::removeAllOfType(EffectType type) {
    std::vector<int> removed;
    for (const EffectTemplate& buff : buffs_) {
        if (buff.type == type) removed.push_back(buff.id);
    }
    // The ids are collected first because `removeBuff()` erases from the list that the loop above
    // walks.
    for (const int id : removed) removeBuff(id);
    return removed;
}

void BuffBar::redraw() {
    // With effects 1 to 5 the icons show 5, 4, 3, 2; effect 1 stays in the list and reappears once
    // a newer one is removed.
    auto buff = buffs_.rbegin();
    for (engine::Sprite* icon : icons_) {
        icon->setVisible(buff != buffs_.rend());
        if (buff != buffs_.rend()) icon->setImage(fmt::format("icon/buff/{}.png", (buff++)->effectIcon));
    }
}

}  // namespace salient
