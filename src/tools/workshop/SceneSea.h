#pragma once

#include "engine/template/Field.h"
#include "render/environment/EnvionmentSceneType.h"

/// Gives a developers' scene the sea, the sky and the light of one of the game's kinds of scene. The main
/// camera must be there.
class SceneSea : public Engine::Component {
public:
    Engine::Field<EnvionmentSceneType> kind{this, "kind", EnvionmentSceneType::PVP};
    /// For scenes that are seen from farther away than the game's.
    Engine::Field<bool> hasFog{this, "hasFog", true};

    void OnStart() override;
    void OnFrame() override;
};
