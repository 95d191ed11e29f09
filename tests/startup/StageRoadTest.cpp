// From the home port to the stages and back, by taps. `scripts/tour` takes a picture at each stop.

#include "base/screens/hud/PortScreen.h"
#include "battle/scene/entry/BattleSceneEntry.h"
#include "battle/scene/stage/SpawnBuoys.h"
#include "battle/scene/views/units/BaseVisibleUnit.h"
#include "battle/screens/hud/BattleShipView.h"
#include "battle/screens/hud/BattleSkillView.h"
#include "battle/stage/BattleSystem.h"
#include "captains/Captain.h"
#include "captains/CaptainSystem.h"
#include "captains/screens/training/CaptainWithExpItem.h"
#include "engine/ui/Button.h"
#include "engine/ui/PointerSource.h"
#include "engine/view/Cameras.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/MessageIds.h"
#include "startup/TakePicture.h"
#include "tools/loadtest/Agreement.h"
#include "tools/standin/rules/battle/Stages.h"
#include "tutorial/perform/PerformController.h"

namespace Standin {
namespace {

// Each test calls SettleIn and OpenTheMap, taps "Set sail", and goes on with helpers that start
// where the one before left off. An ASSERT inside a helper ends that helper, not the test.
class StageRoadTest : public PortScreen {
protected:
    static constexpr int StagesSpace = 3;
    static constexpr Engine::Vector2 Middle{640, 360};

    /// Hires his first captain, and builds the port that leads to the stages.
    void SettleIn() {
        Enter();
        PlayFor(3);
        LeaveWindows();
        Tap("Captains");
        Tap("Hire");
        Focus(StagesSpace);
        Tap(UIName::BuildingFocusUI, "optionBtns");
        Tap("Finish for free");
        LeaveWindows();
    }
    void OpenTheMap() {
        TapSpace(StagesSpace);
        ASSERT_TRUE(PlayUntil([] { return IsShown(UIName::StageMenuUI); })) << ShownWindows();
        PlayFor(3);
        Stop("map");
    }
    void ArriveAtTheEnemy() {
        ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::BattleScene) && IsShown(UIName::BattleInputUI); }, 60))
            << testing::PrintToString(world.complaints);
        PlayFor(3);
        Stop("enemy");
    }
    void ScoutAnEnemy() {
        const auto units = world.GetScenes().FindAll<BaseVisibleUnit>();
        // Takes a unit that a tap can reach: PlaceOnScreen gives nothing for one that is out of
        // sight or under a window, and TapSea would fail on it.
        const auto enemy = std::ranges::find_if(units, [this](const BaseVisibleUnit* unit) {
            return unit->Unit() && PlaceOnScreen(unit->GetTransform().Position());
        });
        ASSERT_NE(enemy, units.end()) << "the player sees no enemy";
        TapSea((*enemy)->GetTransform().Position());
        EXPECT_TRUE(Named(UIName::BattleInputUI, "_unitScout").IsActive());
        Stop("enemy-scouted");
    }
    void ChooseCaptains() {
        // Looks the label up anew at each call, so the second place is measured after the captains
        // came aboard.
        const auto placeOfStart = [this] {
            const auto texts = Window(UIName::BattleInputUI).GetAllInChildren<Engine::TextGraphic>();
            return MiddleOf((*std::ranges::find(texts, "Set sail", &Engine::TextGraphic::GetText))->GetObject());
        };
        const Engine::Vector2 before = placeOfStart();
        Tap("Captains");
        Tap("Choose the best");
        Stop("captains-chosen");
        Tap("Take them along");
        EXPECT_EQ(placeOfStart(), before) << "nothing slides under his finger";
        Stop("captains-aboard");
    }
    /// With two destroyers and a tactic. `whenWon` happens before he goes on to the result.
    void Win(const std::function<void()>& whenWon = [] {}) {
        Tap("Set sail");
        ASSERT_TRUE(PlayUntil([this] { return world.GetScenes().FindFirst<BattleSceneEntry>()->IsBattling(); }))
            << testing::PrintToString(world.complaints);
        PlayFor(1);
        Stop("battle-begun");
        const Engine::SceneObject& buoys = world.GetScenes().FindFirst<SpawnBuoys>()->GetObject();
        TapCard<BattleShipView>(1);
        // The buoys stay out while a ship is left to place: active after the first destroyer, gone
        // after the second.
        TapSea({6, 0, -25});
        EXPECT_TRUE(buoys.IsActive());
        TapSea({-2, 0, -25});
        EXPECT_FALSE(buoys.IsActive());
        Stop("ships-placed");
        EXPECT_THAT(TextsOf(Window(UIName::BattleInputUI)), testing::Contains("Signal flare"));
        TapCard<BattleSkillView>(0);
        TapSea({2, 0, -25});
        Stop("tactic-used");
        PlayFor(15);
        Stop("battle");
        EXPECT_TRUE(SeesTheFight());
        WatchHisShip();
        // After the drags the camera must stand still. Its place is compared exactly, three
        // seconds apart, while the battle goes on.
        const Engine::Vector3 eye = world.Service<Engine::Cameras>().Main()->GetTransform().Position();
        PlayFor(3);
        EXPECT_EQ(world.Service<Engine::Cameras>().Main()->GetTransform().Position(), eye) << "he moves it himself now";
        Stop("battle-near");
        ASSERT_TRUE(PlayUntil([] { return IsShown(UIName::BattleVictoryUI); }, 300));
        const Engine::SceneObject& onwards =
            Window(UIName::BattleVictoryUI).GetInChildren<Engine::Button>()->GetObject();
        // Runs once the victory shows and before the button is waited for, so a test can cut the
        // connection while the result is still to come.
        whenWon();
        ASSERT_TRUE(PlayUntil([&] { return IsInReach(onwards); }, 60)) << ShownWindows();
        PlayFor(1);
        Stop("battle-won");
        Tap(onwards);
        ASSERT_TRUE(PlayUntil([] { return IsShown(UIName::PVEResultUI); }, 60)) << ShownWindows();
        PlayFor(2);
        Stop("result");
    }

    // Compares client and server even when no picture is taken. The number goes up before it is
    // formatted, so the first stop, "map", becomes stage-01-map; each test has a fixture of its
    // own and begins at 01 again.
    void Stop(const std::string& name) {
        EXPECT_THAT(LoadTest::Differences(Manager(), OnServer()), testing::IsEmpty()) << name;
        TakePicture(world, Core::Format("stage-{0:00}-{1}", ++_pictures, name));
    }

    template <class Card>
    void TapCard(std::size_t index) {
        Tap(Window(UIName::BattleInputUI).GetAllInChildren<Card>().at(index)->GetObject());
    }
    void TapSea(const Engine::Vector3& point) {
        // A point out of sight or under a window fails here, where a blind tap would hit something
        // else.
        const auto place = PlaceOnScreen(point);
        ASSERT_TRUE(place) << testing::PrintToString(point);
        TapScreen(*place);
    }

private:
    /// All of his ships, and one of the enemy.
    bool SeesTheFight() {
        int hidden = 0, enemies = 0;
        for (const BaseVisibleUnit* const unit : world.GetScenes().FindAll<BaseVisibleUnit>()) {
            if (!unit->Unit() || !unit->Unit()->AsShip()) continue;
            const bool isSeen = PlaceOnScreen(unit->GetTransform().Position()).has_value();
            // His ships are the Attacker camp. With both of his in sight and one of three enemies,
            // hidden is 0 and enemies is 1, so the fight is seen. One of his under a window makes
            // hidden 1, and it is not.
            if (unit->Unit()->UnitInfo()->CampType == GameLogic::CampType::Attacker)
                hidden += !isSeen;
            else
                enemies += isSeen;
        }
        return hidden == 0 && enemies > 0;
    }
    /// Drags the sea until the ship is in the middle, and comes closer with the wheel.
    void WatchHisShip() {
        const auto units = world.GetScenes().FindAll<BaseVisibleUnit>();
        const auto ship = std::ranges::find_if(units, [](const BaseVisibleUnit* unit) {
            return unit->Unit() && unit->Unit()->AsShip() &&
                   unit->Unit()->UnitInfo()->CampType == GameLogic::CampType::Attacker;
        });
        ASSERT_NE(ship, units.end());
        auto& input = world.Service<Engine::Input>();
        // Measured anew at each call, because the ship and the view both move. The ship has to be
        // in sight, or there is no place to measure from.
        const auto way = [&] { return Middle - *PlaceOnScreen((*ship)->GetTransform().Position()); };
        const auto bringToTheMiddle = [&] {
            // Each drag covers a quarter of the way. With the ship at (840, 360), way() is (-200,
            // 0) and the finger goes from (640, 360) to (590, 360). It ends within 60 pixels or
            // after 20 drags, so a ship that stays away cannot hold up the test.
            for (int drag = 0; drag < 20 && Length(way()) > 60; ++drag) {
                const Engine::Vector2 end = Middle + way() / 4;
                input.TouchDown(0, Middle);
                world.Step();
                input.TouchMove(0, end);
                PlayFor(0.3);  // else the sea would glide on
                input.TouchUp(0, end);
                world.Step();
            }
        };
        bringToTheMiddle();
        input.MouseMove(Middle);
        input.TurnWheel({0, 12});
        PlayFor(1);
        // Coming closer spreads things on the screen: a ship 50 pixels off the middle would be 100
        // off at twice the size.
        bringToTheMiddle();
        EXPECT_LT(Length(way()), 60);
    }
    /// Nothing when it is out of sight or a window lies over it.
    std::optional<Engine::Vector2> PlaceOnScreen(const Engine::Vector3& point) {
        const Engine::Camera& camera = *world.Service<Engine::Cameras>().Main();
        const Engine::Vector3 seen = camera.WorldToViewportPoint(point), place = camera.WorldToScreenPoint(point);
        // The viewport runs from 0 to 1 across the screen, and z grows away from the camera. So
        // (0.5, 0.3, 40) is in sight and (1.2, 0.3, 40) is not, nor is a point behind the camera,
        // whose z is negative.
        const bool isInSight = seen.z > 0 && std::min(seen.x, seen.y) > 0 && std::max(seen.x, seen.y) < 1;
        if (!isInSight || world.Service<Engine::PointerSource>().IsOverInterface({place.x, place.y})) return {};
        return Engine::Vector2(place.x, place.y);
    }

    int _pictures = 0;
};

TEST_F(StageRoadTest, AStageIsWonAndOpensTheNext) {
    SettleIn();
    OpenTheMap();
    Tap("Set sail");
    ArriveAtTheEnemy();
    ScoutAnEnemy();
    ChooseCaptains();
    Win();
    EXPECT_EQ(StarsOf(OnServer(), 1), 3);
    const auto& captain = *Get<CaptainSystem>().CaptainGroupInst().CaptainDict.begin()->second;
    EXPECT_THAT(TextsOf(Window(UIName::PVEResultUI).GetInChildren<CaptainWithExpItem>()->GetObject()),
                testing::Contains(std::to_string(captain.Level)));
    Tap("Next stage");
    PlayFor(2);
    Stop("next-stage");
    Tap("Set sail");
    ArriveAtTheEnemy();
    PressBack();
    Tap("Retreat");
    EXPECT_TRUE(PlayUntil([] { return IsShown(UIName::StageMenuUI); })) << ShownWindows();
    PlayFor(1);
    PressBack();
    EXPECT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }, 60)) << ShownWindows();
}

TEST_F(StageRoadTest, TheFirstStageTellsHowEnemiesAreScoutedAndFleetsAreLed) {
    SettleIn();
    OpenTheMap();
    NewbieManager& lessons = *NewbieManager::Instance();
    // Unlocked only now, so that no lesson covers the taps of SettleIn and OpenTheMap.
    lessons.lockShow = false;
    // Returns when the lesson is over, not when its mask is tapped, so the next step of the test
    // does not run into a lesson that is still busy.
    const auto listen = [&](const std::string& lesson) {
        ASSERT_TRUE(PlayUntil([] { return IsShown(UIName::NewbieMaskUI); }, 60)) << ShownWindows();
        PlayFor(1);
        Stop(lesson);
        TapScreen(Middle);
        EXPECT_TRUE(PlayUntil([&] { return !lessons.PerformController().IsBusy(); })) << ShownWindows();
    };
    Tap("Set sail");
    listen("lesson-in-scouting");
    ArriveAtTheEnemy();
    ScoutAnEnemy();
    ChooseCaptains();
    Tap("Set sail");
    listen("lesson");
    lessons.lockShow = true;
    PlayFor(1);
    TapCard<BattleShipView>(1);
    // One tap, unlike the two in Win: a destroyer is left to place, so the buoys must still be
    // out.
    TapSea({6, 0, -25});
    EXPECT_TRUE(world.GetScenes().FindFirst<SpawnBuoys>()->GetObject().IsActive()) << "his fingers rule again";
}

TEST_F(StageRoadTest, AWinWhoseReportIsCutOffCountsOnce) {
    SettleIn();
    OpenTheMap();
    Tap("Set sail");
    int wins = 0;
    for (const Fault fault : {Fault::Cut, Fault::Silent}) {  // the answer is lost, then the report itself
        ArriveAtTheEnemy();
        // The fault has to be in place before the win sends its report.
        server.Spoil(int(EMsgType::MSG_CL2GS_STAGE_FINISH_REQUEST), fault);
        Win([this] { server.Cut(OnServer()); });
        AwaitConnection();  // on a busy machine he may see the result before
        // The limit goes up by one with each win: 1 after the first round, 2 after the second. A
        // report counted twice would give 2 at once, and a lost one would leave 0.
        EXPECT_EQ(Get<BattleSystem>().GetStageInfo(1)->limit, ++wins);
        Tap("Once more");
    }
    // The last "Once more" has to lead to a battle too.
    ArriveAtTheEnemy();
}

}  // namespace
}  // namespace Standin
