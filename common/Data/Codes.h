#pragma once

#include <string_view>

/// The codes and fixed ids on which templates, server and client agree.
namespace salient::Constant {

/// The file of the template database, in res/.
inline constexpr std::string_view DB_NAME = "default.jpg";

/// What an award is: the first number of every award item.
enum class TYPETAB {
    GOODS = 1,
    MONEY = 2,    ///< coins
    GOOLD = 3,    ///< diamonds
    GONGXUN = 6,  ///< merit, the player's `honor`
    SOLDIER = 11,
    ZHIHUIGUAN = 12,  ///< a commander
    SUIPIAN = 13,     ///< troop fragments
    SKILL = 14,
    NPCCARD = 15,
};

/// The attribute codes of templates and of equipment's extra attributes.
enum class CardProperty {
    HP = 1,
    PHYSIC_ATTACK = 2,
    PHYSIC_DEFENSE = 3,
    ATTACK_SPEED = 4,
    HEAL = 11,
    CRITICAL = 12,
    CRITICAL_TIMES = 13,
    HIT = 14,
    DODGE = 15,
    DEFENSE_CRITICAL = 16,
    IGNORE_DEFENSE = 21,
    HARM_DEC = 22,
    SHOCK_ATTACK = 31,
    PUNCTURE_ATTACK = 32,
    EXPLOSION_ATTACK = 33,
    SHOCK_DEFENSE = 34,
    PUNCTURE_DEFENSE = 35,
    EXPLOSION_DEFENSE = 36,
    PLAIN = 37,
    MOUNT = 38,
    TOWN = 39,
    RAIN = 40,
    SNOW = 41,
    SUNNY = 42,
    OIL = 43,
};

/// The `goodsType` of item templates and item records.
enum class GoodsType { MATERIAL = 1, EQUIPMENT = 2, SPECIAL = 3 };

/// The two values of the `canUse` column of `SpecialTemp`.
inline constexpr int canUse = 1;
inline constexpr int notUse = 0;

/// The camps. Troops and commanders come from the first four.
enum class COUNTRY { GERMANY = 1, RUSSIA = 2, AMERICA = 3, CHINA = 4, ITALY = 5, JAPAN = 6, DEAD = 7 };

enum class FightMode {
    GUANKA = 1,    ///< a stage
    JINGJICHANG,   ///< the arena, and the opening battle
    ZAOYUZHAN,     ///< an encounter
    JUNTUANFUBEN,  ///< a guild's boss copy
    ROBRESOURCE,   ///< a resource robbery
    WUXIAN,        ///< the endless challenge
};

// Items with a part in the rules.
inline constexpr int kGuildOrderID = 9111;       ///< Is donated to the guild.
inline constexpr int kRaceTicketID = 9115;       ///< Pays for one race.
inline constexpr int kDrawCupID = 9116;          ///< Pays for one draw in place of diamonds.
inline constexpr int kCommanderMedalID = 9117;   ///< Unlocks commanders.
inline constexpr int kTruceTokenID = 9118;       ///< Keeps robbers away for some hours.
inline constexpr int kAutoFightTicketID = 9119;  ///< Pays for one run of auto-battle.

inline constexpr int kMaxStar = 7;
inline constexpr int kMaxJieDuan = 7;
inline constexpr int kTroopEquipSlots = 6;      ///< Body parts 0 to 5.
inline constexpr int kCommanderEquipSlots = 4;  ///< Body parts 0 to 3.
inline constexpr int kStaminaPerPurchase = 80;

}  // namespace salient::Constant
