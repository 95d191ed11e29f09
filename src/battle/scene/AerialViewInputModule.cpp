/*
 * Listens to finger taps while enabled, casts a ray into the scene for each and sends the unit it
 * finds over the event bus.
 */
#include "battle/scene/AerialViewInputModule.h"

#include "battle/units/base/IVisibleUnit.h"
#include "engine/input/Fingers.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Colliders.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/StageEvents.h"

ENGINE_COMPONENT(AerialViewInputModule);

void AerialViewInputModule::OnEnabled() {
    HOTFIX(OnEnabled);
    Engine::Service<Engine::Fingers>().onTap.Add(this, &AerialViewInputModule::OnFingerTap);
}

void AerialViewInputModule::OnDisabled() {
    HOTFIX(OnDisabled);
    // Otherwise the finger service would go on calling a component that is disabled or gone.
    Engine::Service<Engine::Fingers>().onTap.RemoveOwnedBy(this);
}

void AerialViewInputModule::OnFingerTap(const Engine::FingerPtr& finger) {
    HOTFIX(OnFingerTap, finger);
    constexpr float Reach = 1000;
    // A tap on the interface sends nothing, whereas a tap that meets no unit still sends an event,
    // with null.
    if (finger->IsOverInterface()) return;
    GameLogic::IVisibleUnit* unit = nullptr;
    // Passes over hits without a unit, so other colliders in the masked layers do not hide one
    // behind them.
    for (const auto& hit : Engine::Service<Engine::Colliders>().RayCastAll(finger->GetRay(), Reach, _layerMask))
        if ((unit = hit.collider->Get<GameLogic::IVisibleUnit>())) break;
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(OnAerialViewUnitClicked::Alloc(unit));
}
