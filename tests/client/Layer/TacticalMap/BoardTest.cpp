/*
 * Tests the tactical map's board, its units, pickups and obstacles, the enemy and auto-play
 * planners, and two of its displays. The fixture stands in for the map panel: the planners call
 * back into it, and it records what they ask for instead of carrying it out. Its helpers place
 * pieces on a real board and keep the occupancy grids of board and path finder in step. Effects
 * that take time are reached by stepping the director, so a check made before the step sees the
 * earlier state.
 */
#include "client/Global/PlayerState.h"
#include "client/Global/RunState.h"
#include "client/Layer/TacticalMap/AiManage.h"
#include "client/Layer/TacticalMap/AotuFigthManage.h"
#include "client/Layer/TacticalMap/Board/Block.h"
#include "client/Layer/TacticalMap/Board/ExpandNpc.h"
#include "client/Layer/TacticalMap/Board/Item.h"
#include "client/Layer/TacticalMap/Board/Stairs.h"
#include "client/Layer/TacticalMap/Board/TitleMap.h"
#include "client/Layer/TacticalMap/Board/TitleMapTop.h"
#include "client/Layer/TacticalMap/Display/BottomCardLayer.h"
#include "client/Layer/TacticalMap/Display/ExpandNpcLayer.h"
#include "client/Widget/Card/CardManager.h"
#include "tests/client/Global/SignedIn.h"

namespace salient {
namespace {

// The auto-play tests depend on the reach of these troops: the howitzer fires from three cells
// away, the panzer from two.
constexpr int kRifleman = 101, kPanzer = 131, kHowitzer = 161;
constexpr int kEnemyInfantry = 541100, kEnemyTank = 543100;
constexpr int kSandbags = 1004, kGenerator = 1005, kDrums = 1007;

const Row& design(const char* mapID) {
    return DataManager::requireItem("TacticalMap", "mapID", mapID);
}

/// The guided map, whose rows 3 to 5 are open ground, without its objects. The test is the map panel.
class BoardTest : public test::SignedIn, public MapHost, public AutoPlayHost {
protected:
    // Runs after the member initialisers below, so board and finder already exist. It clears the
    // marks of the map's own objects.
    BoardTest() { refresh(); }

    ExpandNpc& put(const MapUnitDesc& desc, MapCell cell) {
        auto* unit = board->emplace<ExpandNpc>(desc);
        unit->setPosition(config.getTitleToPos(cell));
        return *unit;
    }

    // The unit added last becomes the active one. Slots count from 1, in the order of the calls.
    // Own units are not entered in the grid, so several may share a cell and no refresh is needed.
    ExpandNpc& hero(int troop, MapCell cell) {
        ExpandNpc& unit = put({.name = troop, .jd = 1}, cell);
        all.tank = all.herolist.emplace_back(&unit);
        unit.changeIndext = static_cast<int>(all.herolist.size());
        return unit;
    }

    ExpandNpc& enemy(int monster, MapCell cell) {
        ExpandNpc& unit = *all.npclist.emplace_back(&put({.name = monster, .isMonster = true}, cell));
        // Enemies start alerted; without this flag the enemy planner gives them no path.
        unit.Attack = true;
        refresh();
        return unit;
    }

    Block& block(int itemID, MapCell cell) {
        all.blocklist.emplace_back(board->add(Block::create({.cell = cell, .itemID = itemID}, config, *this)));
        refresh();
        return *all.blocklist.back();
    }

    // Rebuilds the occupancy from the enemies and obstacles in the piece lists. Board and finder
    // each get the grid, and both must be set or paths would be planned around other pieces than
    // the board shows. Changing a list or moving a unit by hand does not call this.
    void refresh() {
        BlockedGrid grid = board->getBalk();
        grid.vacate();
        for (const auto& unit : all.npclist) grid.set(board->getTankInTitle(*unit), BlockedGrid::kOccupied);
        for (const auto& thing : all.blocklist) grid.set(board->getTankInTitle(*thing), BlockedGrid::kOccupied);
        board->setBalk(grid);
        finder.setBalk(grid);
    }

    /// Where auto-play decides to go next, with the slots of the unit that walks and the one that takes over.
    std::tuple<MapCell, int, int> nextAutoMove() {
        // Forgets the destination of an earlier call, so that a decision not to walk shows up as
        // the default cell.
        walked.reset();
        autoPlayer.startAotu();
        director.stepFor(1);
        // Must be read before changeHero, which may make another unit the active one through
        // change().
        const int walker = all.tank->changeIndext;
        autoPlayer.changeHero([] {});
        return {walked.value_or(MapCell{}), walker, all.tank->changeIndext};
    }

    Node& panel() override { return *director.runningScene(); }
    const MapPieces& pieces() const override { return all; }
    void oilPlus(int amount) override { fuel += amount; }
    void rangeTank(double amount) override { harm += amount; }
    void dropItem() override { ++sweeps; }

    bool findTouchTitlePath(Tile from, Tile to, const ExpandNpc&) override {
        planned = finder.findPath(from, to);
        return !planned.empty();
    }
    // Having no place to attack from becomes an empty path, and so false, just as when no way is
    // found.
    bool findTouchNpcPath(Tile from, Tile target, const ExpandNpc&, const AttackRange& range) override {
        planned = mover.findMovePos(range.atkRect, from, target).value_or(Approach{}).path;
        return !planned.empty();
    }
    // Only records the destination; the unit stays where it is, so successive decisions start from
    // the same cell. Needs a non-empty path, that is, a search that has just succeeded.
    void heroGo() override { walked = planned.back(); }
    std::vector<MapCell> endCells() const override { return ends; }
    void autoPass() override { hasGivenBack = true; }
    // Takes a slot counted from 1 and throws on one that does not exist. The result is true when
    // the chosen unit was already active, because exchange returns the previous one.
    bool change(int slot) override {
        const Ref<ExpandNpc> chosen = all.herolist.at(static_cast<std::size_t>(slot - 1));
        return std::exchange(all.tank, chosen) == chosen;
    }

    // The order of these fields matters: config refers into the board, the mover takes board and
    // finder, and the auto-player takes all of them.
    TitleMap* board = director.runningScene()->emplace<TitleMap>(design("guided"));
    const TitledConfig& config = board->titledConfig();
    MapPieces all;
    AStar finder;
    AiManage mover{*board, finder};
    AotuFigthManage autoPlayer{*this, *this, *board, finder, mover};
    Path planned;
    std::optional<MapCell> walked;
    std::vector<MapCell> ends;
    bool hasGivenBack = false;
    int fuel = 0, sweeps = 0;
    double harm = 0;
};

TEST_F(BoardTest, ReadsObjectsTerrainAndObstaclesFromTheFile) {
    // A map of its own, because the fixture's board has had its objects cleared from the grid.
    const TitleMap map(design("guided"));
    EXPECT_EQ(map.objArr().front().kind, MapObject::Kind::Start);
    EXPECT_EQ(map.objArr().front().cell, (MapCell{2, 4}));
    EXPECT_TRUE(map.isOccupied(toTile(map.objArr().back().cell)));
    EXPECT_EQ(map.terrainAt({3, 5}), Terrain::Plain);
    // Blocked and occupied are separate: these tiles are closed without any object on them. Tile
    // columns start at 1, so {0, 5} lies outside the map.
    for (const Tile blocked : {Tile{1, 3}, Tile{0, 5}, Tile{17, 5}, Tile{3, 10}}) {
        EXPECT_TRUE(map.isBalk(blocked) && !map.isOccupied(blocked)) << blocked.x << ',' << blocked.y;
    }

    EXPECT_EQ(config.touch({config.TitledWidth, config.offsetY()}), (Tile{1, config.SizHeight}));
    // Unit, pickup and obstacle positions differ within a cell, but each must lead back to the
    // same tile, here tried at two opposite corners.
    for (const MapCell cell : {MapCell{0, 0}, MapCell{15, 8}}) {
        for (const Vec2 point : {config.getTitleToPos(cell), config.pickupPos(cell), config.obstaclePos(cell)}) {
            EXPECT_EQ(config.getTankInTitle(point), toTile(cell));
        }
    }
}

TEST_F(BoardTest, FogLiftsTileByTileAndFlagsOnlyWhatItHides) {
    auto* fog = board->emplace<TitleMapTop>(design("minefield"), config);
    // A repeated tile and one outside the map must do no harm.
    const std::vector<Tile> sight{{3, 3}, {3, 3}, {-1, 0}};
    fog->addSil({2, 2});
    fog->addSil({3, 2});
    fog->visible(sight);
    // Cell {2, 2} is in sight by now, so this flag is not added, and its earlier one has gone with
    // the fog. Only the flag on {3, 2} remains.
    fog->addSil({2, 2});
    director.stepFor(1);
    EXPECT_FALSE(fog->covers({3, 3}));
    EXPECT_TRUE(fog->covers({4, 3}) && fog->covers({config.SizWidth + 1, config.SizHeight + 1}));
    EXPECT_EQ(fog->childCount(), 2U) << "the clouds and one flag";
    EXPECT_EQ(TitleMapTop(design("guided"), config).childCount(), 0U);
}

TEST_F(BoardTest, UnitsFaceEachOtherAndChargeThreeTimesAsLong) {
    const ExpandNpc& own = hero(kPanzer, {2, 4});
    const ExpandNpc& foe = enemy(kEnemyTank, {9, 4});
    // Own units reach towards larger x and enemies towards smaller x, so the same two targets give
    // opposite answers.
    EXPECT_TRUE(own.getInAtk({10, 4}, {12, 4}) && !own.getInAtk({10, 4}, {8, 4}));
    EXPECT_TRUE(foe.getInAtk({10, 4}, {8, 4}) && !foe.getInAtk({10, 4}, {12, 4}));
    EXPECT_EQ(own.s().coolDownRoundTotal, 3 * Skill::find(own.s().tempID)->coolDownRoundTotal);
}

TEST_F(BoardTest, EnemiesPlanAroundEachOtherAndOnlyWhenAlertedAndIdle) {
    const ExpandNpc& own = hero(kRifleman, {3, 4});
    ExpandNpc& first = enemy(kEnemyTank, {9, 4});
    ExpandNpc& second = enemy(kEnemyTank, {9, 3});
    ExpandNpc& unaware = enemy(kEnemyTank, {9, 5});
    unaware.Attack = false;
    mover.playerAiDefault(all.npclist, own);
    EXPECT_EQ(first.reAtkPath.back(), (MapCell{5, 4})) << "its preferred distance";
    // The first enemy has already claimed {5, 4}, so the second stops one cell short of it. The
    // result depends on the order of npclist.
    EXPECT_EQ(second.reAtkPath.back(), (MapCell{6, 4}));
    EXPECT_EQ(unaware.reAtkPath, Path{});
    EXPECT_FALSE(board->isBalk({6, 5})) << "plans leave the board alone";

    // An enemy that has attacked gets no new plan, and the path from the earlier round is emptied
    // too.
    first.hitAtk = true;
    mover.playerAiDefault(all.npclist, own);
    EXPECT_EQ(first.reAtkPath, Path{});
}

TEST_F(BoardTest, AStepIsTakenRefusedOrPutOffAndAlwaysReportedLater) {
    ExpandNpc& unit = hero(kRifleman, {3, 4});
    enemy(kEnemyTank, {5, 4});
    Path path{{4, 4}, {5, 4}, {6, 4}};
    const auto step = [&] {
        bool isDone = false;
        mover.npcMoveOne(unit, path, [&] { isDone = true; });
        // The callback must not run inside the call itself, even when no step is taken; it comes
        // within the following half second.
        EXPECT_FALSE(isDone);
        director.stepFor(0.5f);
        EXPECT_TRUE(isDone);
        return std::pair(toCell(board->getTankInTitle(unit)).x, path.size());
    };
    unit.combat().buff.addBuff(EffectTemplate::load(EffectId::kPinned), 1, 0);
    // While pinned the unit stays at x 3 and keeps its three cells, so the walk is only put off.
    // The end of the round lifts the buff, and the next call reaches x 4 with two cells left.
    EXPECT_EQ(step(), std::pair(3, std::size_t{3}));
    unit.BuffRoundEnd();
    EXPECT_EQ(step(), std::pair(4, std::size_t{2}));
    // The enemy stands on {5, 4}, so the step is refused and the rest of the path is dropped.
    EXPECT_EQ(step(), std::pair(4, std::size_t{0}));
}

TEST_F(BoardTest, EachBandOfPickupHasItsEffectOnceAndThenLeaves) {
    // Ids without a row have the amount 1.
    for (const int id : {99, 100, 299, 399, 400, 700, 1999, 2000, 9999}) {
        const Ref<Item> item = board->add(Item::create(id, *this));
        item->playOver();
        // The second call must change nothing, or the totals below would come out doubled.
        item->playOver();
        director.stepFor(3.2f);
        EXPECT_FALSE(item) << id;
    }
    EXPECT_EQ(Item::create(10000, *this), nullptr);
    EXPECT_EQ(runState.ThearticlefallsGold, 3);
    EXPECT_EQ(fuel, 12);
    EXPECT_EQ(harm, 1);
    // The newest id is put at the front.
    EXPECT_EQ(runState.ThearticlefallsItemIds.front(), 9999);
    EXPECT_TRUE(runState.GetThearticleList.empty());
}

TEST_F(BoardTest, ClearedMinesCountAndRandomBoxesDoNot) {
    board->add(Item::create(605, *this))->playOver(true);
    board->add(Item::create(5001, *this, true))->playOver();
    board->add(Item::createRandomItem(11, "", *this))->playOver();
    EXPECT_EQ(harm, 0);
    EXPECT_EQ(runState.GetThearticleList, (std::vector<std::string>{"1,8001", ""}));
    EXPECT_EQ(runState.ThearticlefallsItemIds, (std::vector{5001, 605}));

    const auto airdrop = Item::create(302, *this);
    // The first three moves return false and the fourth returns true.
    for (int move = 1; move <= 4; ++move) EXPECT_EQ(airdrop->countMove(), move == 4);
}

TEST_F(BoardTest, ADrumHurtsTheEnemiesBesideItAndLeavesLater) {
    const ExpandNpc& own = hero(kPanzer, {5, 4});
    const ExpandNpc& near = enemy(kEnemyTank, {7, 3});
    const ExpandNpc& far = enemy(kEnemyTank, {8, 4});
    const Ref<Block> drum = &block(kDrums, {6, 4});
    drum->Damage(own);
    EXPECT_EQ(drum->hp(), 150 - own.p().number("physicAttack"));
    // The blast reaches the enemy diagonally beside the drum but not the one two columns away. The
    // own unit next to it is spared.
    drum->removeFromP();
    EXPECT_LT(near.getHP(), near.combat().maxhp);
    EXPECT_EQ(far.getHP(), far.combat().maxhp);
    EXPECT_EQ(own.getHP(), own.combat().maxhp);
    // The damage is immediate, while the drum itself goes only after about two seconds. The Ref
    // turns null once the node is gone, and the host is asked just once to drop items.
    director.stepFor(2.1f);
    EXPECT_FALSE(drum);
    EXPECT_EQ(sweeps, 1);
}

TEST_F(BoardTest, AShieldLastsForTheRoundsThatBeginInItsReach) {
    ExpandNpc& stays = enemy(kEnemyTank, {7, 3});
    ExpandNpc& leaves = enemy(kEnemyTank, {5, 4});
    Block& generator = block(kGenerator, {6, 4});
    Block& distant = block(kGenerator, {12, 4});
    // Plays one round for a unit and reads the damage reduction between its start and end, while
    // the buff counts. The distant generator takes its turn second, so it must not undo the shield
    // given by the near one.
    const auto absorbsAll = [&](ExpandNpc& unit) {
        generator.roundStart();
        distant.roundStart();
        unit.BuffRoundStart();
        const bool isImmune = Formula::getDamageReduction(unit.combat()) >= 1;
        unit.BuffRoundEnd();
        return isImmune;
    };
    EXPECT_TRUE(absorbsAll(leaves) && leaves.isShielded());
    // Now two cells from the generator. The shield is not lost by moving but when the next round
    // begins out of reach.
    leaves.setPosition(config.getTitleToPos({4, 4}));
    EXPECT_FALSE(absorbsAll(leaves) || leaves.isShielded());
    EXPECT_TRUE(stays.isShielded());
    while (!generator.isDown()) generator.Damage(stays);
    // Removing the generator takes the shield away at once, without waiting for another round.
    generator.removeFromP();
    EXPECT_FALSE(stays.isShielded());
}

TEST_F(BoardTest, AutoPlayWalksTheCheapestUnitToWhereTheCounterCanFire) {
    for (const int troop : {kPanzer, kRifleman, kHowitzer}) hero(troop, {2, 4});
    enemy(kEnemyInfantry, {2, 3});  // passed already
    ExpandNpc& lower = enemy(kEnemyInfantry, {8, 5});
    ExpandNpc& upper = enemy(kEnemyTank, {8, 3});
    all.JumpList.emplace_back(board->emplace<Stairs>(MapObject{.cell = {8, 2}, .jump = {12, 2}}, config));
    all.JumpList.emplace_back(board->emplace<Stairs>(MapObject{.cell = {8, 4}, .jump = {12, 4}}, config));
    // The rifleman in slot 2 walks to three cells from the tank, and the howitzer in slot 3 takes
    // over to fire.
    EXPECT_EQ(nextAutoMove(), std::tuple(MapCell{5, 3}, 2, 3));
    all.herolist[2]->setHP(0);
    // With the howitzer dead the panzer in slot 1 has to fire, so the walk goes one cell further,
    // to two cells from the tank.
    EXPECT_EQ(nextAutoMove(), std::tuple(MapCell{6, 3}, 2, 1)) << "without a counter, a neutral unit";
    upper.setShieldMark(true);
    // A shielded enemy is no longer a target, so the walk now leads to the infantry in row 5.
    EXPECT_EQ(nextAutoMove(), std::tuple(MapCell{6, 5}, 2, 1));
    lower.setShieldMark(true);
    // With no target left the unit heads for the stairs and nobody takes over, so slot 2 is both
    // walker and successor.
    EXPECT_EQ(nextAutoMove(), std::tuple(MapCell{8, 4}, 2, 2)) << "the stairs that are not under a tree";
}

TEST_F(BoardTest, AutoPlayShootsObstaclesThenHeadsForTheEndOrGivesUp) {
    for (const int troop : {kRifleman, kHowitzer}) hero(troop, {2, 4});
    block(kSandbags, {8, 4});
    EXPECT_EQ(nextAutoMove(), std::tuple(MapCell{5, 4}, 1, 2));
    all.blocklist.clear();
    ends = {{1, 3}, {12, 3}};
    // The units stand in column 2, so the end in column 1 lies behind them and the one in column
    // 12 is chosen.
    EXPECT_EQ(std::get<MapCell>(nextAutoMove()), ends.back()) << "it has passed the first";
    EXPECT_FALSE(hasGivenBack);
    ends.clear();
    // With no target, stairs or end left, auto-play hands control back through autoPass and tells
    // the player so.
    nextAutoMove();
    EXPECT_FALSE(walked);
    EXPECT_TRUE(hasGivenBack);
    EXPECT_TRUE(shows("托管已无法继续进行,请手动操作或重新挑战此关卡!"));
}

TEST_F(BoardTest, TheInfoPanelStaysOnScreenAndKeepsItsWordsForAnUnknownId) {
    auto* info = board->emplace<ExpandNpcLayer>();
    info->setPosition(director.visibleRect().at(Anchor::TopRight));
    info->showEnemy(kEnemyTank, 35);
    // Monster 1 is unknown, so the whole call is ignored: the panel still shows 35, not 7.
    info->showEnemy(1, 7);
    settle();
    EXPECT_TRUE(shows("35/" + DataManager::getMonster(kEnemyTank)->text("hpMax")));
    EXPECT_EQ(info->find("Label_9_0_0_1")->visibleText().find('<'), std::string::npos) << "values replace the markers";
    // The panel was placed right in the corner, so it has to shift itself to keep its frame
    // visible.
    EXPECT_TRUE(director.visibleRect().contains(info->find("Image_11")->worldBounds().at(Anchor::TopRight)));

    info->showThing(kDrums);
    // Showing nothing hides the picture but leaves the last words in place.
    info->showThing(std::nullopt);
    EXPECT_TRUE(shows("油桶"));
    EXPECT_FALSE(info->find("Image_2")->isShown());
}

TEST_F(BoardTest, TheCardBarAlwaysHasRoomForTheHiredUnitAndTakesHimLast) {
    playerState().emPloy = HiredUnit{.snap = card(Id{99}, kHowitzer)};
    auto* bar = panel().emplace<BottomCardLayer>();
    // An assertion, because the next lines access card 3. Two cards come from the formation and
    // the hired unit is the third.
    ASSERT_EQ(bar->count(), 3);
    EXPECT_EQ(bar->carData(3).serverData.soldierID, Id{99});
    const std::size_t parts = bar->btn(2).childCount();
    // Slot 2 gets its mark once although it is reported twice. Slots count from 1, so 0 and 4 lie
    // outside the three cards and are ignored.
    for (const int slot : {2, 2, 0, 4}) bar->updateDie(slot);
    EXPECT_EQ(bar->btn(2).childCount(), parts + 1);

    for (Byte serial = 3; serial <= 6; ++serial) {
        playerState().soldierSnapList[Id{serial}] = card(Id{serial}, kRifleman);
        playerState().formationGridSnapList.push_back({serial, Id{serial}});
    }
    const BottomCardLayer full;
    // Six soldiers in the formation and the hired unit would make seven. The bar stops at six, so
    // a soldier gives way and the hired unit keeps the last place.
    ASSERT_EQ(full.count(), 6);
    EXPECT_EQ(full.carData(6).serverData.soldierID, Id{99});
}

}  // namespace
}  // namespace salient
