#pragma once

#include <functional>

#include "client/Com/Engine.h"

namespace salient {

struct CommanderEntry;

/// An item's name and picture, on the panels below.
class CommanderItemCard : public Node {
public:
    explicit CommanderItemCard(int goodsTempID);

    void updateUI();

    int id;  ///< Its template; a new one shows with `updateUI`.
};

/// A commander's papers.
class CommanderProperty : public Node {
public:
    explicit CommanderProperty(int leaderTempID);

    void updateUI();

protected:
    void onEnter() override { updateUI(); }

private:
    int id_;
};

/// How much is still lacking to unlock a commander.
class CommanderPropertyUnlock : public Node {
public:
    explicit CommanderPropertyUnlock(int leaderTempID);

    void updateUI();
    /// Runs for the unlock button.
    void setOnTap(std::function<void()> callback);

protected:
    void onEnter() override { updateUI(); }

private:
    void showPrice(const CommanderEntry& commander);

    int id_;
    Ref<CommanderItemCard> card_;
};

/// A commander's rank, and the item that raises it.
class CommanderLevelUp : public Node {
public:
    explicit CommanderLevelUp(int leaderTempID);

    void updateUI();
    /// Runs for the level-up button.
    void setOnTap(std::function<void()> callback);

protected:
    void onEnter() override { updateUI(); }

private:
    int id_;
    Ref<CommanderItemCard> card_;
};

/// Four things to do with a commander.
class CommanderMenu : public Node {
public:
    CommanderMenu();

    /// Gets the tag of the button, from 1.
    void setOnTap(std::function<void(int tag)> callback) { onTap_ = std::move(callback); }

private:
    std::function<void(int)> onTap_;
};

}  // namespace salient
