#pragma once

#include "engine/template/Field.h"

/// One layer, as a template names it.
class SingleEngineLayer : public Engine::Record {
public:
    int LayerIndex() const { return _layerIndex; }

private:
    Engine::Field<int> _layerIndex{this, "_layerIndex"};
};
