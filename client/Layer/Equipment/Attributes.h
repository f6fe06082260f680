#pragma once

#include <span>

// The attributes that the equipment panels list, in their order.
namespace salient {

/// A column of `EquipLevelTemp`.
struct EquipAttribute {
    const char* column;
    const char* label;
};

inline constexpr EquipAttribute kEquipAttributes[] = {
    {"hp", "血量:"},
    {"physicAttack", "物理攻击力:"},
    {"physicDefense", "物理防御力:"},
    {"attackSpeed", "攻击速度:"},
    {"meiLi", "魅力:"},
    {"yongQi", "勇气:"},
    {"mouLue", "谋略:"},
    {"yiZhi", "意志:"},
    {"buBingQinHeLi", "步兵亲和力:"},
    {"tankQinHeLi", "坦克亲和力:"},
    {"huoPaoQinHeLi", "火炮亲和力:"},
    {"upStarProperty", "升星属性:"},
    {"hit", "命中值:"},
    {"dodge", "闪避值:"},
    {"criticalGaiLv", "暴击值:"},
    {"DefenseCrit", "防爆值:"},
    {"criticalBeiLv", "暴击倍值:"},
    {"puncture", "穿刺攻击:"},
    {"shock", "震荡攻击:"},
    {"explosion", "爆炸攻击:"},
};

inline constexpr std::span<const EquipAttribute> kBaseAttributes{kEquipAttributes, 4};
/// Those that a level can raise.
inline constexpr std::span<const EquipAttribute> kGrowingAttributes{kEquipAttributes, 11};
inline constexpr std::span<const EquipAttribute> kSpecialAttributes{kEquipAttributes + 12, 8};

}  // namespace salient
