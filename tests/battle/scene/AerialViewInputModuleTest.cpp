/*
 * Taps the screen with simulated touches and records which unit the input module announces. Three
 * boxes stand in a row before the camera: the nearest carries no unit, the two behind it do. A tap
 * on the row must announce the nearer of the two units, and a tap beside it a null one.
 */
#include "battle/scene/AerialViewInputModule.h"

#include "battle/units/base/IVisibleUnit.h"
#include "engine/view/Collider.h"
#include "events/bus/EventSystem.h"
#include "events/bus/EventSystemEntry.h"
#include "events/catalogue/StageEvents.h"
#include "render/camera/CameraWorld.h"

namespace {

// Its address is what the test compares. Unit() is null, so picking has to manage without a battle
// unit behind the view.
struct TappedUnit : Engine::Component, GameLogic::IVisibleUnit {
    GameLogic::IUnit* Unit() const override { return nullptr; }
    void SetUnit(GameLogic::IUnit*) override {}
    void OnUnitCreate() override {}
    void OnUnitDestroy(bool) override {}
    void OnPositionChanged(const BattleField::Utility::Vector3&) override {}
    void OnRotationChanged(const BattleField::Utility::Quaternion&) override {}
    void OnLogicEvent(GameLogic::LogicEventType, const GameLogic::LogicEventParameter&) override {}
};
ENGINE_COMPONENT(TappedUnit);

TEST(AerialViewInputModule, PicksTheUnitBehindTheSceneryAndTellsOfAMissToo) {
    CameraWorld world;
    EventSystemEntry::Instance()->Initialize();
    // The return type is spelled out because a deduced one would drop the reference and return a
    // copy.
    const auto addBox = [](float distance) -> Engine::SceneObject& {
        Engine::SceneObject& box = Engine::SceneObject::Create("Box");
        box.GetTransform().SetPosition({0, 0, distance});
        return box.Add<Engine::BoxCollider>().GetObject();
    };
    addBox(5);
    GameLogic::IVisibleUnit* const unit = &addBox(9).Add<TappedUnit>();
    addBox(13).Add<TappedUnit>();
    auto& module = Engine::SceneObject::Create("Input").Add<AerialViewInputModule>();
    std::vector<GameLogic::IVisibleUnit*> picked;
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListenerWithObject<OnAerialViewUnitClicked>(
        [&](const OnAerialViewUnitClicked& event) { picked.push_back(event.ClickedUnit); }, &module);

    // x = 640 hits the row and x = 100 misses it. Exactly two events are expected, so a tap may
    // neither be announced twice nor be swallowed when it hits nothing.
    for (const float x : {640.0f, 100.0f}) {
        world.input.TouchDown(0, {x, 360});
        world.input.TouchUp(0, {x, 360});
        world.Steps(4);
    }
    EXPECT_THAT(picked, testing::ElementsAre(unit, nullptr));
}

}  // namespace
