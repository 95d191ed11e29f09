#pragma once

#include "engine/object/Component.h"

/// The canvas of controls that belong to a place on the world map, in front of all labels. It stands in the template of
/// that place; its controls carry a ScenePin.
class ControlSheet : public Engine::Component {
public:
    void OnCreated() override;
};
