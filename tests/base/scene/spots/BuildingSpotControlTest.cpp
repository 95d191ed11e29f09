/*
 * Builds spots by hand and drives them with taps, button presses and skipped time, checking their
 * state, their look and the position of the camera. A tap reaches the spot first and then the
 * input, where the manager hears of it and gives or releases the focus. Building passes from a
 * main spot to its linked children after their delays, and a group offers its unlocker once its
 * main spots are built. Spots are fully set up before the first step of the world.
 */
#include "base/scene/spots/BuildingSpotControl.h"

#include "base/scene/spots/BuildingSpotControlManager.h"
#include "base/scene/spots/BuildingSpotFocusUi.h"
#include "base/scene/spots/BuildingSpotGroupControl.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/ui/Button.h"
#include "engine/view/Collider.h"
#include "engine/view/MeshRenderer.h"
#include "render/camera/CameraWorld.h"

namespace {

using Engine::SceneObject;
using Engine::Vector3;
using Spot = BuildingSpotControl;
using enum Spot::BuildingState;

class BuildingSpotControlTest : public testing::Test {
protected:
    Spot& AddSpot(int id, SceneObject* parent = nullptr) {
        Spot& spot = SceneObject::Create("Spot", parent).Add<Spot>();
        const auto part = [&spot]() -> SceneObject& { return SceneObject::Create("Part", &spot.GetObject()); };
        spot.buildID = id;
        spot.buildingObject = part();
        spot.buildingObject->Add<Engine::MeshRenderer>().SetMaterial(brick);
        spot.buildingBaseObject = part();
        spot.buildingVFXs.Add() = part();
        spot.emptyMaterial = outline;
        spot.ZoomInSpot = part().GetTransform();
        // The place carries the id, so the camera's position tells which spot has the focus: (1,
        // 5, 0) for spot 1, (2, 5, 0) for spot 2.
        spot.ZoomInSpot->SetPosition({float(id), 5, 0});
        spot.buildingGUI = part().Add<BuildingSpotFocusUi>();
        // The buttons sit on objects of their own, so one can be hidden while the others stay.
        for (auto* const button :
             {&spot.buildingGUI->buttonBuild, &spot.buildingGUI->buttonDestroy, &spot.buildingGUI->buttonUnlock})
            *button = SceneObject::Create("Button", &spot.buildingGUI->GetObject()).Add<Engine::Button>();
        return spot;
    }
    Spot& Link(Spot& main, float delay) {
        // The reference stays valid below, because adding a spot does not touch this list of
        // links.
        auto& link = *main.childLinks.Add();
        link.child = AddSpot(0);
        link.child->buildType = Spot::BuildingType::Sub;
        link.delayedInvokeTime = delay;
        return *link.child;
    }
    /// The spot, if any, hears of it before the manager does.
    void Tap(Spot* spot, double seconds = 1) {
        // Null stands for a tap beside all spots. The default second is enough for the camera to
        // arrive; shorter times leave it on its way.
        if (spot) spot->OnFingerTap(nullptr);
        world.input.TouchDown(0, {9, 9});
        world.input.TouchUp(0, {9, 9});
        world.Skip(seconds);
    }
    // Puts the visible parts into words, with the blanks included: "base outline " for a spot in
    // focus, "brick smoke" for a built one, and nothing for an empty child. Both materials use the
    // same shader, so they are told apart by pointer.
    std::string LookOf(const Spot& spot) const {
        std::string look = spot.buildingBaseObject->IsActive() ? "base " : "";
        if (spot.buildingObject->IsActive())
            look += spot.buildingObject->Get<Engine::MeshRenderer>()->SharedMaterial() == brick ? "brick " : "outline ";
        return look + (spot.buildingVFXs[0]->IsActive() ? "smoke" : "");
    }

    CameraWorld world;
    const std::shared_ptr<Engine::Material> brick = std::make_shared<Engine::Material>("Unlit"),
                                            outline = std::make_shared<Engine::Material>("Unlit");
};

TEST_F(BuildingSpotControlTest, ATapOnAnotherSpotOnlyReleasesTheFocus) {
    Spot &first = AddSpot(1), &second = AddSpot(2);
    world.Step();
    EXPECT_EQ(LookOf(first), "base ");
    Tap(&first, 0.2);
    // Comes 0.2 s into the move to the first spot and is ignored; the focus stays where it was.
    Tap(&second);  // while the camera moves
    EXPECT_EQ(LookOf(first), "base outline ");
    EXPECT_THAT(world.eye.Position(), IsAt(Vector3(1, 5, 0)));

    // With the camera at rest, the same tap releases the first spot but does not choose the
    // second. That takes another tap.
    Tap(&second);
    EXPECT_FALSE(first.IsLooking() || second.IsLooking() || first.buildingGUI->GetObject().IsActive());
    EXPECT_THAT(world.eye.Position(), IsAt(Vector3()));
    Tap(&second);
    EXPECT_TRUE(second.IsLooking());
    Tap(nullptr);
    EXPECT_EQ(LookOf(second), "base ");
    EXPECT_THAT(world.eye.Position(), IsAt(Vector3()));
}

TEST_F(BuildingSpotControlTest, BuildingSpreadsToTheLinksAndDestroyingEndsIt) {
    Spot &main = AddSpot(1), &early = Link(main, 0.5f), &late = Link(main, 5);
    // A bare particle system, so that running effects can be counted by component.
    const auto dust = world.Service<Engine::Templates>().Read(R"({"components": {"ParticleSystem": {}}})", "test");
    main.buildingEffect = main.completeEffect = main.finalEffect->effect = dust;
    const auto effects = [&] { return main.GetObject().GetAllInChildren<Engine::ParticleSystem>().size(); };
    world.Step();
    Tap(&main);
    EXPECT_FALSE(main.buildingGUI->buttonDestroy->GetObject().IsActive());
    main.buildingGUI->buttonBuild->Press();
    EXPECT_EQ(LookOf(main), "base outline ");
    EXPECT_EQ(LookOf(early), "");

    // Building takes about 1 s, and the delay of a link runs from its end. At 1.3 s the main spot
    // is built and the early child, due at 1.5 s, is still empty; at 1.7 s it is building, and at
    // 2.7 s built.
    world.Skip(1.3);
    EXPECT_EQ(LookOf(main), "brick smoke");
    // One each for the building, complete and final effects.
    EXPECT_EQ(effects(), 3u);
    EXPECT_EQ(early.CurrentState(), Empty);
    world.Skip(0.4);
    EXPECT_EQ(LookOf(early), "outline ");
    world.Skip(1);
    EXPECT_EQ(LookOf(early), "brick smoke");

    Tap(&main);
    main.buildingGUI->buttonDestroy->Press();
    // The late child was due about 5 s after the main spot was built. Destruction comes before
    // that, and the 9 s run well past it, so its pending start must have been dropped.
    world.Skip(9);
    for (const Spot* const spot : {&main, &early, &late}) EXPECT_EQ(spot->CurrentState(), Empty);
    EXPECT_EQ(effects(), 0u);
}

TEST_F(BuildingSpotControlTest, AGroupOffersItsUnlockerOnceAllItsMainSpotsAreBuilt) {
    SceneObject& area = SceneObject::Create("Area");
    Spot &first = AddSpot(1, &area), &second = AddSpot(2, &area), &gate = AddSpot(3);
    // A sub spot in the area that stays unbuilt; the group must not wait for it.
    AddSpot(4, &area).buildType = Spot::BuildingType::Sub;
    auto& group = *SceneObject::Create("Groups").Add<BuildingSpotGroupControl>().spotGroups.Add();
    group.buildingAreaGroup = area;
    group.Unlocker = gate;
    world.Step();
    EXPECT_EQ(gate.CurrentState(), Locked);

    for (Spot* const spot : {&first, &second}) {
        // Checked before each of the two builds, so one built spot out of two is not enough for
        // the offer.
        EXPECT_FALSE(gate.buildingGUI->GetObject().IsActive());
        spot->OnActionBuild();
        world.Skip(1.1);
    }
    // Once made, the offer stands: losing a spot again does not take it back, and the unlocker
    // goes from locked to built.
    first.OnActionDestroy();
    gate.buildingGUI->buttonUnlock->Press();
    world.Skip(1.1);
    EXPECT_EQ(gate.CurrentState(), Built);
}

TEST_F(BuildingSpotControlTest, AReloadedSceneHasItsIdsAndItsCameraBack) {
    Spot& old = AddSpot(1);
    AddSpot(1);
    world.Step();
    // Takes the complaint out of the list, so the check at the end sees only what came after the
    // reload.
    EXPECT_THAT(std::exchange(world.complaints, {}),
                testing::ElementsAre(testing::HasSubstr("Duplicated Building ID: 1, name = Spot")));
    // Stops during the move, so the spot in focus and the camera are destroyed while both are in
    // use.
    Tap(&old, 0.1);
    old.GetObject().Destroy();
    world.camera.GetObject().Destroy();
    world.Step();

    SceneObject& camera = SceneObject::Create("Camera");
    camera.tag = Engine::Camera::MainTag;
    camera.Add<Engine::Camera>();
    Spot& fresh = AddSpot(1);
    world.Step();
    // The second of the old spots with this id still exists, yet the id must lead to the new one.
    EXPECT_EQ(BuildingSpotControlManager::Instance().GetBuildingControl(1), &fresh);
    Tap(&fresh);
    EXPECT_THAT(camera.GetTransform().Position(), IsAt(Vector3(1, 5, 0)));
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
