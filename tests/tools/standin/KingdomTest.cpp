#include "tools/standin/rules/world/Kingdom.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Battles.h"
#include "tables/ContentTables.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/AllianceLife.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/world/Campaigns.h"

namespace Standin {
namespace {

// The members' order matters: the tables are loaded before the first server starts, and the server
// is destroyed before the world whose folder holds its state file.
class KingdomTest : public testing::Test {
protected:
    KingdomTest() { Restart(); }

    // emplace destroys the running server before it builds the next, so two never share the file.
    // Every Player, Alliance or map object obtained earlier is invalid afterwards.
    void Restart() { server.emplace(Server::Options{.stateFile = world.folder.path / "state"}); }
    Kingdom& Realm() { return Kingdom::Of(*server); }
    // The whole span falls into a single server step. Tests that need life to go on in between
    // call this in a loop with short spans.
    void PassMinutes(int minutes) {
        server->Jump(std::chrono::minutes(minutes));
        server->Step();
    }

    TableManager::ContentTables tables;
    Engine::TestWorld world;
    std::optional<Server> server;
};

// The whole map is compared as encoded bytes, so any field lost or altered by saving shows up.
// Exploring the same square again after the restart must add nothing.
TEST_F(KingdomTest, ItComesBackFromTheStateFile) {
    const std::uint64_t capital = Realm().CapitalOf(server->PlayerOf(1))->areaObjId;
    const Square place = Realm().PlaceOf(capital).value();
    Realm().Explore(place.x, place.y, 50);
    server->Step();
    MapAlien& alien = *Realm().All().aliens.front();
    alien.restHp = 5;
    Realm().Announce(alien.areaObjId);
    server->Step();
    const std::string before = Protocol::Encode(Realm().All());

    Restart();
    Realm().Explore(place.x, place.y, 50);
    EXPECT_EQ(Protocol::Encode(Realm().All()), before);
    // One tile in from the corner still belongs to the capital, so the tiles it covers are
    // restored and not just its position.
    EXPECT_EQ(Realm().ObjectAt(place.x + 1, place.y + 1), capital);
    EXPECT_EQ(Realm().OwnerOf(capital), &server->PlayerOf(1));
    // Player 2 gets his capital only now, after the restart. Its id must be above that of the last
    // restored alien, so numbering goes on instead of handing out used ids again.
    EXPECT_GT(Realm().CapitalOf(server->PlayerOf(2))->areaObjId, Realm().All().aliens.back()->areaObjId);
}

TEST_F(KingdomTest, ARichFieldForgetsWhoLeftItLongAgo) {
    Realm().Explore(600, 600, 200);
    const auto& fields = Realm().All().resourceTiles;
    const auto rich = std::ranges::find_if(fields, [](const auto& field) { return field->isSuper == 1; });
    ASSERT_NE(rich, fields.end());
    // Copied, because the restart destroys the field that the iterator leads to.
    const std::uint64_t id = (*rich)->areaObjId;
    (*rich)->guildPackId = 7;
    (*rich)->guildName = "OLD";
    server->Save();

    Restart();
    ASSERT_TRUE(Realm().Find<MapField>(id));
    EXPECT_EQ(Realm().Find<MapField>(id)->guildPackId, 0);
    EXPECT_EQ(Realm().Find<MapField>(id)->guildName, "");
}

// Buildings and a technology whose id has no row must survive saving, loading and a day of game
// time unchanged.
TEST_F(KingdomTest, AnAllianceKeepsWhatTheTablesLack) {
    constexpr int Unknown = 987654;
    Alliance& alliance = FoundAlliance(server->PlayerOf(1), "First", "ONE");
    auto& research = AddTo(alliance.Kept<Wire::MSG_GS2CL_GUILD_TECH_LOAD_RESPONSE>().technologies);
    research.techId = Unknown;
    research.level = 1;
    const auto& fort = *TableManager::WorldBuildingSettings::AllianceFortSetting();
    std::map<std::uint64_t, std::string> before;
    for (const auto state : {EWorldBuildingState::eBUILDING, EWorldBuildingState::eREPAIRING,
                             EWorldBuildingState::eFIRING, EWorldBuildingState::eREBUILDING}) {
        // Each tower is erected with the fort's valid row and gets the unknown id only afterwards,
        // since Erect needs a setting to work from. One tower stands for each state in which time
        // would otherwise change a building.
        const Square place = Realm().FreePlaceNear({200, 200, 4});
        MapBuilding& tower = Territory::Erect(alliance, fort, place.x, place.y);
        tower.buildingId = Unknown;
        tower.state = state;
        tower.hpSpeed = -1;
        before[tower.areaObjId] = Protocol::Encode(tower);
    }
    server->Save();

    Restart();
    PassMinutes(24 * 60);
    server->PassTime(server->PlayerOf(1));
    // Equal bytes mean that neither hpSpeed nor the state has had an effect during the 1440
    // minutes. Without a row the tower can't be attacked either, and the check must answer with an
    // error code.
    for (const auto& [id, building] : before) {
        ASSERT_TRUE(Realm().Find<MapBuilding>(id));
        EXPECT_EQ(Protocol::Encode(*Realm().Find<MapBuilding>(id)), building);
        EXPECT_EQ(CheckAttack(server->PlayerOf(2), *Target::Find(*server, id)),
                  EErrorCode::eEC_Troop_TargetIsUnattackable);
    }
}

// A base, told by a spaceType other than 0, stays on the map when its alliance gives up its
// territory. Only the facility on it and the owner are reset to 0, even if the facility's id is
// unknown.
TEST_F(KingdomTest, ABaseOutlastsItsAllianceAlsoWithAFacilityThatTheTablesLack) {
    constexpr int Unknown = 987654;
    Alliance& alliance = FoundAlliance(server->PlayerOf(1), "First", "ONE");
    Realm().Explore(600, 600, 200);
    const auto& all = Realm().All().guildBuildings;
    const auto base = std::ranges::find_if(all, [](const auto& building) { return building->spaceType != 0; });
    ASSERT_NE(base, all.end());
    const std::uint64_t id = (*base)->areaObjId;
    (*base)->packGuildId = alliance.Id();
    (*base)->buildingId = Unknown;
    Territory::Abandon(alliance);
    ASSERT_TRUE(Realm().Find<MapBuilding>(id));
    EXPECT_EQ(Realm().Find<MapBuilding>(id)->buildingId, 0);
    EXPECT_EQ(Realm().Find<MapBuilding>(id)->packGuildId, 0);
}

/// As with older or newer content than that in which the players have lived.
TEST_F(KingdomTest, LifeGoesOnWithTablesThatLackEveryOtherRow) {
    constexpr int Tower = 100005;  // it will be completed while the fort is lacking
    const Square place = Realm().FreePlaceNear({200, 200, 4});
    Territory::Erect(*AllianceOf(*Realm().Natives().front()), *TableManager::WorldBuildingSettings::Get(Tower), place.x,
                     place.y);
    // Each round saves under the tables of the round before and loads under its own. In the second
    // round the state made with the even rows thus meets the odd ones.
    for (const int left : {0, 1}) {
        Realm().Natives();
        server->Save();
        TableManager::TableBase::DropAll();
        const Tavrin::Modules::CustomLoadSetting loader([left](const std::string& name, const auto& invoke) {
            constexpr int HeadLines = 2;
            std::istringstream file(Tavrin::ReadFile(Engine::Folders().content / "TableSetting" / name));
            std::string kept;
            int number = 0;
            for (std::string line; std::getline(file, line); ++number)
                if (number < HeadLines || number % 2 == left || name.find("Parameter") != std::string::npos)
                    kept += line + '\n';
            invoke(kept);
        });
        TableManager::SettingsManager::AllSettingsReload(nullptr);
        Restart();
        for (int minute = 0; minute < 60; ++minute) {
            PassMinutes(1);
            LiveInAlliances(*server);
            for (auto& [id, player] : server->Players()) server->PassTime(player);
        }
        EXPECT_EQ(Realm().All().capitals.size(), server->Players().size());

        // A server that starts without a saved state must also find natives in the halved tables.
        Server first({});
        EXPECT_FALSE(Kingdom::Of(first).Natives().empty());
    }
}

TEST_F(KingdomTest, TheNativesFortsKeepOffForeignGroundAndLeaveANewcomerRoomForHis) {
    const auto& fort = *TableManager::WorldBuildingSettings::AllianceFortSetting();
    const auto portOf = [&](std::uint64_t account) {
        return Realm().PlaceOf(Realm().CapitalOf(server->PlayerOf(account))->areaObjId).value();
    };
    const Square first = portOf(1);
    // The fort is put up before Natives() is first called here, so the natives have to choose
    // their ground around it.
    Territory::Erect(FoundAlliance(server->PlayerOf(1), "First", "ONE"), fort, first.x + 8, first.y);
    Realm().Natives();

    const auto& buildings = Realm().All().guildBuildings;
    // One of the three is the fort erected above; the other two are the natives'.
    EXPECT_EQ(std::ranges::count(buildings, fort.WorldBuildingID, &MapBuilding::buildingId), 3);
    for (const auto& building : buildings)
        if (building->buildingId == fort.WorldBuildingID) {
            EXPECT_FALSE(Realm().IsOnForeignGround(AreaAround(fort, building->positionX, building->positionY),
                                                   building->packGuildId));
        }

    const Square newcomer = portOf(2);
    const Square place = Realm().FreePlaceNear({newcomer.x, newcomer.y, fort.Size}, [&](const Square& free) {
        return !Realm().IsOnForeignGround(AreaAround(fort, free.x, free.y), 0);
    });
    // The distance is the larger of the two offsets: a place 6 to the side and 4 up passes, one 7
    // to the side doesn't.
    EXPECT_LE(std::max(std::abs(place.x - newcomer.x), std::abs(place.y - newcomer.y)), 6);
}

TEST_F(KingdomTest, NothingOverlapsAndWhatIsUsedUpComesAgain) {
    for (std::uint64_t account = 1; account <= 100; ++account) server->PlayerOf(account);
    const Kingdom::Objects& all = Realm().All();
    PassMinutes(1);
    // Rich fields are emptied too but not listed here, so the test doesn't demand that they
    // vanish.
    std::set<std::uint64_t> usedUp;
    for (const auto& alien : all.aliens) usedUp.insert(alien->areaObjId), alien->restHp = 0;
    for (const auto& field : all.resourceTiles) {
        field->amount = 0;
        if (field->isSuper != 1) usedUp.insert(field->areaObjId);
    }
    // Sizes are copied before time passes, because `all` refers to the live lists. With 200 aliens
    // before, 180 to 220 may be there afterwards.
    const std::size_t aliens = all.aliens.size(), fields = all.resourceTiles.size();
    PassMinutes(1);
    for (const std::uint64_t id : usedUp) ASSERT_FALSE(Realm().PlaceOf(id));
    EXPECT_NEAR(double(all.aliens.size()), double(aliens), double(aliens) / 10);
    EXPECT_NEAR(double(all.resourceTiles.size()), double(fields), double(fields) / 10);

    const auto expectWhole = [&](const auto& objects) {
        EXPECT_FALSE(objects.empty());
        for (const auto& object : objects) {
            const Square place = Realm().PlaceOf(object->areaObjId).value();
            // Walks the square row by row: with size 3, i = 5 is the tile at x + 2, y + 1. A tile
            // names one object, so if two overlapped, one of them would fail here.
            for (int i = 0; i < place.size * place.size; ++i)
                ASSERT_EQ(Realm().ObjectAt(place.x + i % place.size, place.y + i / place.size), object->areaObjId);
        }
    };
    // Copies, since looking at a tile may populate its region.
    expectWhole(std::vector(all.capitals));
    expectWhole(std::vector(all.aliens));
    expectWhole(std::vector(all.resourceTiles));
    expectWhole(std::vector(all.guildBuildings));
}

/// As in a kingdom that has been played in for months.
TEST_F(KingdomTest, WhatNobodyWantsMakesRoomForFieldsOfEveryKind) {
    constexpr int SmallFarm = 2101, HoursOfTwoDays = 48;
    Realm().Explore(600, 600, 40);
    const auto& fields = Realm().All().resourceTiles;
    // Makes every ordinary field the same kind, so that the variety found later can only come from
    // replacement.
    for (const auto& field : fields)
        if (field->isSuper != 1) field->tileId = SmallFarm;
    const auto awaited = std::ranges::find(fields, 0, &MapField::isSuper)->get()->areaObjId.Value();
    // A march is under way to one of these fields, which therefore counts as wanted and must still
    // be there after the two days.
    MapMarch march;
    march.destination = Target::Find(*server, awaited)->Point();
    Realm().Add(march);
    for (int hour = 0; hour < HoursOfTwoDays; ++hour) PassMinutes(60);

    constexpr int RegionSide = 24;
    std::map<std::pair<int, int>, std::set<int>> kinds;
    // Division groups the fields: x from 600 to 623 gives column 25, 624 gives 26. The tile id
    // divided by 100 is the kind, so 2101 counts as 21. Each region found must hold exactly five
    // kinds.
    for (const auto& field : fields)
        if (field->isSuper != 1)
            kinds[{field->positionX / RegionSide, field->positionY / RegionSide}].insert(field->tileId / 100);
    EXPECT_GT(kinds.size(), 8);
    for (const auto& [region, found] : kinds) EXPECT_EQ(found.size(), 5) << region.first << ", " << region.second;
    EXPECT_TRUE(Realm().PlaceOf(awaited));
}

TEST_F(KingdomTest, TheNativesFleetsAreBackWithinADay) {
    // Power of the idle ships, one entry per native. The lists are compared by index, so they rely
    // on Natives() keeping its order.
    const auto strengths = [this] {
        std::vector<std::int64_t> all;
        for (Player* const native : Realm().Natives()) all.push_back(PowerOf(ShipsIn(*native, EArmyState::eIdle)));
        return all;
    };
    const auto atFirst = strengths();
    // Every fleet is put out of action as damaged, and the last native's ships go on to dead, so
    // recovery from both states is covered.
    for (Player* const native : Realm().Natives()) {
        const Ships ships = ShipsIn(*native, EArmyState::eIdle);
        MoveShips(*native, ships, EArmyState::eIdle, EArmyState::eDamaged);
        if (native == Realm().Natives().back()) MoveShips(*native, ships, EArmyState::eDamaged, EArmyState::eDead);
    }
    PassMinutes(60);
    const auto soon = strengths();
    // Recovery must have begun after an hour but not be finished. From 1000 at first, 1 to 499 is
    // accepted here, and at least 900 at the end.
    for (std::size_t i = 0; i < soon.size(); ++i) {
        EXPECT_GT(soon[i], 0);
        EXPECT_LT(soon[i], atFirst[i] / 2);
    }
    for (int hour = 0; hour < 24; ++hour) {
        PassMinutes(60);
        Realm().Natives();
    }
    const auto atLast = strengths();
    for (std::size_t i = 0; i < atLast.size(); ++i) EXPECT_GE(atLast[i], atFirst[i] * 9 / 10);
}

}  // namespace
}  // namespace Standin
