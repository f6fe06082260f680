/*
 * Fills the board from its list of map objects and keeps its pieces in order afterwards.
 * placeObjects handles the marks itself and leaves the rest to delayed callbacks, in which place
 * adds enemies, pickups, obstacles and stairs to the lists of MapPieces shared with the map's
 * other helpers. As the active unit moves, its tile is compared with the tiles in those lists.
 * sweep takes out what is down, and refreshOccupancy rebuilds the blocked grid from the enemy and
 * obstacle lists.
 */
#include "client/Layer/TacticalMap/MapField.h"

#include "client/Com/SoundEffects.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RunState.h"
#include "client/Layer/TacticalMap/Board/Block.h"
#include "client/Layer/TacticalMap/Board/DanKeng.h"
#include "client/Layer/TacticalMap/Board/Item.h"
#include "client/Layer/TacticalMap/Board/Stairs.h"
#include "client/Layer/TacticalMap/FieldBattleIds.h"
#include "client/Layer/TacticalMap/MainMapLayer.h"
#include "client/Layer/TacticalMap/MapState.h"
#include "client/Layer/TacticalMap/MinMapUIPanel.h"

namespace salient {
namespace {

using Kind = MapObject::Kind;

// The delay grows by this for every object in the list, marks included, so the tenth object is due
// after 0.2 seconds.
constexpr float kSecondsPerObject = 0.02f;
constexpr int kFuelPerCanShown = 5;
// Measured along x only and inclusive: a piece exactly 1000 away still shows.
constexpr float kSightDistance = 1000;

bool isFieldBattle() {
    return mapState.GAME_MAP_MODEL == MapModel::FieldBattle;
}

/// Takes the pieces that are due out of a list and gives them, in their order.
template <class Piece, class Test>
std::vector<Ref<Piece>> takeOut(std::vector<Ref<Piece>>& pieces, Test isDue) {
    // The test runs exactly once for each piece, which matters to agePickups, whose test also
    // counts the move. The source list is replaced before the caller sees the result, so the
    // caller may add to that list while it walks the pieces taken.
    std::vector<Ref<Piece>> kept;
    std::vector<Ref<Piece>> taken;
    for (const Ref<Piece>& piece : pieces) (isDue(*piece) ? taken : kept).push_back(piece);
    pieces = std::move(kept);
    return taken;
}

}  // namespace

Tile MapField::tileOf(const Node& piece) const {
    return map_.board().getTankInTitle(piece);
}

// Placing

void MapField::placeObjects() {
    float seconds = 0;
    for (const MapObject& object : map_.board().objArr()) {
        seconds += kSecondsPerObject;
        switch (object.kind) {
            case Kind::Start: map_.lineUp().setStartCell(object.cell); break;
            case Kind::Talk: talkCells_.push_back(object); break;
            case Kind::EndMarker: map_.board().createEndNode(object.cell); break;
            case Kind::BossLine: break;
            default:
                // Counted here and not in the callback, so isCleared stays false while pieces are
                // still due, even if npclist is empty.
                ++unplaced_;
                // The callback keeps a reference to the object, so the board's list must stay in
                // place until the last piece has appeared.
                map_.delay(seconds, [this, &object] {
                    --unplaced_;
                    place(object);
                    // Each piece comes alone, so the grid is rebuilt after each. Otherwise the
                    // path finder would not learn of a new enemy or obstacle until some later
                    // rebuild.
                    refreshOccupancy();
                });
        }
    }
}

void MapField::place(const MapObject& object) {
    TitleMap& board = map_.board();
    switch (object.kind) {
        case Kind::Enemy: {
            // An enemy's object carries its id as a number in its name. In a field battle that id
            // only goes into mostIdToLevel, which gives the monster for the player's level.
            const int id = Tool::toInt(object.name);
            placeEnemy(isFieldBattle() ? mostIdToLevel(id, false, PlayerInfo::state.player.level) : id, object);
            break;
        }
        case Kind::RandomEnemy:
            // A missing itemID rolls on table 0, and a roll without a result places nobody.
            if (const auto id = ChanceTable::ofEnemies(object.itemID.value_or(0)).roll()) placeEnemy(*id, object);
            break;
        case Kind::Pickup:
            if (object.itemID) placePickup(*object.itemID, object.cell, object.hidden);
            break;
        case Kind::RandomPickup: placeRandomPickup(object); break;
        case Kind::Obstacle:
            // create may give null, and then neither the board nor the list gets anything.
            if (auto block = Block::create(object, map_.config(), map_)) {
                pieces_.blocklist.emplace_back(board.add(std::move(block)));
            }
            break;
        case Kind::Stairs: pieces_.JumpList.emplace_back(board.emplace<Stairs>(object, map_.config())); break;
        default: break;
    }
}

ExpandNpc& MapField::addMonster(int monsterID, const MapObject& object) {
    auto* monster = map_.board().emplace<ExpandNpc>(MapUnitDesc{
        .name = monsterID, .isMonster = true, .jd = object.jd, .hidden = object.hidden, .stand = object.stand});
    // Raised before use, so the first monster gets 1. MapRanges finds an enemy's frame by this
    // number, so no two monsters may share one.
    monster->npcMapIndext = ++npcMapIndext_;
    monster->resetCurrent({}, map_.board().weather());
    monster->setPosition(map_.config().getTitleToPos(object.cell));
    // The depth is worked out from y, so the position has to be set first.
    monster->setZ(MapDepth::standing(monster->y()));
    return *monster;
}

void MapField::placeEnemy(int monsterID, const MapObject& object) {
    ExpandNpc& enemy = addMonster(monsterID, object);
    // Nobody wins a siege by waiting out of sight.
    enemy.Attack = map_.goal().wantsFuelSpent();
    // One beyond the left or the lower edge is only scenery.
    if (enemy.x() > 0 && enemy.y() > 0) pieces_.npclist.emplace_back(&enemy);
    // Runs for scenery as well, although that is not in npclist and so does not hold up isCleared.
    map_.fog().addSil(object.cell);
}

void MapField::placePickup(int itemID, MapCell cell, bool hidden) {
    if (isFieldBattle()) itemID = mineIdToLevel(itemID, PlayerInfo::state.player.level);
    auto item = Item::create(itemID, map_, hidden);
    // An id that yields no item stops here, before it is recorded in runState or makes a sound.
    if (!item) return;
    runState.ThearticlefallsItem.push_back(itemID);
    layDown(std::move(item), cell);
    se::PlayEffect("res/sound/daoju.mp3");
}

// Puts up to two items on one cell: the rolled one, hidden, and the group's own item, hidden only
// if the marker says so. They share a tile, so collectPickups takes both together. Without a roll
// neither appears.
void MapField::placeRandomPickup(const MapObject& marker) {
    const int group = marker.itemID.value_or(0);
    const std::optional<int> itemID = ChanceTable::ofPickups(group).roll();
    if (!itemID) return;
    placePickup(*itemID, marker.cell, true);
    layDown(Item::createRandomItem(group, marker.res, map_, marker.hidden), marker.cell);
}

void MapField::layDown(std::unique_ptr<Item> item, MapCell cell) {
    const Vec2 position = map_.config().pickupPos(cell);
    item->setPosition(position);
    pieces_.itemlist.emplace_back(map_.board().add(std::move(item), MapDepth::standing(position.y)));
}

// What the active unit steps on

Item* MapField::standInMine() const {
    // Gives the first match in list order. If two mines shared a tile, the second would be found
    // only after clearMine has taken the first away.
    const auto mine = std::ranges::find_if(pieces_.itemlist, [this](const Ref<Item>& item) {
        return item->isMine() && tileOf(*item) == map_.activeTile();
    });
    return mine == pieces_.itemlist.end() ? nullptr : mine->get();
}

void MapField::clearMine(Item& mine) {
    // The mine leaves the list first, so standInMine cannot find it again while it plays out.
    std::erase(pieces_.itemlist, &mine);
    mine.playOver(true);
}

void MapField::collectIf(const std::function<bool(Item&)>& isDue) {
    // Every due item is out of itemlist before the first one plays out, so an effect that lays
    // down another pickup does not disturb this loop.
    for (const Ref<Item>& item : takeOut(pieces_.itemlist, isDue)) item->playOver();
}

void MapField::collectPickups() {
    // The test does not ask isMine, so a mine that still lies on the tile is played out like any
    // other item. A caller that treats mines differently must do so before this.
    collectIf([this, tile = map_.activeTile()](Item& item) { return tileOf(item) == tile; });
}

void MapField::agePickups() {
    collectIf(&Item::countMove);
}

bool MapField::takeStairs() {
    for (const Ref<Stairs>& stairs : pieces_.JumpList) {
        if (stairs->entry() != map_.activeTile()) continue;
        map_.activeUnit().setPosition(map_.config().getTitleToPos(toCell(stairs->exit())));
        allZOrder();
        // Leaves at the first match, so an exit that is also the entry of other stairs does not
        // carry the unit further in the same call.
        return true;
    }
    return false;
}

void MapField::checkTalk() {
    // Talks stay in the list, so the same tile reports its talk again on each call made there.
    for (const MapObject& talk : talkCells_) {
        if (toTile(talk.cell) == map_.activeTile()) map_.display().onEnterEventTalk(talk.Duihualiu);
    }
}

int MapField::enemiesPassed() const {
    // With the active unit in column 6 and a nearest reach of 2, this is 8: an enemy in column 7
    // is passed, one in column 8 can still be hit.
    const int firstColumn = map_.activeTile().x + map_.lineUp().nearestReach();
    const auto isPassed = [&](const Node& piece) { return tileOf(piece).x < firstColumn; };
    return static_cast<int>(std::ranges::count_if(pieces_.npclist, [&](const Ref<ExpandNpc>& enemy) {
        return isPassed(*enemy) ||
               (!enemy->pursues() && std::ranges::any_of(pieces_.blocklist, [&](const Ref<Block>& block) {
                   return isPassed(*block) && block->shields(*enemy);
               }));
    }));
}

int MapField::pickupsPassed() const {
    return static_cast<int>(std::ranges::count_if(pieces_.itemlist, [this](const Ref<Item>& item) {
        // Here the unit's own column counts, not its reach. With the unit in column 6, a pickup in
        // column 5 is passed, while one in column 6 but another row is not.
        return item->mustBeFetched() && tileOf(*item).x < map_.activeTile().x;
    }));
}

// What has fallen

void MapField::sweep() {
    // The obstacles first, since a blast may kill, even the last enemy.
    for (const Ref<Block>& block : takeOut(pieces_.blocklist, std::mem_fn(&Block::isDown))) {
        map_.board().removeNpcPos(tileOf(*block));
        block->removeFromP();
    }
    for (const Ref<ExpandNpc>& enemy : takeOut(pieces_.npclist, std::mem_fn(&ExpandNpc::isDown))) bury(*enemy);
}

// Expects an enemy that is already out of npclist, as sweep hands it over. Clears its tile and its
// range frame, then settles points, drops and fuel.
void MapField::bury(ExpandNpc& enemy) {
    TitleMap& board = map_.board();
    board.removeNpcPos(tileOf(enemy));
    enemy.PlayEmoticon(Emote::Pain);
    enemy.removeFromP();
    map_.ranges().removeFrame(enemy);
    if (enemy.occupation() != Occupation::Infantry) board.emplace<DanKeng>(enemy.position());
    killNpcPoint_ += MapObject::kPointsPerKill;

    // The drop goes through placePickup, so in a field battle its id is fitted to the player's
    // level too.
    if (const std::optional<int> drop = enemy.thearticle().roll()) placePickup(*drop, toCell(tileOf(enemy)), false);
    if (const int fuel = enemy.p().integer("dropOil"); fuel > 0) {
        map_.oilPlus(fuel);
        // Rounds up, so any fuel shows at least one can: 1 gives (1 + 4) / 5 = 1, and 11 gives 15
        // / 5 = 3.
        map_.fuel().showCans((fuel + kFuelPerCanShown - 1) / kFuelPerCanShown, enemy.position());
    }
    map_.guide().noticeKill();
    map_.display().mapTopUi().showMood(MapTopUi::Mood::Happy);
}

// Keeping the board in order

void MapField::refreshOccupancy() {
    // A copy of the board's grid, so whatever vacate leaves in it carries over into the new one.
    BlockedGrid grid = map_.board().getBalk();
    grid.vacate();
    for (const Ref<ExpandNpc>& enemy : pieces_.npclist) grid.set(tileOf(*enemy), BlockedGrid::kOccupied);
    for (const Ref<Block>& block : pieces_.blocklist) grid.set(tileOf(*block), BlockedGrid::kOccupied);
    // The path finder gets its grid first, because the next line moves the contents away.
    map_.aStar().setBalk(grid);
    map_.board().setBalk(std::move(grid));
}

void MapField::allZOrder() {
    // A change of depth makes the board sort all its children again.
    const auto sort = [](Node& unit, int depth) {
        if (unit.z() != depth) unit.setZ(depth);
    };
    sort(map_.activeUnit(), MapDepth::foremost(map_.activeUnit().y()));
    for (const Ref<ExpandNpc>& enemy : pieces_.npclist) sort(*enemy, MapDepth::standing(enemy->y()));
}

void MapField::cull() {
    const auto showIfNear = [x = map_.activeUnit().x()](Node& piece) {
        piece.setVisible(std::abs(piece.x() - x) <= kSightDistance);
    };
    for (const Ref<ExpandNpc>& enemy : pieces_.npclist) {
        // The visibility of a dead enemy is left as it is, so one that has been hidden does not
        // come back.
        if (!enemy->isDead()) showIfNear(*enemy);
    }
    for (const Ref<Block>& block : pieces_.blocklist) showIfNear(*block);
    for (const Ref<Item>& item : pieces_.itemlist) showIfNear(*item);
}

}  // namespace salient
