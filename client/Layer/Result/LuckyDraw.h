#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "client/Com/Engine.h"
#include "common/Protocol/GuanKa.h"

namespace salient {

class SkeletonPlayer;

/// What each slot shows when the player has turned `picked`: there the reward that he receives, if one is marked, and
/// elsewhere the others in their order.
std::vector<std::optional<GuanKaRandomSnap>> dealLuckyCards(const std::vector<GuanKaRandomSnap>& cards,
                                                            std::size_t picked);

/// Cards that lie face down on the upper half of a victory's paper. The server has decided what the turned one is.
class LuckyDraw : public Node {
public:
    static constexpr float kHeight = 130;

    struct Events {
        std::function<void()> touched;  ///< The first touch of any card has begun.
        std::function<void()> picked;
    };

    /// There is at least one card.
    LuckyDraw(std::vector<GuanKaRandomSnap> cards, Events events);

    Node* middleCard() const;

private:
    void addSlot(float x);
    void pick(std::size_t slot);
    /// Turns a slot, and calls back when its face shows.
    void turn(std::size_t slot, std::string_view animation, std::function<void()> shown);

    std::vector<GuanKaRandomSnap> cards_;
    std::vector<std::optional<GuanKaRandomSnap>> faces_;
    std::vector<SkeletonPlayer*> slots_;
    Events events_;
};

}  // namespace salient
