/*
 * Declares a guild panel that keeps a list whose records are rows of icon names, and a callback
 * that takes one icon name.
 */
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Layer/Guild/GuildPanel.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// Chooses a guild's emblem.
class GuildIconLayer : public GuildPanel {
public:
    explicit GuildIconLayer(std::function<void(const std::string& icon)> chosen);

private:
    using IconRow = std::vector<std::string>;

    void fill(Cell& cell, const IconRow& row);

    std::function<void(const std::string&)> chosen_;
    Ref<ListView1<IconRow>> list_;
};

}  // namespace salient
