#pragma once

#include "engine/assets/TextAsset.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

/// Builds the navigation mesh of scene id 0, which is the one of editors and test scenes.
class NAVloader : public Engine::Component {
public:
    Engine::Field<std::shared_ptr<Engine::TextAsset>> _targetNAVFile{this, "_targetNAVFile"};

    void OnStart() override;
};
