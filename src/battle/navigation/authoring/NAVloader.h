#pragma once

#include "engine/assets/TextAsset.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

/// Builds the navigation mesh of editors and test scenes. Battles have others.
class NAVloader : public Engine::Component {
public:
    static constexpr int SceneId = 0;

    Engine::Field<std::shared_ptr<Engine::TextAsset>> _targetNAVFile{this, "_targetNAVFile"};

    void OnStart() override;
};
