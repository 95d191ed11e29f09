/*
 * Declares a panel whose Show also initialises its selecter field; Hide leaves the selecter alone.
 */
#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class BaseFlagItemSelecter;

/// Offers the ready-made flags.
class CustomFlagPanel : public Engine::Component {
public:
    void Show();
    void Hide();

private:
    Engine::Field<BaseFlagItemSelecter> FrameSelecter{this, "FrameSelecter"};
};
