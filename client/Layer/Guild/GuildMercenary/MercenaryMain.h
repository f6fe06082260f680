#pragma once

#include <vector>

#include "client/Layer/Guild/GuildPanel.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The mercenary camp, with a tab for the player's own mercenaries and one for the guild's.
class MercenaryMain : public GuildPanel {
public:
    /// Opens it in a popup host. The guild's sprite sheet must be loaded.
    static void open();

    MercenaryMain();

    void reloadData() { resetRight(1); }

private:
    void resetRight(int tab);
};

/// The player's own mercenaries, in as many slots as he may post.
class MercenaryPlayer : public Node {
public:
    MercenaryPlayer();

private:
    void show(const PostedReply& reply);
    void showSlots();
    void fill(Cell& cell, const EmploySnap& slot);
    void openPicker();
    void dispatch(Id soldierID);
    void askToRecall(const EmploySnap& slot);

    std::vector<EmploySnap> posted_;
    std::int64_t currentTime_ = 0;
    Ref<Node> panel_;
    Ref<ListView1<EmploySnap>> list_;
};

/// The mercenaries of the whole guild.
class MercenaryAll : public Node {
public:
    MercenaryAll();

private:
    using OfferRow = std::vector<EmploySnap>;

    void show(const std::vector<EmploySnap>& offers);

    Ref<ListView1<OfferRow>> list_;
};

/// Chooses the card to post among those that are not posted yet.
class MercenarySelect : public GuildPanel {
public:
    explicit MercenarySelect(const std::vector<EmploySnap>& posted);

    void callBack(std::function<void(Id soldierID)> chosen) { chosen_ = std::move(chosen); }

private:
    void choose(Id soldierID);

    std::function<void(Id)> chosen_;
};

}  // namespace salient
