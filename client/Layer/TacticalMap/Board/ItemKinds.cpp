// The kinds of pickup, and which ids are of which.
#include <fmt/format.h>

#include "client/Global/RunState.h"
#include "client/Layer/TacticalMap/Board/Item.h"
#include "client/Widget/Factories.h"
#include "common/Data/DataManager.h"
#include "common/Rules/PickupKind.h"

namespace salient {
namespace {

// Each can gives this much; the amount rolled for the item is not used.
constexpr int kFuelPerCan = 12;

constexpr float kFlightSeconds = 1.1f;
constexpr float kBriefSeconds = 0.8f;
constexpr float kBlastSeconds = 3.1f;

class Gold : public Item {
public:
    using Item::Item;

private:
    // The gold is booked at once, while the picture is still flying. The seconds returned here and
    // in the other kinds decide when `playOver` removes the node.
    float removeMe(bool /*silent*/) override {
        flyTo(VisibleRect::rightTop());
        runState.ThearticlefallsGold += number();
        return kFlightSeconds;
    }
};

class Box : public Item {
public:
    using Item::Item;

private:
    // Only the flight happens here; the award is noted by `Item::record` through the row's
    // `relationID`.
    float removeMe(bool /*silent*/) override {
        flyTo(VisibleRect::rightTop());
        return kFlightSeconds;
    }
};

class SkillToken : public Item {
public:
    using Item::Item;

private:
    float removeMe(bool /*silent*/) override {
        pickUp();
        // The burst takes 0.1 seconds, so the token has faded well before it is removed.
        burst();
        return kFlightSeconds;
    }
};

class Oil : public Item {
public:
    using Item::Item;

private:
    float removeMe(bool /*silent*/) override {
        flyTo(VisibleRect::left());
        mapLayer().oilPlus(kFuelPerCan);
        return kFlightSeconds;
    }
};

class Mine : public Item {
public:
    using Item::Item;
    bool isMine() const override { return true; }

private:
    // It never calls `pickUp`, so it stays on the board where it lay. A silent one only swells and
    // goes after 0.8 seconds; otherwise the active unit loses `number()` hit points at once.
    float removeMe(bool silent) override {
        run(act::scaleTo(0.1f, 1.2f));
        if (silent) return kBriefSeconds;
        Skill01(position());
        mapLayer().rangeTank(number());
        return kBlastSeconds;
    }
};

/// A reward, which the server hands over when the stage is won.
class Egg : public Item {
public:
    using Item::Item;

private:
    float removeMe(bool /*silent*/) override {
        flyTo(VisibleRect::rightTop());
        // The label is a child of the item, so it rises relative to the flying picture and is
        // removed with it.
        add(Label::create({.text = fmt::format("+{}", number()), .fontSize = 25, .color = COLOR_GREEN}))
            ->run(act::moveBy(0.5f, {0, 50}));
        return kBriefSeconds;
    }
};

class RandomItem : public Item {
public:
    using Item::Item;

private:
    float removeMe(bool /*silent*/) override {
        burst();
        return kBriefSeconds;
    }
    // The item's id is here the group's id, which must not get into the list of collected items.
    void record() const override {}
};

}  // namespace

template <class Kind>
std::unique_ptr<Item> Item::make(const Desc& desc, MapHost& mapLayer) {
    // The kinds inherit a protected constructor, which this member may call but `std::make_unique`
    // could not.
    return std::unique_ptr<Item>(new Kind(desc, mapLayer));
}

std::unique_ptr<Item> Item::create(int itemID, MapHost& mapLayer, bool hidden) {
    const std::optional<PickupKind> kind = pickupKindOf(itemID);
    if (!kind) return nullptr;
    const Rows& rows = DataManager::getDataInsertTable("MapFunction01", "itemID", itemID);
    // If several rows have the id, the last one counts.
    const Row* row = rows.empty() ? nullptr : rows.back();
    const std::string_view res = row ? row->text("res") : std::string_view();
    const Desc desc{itemID, row, res, hidden};
    switch (*kind) {
        case PickupKind::Gold: return make<Gold>(desc, mapLayer);
        case PickupKind::Chest: return make<Box>(desc, mapLayer);
        case PickupKind::Token: return make<SkillToken>(desc, mapLayer);
        case PickupKind::Fuel: return make<Oil>(desc, mapLayer);
        case PickupKind::Mine: return make<Mine>(desc, mapLayer);
        case PickupKind::Reward: return make<Egg>(desc, mapLayer);
    }
    return nullptr;
}

std::unique_ptr<Item> Item::createRandomItem(int groupID, std::string_view res, MapHost& mapLayer, bool hidden) {
    // Without a row the amount stays 1 and there is no `relationID`, so `mustBeFetched` is false.
    return make<RandomItem>({groupID, nullptr, res, hidden}, mapLayer);
}

}  // namespace salient
