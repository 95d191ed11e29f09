/*
 * Gives a unit's marker its behaviour in the scene and reads it out for the stage. A marker gets
 * its number and its collider when it is created, is put back on the sea each frame, and follows a
 * drag while the camera ignores input. The subclasses differ only in the slots they accept, which
 * SlotId and SetSlotId check through RequireSlot.
 */
#include "battle/scene/authoring/MappingUnitBase.h"

#include <stdexcept>

#include "battle/scene/authoring/StageEditor.h"
#include "battle/scene/authoring/StageTerrainScript.h"
#include "battle/scene/camera/CameraController.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Cameras.h"
#include "engine/view/Collider.h"

ENGINE_COMPONENT(MappingUnitBase);
ENGINE_COMPONENT(MappingShip);
ENGINE_COMPONENT(MappingBuilding);

int MappingUnitBase::SlotId() const {
    HOTFIX(SlotId);
    // Checked on reading too, since the field need not have been filled through SetSlotId: a
    // building still at slot 0 throws here.
    RequireSlot(_slotId);
    return _slotId;
}

void MappingUnitBase::SetSlotId(int slotId) {
    HOTFIX(SetSlotId, slotId);
    RequireSlot(slotId);
    _slotId = slotId;
}

void MappingShip::RequireSlot(int slotId) const {
    HOTFIX(RequireSlot, slotId);
    if (slotId >= FirstBuildingSlot) throw std::out_of_range("船艦SlotId範圍 0 ~ 99");
}

void MappingBuilding::RequireSlot(int slotId) const {
    HOTFIX(RequireSlot, slotId);
    if (slotId < FirstBuildingSlot) throw std::out_of_range("建築SlotId範圍 100~255");
}

GameLogic::UnitBattleInfo::UnitStaticSetting MappingUnitBase::ToUnitStaticSetting() const {
    HOTFIX(ToUnitStaticSetting);
    using BattleField::Utility::Vector3;
    return {sequenceId, ownerForce, SlotId(), Vector3(GetTransform().Position()), Vector3(GetTransform().EulerAngles()),
            {}};
}

void MappingUnitBase::OnCreated() {
    HOTFIX(OnCreated);
    StageEditor::Register(*this);
    GetObject().GetOrAdd<Engine::SphereCollider>().radius = 1;  // the fingers' hold
}

void MappingUnitBase::OnFrame() {
    HOTFIX(OnFrame);
    StageTerrainScript::KeepOnSea(GetTransform());
}

void MappingUnitBase::HoldCamera(bool isHeld) const {
    HOTFIX(HoldCamera, isHeld);
    if (auto* const camera = GetRuntime().GetScenes().FindFirst<CameraController>()) camera->IgnoreInput = isHeld;
}

void MappingUnitBase::OnPointerDown(Engine::PointerEvent& event) {
    HOTFIX(OnPointerDown, event);
    HoldCamera(true);
}

void MappingUnitBase::OnPointerUp(Engine::PointerEvent& event) {
    HOTFIX(OnPointerUp, event);
    HoldCamera(false);
}

void MappingUnitBase::OnDrag(Engine::PointerEvent& event) {
    HOTFIX(OnDrag, event);
    const Engine::Camera* const camera = Engine::Service<Engine::Cameras>().Main();
    if (!camera) return;
    const Engine::Ray ray = camera->ScreenPointToRay(event.position);
    // Follows the ray to the sea at height 0: from a height of 30 with direction.y = -0.6 that is
    // 30 / 0.6 = 50 along it. A level or rising ray never gets there, so the marker stays.
    if (ray.direction.y < 0) GetTransform().SetPosition(ray.At(-ray.origin.y / ray.direction.y));
}
