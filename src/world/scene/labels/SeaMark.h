#pragma once

#include "engine/template/Field.h"

namespace Engine {
class Graphic;
}

/// Paints a mesh on the sea in the colour of a widget that stands for it: the widget takes the touches, and the mesh
/// lies below the models.
class SeaMark : public Engine::Component {
public:
    Engine::Field<Engine::Graphic> widget{this, "widget"};

    void OnLateFrame() override;
};
