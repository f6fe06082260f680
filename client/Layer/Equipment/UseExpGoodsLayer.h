#pragma once

#include <string>
#include <vector>

#include "client/Widget/List/ListView1.h"
#include "common/Protocol/GoodsRecords.h"

namespace salient {

/// The chooser of who gets an experience item: one for a tap, and a stream of them while the finger stays. It shows at
/// once what they bring, and tells the server when the finger lifts.
class UseExpGoodsLayer : public Node {
public:
    enum class Units { Troops = 1, Commanders = 2 };

    /// Somebody who can gain experience.
    struct Unit {
        Units kind{};
        Id id{};
        int tempID = 0;
        int jieDuan = 0;  ///< The advance stage, or the rank.
        int level = 0;
        int exp = 0;
        std::string name{};
        bool isFight = false;  ///< In the line-up, or the commander in use.

        /// What the next level takes.
        int expOfUpgrade() const { return expOfLevel(level); }
        /// No level follows, or his bar is full and the player's level or his own stage doesn't let him rise.
        bool isFull() const { return !hasNextLevel() || (exp >= expOfUpgrade() && level >= maxLevel()); }
        /// Adds experience, as the server will. What a cap leaves over is lost. Answers whether the bar has run over.
        bool gain(int amount);

    private:
        int expOfLevel(int at) const;
        int maxLevel() const;
        bool hasNextLevel() const;
    };

    /// Shows it in a popup host.
    static void open(const GoodsSnap& item, Units units);

    UseExpGoodsLayer(const GoodsSnap& item, Units units);

    /// Those in the line-up first, then by falling level.
    static std::vector<Unit> getUseObjectData(Units units);

private:
    void reload();
    void startAfresh();
    void buildCell(Cell& cell);
    void fillCell(Cell& cell, int first);
    void updateData(Node& container, const Unit& unit);

    void press(Node& container, std::size_t unit);
    void follow(const Touch& touch);
    void lift(bool isTap);
    void stopStream();
    void onceUseGoods();
    void sendUseGoodsPack();

    GoodsSnap item_;
    Units kind_;
    int expPerItem_;
    int goodsCount_ = 0;
    std::vector<Unit> units_;
    Ref<ListView1<int>> list_;  ///< Each row has the number of its left unit.

    // The touch that is on.
    Ref<Node> container_;
    std::size_t target_ = 0;
    bool isPressed_ = false;
    bool isLongPress_ = false;
    int clickTimes_ = 0;  ///< The items that it has used.

    int unanswered_ = 0;  ///< Requests; until they are answered the units are ahead of the server.
};

}  // namespace salient
