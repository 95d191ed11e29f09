#pragma once

#include "battle/units/records/StageDataInfo.h"
#include "engine/template/Field.h"
#include "engine/ui/PointerEvents.h"

/// Stands for one unit in the scene in which a stage is laid out. It keeps to the surface of the sea, where a designer
/// can drag it.
class MappingUnitBase : public Engine::Component,
                        public Engine::PointerDownHandler,
                        public Engine::PointerUpHandler,
                        public Engine::DragHandler {
public:
    static constexpr int FirstBuildingSlot = 100;

    /// The unit's number in the stage, by which triggers name it. 0, or one that another marker bears, becomes the next
    /// free one when the marker comes to life.
    Engine::Field<int> sequenceId{this, "sequenceId"};
    Engine::Field<GameLogic::CampType> ownerForce{this, "ownerForce"};

    // Throw std::out_of_range for a slot that this kind of unit cannot have.
    int SlotId() const;
    void SetSlotId(int slotId);

    GameLogic::UnitBattleInfo::UnitStaticSetting ToUnitStaticSetting() const;

    void OnCreated() override;
    void OnFrame() override;
    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnPointerUp(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;

protected:
    virtual void RequireSlot(int) const {}

private:
    /// Or else the finger that drags the marker would drag the camera too.
    void HoldCamera(bool isHeld) const;

    Engine::Field<int> _slotId{this, "_slotId"};
};

class MappingShip : public MappingUnitBase {
    void RequireSlot(int slotId) const override;
};

class MappingBuilding : public MappingUnitBase {
    void RequireSlot(int slotId) const override;
};
