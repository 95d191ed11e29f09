/*
 * Puts a building at the world's origin on start and switches its state on demand. Each operation
 * only picks a state and passes it to Set, the one place that touches the building.
 */
#include "tools/prototypes/scenes/ships/BuildingTest.h"

#include "base/scene/buildings/BuildingStateController.h"
#include "engine/object/Transform.h"
#include "engine/template/Operations.h"

ENGINE_COMPONENT(BuildingTest);
// Operations are registered by method name, so a renamed method needs its line here changed too.
ENGINE_OPERATION(BuildingTest, SetToBuilding);
ENGINE_OPERATION(BuildingTest, SetToLevelUp);
ENGINE_OPERATION(BuildingTest, SetToIdle);
ENGINE_OPERATION(BuildingTest, SetToPreview);
ENGINE_OPERATION(BuildingTest, SetToDestroy);
ENGINE_OPERATION(BuildingTest, SetToUpgrading);

void BuildingTest::OnStart() {
    if (target) target->GetTransform().SetPosition({});
}

void BuildingTest::Set(BuildingState state) {
    // Without a target the operations do nothing.
    if (target) target->SetState(state);
}

void BuildingTest::SetToBuilding() {
    Set(BuildingState::Building);
}

void BuildingTest::SetToLevelUp() {
    Set(BuildingState::LevelUp);
}

void BuildingTest::SetToIdle() {
    Set(BuildingState::Idle);
}

void BuildingTest::SetToPreview() {
    Set(BuildingState::Preview);
}

void BuildingTest::SetToDestroy() {
    Set(BuildingState::Destroy);
}

void BuildingTest::SetToUpgrading() {
    Set(BuildingState::Upgrading);
}
