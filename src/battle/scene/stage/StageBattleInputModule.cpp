/*
 * Turns short taps of a single finger, and the taps that the tutorial makes, into
 * OnStageBattleClicked events. Both kinds end in OnFingerTouch, which casts a ray from the main
 * camera and tests the point it hits against the spawn regions. The limits on time, way and number
 * of fingers hold for real fingers alone; a tutorial tap goes past them.
 */
#include "battle/scene/stage/StageBattleInputModule.h"

#include <algorithm>

#include "engine/input/Fingers.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/PointerEvents.h"
#include "engine/view/Cameras.h"
#include "engine/view/Colliders.h"
#include "events/catalogue/StageEvents.h"
#include "events/catalogue/TutorialEvents.h"

ENGINE_COMPONENT(StageBattleInputModule);

void StageBattleInputModule::SetSpawnRegions(std::vector<GameLogic::Region> spawnRegions) {
    HOTFIX(SetSpawnRegions, spawnRegions);
    _spawnRegions = std::move(spawnRegions);
}

void StageBattleInputModule::OnEnabled() {
    HOTFIX(OnEnabled);
    Engine::Service<Engine::Fingers>().onTap.Add(this, &StageBattleInputModule::OnFingerTap);
    RegisterListener(&StageBattleInputModule::OnNewbieStageSpawnTap);
}

void StageBattleInputModule::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    Engine::Service<Engine::Fingers>().onTap.RemoveOwnedBy(this);
    UnregisterAllEvent();
}

void StageBattleInputModule::OnFingerTap(const Engine::FingerPtr& finger) {
    HOTFIX(OnFingerTap, finger);
    // Compared with the square of the way, so the limit is about 4.5 pixels: a way of (4, 2) gives
    // 20 and is still a tap, (4, 3) gives 25 and is not.
    constexpr float LongestWaySquared = 20;  // in pixels; a drag moves the camera
    const Engine::Vector2 way = finger->MovementSinceStart();
    const bool isAlone = finger->Index() == 0 && Engine::Service<Engine::Fingers>().All().size() == 1;
    if (!isAlone || finger->StartedOverInterface() || finger->Age() > _tapTime || Dot(way, way) > LongestWaySquared)
        return;
    OnFingerTouch(finger->Position());
}

void StageBattleInputModule::OnNewbieStageSpawnTap(const OnNewbieStageSpawn& event) {
    HOTFIX(OnNewbieStageSpawnTap, event);
    OnFingerTouch(event.pointer->position);
}

void StageBattleInputModule::OnFingerTouch(Engine::Vector2 screenPosition) {
    HOTFIX(OnFingerTouch, screenPosition);
    constexpr float Reach = 1000;
    const Engine::Camera* const camera = Engine::Service<Engine::Cameras>().Main();
    // Unset regions silence the module, but an empty list does not: taps are then sent with
    // isInRegion false.
    if (!_spawnRegions || !camera) return;
    const auto hit =
        Engine::Service<Engine::Colliders>().RayCast(camera->ScreenPointToRay(screenPosition), Reach, _layerMask);
    // A ray that hits nothing sends no event, while a hit outside the regions is still reported,
    // as not in a region.
    if (!hit) return;
    const BattleField::Utility::Vector3 point(hit->point);
    const bool isInRegion =
        std::ranges::any_of(*_spawnRegions, [&](const GameLogic::Region& region) { return region.IsInRegion(point); });
    SendEvent(OnStageBattleClicked::Alloc(*hit, isInRegion));
}
