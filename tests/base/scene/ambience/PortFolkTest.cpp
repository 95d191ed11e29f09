/*
 * Plays the port with its server and checks its crew of walkers: when it appears, how long it
 * lives, and which area of the node map the working policy and the running job give it. The
 * fixture enters with gold and a headquarters of level 5. Its helpers send a command or request
 * and play on for a second, so that the checks after them read a settled scene. Jobs are ended by
 * moving the server's clock, not by waiting.
 */
#include "app/commands/PmSystem.h"
#include "base/scene/ambience/WindingNode.h"
#include "base/scene/ambience/WindingSystem.h"
#include "base/scene/ambience/folk/FolkAgent.h"
#include "base/scene/ambience/folk/FolkManager.h"
#include "base/scene/buildings/PortScene.h"
#include "core/config/ConstantDefine.h"
#include "defences/works/WorksBureauSystem.h"
#include "engine/device/StoredSettings.h"
#include "protocol/messages/HomeBase.h"
#include "services/settings/GameConfig.h"
#include "ships/ShipSystem.h"
#include "tools/standin/rules/world/Buffs.h"

namespace {

class PortFolkTest : public PortScene {
protected:
    static constexpr int Crew = 8;
    static constexpr int HeadquartersSpace = 1, PlantSpace = 2, YardSpace = 21, RepairSpace = 28, FarmSpace = 31;

    void SetUp() override {
        // At this quality the port outlives its scene.
        world.Service<Engine::StoredSettings>().Set(GameConfig::CurrentQualityKey, int(GameConfig::QuilityLevel::Good));
        Enter();
        Command("pm addattr gold 100000");
        SetLevel(HeadquartersSpace, 5);
    }

    void Command(const std::string& line) {
        Get<PmSystem>().ProcessCommand(line);
        PlayFor(1);
    }
    void SetLevel(int spaceId, int level) {
        Command("pm setcitybuildinglevel " + std::to_string(spaceId) + " " + std::to_string(level));
    }
    void Choose(WorkingPolicy policy) {
        Get<WorksBureauSystem>().ChangeWorkingPolicy(int(policy));
        PlayFor(1);
    }
    // An ASSERT in here leaves only this helper, not the test that calls it. The last one makes
    // sure that the running job is the one just asked for.
    void Construct(int spaceId, int buildingId) {
        BuildRequestResult result{};
        ASSERT_TRUE(Get<BuildingSystem>().SendConstructBuilding(spaceId, buildingId, result)) << int(result);
        PlayFor(1);
        ASSERT_EQ(Get<BuildingSystem>().CurrentWorkingInfo().SpaceId, spaceId);
    }
    // Twelve hours outlast the jobs these tests start, so one jump ends them without playing the
    // time through.
    void EndJobs() {
        server.Jump(std::chrono::hours(12));
        PlayFor(1);
    }
    void GoTo(SceneType scene) {
        ASSERT_TRUE(Utility::Scene::SceneManager::Instance()->LoadScene(scene));
        ASSERT_TRUE(PlayUntil([scene] { return IsIn(scene); }));
        PlayFor(1);
    }
    void LeaveAndComeBack() {
        GoTo(SceneType::WorldScene);
        GoTo(SceneType::MainScene);
    }

    const Folk::FolkNodeMap& Nodes() { return world.GetScenes().FindFirst<Folk::FolkManager>()->NodeMap(); }
    FolkArea Area() { return FolkArea(Nodes().State()); }
    /// 0 for nodes that belong to none.
    int SpaceOfWork() {
        // The id comes from the BuildingSpace above the node in the tree.
        const auto* const space = Nodes().GetNode()->GetObject().GetInParents<BuildingSpace>();
        return space ? space->SpaceId() : 0;
    }
    std::vector<FolkAgent*> Walkers() { return world.GetScenes().FindAll<FolkAgent>(); }
};

TEST_F(PortFolkTest, OneCrewComesWithThePlantHoweverOftenThePortWasEntered) {
    // The round trip comes before there is a plant: a port that listened once more on each entry
    // would later make 16 walkers instead of 8.
    LeaveAndComeBack();
    Choose(WorkingPolicy::Economy);
    Construct(PlantSpace, ConstantDefine::DevelopmentCenter);
    EXPECT_EQ(Walkers().size(), 0u);
    EXPECT_GE(WindingSystem::Instance()->GetTransform().ChildCount(), 6) << "three lanes, each with a boat";
    EndJobs();
    EXPECT_EQ(Walkers().size(), Crew);
    EXPECT_EQ(Area(), FolkArea::Resource);

    // The Ref turns false once its walker is destroyed. It tells a crew that lived on through the
    // scene change from one made anew, which the count of 8 alone could not.
    const Engine::Ref<FolkAgent> first = Walkers().front();
    Choose(WorkingPolicy::Economy);
    LeaveAndComeBack();
    EXPECT_EQ(Walkers().size(), Crew);
    EXPECT_TRUE(first);
    Choose(WorkingPolicy::Research);
    EXPECT_EQ(Walkers().size(), Crew);
    EXPECT_FALSE(first);
    EXPECT_EQ(Area(), FolkArea::IdleArea);

    EXPECT_FALSE(Walkers().front()->IsFever());
    Standin::StartBuff(OnServer(), 14001, 3600);
    PlayFor(1);
    Construct(FarmSpace, ConstantDefine::FarmId);
    EXPECT_TRUE(Walkers().front()->IsFever());
}

TEST_F(PortFolkTest, TheyGatherWhereTheJobOfThePolicyRuns) {
    Choose(WorkingPolicy::CityBuilding);
    Construct(PlantSpace, ConstantDefine::DevelopmentCenter);
    EXPECT_EQ(Area(), FolkArea::Construction);
    EXPECT_EQ(SpaceOfWork(), PlantSpace);
    EndJobs();
    EXPECT_EQ(Area(), FolkArea::IdleArea);

    Choose(WorkingPolicy::Millitary);
    Get<ShipSystem>().RequestProduceShip(YardSpace, 101, 10, false, 0);
    PlayFor(1);
    EXPECT_EQ(Area(), FolkArea::Shipyard);
    EXPECT_EQ(SpaceOfWork(), YardSpace);
    EndJobs();
    EXPECT_EQ(Area(), FolkArea::MilitaryArea);

    const int boats = WindingSystem::Instance()->GetTransform().ChildCount();
    Get<BuildingSystem>().SendUnlockArea(2);
    PlayFor(10);
    SetLevel(YardSpace, 2);  // which the space of the repairs asks for
    SetLevel(RepairSpace, 1);
    EXPECT_GT(WindingSystem::Instance()->GetTransform().ChildCount(), boats) << "the area has a lane of its own";
    // Five ships are damaged first, so that the repair request for five has something to work on.
    Command("pm damageship 101 5");
    Choose(WorkingPolicy::Repair);
    ASSERT_TRUE(Get<ShipSystem>().RequestRepairShip({{101, 5}}));
    PlayFor(1);
    EXPECT_EQ(Area(), FolkArea::Repair);
    EXPECT_EQ(SpaceOfWork(), RepairSpace);
}

TEST_F(PortFolkTest, AJobThatEndsWhileThePortIsHiddenLeavesNoSiteBehind) {
    Choose(WorkingPolicy::CityBuilding);
    Construct(PlantSpace, ConstantDefine::DevelopmentCenter);
    GoTo(SceneType::WorldScene);
    // The job runs out while the world scene is shown, so the port has to notice on its return
    // that the site is gone.
    EndJobs();
    GoTo(SceneType::MainScene);
    EXPECT_EQ(Area(), FolkArea::IdleArea);
    Construct(FarmSpace, ConstantDefine::FarmId);
    // Twenty draws, because a node left over from the plant's site could escape a single one.
    for (int draw = 0; draw < 20; ++draw) EXPECT_EQ(SpaceOfWork(), FarmSpace);
}

}  // namespace
