#pragma once

#include "engine/object/Component.h"

/// Colours its widget by a key. There are no colour tables yet, so it only knows the key.
class ColorSwitcher : public Engine::Component {
public:
    void Switch(int key) { _key = key; }
    int Key() const { return _key; }

private:
    int _key = 0;
};
