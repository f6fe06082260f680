#pragma once

namespace salient {

/// The tabs of the activity window.
enum class ActivityTab {
    gongGao = 1,  ///< notice
    shouChong,    ///< first recharge
    yueKa,        ///< month card
    lianXu,       ///< continuous recharge
    qianDao,      ///< sign-in
    zaiXian,      ///< online reward
    baTian,       ///< eight-day login
    dengJi,       ///< level packs
    yaoQing,      ///< invitations, which have no page
    buChong,      ///< meal-time stamina
    huoYue,       ///< liveness
    vipAward,
};

}  // namespace salient
