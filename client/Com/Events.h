#pragma once

#include <optional>
#include <string_view>
#include <variant>

namespace salient {

// Only those who send or read an event's data need its definition.
enum class SocketCode;
struct AttainmentNotify;
struct AttributeChangeNotify;
struct BagChangeNotify;
struct BuffNotify;
struct DepotTimeResetNotify;
struct EquipPreview;
struct LeaderChangeNotify;
struct NewMailNotify;
struct SkillChangeNotify;
struct TaskChangeNotify;
struct UnreadMailNotify;
struct VipUpdateNotify;
struct VitalityItemNotify;
struct VitalityNotify;

/// The name of an event of `EventHelper`. It fixes the type of the event's data.
template <class Data = std::monostate>
struct EventName {
    std::string_view text;
};

namespace Constant::Event {

// The connection.
inline constexpr EventName<SocketCode> NETSTATE_CHANGE{"Event_Netstate_Change"};
/// A reply or a push was not taken in: it could not be read, or it came too late or never.
inline constexpr EventName<> NET_RECORD_LOST{"NET_RECORD_LOST"};
/// The player's state has been fetched anew after such a loss, or a sleep of the machine: what a screen has fetched
/// itself may be stale too.
inline constexpr EventName<> NET_RESYNCED{"NET_RESYNCED"};
/// The server has refused a request, and told the player why.
inline constexpr EventName<> NET_REFUSED{"NET_REFUSED"};
/// A day has begun, with which all that is counted by the day starts afresh.
inline constexpr EventName<> NET_DAY_BEGAN{"NET_DAY_BEGAN"};

/// Something that `PlayerInfo::keepShown` follows may have changed. Sent at most once a frame.
inline constexpr EventName<> PLAYER_STATE_CHANGED{"PLAYER_STATE_CHANGED"};

// What of the player's state has changed. The data is the push that changed it; an optional one is absent when
// something else did.
inline constexpr EventName<std::optional<AttributeChangeNotify>> NET_PLAYER_UPDATE{"NET_PLAYER_UPDATE"};
inline constexpr EventName<std::optional<AttributeChangeNotify>> NET_CARD_UPDATE{"NET_CARD_UPDATE"};
inline constexpr EventName<> NET_CARD_JINJIE_UPDATE{"NET_CARD_JINJIE_UPDATE"};
inline constexpr EventName<BagChangeNotify> NET_BAG_UPDATE{"NET_BAG_UPDATE"};
inline constexpr EventName<BagChangeNotify> NET_SOLDIER_BAG_UPDATE{"NET_SOLDIER_BAG_UPDATE"};
inline constexpr EventName<BagChangeNotify> NET_NO_BAG_UPDATE{"NET_NO_BAG_UPDATE"};
inline constexpr EventName<SkillChangeNotify> NET_SKILL_UPDATE{"NET_SKILL_UPDATE"};
inline constexpr EventName<std::optional<LeaderChangeNotify>> NET_COMMANDER_UPDATE{"NET_COMMANDER_UPDATE"};
inline constexpr EventName<AttributeChangeNotify> NET_COMMANDER_EXPORLV_UPDATE{"NET_COMMANDER_EXPORLV_UPDATE"};
inline constexpr EventName<std::optional<TaskChangeNotify>> NET_NEWTASK_UPDATE{"NET_NEWTASK_UPDATE"};
inline constexpr EventName<AttainmentNotify> NET_ATTAINMENT_UPDATE{"NET_ATTAINMENT_UPDATE"};
inline constexpr EventName<NewMailNotify> NET_MAIL_UPDATE{"NET_MAIL_UPDATE"};
inline constexpr EventName<UnreadMailNotify> NET_MAIL_NUM_UPDATE{"NET_MAIL_NUM_UPDATE"};
inline constexpr EventName<std::optional<VipUpdateNotify>> NET_VIP_UPDATE{"NET_VIP_UPDATE"};
inline constexpr EventName<std::variant<VitalityNotify, VitalityItemNotify>> NET_ACTIVITY_UPDATE{"NET_ACTIVITY_UPDATE"};
inline constexpr EventName<BuffNotify> NET_BUFFER_UPDATE{"NET_BUFFER_UPDATE"};
inline constexpr EventName<DepotTimeResetNotify> NET_DEPOTTIME_RESET{"NET_DEPOTTIME_RESET"};
inline constexpr EventName<> NET_PLAYER_HAND_CHANGE{"NET_PLAYER_HAND_CHANGE"};  ///< The avatar.
inline constexpr EventName<> DEPOT_FREE_TIMEUP{"DEPOT_FREE_TIMEUP"};            ///< A free card draw is ready.

// Red points have changed.
inline constexpr EventName<std::optional<int>> NET_COMMON_RED_UPDATE{
    "NET_COMMON_RED_UPDATE"};  ///< The id that the server raised.
inline constexpr EventName<> NET_TROOP_RED{"NET_TROOP_RED"};
inline constexpr EventName<> NET_NEW_CARD_UPDATE{"NET_NEW_CARD_UPDATE"};
inline constexpr EventName<> NET_NEW_GRILD_UPDATE{"NET_NEW_GRILD_UPDATE"};
inline constexpr EventName<> NET_TASK_UPDATE{"NET_TASK_UPDATE"};
inline constexpr EventName<> NET_COMMANDER_UNLOCK_RED_UPDATE{"NET_COMMANDER_UNLOCK_RED_UPDATE"};
inline constexpr EventName<> NET_COMMANDER_UPGRADE_RED_UPDATE{"NET_COMMANDER_UPGRADE_RED_UPDATE"};
inline constexpr EventName<> NET_COMMANDER_POINT_RED_UPDATE{"NET_COMMANDER_POINT_RED_UPDATE"};
inline constexpr EventName<> NET_COMMANDER_EQUIP_RED_UPDATE{"NET_COMMANDER_EQUIP_RED_UPDATE"};
inline constexpr EventName<> NET_COMMANDER_EQUIPMAKE_RED_UPDATE{"NET_COMMANDER_EQUIPMAKE_RED_UPDATE"};
inline constexpr EventName<> NET_EQUIP_CREATE_UPDATE{"NET_EQUIP_CREATE_UPDATE"};
inline constexpr EventName<> NET_EQUIP_EQUIP_UPDATE{"NET_EQUIP_EQUIP_UPDATE"};
inline constexpr EventName<> NET_EQUIP_JINJIE_UPDATE{"NET_EQUIP_JINJIE_UPDATE"};
inline constexpr EventName<> NET_EQUIP_ZHAOMU_UPDATE{"NET_EQUIP_ZHAOMU_UPDATE"};
inline constexpr EventName<> NET_ZHAOMU_UPDATE{"NET_ZHAOMU_UPDATE"};

// One screen tells another.
inline constexpr EventName<> NET_NEWTASK_MAINLAYER_UPDATE{"NET_NEWTASK_MAINLAYER_UPDATE"};
inline constexpr EventName<> NET_NEWTASK_EIGHTDAYLOGIN_CLOSE{"NET_NEWTASK_EIGHTDAYLOGIN_CLOSE"};
inline constexpr EventName<> NET_TASK_AWARD_CLOSE{"NET_TASK_AWARD_CLOSE"};
inline constexpr EventName<> NET_LEVEL_UPDATE_CLOSE{"NET_LEVEL_UPDATE_CLOSE"};
inline constexpr EventName<> NET_TALK_OVER{"NET_TALK_OVER"};
inline constexpr EventName<> NET_SHANGZHEN_TANK_CARD_OK{"NET_SHANGZHEN_TANK_CARD_OK"};
inline constexpr EventName<> NET_RESTART_FIGHT{"NET_RESTART_FIGHT"};
inline constexpr EventName<> FIGHT_HELPER_SKILL_CLICK{"FIGHT_HELPER_SKILL_CLICK"};
inline constexpr EventName<> NET_SHOW_CARD_CLOSE{"NET_SHOW_CARD_CLOSE"};
inline constexpr EventName<> NET_SHOW_CARD_ANIMATION{"NET_SHOW_CARD_ANIMATION"};
inline constexpr EventName<> NET_SHOW_CARD_OK{"NET_SHOW_CARD_OK"};
inline constexpr EventName<bool> NET_UPDATE_UNLOCK_BLACKSHOP{"NET_UPDATE_UNLOCK_BLACKSHOP"};
inline constexpr EventName<EquipPreview> NET_CHANGE_LOOK_UPDATE{"NET_CHANGE_LOOK_UPDATE"};

}  // namespace Constant::Event
}  // namespace salient
