/*
 * Shows a carrier in battle: lends the plane part of its model to the views of its planes and
 * moves the doors of its apron. Opening acts at once, while closing waits for a timer that
 * OnUpdate counts down in battle time.
 */
#include "battle/scene/views/ships/AirCraftClient.h"

#include "battle/scene/views/ships/PlaneClient.h"
#include "battle/units/ships/BaseShip.h"
#include "core/config/ConstantDefine.h"
#include "engine/motion/Animator.h"
#include "engine/script/Hotfix.h"
#include "services/time/TimeManager.h"
#include "ships/scene/models/ShipView.h"

ENGINE_COMPONENT(AirCraftClient);

void AirCraftClient::OnUnitCreate() {
    HOTFIX(OnUnitCreate);
    ShipClient::OnUnitCreate();
    _closeTimer = 0;
    if (auto* const time = Utility::Time::TimeManager::Instance())
        _timeGroup = time->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup);
}

void AirCraftClient::OnModelCreated() {
    HOTFIX(OnModelCreated);
    constexpr std::string_view PlaneKey = "d0";
    if (Engine::SceneObject* const plane = shipView->GetPartSceneObject(PlaneKey)) {
        // Children shown by anything but a PlaneClient are passed over. The part is hidden after
        // they have been given it.
        for (const GameLogic::IUnit* const child : Unit()->Container())
            if (auto* const view = dynamic_cast<PlaneClient*>(child->VisibleUnit())) view->InitView(*plane);
        plane->SetActive(false);
    }
    if (Engine::SceneObject* const plane = shipView->GetCloneViewPartSceneObject(PlaneKey)) plane->SetActive(false);
    _targetAnimator =
        shipView->otherSceneObject ? shipView->otherSceneObject->GetInChildren<Engine::Animator>() : nullptr;
}

void AirCraftClient::SetApronState(bool isOpen) {
    HOTFIX(SetApronState, isOpen);
    // Opening also clears a pending close, so doors opened again during the wait stay open.
    _closeTimer = isOpen ? 0 : WAIT_APRON_CLOSE_TIME;
    if (isOpen) MoveApron(true);
}

void AirCraftClient::OnUpdate(float dt) {
    HOTFIX(OnUpdate, dt);
    ShipClient::OnUpdate(dt);
    if (_closeTimer <= 0) return;
    // At a time scale of 2 the wait is half as long, and at 0 it stands still.
    _closeTimer -= dt * (_timeGroup ? _timeGroup->TimeScale() : 1);
    if (_closeTimer <= 0) MoveApron(false);
}

void AirCraftClient::MoveApron(bool isOpen) const {
    HOTFIX(MoveApron, isOpen);
    static const Engine::NameId Open = "apron_state";
    if (_targetAnimator) _targetAnimator->SetFlag(Open, isOpen);
}
