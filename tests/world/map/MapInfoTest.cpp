/*
 * Feeds notices about capitals, fields, aliens and buildings to a MapInfo and checks what its
 * tiles then show. Put places or changes an object and returns its anchor tile, or null if it was
 * refused; Picture draws a range of tiles as text, and Watch and TypesOf record what watchers are
 * told. Tile records come from a limited pool, which the later tests use up to see what is
 * recycled and what is spared. After each test the map must still be sound.
 */
#include "core/types/Format.h"
#include "render/grid/MapData.h"
#include "world/map/MapWorld.h"

namespace MapNotices {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using Type = TileInfo::TileType;

class MapInfoTest : public MapWorld {
protected:
    // With a reach of 40 the view covers 60 to 139 both ways; many positions below are chosen for
    // these edges.
    MapInfoTest() { map.SetViewPort(100, 100); }
    void TearDown() override { EXPECT_TRUE(IsSound(map, KingdomLength)); }

    TileInfo* Put(const CapitalTileInfo::Notice& notice) { return map.SetCapitalInfoToMapData(notice, true, 1); }
    TileInfo* Put(const ResourceTileInfo::Notice& notice) { return map.SetResourceTileInfoToMapData(notice, true, 1); }
    TileInfo* Put(const AlienTileInfo::Notice& notice) { return map.SetAlienInfoToMap(notice, true, 1); }
    TileInfo* Put(const GuildBuildingTileInfo::Notice& notice) {
        return map.SetGuildBuildingInfoToMap(notice, true, 1);
    }
    void Remove(std::uint64_t id) { map.ClearAreaObjId(id, true, TileInfo::ClearType::Normal); }
    // Gives the position a record from the pool if it has none. With false, positions outside the
    // view are served too, but they must lie on the map, as the result is dereferenced.
    TileInfo& Tile(int x, int y) { return *map.GetOrQuerryTileInfo(x, y, false); }
    void Watch(int x, int y, std::function<void(TileInfo&)> watcher) {
        Tile(x, y).OnInfoUpdated.Add(TileInfo::OnDataUpdate::Unowned(std::move(watcher)));
    }
    /// From now on the list gets the tile's type at each announcement.
    const std::vector<Type>& TypesOf(int x, int y) {
        // The watcher shares ownership of the list, so the returned reference stays good as long
        // as the tile keeps the watcher.
        const auto types = std::make_shared<std::vector<Type>>();
        Watch(x, y, [types](TileInfo& tile) { types->push_back(tile.CurrentTileType()); });
        return *types;
    }
    /// Row by row from the bottom: the first letter of each object, + for its other tiles, : for bare territory.
    std::string Picture(int left, int bottom, int width, int height) {
        std::string picture;
        for (const auto& [x, y, tile] : map.GetRangeAccessor(left, bottom, width, height)) {
            // A new row starts when x is back at the left edge; the bottom row gets no space
            // before it.
            if (x == left && y != bottom) picture += ' ';
            picture += tile && tile->IsEmpty() && tile->HasGuildTerritoryInfo()
                           ? ':'
                           : ".CFAB+"[tile ? int(tile->CurrentTileType()) : 0];
        }
        return picture;
    }
    /// With empty records far away.
    void UseUpPool() {
        // Position 1500 is (500, 1101). Each must be new to the map, for only then does it take a
        // record.
        for (int i = 0; map.FreeTileCount() > 0; ++i) Tile(i % 1000, 1100 + i / 1000);
    }

    MapInfo map{KingdomLength, 40};
};

TEST_F(MapInfoTest, ViewPortAndRangesAreCutToTheMap) {
    // Before the first SetViewPort nothing is in view.
    EXPECT_FALSE(MapInfo(KingdomLength, 40).IsInViewPort(0, 0));
    map.SetViewPort(10, 1195);
    // 10 - 40 is cut to 0 and 1195 + 40 to 1200. Right and top lie just outside, which is why x =
    // 50 is refused below.
    EXPECT_EQ(std::tuple(map.ViewPortLeft(), map.ViewPortRight(), map.ViewPortBottom(), map.ViewPortTop()),
              std::tuple(0, 50, 1155, 1200));
    // 1197 + 3 is exactly the length of the map; one further no longer fits.
    EXPECT_TRUE(map.IsAllPositionLegal(1197, 0, 3, 3));
    EXPECT_FALSE(map.IsAllPositionLegal(1198, 0, 3, 3));
    EXPECT_EQ(map.GetOrQuerryTileInfo(50, 1195, true), nullptr);
    EXPECT_EQ(map.GetOrQuerryTileInfo(-1, 0, false), nullptr);
    // The first refused query complains twice, the second once.
    EXPECT_THAT(Complaints(), ElementsAre(testing::EndsWith("not in view port x: 50 y:1195"),
                                          testing::EndsWith("not in view port x: 50 y: 1195"),
                                          testing::EndsWith("illegal pos: x: -1, y: 0")));

    const auto walk = [&](int left, int bottom, int width, int height) {
        std::string positions;
        for (const auto& [x, y, tile] : map.GetRangeAccessor(left, bottom, width, height))
            positions += Core::Format("{0},{1} ", x, y);
        return positions;
    };
    // Columns -5 to 1 are asked for, and the two on the map remain.
    EXPECT_EQ(walk(-5, 0, 7, 1), "0,0 1,0 ");
    EXPECT_EQ(walk(-20, 0, 10, 1), "");
    EXPECT_EQ(walk(3, 3, 2, -1), "");
    // A left edge beyond the map is drawn back to the last column, which still yields one tile.
    EXPECT_EQ(walk(1300, 5, 4, 1), "1199,5 ");
    // The right edge must be cut without left + width overflowing.
    EXPECT_EQ(walk(1198, 0, INT32_MAX, 2), "1198,0 1199,0 1198,1 1199,1 ");
}

TEST_F(MapInfoTest, AnObjectThatComesAgainNeverLooksEmpty) {
    auto capital = Capital(1, 100, 100);
    capital.playerName = "Ada";
    const TileInfo* const anchor = Put(capital);
    const auto &atAnchor = TypesOf(100, 100), &beside = TypesOf(101, 101);
    // Has an id but no position: the capital is found by its id, and fields that are not set, such
    // as the name, keep their values.
    CapitalTileInfo::Notice changes;
    changes.areaObjId = 1;
    changes.level = 5;
    EXPECT_EQ(Put(changes), anchor);
    EXPECT_EQ(anchor->CapitalTileInfo().Name, "Ada");
    EXPECT_EQ(anchor->CapitalTileInfo().Level, 5);

    // One step along the diagonal, so that old and new area share the tile (101, 101).
    Put(Capital(1, 101, 101));
    EXPECT_EQ(Picture(100, 100, 3, 3), "... .C+ .++");
    EXPECT_THAT(atAnchor, ElementsAre(Type::Capital, Type::None));
    // The shared tile turns from covered to anchor without being announced as empty in between;
    // the first entry stems from the change of level.
    EXPECT_THAT(beside, ElementsAre(Type::OccupiedByOtherTile, Type::Capital));
    EXPECT_EQ(anchor->LastTileType(), Type::Capital);

    // The field takes a single covered tile, yet the whole capital has to go with it.
    Put(Field(2, 102, 102));
    EXPECT_EQ(Picture(100, 100, 3, 3), "... ... ..F");
    EXPECT_EQ(map.GetTileInfoByAreaObjId(1), nullptr);
    EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(MapInfoTest, WhoeverTakesAPlaceInheritsNothingOfWhoWasThere) {
    auto capital = Capital(1, 100, 100);
    capital.playerName = "Ada";
    capital.level = 5;
    Put(capital);
    // A copy, which the next notice for this tile cannot change.
    const CapitalTileInfo newcomer = Put(Capital(2, 100, 100))->CapitalTileInfo();
    EXPECT_EQ(newcomer.AreaObjId, 2u);
    EXPECT_EQ(newcomer.Name, "");
    EXPECT_EQ(newcomer.Level, 0);

    // The reverse case, a position without an id: the notice goes to the capital that stands
    // there, which keeps id 2.
    CapitalTileInfo::Notice nameless;
    nameless.positionX = nameless.positionY = 100;
    nameless.level = 7;
    EXPECT_EQ(Put(nameless)->CapitalTileInfo().AreaObjId, 2u);
}

TEST_F(MapInfoTest, TilesOutsideTheViewPortArePassedOverWithoutAWord) {
    Put(Building(1, 138, 100));
    // The view ends at 139, so the territory to the right of the building is left out.
    EXPECT_EQ(Picture(134, 100, 9, 1), "::::B+...");
    EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(MapInfoTest, WhatHasMovedOutOfViewLeavesItsOldPlace) {
    Put(Capital(1, 100, 100));
    // Null, as the new place is out of view, but the old one is cleared all the same.
    EXPECT_FALSE(Put(Capital(1, 300, 100)));
    EXPECT_EQ(Picture(100, 100, 2, 1), "..");
}

TEST_F(MapInfoTest, WhatMakesNoSenseChangesNothing) {
    Put(Alien(1, 100, 100));
    auto unknownField = Field(5, 100, 100);
    unknownField.tileId = 1;
    auto unknownState = Building(6, 100, 100);
    unknownState.state = 9;
    CapitalTileInfo::Notice nowhere;
    nowhere.areaObjId = 4;
    // Each call returns null, so || goes on to the next, and the complaints come in the order of
    // the calls.
    EXPECT_FALSE(Put(nowhere) || Put(Capital(4, 140, 100)) || Put(Alien(1, 100, 100, 0)) || Put(unknownField) ||
                 Put(Alien(7, 59, 100)));
    EXPECT_THROW(Put(unknownState), std::out_of_range);
    map.SetViewPort(1199, 0);
    // A capital is two tiles wide and would reach x = 1200, off the map, although its anchor is in
    // view.
    EXPECT_FALSE(Put(Capital(4, 1199, 0)));
    // An unknown id yields a blank record instead of an error, and a complaint, the last one
    // expected.
    EXPECT_EQ(map.GetCapitalInfoByAreaObjId(4).BuildingSetting, nullptr);
    std::vector<testing::Matcher<std::string>> expected;
    for (const char* text :
         {"error notify", "error capital notify", "position is out of view port, x: 140, y: 100",
          "error capital notify", "this alien has expired !", "rssTile no setting !!!, id :1 x: 100, y: 100",
          "position is out of view port, x: 59, y: 100", "error alien notify",
          "capital area is not all legal, x: 1199, y: 0, size: 2", "can't find capital, areaObjectId: 4"})
        expected.push_back(testing::EndsWith(text));
    EXPECT_THAT(Complaints(), testing::ElementsAreArray(expected));
    // The alien survives both the notice that its time is up and the two misfits meant for its
    // tile.
    EXPECT_EQ(Picture(100, 100, 2, 1), "A.");
}

TEST_F(MapInfoTest, TerritoryLastsWhileAnyBuildingCoversIt) {
    auto active = Building(1, 100, 100, Tower);
    active.isActive = true;
    const auto& shared = TypesOf(103, 100);
    Put(active);
    Put(Building(2, 105, 100, Tower));
    const TileInfo* const field = Put(Field(3, 96, 96, true));
    // A tower at x holds x - 2 to x + 4, here 98 to 104 and 103 to 109, so both cover 103 and 104.
    EXPECT_EQ(Picture(97, 100, 14, 1), ".::B+:::B+:::.");
    EXPECT_TRUE(Tile(103, 100).GuildTerritoryInfo->IsActive);
    EXPECT_FALSE(Tile(105, 100).GuildTerritoryInfo->IsActive);
    // The field covers 96 to 98 both ways and touches the territory with its corner (98, 98) only;
    // its anchor lies outside, yet it belongs to the guild.
    EXPECT_TRUE(field->IsBelongTo(7));
    EXPECT_FALSE(field->IsBelongTo(8));

    Remove(1);
    EXPECT_EQ(Picture(97, 100, 14, 1), "......::B+:::.");
    // Announced once, when the first tower came. Neither a second tower of the same guild nor the
    // loss of the first counts as a change; a tower of guild 8 does.
    EXPECT_EQ(shared.size(), 1u);
    Put(Building(4, 99, 100, Tower, 8));
    EXPECT_EQ(Tile(103, 100).GuildTerritoryInfo->GuildId, 8);
    EXPECT_EQ(shared.size(), 2u);
}

TEST_F(MapInfoTest, AFreeBaseTakesNobodysGround) {
    constexpr int StrategicBase = 200001;  // 2 × 2 tiles in 9 × 9
    Put(Building(1, 100, 100, Tower));
    TileInfo* const base = Put(Building(2, 103, 100, StrategicBase, 0));
    // With guild 0 the base adds no territory beyond its own tiles, and the ground it stands on
    // remains that of guild 7.
    EXPECT_EQ(Picture(97, 100, 14, 1), ".::B+:B+......");
    EXPECT_TRUE(base->IsBelongTo(7));
}

TEST_F(MapInfoTest, WhatABuildingDisplacesLeavesNoGhostInItsTerritory) {
    Put(Capital(1, 99, 99));
    Put(Building(2, 100, 100, Tower));
    // The three tiles that the capital loses without the building standing on them must show as
    // bare territory, not as remains of the capital.
    EXPECT_EQ(Picture(99, 99, 3, 3), "::: :B+ :++");
}

TEST_F(MapInfoTest, ABattleOnACoveredTileMarksTheAnchor) {
    TileInfo* const anchor = Put(Capital(1, 100, 100));
    map.SetBattleInfoToMap(101, 101, WorldMapBattleInfo(Battle(101, 101)));
    // Of the two positions without an object one now has a record and the other has none; a battle
    // is kept for neither.
    Tile(111, 110);
    for (const int x : {110, 111}) map.SetBattleInfoToMap(x, 110, WorldMapBattleInfo(Battle(x, 110)));
    EXPECT_TRUE(anchor->BattleUpdate && anchor->IsBattling());
    EXPECT_EQ(map.GetAllBattleInfo().size(), 1u);

    CapitalTileInfo::Notice changes;
    changes.areaObjId = 1;
    // A notice that says nothing of the battle must not end it; only EndBattle does.
    EXPECT_EQ(Put(changes), anchor);
    EXPECT_TRUE(anchor->IsBattling()) << "it goes on";
    map.EndBattle(*anchor);
    EXPECT_FALSE(anchor->IsBattling());
}

TEST_F(MapInfoTest, WatchersMayClearObjectsInsideAChange) {
    Put(Capital(1, 100, 100));
    Put(Capital(2, 110, 100));
    Watch(100, 100, [&](TileInfo&) { Remove(2); });
    Watch(120, 100, [&](TileInfo&) { Remove(3); });
    // The watcher removes the building in the middle of its own placement, and neither tiles nor
    // territory may be left behind.
    Put(Building(3, 120, 100));
    EXPECT_EQ(Picture(119, 100, 4, 2), ".... ....");

    map.SetViewPort(500, 500);
    const int before = map.FreeTileCount();
    // The first capital is out of view and is cleared, whereupon its watcher removes the second
    // while the recycling is still at work.
    map.RecycleTileInfo(0);
    EXPECT_EQ(map.FreeTileCount(), before + 3) << "of the first capital all but the tile that is watched";
    EXPECT_EQ(Tile(100, 100).Position(), WorldMapPosition(0, 100, 100));
    EXPECT_EQ(map.GetTileInfoByAreaObjId(2), nullptr);
}

TEST_F(MapInfoTest, ObjectsOutsideTheViewPortMakeRoomAFewAtATime) {
    // Eight towers to a row, 8 tiles apart, with 7 × 7 tiles of territory each: none overlap, so
    // each uses 49 records. The aliens use one each.
    for (int i = 0; i < 40; ++i) Put(Building(std::uint64_t(100 + i), 66 + i % 8 * 8, 66 + i / 8 * 8, Tower));
    for (int i = 0; i < 120; ++i) Put(Alien(std::uint64_t(200 + i), 70 + i % 60, 120 + i / 60));
    map.SetViewPort(500, 500);
    Put(Field(1, 500, 500));
    UseUpPool();
    // Moving the view away and emptying the pool clears nothing yet; only a placement that finds
    // no free record does.
    EXPECT_NE(map.GetTileInfoByAreaObjId(100), nullptr);

    EXPECT_NE(Put(Field(2, 501, 500)), nullptr);
    // One round clears 30 buildings and 100 aliens, those placed first: 1470 + 100 records, less
    // the one for the new field. Hence 129 and 299 are gone, while 130 and 300 stay.
    EXPECT_EQ(map.FreeTileCount(), 30 * 49 + 100 - 1);
    for (const auto& [id, stays] : {std::pair(1, true), {129, false}, {130, true}, {299, false}, {300, true}})
        EXPECT_EQ(map.GetTileInfoByAreaObjId(std::uint64_t(id)) != nullptr, stays) << id;
}

TEST_F(MapInfoTest, TheLastResortSparesWhatIsWatchedCoveredOrHalfCleared) {
    const TileInfo* const watched = &Tile(900, 900);
    TypesOf(900, 900);
    Put(Building(1, 100, 100));
    // The view reaches to 149 for a moment, so that the capitals at 139 can be placed with their
    // second column at 140.
    map.SetViewPort(110, 100);
    Put(Capital(2, 139, 120));
    Put(Capital(3, 139, 110));
    map.SetViewPort(100, 100);  // which cuts both capitals in two
    UseUpPool();

    Put(Field(4, 138, 109, true));  // takes its records while the tiles of capital 3 still wait to be told
    // The field covers six tiles in view, columns 138 and 139. Two of them still have records from
    // capital 3, so four are taken from the pool.
    EXPECT_EQ(map.FreeTileCount(), MapInfo::WorstRecycleCount - 4);
    EXPECT_EQ(watched->Position(), WorldMapPosition(0, 900, 900));
    // Bare territory looks empty, but it is covered by a building and must not be recycled.
    EXPECT_EQ(Picture(95, 100, 3, 1), ".::");
    // The half of capital 2 that is out of view is spared, as its other half is still in view.
    EXPECT_EQ(Picture(139, 120, 2, 1), "C+");
    EXPECT_EQ(Picture(138, 109, 3, 3), "F+. ++. ++.");
}

TEST_F(MapInfoTest, APoolThatCannotBeFreedRefusesThePlacement) {
    // Each record is watched, so none can be taken back even though all are empty and out of view.
    for (int i = 0; i < MapInfo::ReservedTileCount; ++i) TypesOf(i % 1000, 1100 + i / 1000);
    EXPECT_EQ(Put(Field(1, 100, 100)), nullptr);
    EXPECT_THAT(Complaints(), ElementsAre(testing::EndsWith("there is no tile can be used !!!")));
}

TEST_F(MapInfoTest, AliensThatHaveRunOutGoWhenTheyAreInView) {
    Put(Alien(1, 139, 100, 5));
    Put(Alien(2, 100, 100, 5));
    Put(Alien(3, 101, 100, 6));
    // The view now ends at 138, which leaves the first alien just outside.
    map.SetViewPort(99, 100);
    world.Step(6);
    map.ScanAndRecycleTimoutAliansInView();
    // After 6 the alien with 5 is gone and the one with 6 is just at its limit and stays. The one
    // at 139 has run out too, but the scan passes over what is out of view.
    EXPECT_EQ(Picture(100, 100, 2, 1) + Picture(139, 100, 1, 1), ".AA");
}

TEST_F(MapInfoTest, ClearingAllTellsTheWatchersAndDropsTheStaticMap) {
    const auto sea = std::make_shared<GridMap::MapData>();
    // A grid of two cells: 0 can be used and 1 cannot, nor can a position beyond the end of the
    // grid.
    sea->grid = {0, 1};
    map.ReadMapData(sea);
    EXPECT_TRUE(map.CanUseAt(0, 0));
    EXPECT_FALSE(map.CanUseAt(1, 0) || map.CanUseAt(2, 0));
    const TileInfo* const first = Put(Building(1, 100, 100));
    const auto& types = TypesOf(100, 100);

    map.Clear();
    EXPECT_THAT(types, Contains(Type::None));
    // Without the static map no position can be used, and asking for one brings the complaint
    // expected below.
    EXPECT_FALSE(map.CanUseAt(0, 0) || first->HasGuildTerritoryInfo());
    EXPECT_THAT(Complaints(), ElementsAre(testing::EndsWith("map data is null !!!!!")));
    // Clearing returns the records to the pool, and the next placement gets the very one that the
    // building had.
    EXPECT_EQ(Put(Field(2, 70, 70)), first);
}

}  // namespace
}  // namespace MapNotices
