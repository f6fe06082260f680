/*
 * Assembles two diagrams of reach from sprites on a bare node that the caller owns. Each builder
 * lays its background at the node's origin, then turns grid data into offsets from there: parsed
 * range offsets for the map, the targets of a preview fight for the battle.
 */
#include "client/Widget/Card/RangePictures.h"

#include "common/Data/Occupation.h"
#include "common/Rules/AttackRange.h"
#include "engine/Render/Sprite.h"

namespace salient::RangePictures {
namespace {

using engine::Sprite;

constexpr Vec2 kTroopPlace{-60, 0};
constexpr Size kMapSquare{31, 22};
constexpr float kMapLeft = -62;
constexpr Size kSlotPitch{42, 33};

std::string_view pictureOf(Occupation occupation) {
    switch (occupation) {
        case Occupation::Infantry: return "xiangxi/shibing.png";
        case Occupation::Tank: return "xiangxi/tank.png";
        // An occupation number without a case above lands here too, so it still gets a picture.
        default: return "xiangxi/huopao.png";
    }
}

void put(Node& picture, std::string_view image, Vec2 place) {
    picture.emplace<Sprite>(image)->setPosition(place);
}

}  // namespace

std::unique_ptr<Node> onMap(const Row& troop) {
    auto picture = std::make_unique<Node>();
    put(*picture, "xiangxi/bg.png", {});
    put(*picture, pictureOf(Occupation{troop.integer("occupation")}), kTroopPlace);
    for (const RangeOffset& offset : parseOffsets(troop.text("attackRange"))) {
        // Offset 0 falls at x -62, about where the troop stands, so {2, -1} gives {0, -22}.
        put(*picture, "xiangxi/hongse.png",
            {kMapLeft + kMapSquare.width * static_cast<float>(offset.dx),
             kMapSquare.height * static_cast<float>(offset.dy)});
    }
    return picture;
}

std::unique_ptr<Node> inBattle(AttackMode mode) {
    auto picture = std::make_unique<Node>();
    put(*picture, "budui/zhanlue_bg.png", {});
    const std::string_view sights = isHealSkill(mode) ? "budui/zhanlue_zhunxin2.png" : "budui/zhanlue_zhunxin.png";
    for (const TargetEntry& target : FightAttackMode::preview().getTargetsByAttackMode(mode, Slot::s5)) {
        // Column 2, row 2 is the middle and gets {0, 0}; rows count against y, so column 3, row 1
        // gives {42, 33}.
        put(*picture, sights,
            {kSlotPitch.width * static_cast<float>(columnOf(target.pos) - 2),
             kSlotPitch.height * static_cast<float>(2 - rowOf(target.pos))});
    }
    return picture;
}

}  // namespace salient::RangePictures
