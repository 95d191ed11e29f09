/*
 * Drives the client's world map against a kingdom on a test server and checks that both hold the
 * same objects. A test moves the view with LookAt, changes the realm or feeds hand-made messages
 * through Hear, settles, and then reads the map by tile or by object id. Recorders have to be set
 * up before the action whose events they count. Reading Complaints also empties it, so a bare call
 * drops earlier messages before a later check.
 */
#include <random>

#include "events/catalogue/WorldMapEvents.h"
#include "events/properties/PropertyManager.h"
#include "items/ItemSystem.h"
#include "player/system/PlayerSystemEvents.h"
#include "protocol/messages/MessageIds.h"
#include "services/input/PmAddMessageEvent.h"
#include "tables/world/WeaponSettings.h"
#include "tools/standin/rules/world/Kingdom.h"
#include "world/marches/MarchEvents.h"
#include "world/sync/FakeMapInfo.h"
#include "world/sync/MapClient.h"
#include "world/sync/WorldMapSystemEvents.h"
#include "world/weapons/WorldMapWeaponTarget.h"

namespace Standin {
namespace {

namespace Say = MapNotices;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class WorldMapSystemTest : public MapClient {
protected:
    static int Loading() {
        // The tests expect 0 here once requests have been answered or refused, so a request that
        // never finishes its loading shows up as another number.
        return CommonUtility::EventSystem::PropertyManager::Instance()
            .GetProperty<int>(PropertyObserve::PropertyKey::WorldMapLoading)
            ->Value();
    }
    /// Tens: whether it was a batch. Ones: its tiles.
    const std::vector<int>& TileEvents() {
        // The count is capped at 9 to stay within one digit: a batch of 40 tiles gives 1 * 10 + 9
        // = 19, a lone update of one tile gives 0 * 10 + 1 = 1.
        return Record<KindomMapTileInfoUpdateEvent>(
            [](auto& event) { return event.FromPack * 10 + std::min(event.TileCount(), 9); });
    }
    /// The client holds exactly what the server has in its view around this tile.
    void ExpectViewAround(const WorldMapPosition& centre) {
        // The range starts half a view left of and below the centre, so it is the view
        // LookAt(centre) should give. It compares nothing useful if the client is looking
        // elsewhere.
        for (const auto& [x, y, tile] :
             Map().GetRangeAccessor(centre.x - Kingdom::ViewWidth / 2, centre.y - Kingdom::ViewHeight / 2,
                                    Kingdom::ViewWidth, Kingdom::ViewHeight)) {
            const std::uint64_t id = Realm().ObjectAt(x, y);
            // An object can cover several tiles. It counts only at its anchor, the tile that
            // PlaceOf names, so its other tiles are expected to give 0.
            const bool isAnchor = id != 0 && Realm().PlaceOf(id)->x == x && Realm().PlaceOf(id)->y == y;
            // A missing tile and one occupied from a neighbouring anchor both become 0 on the
            // client's side. The assertion ends this helper at the first mismatch, but the calling
            // test goes on.
            ASSERT_EQ(tile && !tile->IsOccupiedByOtherTile() ? tile->AreaObjId : 0, isAnchor ? id : 0)
                << x << ", " << y;
        }
    }
    // Delivers a successful answer to a move that the client did not ask for. The arguments are
    // the lower left corner of the view, unlike those of LookAt, which are its centre.
    void HearView(int left, int bottom) {
        Wire::MSG_GS2CL_PLAYER_MOVE_AREA_RESPONSE moved;
        moved.anchorPositionX = left;
        moved.anchorPositionY = bottom;
        moved.nResult = EErrorCode::eEC_Success;
        Hear(moved);
    }
    // Returns no result: whether the move was accepted has to be read from Home() or from the
    // amount of the item left.
    void Relocate(int itemId, int x, int y) {
        const auto use = std::make_shared<Wire::MSG_CL2GS_USE_ITEM_REQUEST>();
        use->itemId = itemId;
        use->amount = 1;
        use->parameters = std::make_shared<Wire::Parameters>();
        use->parameters->iParams = {x, y};
        Send(use);
        Settle();
    }
};

TEST_F(WorldMapSystemTest, TheViewShowsEveryKindOfObjectAndFollowsItsChanges) {
    const auto& events = TileEvents();
    LookAt(Home());
    ExpectViewAround(Home());
    // The reference is kept across the level command below, so the check for level 3 also requires
    // that the tile is updated in place.
    const TileInfo& home = *Map().GetTileInfoAt(Home().x, Home().y);
    EXPECT_EQ(home.CapitalTileInfo().Name, Get<PlayerSystem>().PlayerName().Value());
    EXPECT_EQ(home.Position(), Home());
    std::set<TileInfo::TileType> kinds;
    // Tiles the client does not hold come back as null, hence the first half of the test. The set
    // counts a kind once, however many tiles show it.
    for (const auto& [x, y, tile] : Map().GetRangeAccessor(0, 0, 500, 500))
        if (tile && !tile->IsEmpty()) kinds.insert(tile->CurrentTileType());
    EXPECT_EQ(kinds.size(), 5u);

    Command("pm setcitybuildinglevel 1 3");
    EXPECT_EQ(home.CapitalTileInfo().Level, 3);
    const Square free = Realm().FreePlaceNear({Home().x, Home().y});
    // The notice goes in with id 0. The id for the later calls is the one on the object that Add
    // returns.
    const std::uint64_t alien = Realm().Add(Say::Alien(0, free.x, free.y)).areaObjId;
    // The battle is made at 0, 0 and tied to the alien by its id alone.
    auto battle = Say::Battle(0, 0);
    battle.areaObjId = alien;
    Realm().ShowBattle(battle);
    Realm().Announce(alien);
    Settle();
    EXPECT_TRUE(Map().GetTileInfoByAreaObjId(alien)->IsBattling());
    Realm().Remove(alien);
    Settle();
    ExpectViewAround(Home());
    // 19 is the opening batch with nine or more tiles. The six 1s are single-tile updates outside
    // a batch, so the later changes did not make the whole view load again.
    EXPECT_THAT(events, ElementsAre(19, 1, 1, 1, 1, 1, 1));
    EXPECT_EQ(Loading(), 0);
    EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(WorldMapSystemTest, WhatVanishedOutOfSightIsClearedOnReturn) {
    LookAt({600, 600});
    LookAt(Home());
    const std::uint64_t march = Realm().Add(Say::Troop(0, Home(), {Home().x + 5, Home().y})).areaObjId;
    // Looking away does not drop the march: the client still knows it here, and has to forget it
    // when the server removes it, although the view is elsewhere.
    LookAt({600, 600});
    EXPECT_NE(World().MarchModelInst().TryGetMarch(march), nullptr);
    Realm().Remove(march);
    Settle();
    EXPECT_EQ(World().MarchModelInst().TryGetMarch(march), nullptr);

    server.Jump(std::chrono::hours(13));  // all aliens have left, and others have come
    Reconnect();
    // Drops what was logged during the jump and the reconnection, so that the last check covers
    // only what follows.
    Complaints();
    Pass(3);
    server.Jump(std::chrono::minutes(2));
    Pass(3);
    // No LookAt was made since the reconnection, so the client itself has to bring the last view,
    // around 600, 600, up to date.
    ExpectViewAround({600, 600});
    LookAt(Home());
    ExpectViewAround(Home());
    EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(WorldMapSystemTest, ABatchSparesTheViewBefore) {
    LookAt({600, 600});
    const auto& deleted = Record<MarchDeleteEvent>([](auto& event) { return int(event.MarchID); });
    // The view holds the columns from left to right - 1. An object at right - 1 is thus just
    // inside and one at right just outside.
    const int left = 600 - Kingdom::ViewWidth / 2, bottom = 600 - Kingdom::ViewHeight / 2,
              right = left + Kingdom::ViewWidth;
    Hear(Say::Field(9001, right - 1, 600));
    Hear(Say::Field(9002, right, 602));
    Hear(Say::Capital(9003, right + 1, bottom - 1));  // only its upper tiles are in view
    Hear(Say::Field(9004, right + 10, 600));
    Hear(Say::Troop(9005, {right + 2, 600}, {right + 4, 600}));
    Hear(Say::Troop(9006, {right + 2, 600}, {right - 4, 600}));
    Hear(Say::Troop(9007, {right + 2, 601}, {right + 4, 601}));

    // The view now covers left + 10 to right + 9. 9001 was in sight before and stays, though the
    // batch does not list it. 9002 and 9003 lie in the newly seen strip and go. 9004, at right +
    // 10, is outside both views and stays. Of the marches, 9005 runs wholly within the new strip
    // and goes, 9006 reaches into the old view and is spared, and 9007 is listed.
    HearView(left + 10, bottom);
    Kingdom::Objects batch;
    batch.positionX = left + 10;
    batch.positionY = bottom;
    Say::AddTo(batch.troops, Say::Troop(9007, {right + 2, 601}, {right + 4, 601}));
    Hear(batch);
    Settle();
    for (const auto& [id, stays] : {std::pair(9001u, true), {9002, false}, {9003, false}, {9004, true}})
        EXPECT_EQ(Map().GetTileInfoByAreaObjId(id) != nullptr, stays) << id;
    EXPECT_THAT(deleted, ElementsAre(9005));

    // The detour makes a distant area the view before this one, so nothing at the old place is
    // spared any more, and 9001 goes because the batch does not list it.
    HearView(0, 0);
    HearView(left, bottom);
    // positionY still holds bottom, and the batch still lists only march 9007, so no tile object
    // in the view is confirmed by it.
    batch.positionX = left;
    Hear(batch);
    EXPECT_EQ(Map().GetTileInfoByAreaObjId(9001), nullptr);
    int kept = 0;
    for (const auto& [x, y, tile] : Map().GetRangeAccessor(left, bottom, Kingdom::ViewWidth, Kingdom::ViewHeight))
        kept += tile && tile->HasAlien();
    EXPECT_EQ(kept, 0) << "also what the first batch of the visit had shown";
}

TEST_F(WorldMapSystemTest, ABadObjectDoesNotEndItsBatch) {
    LookAt({600, 600});
    // Gives 0 when the event has no tile. The expected 100003 therefore also shows that the strike
    // was matched to a tile.
    const auto& strikes = Record<WorldMapWeaponUseOnMapEvent>(
        [](auto& event) { return event.Info.Tile ? event.Info.WarWeaponSetting->WarWeaponID : 0; });
    const auto& events = TileEvents();
    Kingdom::Objects batch;
    auto odd = Say::Building(9001, 590, 600);
    odd.state = 17;
    Say::AddTo(batch.guildBuildings, odd);
    Say::AddTo(batch.guildBuildings, Say::Building(9002, 610, 600));
    Say::AddTo(batch.guildFlags, {});
    // Aims at building 9002 from the same batch, so the building has to be on the map by the time
    // the strike looks for its tile.
    auto strike = Say::At<WorldMapWeaponTarget::Notice>(9002, 610, 600);
    strike.weaponId = 100003;
    Say::AddTo(batch.weapons, strike);
    Hear(batch);
    Hear(odd);
    Hear(Kingdom::Objects());
    Settle();
    // 11 is one batch event with a single tile, although the batch listed two buildings, a flag
    // and a strike. The two messages after it add just one event, outside a batch and without
    // tiles.
    EXPECT_THAT(events, ElementsAre(11, 0));
    EXPECT_THAT(strikes, ElementsAre(100003));
    // Once for the building inside the batch and once for the same building sent alone.
    EXPECT_THAT(Complaints(), testing::Contains(HasSubstr("no state 17")).Times(2));
}

TEST_F(WorldMapSystemTest, ARefusedViewIsAskedForAgainAndShowsNoLoading) {
    const auto& timeOuts = Record<WorldMapTimeOutEvent>();
    const auto& flights = Record<PlayerSystemFlyEvent>();
    LookAt(Home());
    // The player is not in kingdom 2, so this ends in a complaint and the view around home is not
    // replaced.
    World().RequestWorldMapData({2, 5, 5});
    EXPECT_THAT(Complaints(), ElementsAre(HasSubstr("should not request different kingdom")));
    // A fault has to be set before the request it is meant to hit.
    server.Spoil(int(EMsgType::MSG_CL2GS_PLAYER_MOVE_AREA_REQUEST), Fault::Refuse);
    LookAt({700, 700});
    EXPECT_EQ(Loading(), 0);
    EXPECT_TRUE(Map().IsInViewPort(700, 700));

    server.Spoil(int(EMsgType::MSG_CL2GS_PLAYER_MOVE_AREA_REQUEST), Fault::Busy, 7);
    LookAt({400, 400});
    // LookAt settles only once. Time has to pass for the client to ask again after the busy
    // answers, and only then can the view be compared.
    Pass(120);
    ExpectViewAround({400, 400});

    server.Spoil(int(EMsgType::MSG_CL2GS_PLAYER_INTO_AREA_REQUEST), Fault::Refuse);
    Reconnect();
    EXPECT_EQ(Loading(), 0);
    // The refused entry at the reconnection must not block later moves: the next LookAt has to
    // bring a full view.
    LookAt({702, 700});
    ExpectViewAround({702, 700});
    Wire::MSG_GS2CL_PLAYER_INTO_AREA_RESPONSE answer;
    answer.isSystemFly = true;
    // Both answers arrive unasked and both carry isSystemFly. The first reports a time-out, the
    // second a success.
    for (const EErrorCode result : {EErrorCode::eEC_General_TaskTimeOut, EErrorCode::eEC_Success}) {
        answer.nResult = result;
        Hear(answer);
    }
    Settle();
    EXPECT_EQ(Loading(), 0) << "nobody had asked";
    // The recorders have run since the start of the test, so one event of each kind leaves no room
    // for extra ones from the refusals and the reconnection before.
    EXPECT_EQ(std::tuple(timeOuts.size(), flights.size(), World().IsSystemFly()), std::tuple(1u, 1u, true));

    Complaints();
    World().RequestLeaveWorldMap();
    Settle();
    EXPECT_FALSE(Realm().IsWatching(OnServer()));
    // Leaving resets the kingdom to -1 and the position to its default, so nothing of the last
    // view is remembered.
    EXPECT_EQ(std::tuple(World().CurrentKingdom(), World().LastPosition()), std::tuple(-1, WorldMapPosition()));
    EXPECT_THAT(Complaints(), ElementsAre(HasSubstr("error pos")));
}

TEST_F(WorldMapSystemTest, ASearchAsksTheServerOnlyForWhatIsNotInSight) {
    std::vector<TileInfo*> near, large;
    // Gives null when the answer is already in view, and then the tiles are in near or large.
    // Otherwise it gives a request that is done only after settling.
    const auto search = [&](EAreaSearchType type, int level, WorldMapPosition around) {
        return World().RequestTileSearch(type, level, around.x, around.y, near, large);
    };
    server.Spoil(int(EMsgType::MSG_CL2GS_AREA_SEARCH_REQUEST), Fault::Refuse);
    const auto waiting = search(EAreaSearchType::eOIL, 2, {400, 200});
    Settle();
    EXPECT_FALSE(waiting->IsDone());
    // Repeating a search that is still open hands back the same request instead of a second one.
    EXPECT_EQ(search(EAreaSearchType::eOIL, 2, {400, 200}), waiting);
    // A search for another type gets a request of its own. The next settling finishes both,
    // including the one that was refused at first.
    const auto bases = search(EAreaSearchType::eSTRATEGIC_BASE, 0, {400, 200});
    Settle();
    ASSERT_TRUE(waiting->IsDone() && bases->IsDone());
    const auto& fields = waiting->Info()->Info->resourceTileList;
    // Has to be an assertion, since fields[0] is read below.
    ASSERT_EQ(fields.size(), 10u);
    EXPECT_TRUE(std::ranges::all_of(fields, [](const auto& field) { return field->tileId == 2302; }));
    // The order follows the distance from the player's capital, not from the 400, 200 given to the
    // search.
    EXPECT_TRUE(std::ranges::is_sorted(fields, {}, [](const auto& field) {
        return Home().Distance({Kingdom::Id, field->positionX, field->positionY});
    }));

    const WorldMapPosition field(fields[0]->positionX, fields[0]->positionY);
    LookAt(field);
    EXPECT_EQ(search(EAreaSearchType::eOIL, 2, field), nullptr);
    EXPECT_THAT(near, testing::Contains(Map().GetTileInfoAt(field.x, field.y)));
    // Stops the test before front() is called on an empty list, which would be undefined.
    ASSERT_THAT(bases->Info()->Info->bigStrategicBaseList, testing::Not(IsEmpty()));
    const auto& base = *bases->Info()->Info->bigStrategicBaseList.front();
    LookAt({base.positionX, base.positionY});
    EXPECT_EQ(search(EAreaSearchType::eSTRATEGIC_BASE, 0, {base.positionX, base.positionY}), nullptr);
    EXPECT_THAT(large, ElementsAre(Map().GetTileInfoByAreaObjId(base.areaObjId)));
}

TEST_F(WorldMapSystemTest, ACapitalMovesOnlyToAFreePlace) {
    constexpr int Relocator = 27301, ByChance = 27302, IntoTerritory = 27304, ForNewcomers = 27305;
    const WorldMapPosition start = Home();
    LookAt(start);
    // Only one Relocator is granted, so its successful use further down also shows that the
    // refused tries did not consume it.
    Grant({{Relocator, 1}, {ByChance, 1}, {IntoTerritory, 1}, {ForNewcomers, 1}});
    const MapCapital& neighbour = *Realm().CapitalOf(*Realm().Natives().front());
    const Square free = Realm().FreePlaceNear({start.x, start.y + 5, 2});
    // A capital covers more than its anchor tile, so one placed a step to the left and below would
    // overlap the neighbour.
    EXPECT_FALSE(World().CheckTargetPositionCanPlaceCapital(neighbour.positionX - 1, neighbour.positionY - 1));
    EXPECT_TRUE(World().CheckTargetPositionCanPlaceCapital(free.x, free.y));
    // The last try names the same free tile that the Relocator takes right afterwards, so there it
    // is the item that is refused and not the place.
    for (const auto& [item, x, y] : {std::tuple<int, int, int>(Relocator, neighbour.positionX - 1, neighbour.positionY),
                                     {Relocator, start.x, start.y},
                                     {Relocator, 1199, 5},
                                     {Relocator, 9, 44},
                                     {IntoTerritory, free.x, free.y}}) {
        Relocate(item, x, y);
        EXPECT_EQ(Home(), start) << x << ", " << y;
    }
    Relocate(Relocator, free.x, free.y);
    EXPECT_EQ(Home(), WorldMapPosition(Kingdom::Id, free.x, free.y));
    EXPECT_EQ(Get<ItemSystem>().GetItemAmount(Relocator), 0);
    ExpectViewAround(start);
    Relocate(ByChance, 0, 0);
    const WorldMapPosition landed = Home();
    // The landing place is not known beforehand, so only its distance from the old one is checked.
    EXPECT_GT(landed.Distance(start), 50);
    ExpectViewAround(start);

    // With the 20 kingdoms asked for, the expected 3020 is 300 * 10 + 20: a maxId of 300 and 20
    // areas.
    const auto& lists = Record<OnRecvKingdomListEvent>(
        [](auto& event) { return event.Info->maxId * 10 + int(event.Info->areas.size()); });
    World().RequestKingdomList(1, 20, true);
    World().RequestMigrate(MigrateType::eNEWBIE, Kingdom::Id);
    Settle();
    EXPECT_THAT(lists, ElementsAre(3020));
    EXPECT_EQ(LastHint(), "Welcome to kingdom 1.");
    EXPECT_NE(Home(), landed);
    // The refusal carries a full packet for kingdom 5, so a handler that ignored nResult would
    // have what it needs to welcome the player there.
    Wire::MSG_GS2CL_MIGRATE_RESPONSE refusal;
    refusal.nResult = EErrorCode::eEC_Migrate_NotAllocatedKingdom;
    refusal.packet = std::make_shared<Wire::MigratePacket>();
    refusal.packet->type = Wire::MigratePacket::Type::eNEWBIE;
    refusal.packet->kingdomId = 5;
    Hear(refusal);
    Settle();
    EXPECT_NE(LastHint(), "Welcome to kingdom 5.");
}

TEST_F(WorldMapSystemTest, WhatDevelopersPutOnTheMapStays) {
    LookAt({600, 600});
    std::string told;
    // The recorder stores what the function returns. The comma keeps the text in told and hands
    // back a mere 0, so told holds the latest message only.
    Record<PmAddMessageEvent>([&](auto& event) { return told = event.content, 0; });
    FakeMapInfo fake;
    fake.fakeCapitalInfos = {{590, 590, 3, "Ada", "Gulls"}, {593, 590, 3, "Bo", ""}};
    fake.fakeResourceTileInfos = {{596, 590, Say::FoodField, "Cora", ""}};
    fake.fakeGuerrillasInfos = {{597, 590, Say::Raider}};
    fake.fakeGuildBuildingInfos = {{605, 590, Say::Tower, "Gulls", 1}};
    World().ReadFakeMapInfo(fake);
    Command("addalientomap 598 590 9001");
    EXPECT_TRUE(Map().GetTileInfoAt(598, 590)->HasAlien());
    // The faked objects are in no batch from the server, and an ordinary object that a batch
    // leaves out is cleared on return. These have to outlast that.
    LookAt({700, 700});
    LookAt({600, 600});
    for (const int x : {590, 593, 596, 597, 605}) EXPECT_FALSE(Map().GetTileInfoAt(x, 590)->IsEmpty()) << x;
    EXPECT_GT(Map().GetTileInfoAt(597, 590)->AlienTileInfo().RestTime(), 0);

    Command("getresourcetileinfo 596 590");
    // The line breaks on both sides make each text match a whole line of the answer.
    EXPECT_THAT(told, testing::AllOf(HasSubstr("\n IsSupper: False\n"), HasSubstr("\n Miner0 name: Cora\n")));
    Command("getresourcetileinfo 597 590");
    // The argument is no number, and the command is expected to say nothing: told must still hold
    // the answer for 597, 590.
    Command("getresourcetileinfo x");
    EXPECT_EQ(told, "沒有ResourceTileInfo, x: 597, y: 590");
}

TEST_F(WorldMapSystemTest, TheStoreStaysSoundOnAFlightFullOfNonsense) {
    constexpr int Side = 330;
    // The fixed seed repeats the same throws on each run, so a failure can be replayed. The plain
    // modulo avoids the library's distributions, whose results differ between implementations.
    std::mt19937 dice(7);
    const auto roll = [&](int sides) { return int(dice() % unsigned(sides)); };
    int lowestFree = MapInfo::ReservedTileCount;
    for (int stop = 0; stop < 40; ++stop) {
        // Centres run from 0 to 269 and objects lie 45 below to 44 above them, so coordinates
        // range from -45 to 313: some fall off the map, but none reaches Side.
        const WorldMapPosition centre(roll(Side - 60), roll(Side - 60));
        // Hits stops 8, 17, 26 and 35. The even ones get an answer cut short, the odd ones get it
        // twice.
        if (stop % 9 == 8)
            server.Spoil(int(EMsgType::MSG_CL2GS_PLAYER_MOVE_AREA_REQUEST), stop % 2 ? Fault::Twice : Fault::Cut);
        LookAt(centre);
        for (int message = 0; message < 60; ++message) {
            // 2400 messages share 600 ids, so an id often returns as another kind of object or at
            // another place while the old one is still held.
            const auto id = std::uint64_t(9000 + roll(600));
            const int x = centre.x - 45 + roll(90), y = centre.y - 45 + roll(90);
            Wire::MSG_GS2CL_AREA_OBJECT_SYNC_REMOVE_NOTIFY gone;
            gone.areaObjId = id;
            switch (roll(7)) {
                case 0:
                    Hear(Say::Capital(id, x, y));
                    break;
                case 1:
                    Hear(Say::Field(id, x, y, roll(2) == 1));
                    break;
                case 2:
                    Hear(Say::Alien(id, x, y, roll(20)));
                    break;
                case 3:
                    Hear(Say::Battle(x, y));
                    break;
                case 4:
                    Hear(gone);
                    break;
                // Throws 5 and 6 both land here, so buildings come twice as often as any other
                // kind. The 0 and 5 in the list mix other type numbers in with the named ones.
                default:
                    Hear(Say::Building(
                        id, x, y, std::array{Say::Fort, Say::Tower, Say::Wonder, 0, 5}[std::size_t(roll(5))], roll(3)));
            }
            if (message % 10 == 0) {
                ASSERT_TRUE(Say::IsSound(Map(), Side)) << "stop " << stop << ", message " << message;
            }
            lowestFree = std::min(lowestFree, Map().FreeTileCount());
        }
    }
    // Guards the test itself: unless the free tiles run low, the flight says nothing about how the
    // map copes with a shortage.
    EXPECT_LT(lowestFree, 100) << "the pool was never used up";
    // Other complaints are allowed, since the input is nonsense on purpose. Only these three
    // texts, spelled as the client logs them, must not appear.
    EXPECT_THAT(Complaints(), testing::Each(testing::Not(testing::AnyOf(
                                  HasSubstr("why happned"), HasSubstr("can't find"), HasSubstr("no tile")))));
}

}  // namespace
}  // namespace Standin
