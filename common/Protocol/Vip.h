#pragma once

#include "common/Protocol/Basepack.h"

namespace salient {

/// A recharge offer.
struct PaySnap {
    std::string ptID;
    int shopID = 0;
    std::string img;
    std::string priceImg;
    std::string money;
    int gold = 0;
    std::string description;
    std::string doubleDesc;
    std::string extraDesc;
    int firstDouble = 0;
    int extraGold = 0;
    int isShow = 0;
    int preCondition = 0;
    int show = 0;  ///< 1 when the offer for the first purchase is over.
    int isRecommend = 0;
    FIELDS(ptID, shopID, img, priceImg, money, gold, description, doubleDesc, extraDesc, firstDouble, extraGold, isShow,
           preCondition, show, isRecommend)
};

/// One coin purchase.
struct FingerSnap {
    int gold = 0;   ///< Diamonds paid.
    int money = 0;  ///< Coins received.
    int bei = 0;    ///< The multiplier, 1 for none.
    FIELDS(gold, money, bei)
};

/// The paid functions.
enum class VipFunction {
    BuyMoney = 1,
    ClearArenaCoolDown = 2,
    BuyArenaAttempts = 3,
    ResetEndless = 4,
    ClearSweepCoolDown = 5,
    ClearBattleEndCoolDown = 7,
};

/// Pays diamonds for a function.
struct VipFunRequest : Deal {
    static constexpr PackType kType{0x0A143001};
    std::optional<VipFunction> funID;
    std::optional<int> number;  ///< 1 or 5 coin purchases; 0 for the other functions.
    FIELDS(funID, number)

    struct Reply : ReplyRecord {
        int result = 0;
        FIELDS(result)
    };
};

/// Asks for the VIP level and the total recharge.
struct VipInforRequest : Basepack {
    static constexpr PackType kType{0x0A143002};

    struct Reply : ReplyRecord {
        int vipLevel = 0;
        int payTotal = 0;
        FIELDS(vipLevel, payTotal)
    };
};

/// Asks how many purchases were made today.
struct VipFunTimesRequest : Basepack {
    static constexpr PackType kType{0x0A143003};

    struct Reply : ReplyRecord {
        int buyMoney = 0;
        int jingji = 0;  ///< Arena attempts.
        int buyPower = 0;
        FIELDS(buyMoney, jingji, buyPower)
    };
};

/// Shares a victory.
struct VipShareRequest : Deal {
    static constexpr PackType kType{0x0A143004};
    /// The pause after a share, and the diamonds that end it.
    static constexpr int kCoolDownSeconds = 600;
    static constexpr int kResetPrice = 9;

    std::optional<std::string> content;
    FIELDS(content)

    struct Reply : ReplyRecord {
        int result = 0;
        FIELDS(result)
    };
};

/// Asks for the recharge offers.
struct PayListRequest : Basepack {
    static constexpr PackType kType{0x0A143005};

    struct Reply : ReplyRecord {
        std::optional<std::vector<PaySnap>> paySnaps;  ///< Without them the offers are those of the table `PayList`.
        FIELDS(paySnaps)
    };
};

/// Opens a recharge order.
struct ChargeTempRequest : Deal {
    static constexpr PackType kType{0x0A143007};
    std::optional<int> value;  ///< The offer's shopID.
    FIELDS(value)

    struct Reply : ReplyRecord {
        int isSuccess = 0;
        std::string payID;
        std::string extraInfo;
        FIELDS(isSuccess, payID, extraInfo)
    };
};

/// A recharge arrived.
struct VipChangeNotify : PushRecord {
    static constexpr PackType kType{0x0C143001};
    int pay = 0;  ///< The total so far.
    int vipLevel = 0;
    FIELDS(pay, vipLevel)
};

/// The outcome of coin purchases.
struct VipUpdateNotify : PushRecord {
    static constexpr PackType kType{0x0C143002};
    std::vector<FingerSnap> snaps;
    FIELDS(snaps)
};

}  // namespace salient
