/*
 * Runs a lesson that points at a building in the port, from finding its target to the tap that
 * ends it, and then a second one that clears the screen. A step finds the building by name: the
 * plugin on the building and the step's content must carry the same word. The second lesson needs
 * the state the first one leaves, with the building's ring open and the camera close.
 */
#include "tutorial/screens/focus/FocusBuildingPlugin.h"

#include "base/scene/buildings/PortScene.h"
#include "engine/ObjectNamed.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/perform/PerformController.h"
#include "tutorial/perform/clip/CaptureClipController.h"

namespace {

TEST_F(PortScene, ALessonLeadsToABuildingWhoseTapOpensItsRing) {
    constexpr int Headquarters = 1;
    Enter();
    // Beside the game's own.
    tables.Load<TableManager::PerformSettings>("ID|Type|Content", {"990101|10|Port", "990201|16|"});
    tables.Load<TableManager::TeachSettings>("TeachID|SourceType|PerformId", {"9901|99|9901", "9902|99|9902"});
    Space(Headquarters).GetObject().Add<FocusBuildingPlugin>().SetPluginName("Port");
    NewbieManager& lessons = *NewbieManager::Instance();
    lessons.lockShow = false;
    ASSERT_TRUE(lessons.RunTeach(9901));
    const CaptureClipController& clip = *lessons.ClipController();
    ASSERT_TRUE(PlayUntil([&] { return clip.TouchTarget() != nullptr; }));
    PlayFor(0.5);

    // The hand points at what is seen, on whatever screen.
    const Engine::Camera& windows = *Windows().UICamera();
    // The building is seen by the scene's camera and the hand by that of the windows, so the two
    // can only be compared as points on the screen.
    const Engine::Vector3 place = clip.ClipTarget()->Position();
    const Engine::Vector2 seen = OnScreen(place);
    const Engine::Vector3 hand =
        windows.WorldToScreenPoint(ObjectNamed(clip.GetObject(), "_cursor").GetTransform().Position());
    EXPECT_NEAR(hand.x, seen.x, 40);
    EXPECT_NEAR(hand.y, seen.y, 120) << "the middle of the building, not its foot";

    auto& input = world.Service<Engine::Input>();
    const Engine::Vector2 finger = OnScreen(PlaceOf(Headquarters));
    input.TouchDown(0, finger);
    // The frame between down and up lets the touch be seen as begun before it ends.
    world.Step();
    input.TouchUp(0, finger);
    EXPECT_TRUE(PlayUntil([] { return Windows().IsShow(UIName::BuildingFocusUI); }));
    EXPECT_TRUE(PlayUntil([&] { return !lessons.PerformController().IsBusy(); }));

    // A lesson that clears the screen leaves the camera as it was before the tap.
    PlayFor(1);
    // Measured while the ring is open. The camera must rise by more than 0.5 from here once the
    // second lesson has closed it.
    const float height = Rig().mainCamera->GetTransform().Position().y;
    ASSERT_TRUE(lessons.RunTeach(9902));
    PlayFor(2);
    EXPECT_FALSE(Windows().IsShow(UIName::BuildingFocusUI));
    EXPECT_GT(Rig().mainCamera->GetTransform().Position().y, height + 0.5f);
}

}  // namespace
