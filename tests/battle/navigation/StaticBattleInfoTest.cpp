#include "battle/navigation/StaticBattleInfo.h"

#include "battle/TestBattle.h"
#include "battle/navigation/StageDescription.h"
#include "battle/navigation/TestSea.h"
#include "engine/device/Files.h"

namespace GameLogic {
namespace {

/// Each unit is its sequence, camp and slot.
std::string UnitMapping(std::initializer_list<std::array<int, 3>> units) {
    std::string text;
    for (const auto& [sequence, force, slot] : units)
        text += Core::Format(
            R"({0}{{"sequence":{1},"force":{2},"slotId":{3},"position":{{"x":{4},"y":0,"z":"0.1"}},"rotation":{{"x":0,"y":90,"z":0}}}})",
            text.empty() ? "" : ",", sequence, force, slot, text.size());
    return R"("unitMapping":[)" + text + "]";
}

TEST(StaticBattleInfo, SortsUnitsIntoSlotsAndNumbersTheTeams) {
    const StaticBattleInfo field(
        "{" +
        UnitMapping({{5, 0, 1}, {2, 0, 1}, {7, 1, 3}, {8, 0, 2}, {9, 0, 1}, {2, 0, 1}, {10, 1, 100}, {11, 1, 99}}) +
        "}");
    std::string table;
    for (const auto& [camp, slots] : field.GetBattleUnitTable())
        for (const auto& [slot, units] : slots)
            for (const auto& unit : units) table += Core::Format("{0}.{1}.{2} ", camp, slot, unit.sequence);
    EXPECT_EQ(table, "0.1.2 0.1.5 0.1.9 0.2.8 1.3.7 1.99.11 ");
    EXPECT_EQ(field.GetBattleUnitTable().at(0).at(1)[0], field.unitSettings[1])
        << "of two with one sequence the first stays";
    EXPECT_EQ(std::pair(field.unitSettings.size(), field.buildSettings.size()), std::pair(7ul, 1ul));

    using enum CampType;
    for (const auto& [camp, slot, team] : {std::tuple{Attacker, 1, 1},
                                           {Defender, 3, 2},
                                           {Attacker, 2, 3},
                                           {Defender, 99, 4},
                                           {Defender, 1, 5},
                                           {Defender, 2, 6},
                                           {Attacker, 3, 7},
                                           {Defender, 100, 200},
                                           {Defender, 101, 0}})
        EXPECT_EQ(field.GetFakePlayerId(camp, slot), team) << slot;
}

TEST(StaticBattleInfo, ReadsEveryBlockWithItsOwnRuleForNumbers) {
    const StaticBattleInfo field("{" + UnitMapping({{1, 1, 1}, {2, 1, 100}}) +
                                 R"(, "isPve": true, "mapSize": 2.5, "lightMode": null, "unknown": [],
        "dicShipConfig": {"1": {"shipGroupId": " +3 "}, "77": {"shipGroupId": 1}}, "dicBuildConfig": {"2": {"towerId": 4.0}},
        "dicEventListenerConfig": {"1": {"InvokeEvent": 2, "EventAction": 1, "EventTag": 6}, "2": {"InvokeEvent": 1, "EventAction": 4, "EventTag": 0, "InvokeEventValue": 1.5}},
        "dicEventHandlerConfig": {"1": {"UnitAction": 1, "GroupId": 6, "EventContent": [1, {}]}},
        "dicSlotPath": {"1": [{"x": 1, "y": 1e-60, "z": 2}, {"x": 3, "y": 0, "z": 4}]},
        "campSupportPoints": {"anybody": [{"position": {"x": 7, "y": 0, "z": 0}, "eulerAngles": {"x": 0, "y": 8, "z": 0}}], "Defender": []},
        "spawnRegions": [{"x": 2.5, "y": 3.5, "width": "10", "height": 4, "FacingAngle": {"x": 0, "y": 9, "z": 0}}],
        "spotlightBundle": {"startPoint": {"position": {"x": 1, "y": 0, "z": 0}, "duration": 2}, "endPoint": {"position": {"x": 3, "y": 0, "z": 0}, "duration": 4}, "points": []}})");
    const auto &ship = field.unitSettings.at(0), &tower = field.buildSettings.at(0);
    EXPECT_EQ(std::tuple(field.isPve, field.mapSize, field.lightMode), std::tuple(true, 2, 0));
    EXPECT_EQ(std::tuple(ship.position.z(), ship.rotation.y(), ship.unitName), std::tuple(0.1f, 90.0f, "大西瓜"));
    EXPECT_EQ(field.staticShipConfig.size(), 1u);
    EXPECT_EQ(field.staticShipConfig.at(ship).shipGroupId, 3);
    EXPECT_EQ(field.staticBuildConfig.at(tower).towerId, 4);
    const EventListenerInfo& listener = field.staticEventListenerConfig.at(ship);
    EXPECT_EQ(std::tuple(listener.InvokeEvent, listener.InvokeEventValue, listener.EventAction, listener.EventTag),
              std::tuple(InvokeEvent::UnitDestroy, 0.0f, EventAction::BattleFinish, 6));
    EXPECT_EQ(field.staticEventListenerConfig.at(tower).InvokeEventValue, 1.5f);
    EXPECT_EQ(field.staticEventHandlerConfig.at(ship).GroupId, 6);
    EXPECT_THAT(field.staticPatrolPath.at(1), testing::ElementsAre(Vector3(1, 0, 2), Vector3(3, 0, 4)));
    EXPECT_EQ(field.campSupportPoints.at(CampType::Attacker).at(0).eulerAngles.y(), 8);
    const Region& region = field.staticSpawnRegion.at(0);
    EXPECT_EQ((std::array{region.x, region.y, region.width, region.height, region.FacingAngle.y()}),
              (std::array<float, 5>{2, 4, 10, 4, 9}));
    EXPECT_EQ(field.spotlightBundle.endPoint.duration, 4);
}

TEST(StaticBattleInfo, WritesADescriptionAsItReadsIt) {
    const std::string vector = R"({"x":0.1,"y":0.0,"z":-4.5})";
    const std::string text =
        R"({"isPve":true,"mapSize":50,"lightMode":0,"unitMapping":[{"sequence":1001,"force":1,"slotId":9,"position":)" +
        vector + R"(,"rotation":)" + vector + R"(,"unitName":null}],"dicShipConfig":{"1001":{"shipGroupId":7}},)" +
        R"("dicBuildConfig":{"1001":{"towerId":5001}},"dicEventListenerConfig":{"1001":{"InvokeEvent":3,)" +
        R"("InvokeEventValue":2.5,"EventAction":1,"EventTag":6,"UseCount":1}},"dicEventHandlerConfig":{"1001":)" +
        R"({"UnitAction":1,"GroupId":9,"EventContent":null,"UseCount":1}},"dicSlotPath":{"2":[],"9":[)" + vector +
        R"(]},"spawnRegions":[{"x":2.0,"y":3.0,"width":10.0,"height":4.0,"Center":{"x":2.0,"y":0.0,"z":3.0},)" +
        R"("Size":{"x":10.0,"y":0.0,"z":4.0},"FacingAngle":)" + vector +
        R"(}],"campSupportPoints":{"Defender":[{"position":)" + vector + R"(,"eulerAngles":)" + vector +
        R"(}]},"spotlightBundle":{"startPoint":{"position":)" + vector + R"(,"duration":1.5},"endPoint":{"position":)" +
        vector + R"(,"duration":0.0},"points":null}})";
    EXPECT_EQ(WriteStageDescription(GenerateStageDataInfo(text)), text);
}

TEST(StaticBattleInfo, SaysWhereADescriptionIsBroken) {
    for (const auto& [text, reason] : std::initializer_list<std::pair<std::string, std::string>>{
             {"{", "no JSON"},
             {R"({"mapSize": 1e999})", "no JSON"},
             {std::string(100'000, '[') + std::string(100'000, ']'), "the whole is no object"},
             {R"({"mapSize": 256})", "mapSize is not from 0 to 255"},
             {R"({"isPve": 1})", "isPve is neither"},
             {R"({"unitMapping": {}})", "unitMapping is no array"},
             {"{" + UnitMapping({{1, 0, 1}, {2, 2, 1}}) + "}", "unitMapping[1].force is no camp"},
             {R"({"dicShipConfig": {"1": {"shipGroupId": 3.5}}})", "dicShipConfig.1.shipGroupId is no whole number"},
             {R"({"dicShipConfig": {"one": {"shipGroupId": 3}}})", "dicShipConfig.one is no whole number"},
             {R"({"dicBuildConfig": {"1": {"towerId": 4294967297}}})", "towerId is no whole number"},
             {R"({"dicSlotPath": {"1": [{"x": 1, "y": 2}]}})", "dicSlotPath.1[0].z is missing"},
             {R"({"dicSlotPath": {"1": [{"x": "nan", "y": 2, "z": 3}]}})", "x is no finite number"},
             {R"({"dicSlotPath": {"1": [{"x": 1e39, "y": 2, "z": 3}]}})", "x is no finite number"},
             {R"({"campSupportPoints": {"Attacker": [], "Pirate": []}})", "Pirate is given twice"}})
        EXPECT_THAT([&] { StaticBattleInfo field(text); },
                    testing::ThrowsMessage<std::invalid_argument>(testing::HasSubstr(reason)));
}

TEST(StaticBattleInfo, HandsOutReadyMeshesFirstAndNoIdTwice) {
    const std::string sea = SeaChart::FromPicture("square 10\n.").ToBytes();
    StaticBattleInfo field("{}"), other("{}");
    field.CreateNAVMeshPool(sea, 2);
    other.CreateNAVMeshPool(sea, 1);
    const std::int64_t first = field.AllocateNAVMeshID();
    field.ReleaseNAVMesh(first);
    EXPECT_FALSE(NAVMeshSystem::CheckIsValidPoly(first, {}, 1));
    EXPECT_EQ(field.AllocateNAVMeshID(), first + 1);
    EXPECT_EQ(other.AllocateNAVMeshID(), first + 2);
    LoggedBy([&] {
        EXPECT_THAT([&] { field.AllocateNAVMeshID(); },
                    testing::ThrowsMessage<std::runtime_error>("BuildNAVFromMemoryData Fail"));
    });
    field.SetNavMesh(sea);
    EXPECT_EQ(field.AllocateNAVMeshID(), first + 4);
    for (const int later : {1, 2, 4}) EXPECT_TRUE(NAVMeshSystem::RemoveNAVMeshData(first + later));
    EXPECT_THAT(LoggedBy([&] { field.ReleaseNAVMesh(0); }), testing::HasSubstr("ReleaseNAVMesh if (id == 0)"));
}

TEST(StaticBattleInfo, TheFieldOfBattlesAgainstPlayersHasWaterForEveryShip) {
    const StaticBattleInfo field(Engine::ReadFile(std::string("content/") + StaticBattleInfo::AssetFileFullPath));
    const TestSea sea(Engine::ReadFile("content/Battlefields/PVP_NavData.txt"));
    for (const CampType camp : {CampType::Attacker, CampType::Defender}) {
        for (int row = 1; row <= 5; ++row) EXPECT_EQ(field.GetBattleUnitTable().at(int(camp)).at(row).size(), 10u);
        EXPECT_EQ(field.campSupportPoints.at(camp).size(), 15u);
        for (const SupportPointData& point : field.campSupportPoints.at(camp))
            EXPECT_TRUE(sea.IsWater(point.position.x(), point.position.z()));
    }
    for (const auto& ship : field.unitSettings) EXPECT_TRUE(sea.IsWater(ship.position.x(), ship.position.z()));
    for (const auto& tower : field.buildSettings) EXPECT_FALSE(sea.IsWater(tower.position.x(), tower.position.z()));
}

}  // namespace
}  // namespace GameLogic
