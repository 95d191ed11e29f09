/*
 * Stage input and the tutorial spotlight are tested with simulated touches and events under a
 * fixed camera. Touches travel through the input world to the input module or to a unit, and the
 * tests record the events that come out. Steps are needed between touch changes and before reading
 * results, since input is handled frame by frame. The spotlight takes move commands from the bus
 * and answers with camera focus events.
 */
#include "battle/scene/stage/StageBattleInputModule.h"
#include "battle/scene/stage/StageSpawnPlugin.h"
#include "battle/scene/stage/StageSpotLightController.h"
#include "battle/scene/views/units/BaseVisibleUnit.h"
#include "engine/LogLines.h"
#include "engine/view/Collider.h"
#include "events/bus/EventSystem.h"
#include "events/bus/EventSystemEntry.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/catalogue/StageEvents.h"
#include "render/camera/CameraWorld.h"

namespace {

/// The camera looks down on the sea from a height of 10. A pixel in the middle is about 0.016 wide there.
struct StageSceneTest : testing::Test, CameraWorld {
    StageSceneTest() {
        EventSystemEntry::Instance()->Initialize();
        eye.SetPosition({0, 10, 0});
        eye.SetEulerAngles({90, 0, 0});
        auto& sea = Engine::SceneObject::Create("Sea").Add<Engine::BoxCollider>();
        // The box is 1 thick and centred at -0.5, so its top lies at height 0, and it reaches 50
        // to each side of the origin.
        sea.size = {100, 1, 100};
        sea.center = {0, -0.5f, 0};
    }

    template <class Event>
    void Hear(std::function<void(const Event&)> handler) {
        // The listener is registered with the camera as its object, which the fixture provides for
        // the whole test.
        CommonUtility::EventSystem::EventSystem::Instance().RegisterListenerWithObject<Event>(std::move(handler),
                                                                                              &camera);
    }
};

TEST_F(StageSceneTest, AShortTapOfOneFingerTellsWhetherShipsMayBePlacedThere) {
    auto& module = Engine::SceneObject::Create("Input").Add<StageBattleInputModule>();
    std::vector<bool> heard;
    Hear<OnStageBattleClicked>([&](const OnStageBattleClicked& event) { heard.push_back(event.isInRegion); });

    struct Tap {
        const char* name;
        Engine::Vector2 from, to;
        int frames;
        // An empty list means that no event came at all, while a single false means a valid tap
        // outside the regions.
        std::vector<bool> expected;
    };
    const Engine::Vector2 middle(640, 360), corner(10, 10);
    const auto tap = [&](const Tap& tap) {
        heard.clear();
        input.TouchDown(0, tap.from);
        Steps(tap.frames);
        input.TouchMove(0, tap.to);
        input.TouchUp(0, tap.to);
        Steps(4);
        EXPECT_EQ(heard, tap.expected) << tap.name;
    };
    tap({"before the regions are known", middle, middle, 2, {}});
    // The middle of the screen is the origin, which belongs to the second region. The corner is
    // 630 by 350 pixels away, about 10 by 5.6 units at 0.016 each, and so outside both.
    module.SetSpawnRegions({{.x = 50, .y = 50, .width = 2, .height = 2}, {.x = 0, .y = 0, .width = 2, .height = 2}});
    tap({"in a region", middle, middle, 2, {true}});
    tap({"outside of all", corner, corner, 2, {false}});
    tap({"held for too long", middle, middle, 15, {}});
    // The finger moves by (4, 3), which is 5 pixels, and that is already too far for a tap.
    tap({"moved", middle, middle + Engine::Vector2(4, 3), 2, {}});

    heard.clear();
    input.TouchDown(0, middle);
    input.TouchDown(1, middle);
    Steps(2);
    // The fingers leave one after the other. The second is then alone on the screen, yet its
    // release must not pass for a tap.
    input.TouchUp(0, middle);
    Steps(2);
    input.TouchUp(1, middle);
    Steps(4);
    EXPECT_THAT(heard, testing::IsEmpty()) << "two fingers pinch";

    // The tutorial taps for the player, without a finger.
    Engine::PointerEvent pointer;
    pointer.position = middle;
    Engine::SceneObject::Create("Hotspot").Add<StageSpawnPlugin>().OnPointerClick(pointer);
    Steps(4);
    EXPECT_EQ(heard, std::vector<bool>{true});

    module.SetEnabled(false);
    tap({"switched off", middle, middle, 2, {}});
}

TEST_F(StageSceneTest, AFingerThatDragsTheSeaDoesNotTapTheUnitUnderIt) {
    auto& unit = Engine::SceneObject::Create("Unit").Add<BaseVisibleUnit>();
    unit.GetObject().Add<Engine::BoxCollider>().size = {8, 1, 8};
    int taps = 0;
    Hear<OnStageBattleUnitClicked>([&](const OnStageBattleUnitClicked&) { ++taps; });
    const Engine::Vector2 middle(640, 360);
    // The first pass is a clean tap and raises the count to 1; the second drags and must leave it
    // there. 100 pixels are only about 1.6 units, and the unit reaches 4 to each side, so the
    // finger is still over it when lifted.
    for (const float way : {0.0f, 100.0f}) {
        input.TouchDown(0, middle);
        Steps(2);
        input.TouchMove(0, middle + Engine::Vector2(way, 0));
        Steps(2);
        input.TouchUp(0, middle + Engine::Vector2(way, 0));
        Steps(4);
        EXPECT_EQ(taps, 1) << way;
    }
}

TEST_F(StageSceneTest, TheSpotlightLeadsAlongItsWayAndStaysAtTheEnd) {
    const Engine::LogLines log(GetLog());
    auto& light = Engine::SceneObject::Create("Spotlight").Add<StageSpotLightController>();
    light.SetSpotlights({.startPoint = {{1, 0, 0}}, .endPoint = {{9, 0, 0}}, .points = {{{2, 0, 0}}, {{3, 0, 0}}}});
    std::vector<float> places;
    Hear<CameraFocusEvent>([&](const CameraFocusEvent& event) {
        EXPECT_TRUE(event.ignoreInput);
        EXPECT_EQ(event.target.y, 10);
        // The camera aims 8 units short of the spotlight in x, so adding 8 gives back the point
        // itself: a target of -7 stands for the start at 1.
        places.push_back(event.target.x + 8);
    });
    using enum MoveToStageSpotLight::MoveType;
    // With two points between, the third NextPoint has none left and goes to the end at 9.
    // EndPoint then stays there but still sends its event.
    for (const auto move : {StartPoint, NextPoint, NextPoint, NextPoint, EndPoint}) {
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(MoveToStageSpotLight::Alloc(move));
        Steps(3);
    }
    EXPECT_EQ(places, (std::vector<float>{1, 2, 3, 9, 9}));
    // The points have indices 0 and 1, so the 2 in the log is the step beyond the last of them.
    EXPECT_THAT(log.Text(), testing::HasSubstr("移往最後的點[2]"));
}

}  // namespace
