/*
 * Runs two minds against each other to watch one steer around the other. On start the component
 * makes itself the source of steering values and the ships' display, and readies the manager,
 * before it builds a ship; each frame then hands the elapsed time to the manager. The manager is
 * shared by the whole program, and this component releases it when destroyed.
 */
#include "tools/prototypes/scenes/fight/FloatingSimulator.h"

#include "battle/views/display/ShiAIManager.h"
#include "engine/loop/Runtime.h"
#include "render/devtools/DebugDrawRuntime.h"
#include "render/devtools/DebugMeshDrawer.h"
#include "tools/prototypes/scenes/fight/DisplayShip.h"

ENGINE_COMPONENT(FloatingSimulator);

using AISystem::ShiAIManager;
using Engine::Vector3;

void FloatingSimulator::OnStart() {
    AISystem::ShipAI::RVOParameterInterface() = this;
    ShiAIManager::Instance().Initialize();
    ShipDisplay::ShipDisplayInterface() = this;
    _obscaleAI = BuildDestSceneObject(_obscaleTemplate, true, *_obscaleTransform, 0);
    if (_obscaleAI) _obscaleAI->ChangeState("Idle");
    // Lowers only the model by 50; the mind knows no height. The flag puts the two ships on
    // opposite sides.
    _attackAI = BuildDestSceneObject(_attackerTemplate, false, *_attackerTransform, -50);
}

AISystem::ShipAI* FloatingSimulator::BuildDestSceneObject(const std::shared_ptr<Engine::Template>& ship, bool isEnemy,
                                                          const Engine::Transform& targetTransform,
                                                          float offestHeight) {
    return ship ? DisplayShip::Build(*ship, isEnemy, targetTransform, offestHeight, *_rootTransform).mind : nullptr;
}

void FloatingSimulator::OnFrame() {
    ShiAIManager::Instance().Update(GetRuntime().Time().delta);
}

void FloatingSimulator::OnLateFrame() {
    if (!_drawDebugInfo || !_attackAI) return;
    DebugMeshDrawer::Setup();
    // The second axis of a mind's plane is the world's z: (3, 7) becomes (3, 0, 7).
    const auto onWater = [](Engine::Vector2 place) { return Vector3{place.x, 0, place.y}; };
    const Vector3 target = onWater(_attackAI->TargetPosition()), own = onWater(_attackAI->TargetAgent()->position);
    DebugMeshDrawer::DrawSphere(target, 50, {1, 0, 0, 0.3f});
    // The second argument is the way from the ship to its target, not the end point.
    DebugDrawRuntime().DrawLine(own, target - own, Engine::Color::White());
}

void FloatingSimulator::OnDestroyed() {
    ShiAIManager::Instance().Release();
}
