#pragma once

#include "engine/ui/Image.h"
#include "events/component/BaseComponent.h"

class SlotSelectedEvent;

/// Takes off the part in the chosen slot. While none is chosen it switches a mode in which taps on slots do that.
class EquipmentRemoveButton : public BaseComponent {
public:
    void OnClick();
    void ChangeRemoving(bool isRemoving);

    void OnCreated() override;

private:
    static constexpr int NoSlot = -1;

    void ClearSelection();
    void OnSlotSelected(const SlotSelectedEvent& event);

    Engine::Field<std::shared_ptr<Engine::Sprite>> PositiveSprite{this, "PositiveSprite"};
    Engine::Field<std::shared_ptr<Engine::Sprite>> NegativeSprite{this, "NegativeSprite"};  ///< while the mode is on
    Engine::Field<Engine::Image> SwitchImage{this, "SwitchImage"};

    bool _isRemoving = false;
    int _currentSlot = NoSlot;
    int _selectedPartId = 0;  ///< 0 for an empty slot
};
