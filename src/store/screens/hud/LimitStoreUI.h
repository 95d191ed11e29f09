#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

class LimitStoreButton;

/// The limited packages that are open, as a row of buttons.
class LimitStoreUI : public BaseComponent {
public:
    void OnEnabled() override;
    void Refresh();

protected:
    void OnDisableFromBase() override;

private:
    Engine::Field<LimitStoreButton> ButtonObj{this, "ButtonObj"};

    RecordRows _buttonList;
};
