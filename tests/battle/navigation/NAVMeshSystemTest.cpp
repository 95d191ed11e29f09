/*
 * Exercises the navigation from the chart of a sea up to the agents that sail on it. A picture or
 * file becomes a SeaChart, the chart is built into a mesh under a scene id, and paths, obstacles
 * and crowd agents are then addressed by that id. TestSea supplies such a mesh, and its Step
 * applies obstacle changes and moves the agents. Agents are handed over as AgentCrowdData, which
 * the crowd goes on reading and writing until they are removed. Several tests compare exact
 * numbers, since battles must run alike on different threads and machines.
 */
#include <cstring>
#include <numbers>
#include <thread>

#include "battle/TestBattle.h"
#include "battle/navigation/RecastCrowdAgent.h"
#include "battle/navigation/TestSea.h"
#include "core/collections/Reinterpreter.h"
#include "engine/TestFolder.h"
#include "engine/device/Files.h"

namespace GameLogic {
namespace {

using Navigation = NAVMeshSystem;
using testing::HasSubstr;

// Tests count on these numbers: a speed of 3 is 0.3 a frame, the acceleration reaches it within
// one frame, and two ships touch at a distance of 2.
constexpr CrowdParameter UsualAgent{.Radius = 1,
                                    .Height = 0.5f,
                                    .MaxAcceleration = 100,
                                    .MaxSpeed = 3,
                                    .NeighborQueryRange = 24,
                                    .NeighborSeparationWeight = 60,
                                    .EnableLocalAvoidance = 1};

/// One row of water with so many channels on either side.
SeaChart Comb(int south, int north) {
    // Channels take every second cell, so land parts them and each opens only into the middle row.
    SeaChart chart(1, 0, 0, 50, 3);
    for (int x = 0; x < chart.Width(); ++x) chart.Flood(x, 1);
    for (int channel = 0; channel < south; ++channel) chart.Flood(2 * channel, 0);
    for (int channel = 0; channel < north; ++channel) chart.Flood(2 * channel, 2);
    return chart;
}

TEST(SeaChart, APictureHasItsMiddleAtTheOriginAndItsTopInTheNorth) {
    // Four by two squares of 10 cover x from -20 to 20 and z from -10 to 10, so the land at the
    // top left is at (-15, 5). A point just past the edge still counts as water, 0.2 beyond but
    // not 0.4. Line ends with a carriage return are accepted as well.
    const TestSea sea("square 10\r\n#...\r\n....\r\n");
    EXPECT_FALSE(sea.IsWater(-15, 5));
    EXPECT_TRUE(sea.IsWater(-15, -5));
    EXPECT_TRUE(sea.IsWater(19.9f, 10.2f));
    EXPECT_FALSE(sea.IsWater(19.9f, 10.4f));
    for (const char* broken :
         {"", "....", "square 0\n.", "square 2", "square 2\n..\n.", "square 2\n.x", "square 600\n."})
        EXPECT_THROW(SeaChart::FromPicture(broken), std::invalid_argument) << broken;
}

TEST(SeaChart, ABrokenFileIsRefusedWithItsReason) {
    const std::string good = SeaChart::FromPicture(TestSea::Island).ToBytes();
    // Overwrites exactly as many bytes as the value's type has, so the type of each literal
    // matters: 'X' changes one byte, while 2 and NAN change four.
    const auto with = [&](std::size_t offset, auto value) {
        std::string bytes = good;
        std::memcpy(bytes.data() + offset, &value, sizeof value);
        return bytes;
    };
    std::string ragged = "square 1";
    // A chessboard, in which squares of water meet only at their corners.
    for (int row = 0; row < 25; ++row)
        ragged += row % 2 ? "\n#.#.#.#.#.#.#.#.#.#.#.#.#" : "\n.#.#.#.#.#.#.#.#.#.#.#.#.";
    for (const auto& [bytes, reason] : {std::pair{good.substr(0, 27), "too short"},
                                        {good.substr(0, 100), "has 100 bytes instead of 1828"},
                                        {good + "x", "instead of"},
                                        {with(0, 'X'), "no navigation file"},
                                        {with(4, 2), "version 2"},
                                        {with(8, NAN), "cell size"},
                                        {with(12, INFINITY), "within 4096"},
                                        {with(20, 0xFFFFFFFF), "cells a side"},
                                        {with(24, 0), "cells a side"},
                                        {SeaChart(1, 0, 0, 8, 8).ToBytes(), "no water"},
                                        {SeaChart::FromPicture(ragged).ToBytes(), "too ragged"},
                                        {Comb(8, 9).ToBytes(), "too ragged"},
                                        {Comb(25, 0).ToBytes(), "too ragged"}})
        EXPECT_THAT(LoggedBy([&] { EXPECT_FALSE(Navigation::BuildNAVFromMemoryData(0, bytes)); }), HasSubstr(reason));
    EXPECT_FALSE(Navigation::RemoveNAVMeshData(0));
    // With eight channels on either side the comb is still accepted, so the 8 and 9 above are the
    // first step beyond what a mesh can hold. This chart also shows that the refusals left scene 0
    // usable, and it must be removed because the meshes outlive the test.
    EXPECT_TRUE(Navigation::BuildNAVFromMemoryData(0, Comb(8, 8).ToBytes()));
    EXPECT_TRUE(Navigation::RemoveNAVMeshData(0));
}

TEST(SeaChart, TheFieldOfBattlesAgainstPlayersIsMadeFromItsPicture) {
    // The path is relative, so the test has to run in the project's root. Comparing inside
    // EXPECT_TRUE keeps a mismatch from printing two whole files.
    EXPECT_TRUE(SeaChart::FromPicture(Engine::ReadFile("content/Battlefields/PVP_NavData.txt")).ToBytes() ==
                Engine::ReadFile("content/Assets/PublicAssets/Config/BattleUseData/PVP_NavData.bytes"))
        << "run `navigation`";
}

TEST(NAVMeshSystem, APathLeadsRoundLandAndEndsOnTheNearestWater) {
    const TestSea sea(TestSea::Island);
    NavigationPath path;
    ASSERT_TRUE(Navigation::GetNAVPath(sea.id, {-20, 0, 8}, {20, 5, 8}, path));
    const std::vector<Vector3> corners(path.points.begin(), path.points.begin() + path.count);
    EXPECT_THAT(corners,
                testing::ElementsAre(Vector3(-20, 0, 8), Vector3(-10, 0, 10), Vector3(10, 0, 10), Vector3(20, 0, 8)));

    // A destination on land is moved to the nearest shore, for x = -4 the west coast 6 units away,
    // and one far outside is moved to the edge of the sea.
    for (const auto& [wanted, reached] :
         {std::pair<PointValue, Vector3>{{-4, 0, 1}, {-10, 0, 1}}, {{-1e9f, 0, 1}, {-30, 0, 1}}}) {
        ASSERT_TRUE(Navigation::GetNAVPath(sea.id, {-20, 0, 1}, wanted, path));
        EXPECT_EQ(path.points[path.count - 1].Vector(), reached);
    }
    EXPECT_FALSE(Navigation::GetNAVPath(sea.id, {}, {NAN, 0, 0}, path));
    // The temporary sea lasts until the end of the whole expression, so its id is valid during the
    // call. The failed search must also reset the count left by the path before.
    EXPECT_FALSE(Navigation::GetNAVPath(TestSea("square 20\n.#.").id, {-20, 0, 0}, {20, 0, 0}, path));
    EXPECT_EQ(path.count, 0);
}

// A ship close to a corner steers for the next one. With that just as close, ships stayed there for good.
TEST(NAVMeshSystem, NoTwoCornersOfAPathAreSoCloseThatAShipStandsAtBoth) {
    const TestSea sea;
    for (const auto& [width, height] : {std::pair{1, 1}, {1, 4}, {1, 9}, {2, 9}}) {
        SeaChart chart(0.5f, -10, -10, 40, 40);
        for (int cell = 0; cell < 40 * 40; ++cell) {
            // Cells are counted from the middle, and those outside the block become water. The
            // halved height is a whole number, so 4 reaches two rows to either side and makes five
            // rows of land.
            const int x = cell % 40 - 20, z = cell / 40 - 20;
            if (x < 0 || x >= width || std::abs(z) > height / 2) chart.Flood(cell % 40, cell / 40);
        }
        ASSERT_TRUE(Navigation::BuildNAVFromMemoryData(sea.id, chart.ToBytes()));
        NavigationPath path;
        ASSERT_TRUE(Navigation::GetNAVPath(sea.id, {-8, 0, 0.1f}, {8, 0, 0.1f}, path));
        EXPECT_EQ(path.points[path.count - 1].Vector(), Vector3(8, 0, 0.1f));
        // Only pairs of inner corners are compared; the first and the last point are the ship and
        // its destination, which may lie close to a corner.
        for (int corner = 2; corner < path.count - 1; ++corner)
            EXPECT_GT(Vector3::Distance(path.points[corner - 1], path.points[corner]), 0.7f) << width << height;
    }
}

TEST(NAVMeshSystem, LandIsNoWaterEvenWithinTheBoxOfAPolygon) {
    const TestSea sea;
    Navigation::AddCylinderObstacle(sea.id, {2, 0, 2}, 8, 8);
    sea.Step();
    // Steps of 0.2 up to 6.3 go once round the circle. Points 1 unit inside and 1 unit outside the
    // radius of 8 show how closely the mesh follows it.
    for (float angle = 0; angle < 6.3f; angle += 0.2f) {
        EXPECT_FALSE(sea.IsWater(2 + 7 * std::cos(angle), 2 + 7 * std::sin(angle))) << angle;
        EXPECT_TRUE(sea.IsWater(2 + 9 * std::cos(angle), 2 + 9 * std::sin(angle))) << angle;
    }
    EXPECT_FALSE(Navigation::CheckIsValidPoly(sea.id, {20, 1, 20}, 0.3f));
}

TEST(NAVMeshSystem, ObstaclesComeAndGoWithThePostUpdateHoweverMany) {
    for (const char* picture : {TestSea::Open, "square 400\n."}) {
        const TestSea sea(picture);
        const float step = picture == TestSea::Open ? 10 : 25;  // on the larger sea each touches four tiles of its own
        const auto place = [&](int index) {
            // The hundred places form a grid of ten by ten, from -50 to 40 on the smaller sea and
            // from -125 to 100 on the larger.
            return PointValue(float(index % 10 - 5) * step, 0, float(index / 10 - 5) * step);
        };
        const int first = Navigation::AddAABBObstacle(sea.id, {3, 0, 3}, {6, 0, 6});
        // The obstacle is known but not yet cut out of the mesh, which happens in Step. Removal
        // waits in the same way, though RemoveObstacle answers at once and refuses an id that is
        // already gone.
        EXPECT_TRUE(sea.IsWater(4.5f, 4.5f));
        std::vector<int> ids;
        for (int index = 0; index < 100; ++index)
            ids.push_back(Navigation::AddCylinderObstacle(sea.id, place(index), 2, 2));
        sea.Step();
        EXPECT_FALSE(sea.IsWater(4.5f, 4.5f));
        for (int index = 0; index < 100; ++index) EXPECT_FALSE(sea.IsWater(place(index).x, place(index).z)) << index;
        for (const int id : ids) EXPECT_TRUE(Navigation::RemoveObstacle(sea.id, id));
        sea.Step();
        for (int index = 0; index < 100; ++index) EXPECT_TRUE(sea.IsWater(place(index).x, place(index).z)) << index;
        EXPECT_FALSE(Navigation::RemoveObstacle(sea.id, ids[0]));
        EXPECT_TRUE(Navigation::RemoveObstacle(sea.id, first));
        for (const float radius : {-1.0f, NAN, 1000.0f})
            EXPECT_EQ(Navigation::AddCylinderObstacle(sea.id, {}, radius, 1), -1);
    }
}

TEST(NAVMeshSystem, AnAgentStartsOnWaterSailsRoundLandAndCanBeMoved) {
    const TestSea sea(TestSea::Island), other(TestSea::Island);
    // The agent begins on the island and has to be brought to water when it is added. Indices are
    // counted for each sea on its own, so the stranger gets the same one without disturbing it.
    AgentCrowdData agent{.Position = {-8, 0, 0}}, stranger{.Position = {20, 0, 0}};
    const int index = Navigation::AddCrowdAgent(sea.id, agent, UsualAgent);
    EXPECT_EQ(Navigation::AddCrowdAgent(other.id, stranger, UsualAgent), index);
    EXPECT_TRUE(Navigation::SetCrowdAgentTargetPosition(sea.id, index, {20, 0, 0}));
    for (int frame = 0; frame < 250; ++frame) {
        sea.Step();
        ASSERT_TRUE(sea.IsWater(agent.Position.x, agent.Position.z));
    }
    EXPECT_LT(Vector3::Distance(agent.Position, {20, 0, 0}), 0.1f);

    // Writing to the shared data moves the agent. At a speed of 1, ten frames of 0.1 s then take
    // it 1 unit on.
    agent.Position = {-20, 0, 20};
    Navigation::ChangeCrowdAgentSpeedInfo(sea.id, index, 1, 100);
    sea.Step(10);
    EXPECT_NEAR(Vector3::Distance(agent.Position, {-20, 0, 20}), 1, 0.15) << "it goes on from where it was put";

    Navigation::AddCylinderObstacle(sea.id, {-19, 0, 20}, 8, 1);
    // In four frames it could sail only 0.4 units, far less than the radius of 8, so it has to be
    // set out onto the water.
    sea.Step(4);
    EXPECT_TRUE(sea.IsWater(agent.Position.x, agent.Position.z)) << "it gets out from under an obstacle";

    EXPECT_TRUE(Navigation::RemoveCrowdAgent(sea.id, index));
    EXPECT_FALSE(Navigation::RemoveCrowdAgent(sea.id, index));
    // A value the crowd would not leave standing if it still wrote to this agent.
    agent.State = 99;
    sea.Step();
    EXPECT_EQ(agent.State, 99);
}

/// Two lines of ships that sail through each other. Answers where they end.
std::vector<std::int32_t> CrossTwoFleets(float& closest) {
    const TestSea sea;
    std::array<AgentCrowdData, 20> agents;
    for (int index = 0; index < 20; ++index) {
        // Even ships start in the south and odd ones in the north, in ten columns 4 apart. Each
        // target lies beyond the other fleet's line and 0.5 to the side. The loop index serves as
        // the agent's index, which holds because the sea is new and nothing is removed.
        agents[index].Position = {float(index / 2) * 4 - 18, 0, index % 2 ? 20.0f : -20.0f};
        Navigation::AddCrowdAgent(sea.id, agents[index], UsualAgent);
        Navigation::SetCrowdAgentTargetPosition(sea.id, index,
                                                {agents[index].Position.x + 0.5f, 0, -agents[index].Position.z * 2});
    }
    for (int frame = 0; frame < 250; ++frame) {
        sea.Step();
        for (int a = 0; a < 20; ++a)
            for (int b = 0; b < a; ++b)
                closest = std::min(closest, Vector3::Distance(agents[a].Position, agents[b].Position));
    }
    // The bits of the floats are compared, so even a difference in the last digit is noticed.
    std::vector<std::int32_t> bits;
    for (int index = 0; index < 20; ++index) {
        EXPECT_GT(agents[index].Position.z * (index % 2 ? -1 : 1), 15) << "ship " << index << " did not get through";
        bits.insert(bits.end(),
                    {Reinterpreter::Cast(agents[index].Position.x), Reinterpreter::Cast(agents[index].Position.z)});
    }
    return bits;
}

TEST(NAVMeshSystem, FleetsPassEachOtherTheSameWayOnEveryThread) {
    float closest = 100;
    const std::vector<std::int32_t> alone = CrossTwoFleets(closest);
    // Two radii make 2, so ships may press into each other by less than 0.3.
    EXPECT_GT(closest, 1.7f);
    // The threads are declared after the result they compare with and are joined before it is
    // destroyed. Each works on its own copy of closest, so they share no variable that is written.
    std::vector<std::jthread> threads;
    for (int thread = 0; thread < 4; ++thread)
        threads.emplace_back([&, closest]() mutable { EXPECT_EQ(CrossTwoFleets(closest), alone); });
}

// Agents that were thrown apart left their ships behind, which then stood for ever short of the next corner.
TEST(NAVMeshSystem, OverlappingAgentsPartNoFasterThanTheyMaySail) {
    const TestSea sea;
    AgentCrowdData sailing{.Position = {0.2f, 0, 0}}, stopped;
    Navigation::AddCrowdAgent(sea.id, sailing, UsualAgent);
    Navigation::ChangeCrowdAgentSpeedInfo(sea.id, Navigation::AddCrowdAgent(sea.id, stopped, UsualAgent), 0, 100);
    sea.Step();
    // From 0.2 it moves by 0.3, one frame at full speed, although the overlap of 1.8 would ask for
    // more. The stopped ship has speed 0 and does not give way at all.
    EXPECT_NEAR(sailing.Position.x, 0.5, 1e-5);
    sea.Step(20);
    EXPECT_GT(sailing.Position.x, 1.9f);
    EXPECT_EQ(stopped.Position.Vector(), Vector3::zero());
}

TEST(NAVMeshSystem, AnAgentArrivesThoughOthersLieJustBeyondItsTarget) {
    const TestSea sea;
    std::array<AgentCrowdData, 3> agents{{{{-8, 0, 0}}, {{3, 0, -1.2f}}, {{3, 0, 1.2f}}}};
    for (AgentCrowdData& agent : agents) Navigation::AddCrowdAgent(sea.id, agent, UsualAgent);
    for (const int index : {1, 2}) Navigation::ChangeCrowdAgentSpeedInfo(sea.id, index, 0, 100);
    // The other two lie about 3.2 from the target, so there is room for the ship, but their
    // avoidance must not hold it off. The 8 units take some 27 frames, and 100 leave ample time to
    // slow down.
    Navigation::SetCrowdAgentTargetPosition(sea.id, 0, {0, 0, 0});
    sea.Step(100);
    EXPECT_LT(Vector3::Distance(agents[0].Position, Vector3::zero()), 0.3f);
}

// With the whole range that ships ask for, those in the far corner of a dense fleet did not see their neighbours.
TEST(NAVMeshSystem, EveryShipOfADenseFleetSeesTheNextOne) {
    const TestSea sea;
    std::array<AgentCrowdData, 100> agents;
    for (int index = 0; index < 100; ++index) {
        agents[index].Position = {float(index % 10) * 2.5f, 0, float(index / 10) * 3};
        Navigation::AddCrowdAgent(sea.id, agents[index], UsualAgent);
    }
    sea.Step();
    for (int index = 0; index < 100; ++index) {
        // Ships stand 2.5 apart within a row and rows are 3 apart, so the nearest neighbour has
        // the index just before or after. The -9 would fail the check for any index if nothing
        // were written.
        int nearest = -9;
        Navigation::GetNeighbors(sea.id, index, {&nearest, 1});
        EXPECT_EQ(std::abs(nearest - index), 1) << index;
    }
}

// These four are all that the crowd takes from the C library; where they differ, battles do.
TEST(NAVMeshSystem, TheMachineAgreesOnTheSectorsOfAvoidance) {
    // Being volatile, the angle has to be read at run time, so the sines come from the library and
    // not from the compiler. The expected values belong to a seventh of a turn and are compared
    // exactly.
    volatile float sector = 1.0f / ObstacleAvoidanceParams().AdaptiveDivs * std::numbers::pi_v<float> * 2;
    EXPECT_EQ(std::sin(sector), 0.781831503f);
    EXPECT_EQ(std::cos(sector), 0.623489738f);
    EXPECT_EQ(std::sin(sector * 0.5f), 0.433883756f);
    EXPECT_EQ(std::cos(sector * 0.5f), 0.90096885f);
}

TEST(NAVMeshSystem, NeighboursComeNearestFirstAndWildValuesDoNoHarm) {
    const TestSea sea;
    std::array<AgentCrowdData, 4> agents{{{{0, 0, 0}}, {{4.5f, 0, 0}}, {{0, 0, 3}}, {{50, 0, 50}}}};
    for (AgentCrowdData& agent : agents) Navigation::AddCrowdAgent(sea.id, agent, UsualAgent);
    sea.Step();
    // Agent 2 at a distance of 3 comes before agent 1 at 4.5, and the one at (50, 50) is out of
    // range. Entries beyond the returned count are left as they were.
    std::array<int, 5> found{};
    EXPECT_EQ(Navigation::GetNeighbors(sea.id, 0, found), 2);
    EXPECT_THAT(found, testing::ElementsAre(2, 1, 0, 0, 0));
    EXPECT_EQ(Navigation::GetNeighbors(sea.id, 0, std::span(found).first(1)), 1);
    EXPECT_EQ(Navigation::GetNeighbors(sea.id, -1, found), 0);

    // A position that is not a number is refused with -1, while a huge one is accepted and brought
    // into the sea. The wild parameters must not carry that agent off the water either.
    AgentCrowdData lost{.Position = {NAN, 0, 0}}, wild{.Position = {1e30f, 0, 0}};
    EXPECT_EQ(Navigation::AddCrowdAgent(sea.id, lost, UsualAgent), -1);
    const int index = Navigation::AddCrowdAgent(sea.id, wild, {INFINITY, NAN, 1e38f, 1e38f, 1e38f, NAN, 0, 1});
    Navigation::SetCrowdAgentTargetPosition(sea.id, index, {-1e30f, 0, 0});
    sea.Step(5);
    EXPECT_TRUE(sea.IsWater(wild.Position.x, wild.Position.z));
}

TEST(NAVMeshSystem, TellsToolsOfWallsAndSavesItsSea) {
    const TestSea sea(TestSea::Island);
    float distance = 0, height = 1;
    PointValue point, normal;
    // The nearest shore is the island's east side at x = 10, 4 units away, and the normal points
    // from it towards the asker. A search limited to 3 finds nothing.
    ASSERT_TRUE(Navigation::FindDistanceToWall(sea.id, {14, 0, 2}, 100, distance, point, normal));
    EXPECT_EQ(std::tuple(distance, point.Vector(), normal.Vector()),
              std::tuple(4.0f, Vector3(10, 0, 2), Vector3::right()));
    EXPECT_FALSE(Navigation::FindDistanceToWall(sea.id, {14, 0, 2}, 3, distance, point, normal));
    EXPECT_FALSE(Navigation::GetDestPolyHeight(sea.id, {}, height));

    const Engine::TestFolder folder;
    std::vector<Navigation::SceneId> heard;
    // The address of the list is the key under which the listener is removed again. It hears the
    // sea called copy being made, then built again from the file, and the reuse of the first sea.
    // The second reuse comes after its removal and stays unheard.
    Navigation::AddAfterBuildNAVFromMemoryData(&heard, [&](Navigation::SceneId id) { heard.push_back(id); });
    const TestSea copy;
    Navigation::SaveNAVMeshFile(sea.id, folder.path / "sea");
    EXPECT_TRUE(Navigation::BuildNAVFromFile(copy.id, folder.path / "sea"));
    Navigation::ReuseNAVFromMemoryData(sea.id);
    Navigation::RemoveAfterBuildNAVFromMemoryData(&heard);
    Navigation::ReuseNAVFromMemoryData(sea.id);
    EXPECT_THAT(heard, testing::ElementsAre(copy.id, copy.id, sea.id));
    EXPECT_FALSE(copy.IsWater(0, 0));
}

TEST(RecastCrowdAgent, JoinsIsFoundAndLeavesOnce) {
    const TestSea sea;
    Transform transform;
    transform.SetPosition({5, 0, 6});
    CrowdAgent::RecastCrowdAgent first(transform, 2, 1, 3, 20, sea.id, 20), second(transform, 2, 1, 3, 20, sea.id, 20);
    EXPECT_EQ(std::tuple(first.CollisionQueryRadius(), first.NeighborSeparationWeight(), first.Position()),
              std::tuple(30.0f, 60.0f, Vector3(5, 0, 6)));
    EXPECT_EQ(first.GetAgentByIndex(second.agentIndex()), &second);

    // Leaving twice and setting a target afterwards must pass without a log entry. The target is
    // still remembered by the object, though no agent in the crowd follows it.
    EXPECT_EQ(LoggedBy([&] {
                  second.Destroy();
                  second.Clear();
                  second.UpdateTargetTransform({1, 0, 1});
              }),
              "");
    EXPECT_EQ(first.GetAgentByIndex(1), nullptr);
    EXPECT_EQ(second.targetPosition, Vector3(1, 0, 1));
    CrowdAgent::RecastCrowdAgent::ClearMapping(sea.id);
    EXPECT_EQ(first.GetAgentByIndex(0), nullptr);
}

TEST(RecastCrowdAgent, AnAgentOfAClearedCrowdLeavesTheHeirOfItsIndexAlone) {
    const TestSea sea;
    Transform transform;
    // Both agents get index 0, because clearing the crowd starts the count again. The late release
    // of the old one must fail and not remove the heir, which then still sails: ten frames at 0.3
    // make about 3 units.
    CrowdAgent::RecastCrowdAgent old(transform, 1, 100, 3, 20, sea.id, 20);
    Navigation::ClearALLCrowdAgents(sea.id);
    CrowdAgent::RecastCrowdAgent heir(transform, 1, 100, 3, 20, sea.id, 20);
    EXPECT_THAT(LoggedBy([&] { old.ReleaseAgent(); }), HasSubstr("Crowd Agent Remove Failed : 0"));
    EXPECT_FALSE(old.IsUseRecastAgent());
    heir.UpdateTargetTransform({10, 0, 0});
    sea.Step(10);
    EXPECT_GT(heir.Position().x(), 2);
}

}  // namespace
}  // namespace GameLogic
