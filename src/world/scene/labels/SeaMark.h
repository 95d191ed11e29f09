#pragma once

#include "engine/template/Field.h"

namespace Engine {
class Graphic;
}

/// Draws a widget that lies on the sea as a mesh, in its colour and size: the widget takes the touches, and the mesh
/// lies below the models. Both stand on the same parent.
class SeaMark : public Engine::Component {
public:
    Engine::Field<Engine::Graphic> widget{this, "widget"};

    void OnLateFrame() override;
};
