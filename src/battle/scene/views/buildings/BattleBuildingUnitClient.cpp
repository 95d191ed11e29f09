/*
 * Gives a building's view a gun that turns and points from which its shots leave. Creation
 * collects the attack slots and looks for a FaceTargetAPI below the object. Each update then asks
 * the unit's AI for its target and turns the gun there.
 */
#include "battle/scene/views/buildings/BattleBuildingUnitClient.h"

#include "battle/ai/BattleBuildingAI.h"
#include "battle/scene/BattleUnitEvents.h"
#include "battle/units/ships/FsmUnit.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "render/camera/FaceTargetAPI.h"
#include "render/grid/SlotProcessor.h"

ENGINE_COMPONENT(BattleBuildingUnitClient);

void BattleBuildingUnitClient::OnUnitCreate() {
    HOTFIX(OnUnitCreate);
    BuildingUnitClient::OnUnitCreate();
    GenerateFirePoint();
    _faceTarget = GetObject().GetInChildren<FaceTargetAPI>();
    if (GameLogic::BaseBuildingInfo* const info = Info())
        SendEvent(BattleBuildingInfoSync::Allocate(GetObject(), GameLogic::Handle<GameLogic::BaseBuildingInfo>(info)));
}

void BattleBuildingUnitClient::GenerateFirePoint() {
    HOTFIX(GenerateFirePoint);
    // The view may be set up again with another model, so the slots of the former one must go
    // first.
    _firePoint.Clear();
    std::vector<Engine::Transform*> slots;
    if (const auto* const model = GetObject().GetInChildren<SlotProcessor>())
        model->GetSlotTransformsByKey("attack", slots);
    else
        CommonUtility::Debug::LogWarningFormat("找不到模組[{0}]的Slot物件", GetObject().Name());
    for (Engine::Transform* const slot : slots) _firePoint.Add(*slot);
}

Engine::Transform* BattleBuildingUnitClient::GetNextFireTransform(const Engine::Vector3& target) {
    HOTFIX(GetNextFireTransform, target);
    // The target plays no part in the choice: the points take turns wherever it stands.
    Engine::Transform* const point = _firePoint.Next();
    return point ? point : &GetTransform();
}

void BattleBuildingUnitClient::OnUpdate(float dt) {
    HOTFIX(OnUpdate, dt);
    BuildingUnitClient::OnUpdate(dt);
    // Looked up only after the base update, which may have carried out a waiting destruction.
    if (!_faceTarget || !Unit()) return;
    // A dead tower counts as one without a target, so its gun stops following even if the AI still
    // holds one.
    if (const BaseVisibleUnit* const target = Unit()->IsDead() ? nullptr : Target())
        _faceTarget->SmoothFaceTarget(target->GetTransform().Position());
    else
        _faceTarget->SmoothStopFaceTarget();
}

// Needs a unit, which OnUpdate checks. Each later link may be missing: a unit that is no state
// machine, another kind of AI, no target, or a target whose view is of another type.
BaseVisibleUnit* BattleBuildingUnitClient::Target() const {
    const auto* const tower = Unit()->AsFsm();
    const auto* const mind = tower ? GameLogic::As<GameLogic::AI::BattleBuildingAI>(tower->FSMModule()) : nullptr;
    const auto* const target = mind ? mind->AttackTarget() : nullptr;
    return target ? dynamic_cast<BaseVisibleUnit*>(target->VisibleUnit()) : nullptr;
}
