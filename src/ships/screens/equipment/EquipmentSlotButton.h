/*
 * Pairs a view for the empty state with one for a part, and keeps what a tap depends on: index,
 * part, lock and removing mode.
 */
#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class CommonPartView;
class EmptySlotButton;
struct BasePartModel;

/// A slot of the equipment screen, with or without a part.
class EquipmentSlotButton : public BaseComponent {
public:
    void SetSlotIndex(int index);
    void SetUnlockSlot(bool isUnlocked);
    void InitEmptyView();
    void InitView(const BasePartModel& part);
    void SetButtonSelect(bool isSelected);
    void OnClick();

    void OnCreated() override;

private:
    void OnClickSmallPart(int partId);
    void OnClickEmptySlot();

    Engine::Field<EmptySlotButton> _emptySlotButton{this, "_emptySlotButton"};
    Engine::Field<CommonPartView> SmallItem{this, "SmallItem"};

    bool _isRemovingState = false;
    // Slots start locked: until SetUnlockSlot is called, a tap on an empty one only brings a
    // notice.
    bool _isUnlock = false;
    int _slotIndex = 0;
    int _partId = 0;  ///< 0 for an empty slot
};
