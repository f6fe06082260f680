#pragma once

namespace salient::server {

/// What players do that goals count. A goal names a deed as `Goals.cpp` lists it.
enum class Deed {
    WinStage,    ///< In play; a sweep is a deed of its own.
    SweepStage,  ///< Each run counts.

    DrawCard,  ///< A ten-draw is ten.
    BuyGoods,  ///< From the arms dealer or the black market.
    BuyWithRenown,
    BuyCoins,
    BuyStamina,

    ComposeItem,
    LevelEquipment,  ///< Each level counts.
    AdvanceEquipment,
    FeedTroop,  ///< Each potion counts.
    AdvanceTroop,
    RaiseTroopStar,
    PromoteCommander,

    FightArena,
    WinArena,
    Rob,  ///< Whatever comes of it.
    WinRobbery,
    FightEndless,
    WinEndlessFloor,
    Race,
    WinRace,

    SignIn,
    ClaimLiveness,

    JoinGuild,
    DonateToGuild,
    PostMercenary,
};

/// Announced by the feature in which the deed succeeds. Tasks and whatever else has goals count it:
///
///     player.announce(DeedDone{Deed::DrawCard, 10});
struct DeedDone {
    Deed deed;
    int count = 1;
};

}  // namespace salient::server
