#pragma once

#include "engine/template/Field.h"

/// The look of a slot without equipment.
class EmptySlotButton : public Engine::Component {
public:
    void Show();
    void Hide();
    /// Takes whether the slot is open; a lock covers one that is not.
    void SetUnlockSlot(bool unlock);
    void Select(bool select);

private:
    Engine::Field<Engine::SceneObject> SelectRoot{this, "SelectRoot"};
    Engine::Field<Engine::SceneObject> LockRoot{this, "LockRoot"};
};
