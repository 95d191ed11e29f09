#pragma once

#include "engine/view/MeshRenderer.h"
#include "services/settings/AvatarQualityBase.h"
#include "services/settings/QualityMaterialManager.h"

/// Lends a model materials of its own and takes them back when it ends.
class QualityManagerSY : public Engine::Component, public AvatarQualityBase {
public:
    /// These models look alike at every quality.
    void SetQuality(ItemQualityLevel quality) override;

    void OnDestroyed() override;

private:
    Engine::Field<std::shared_ptr<AvatarQualityColorColorConfig>> colorConfig{this, "colorConfig"};
    Engine::Field<std::shared_ptr<Engine::Material>> _baseSYMat{this, "_baseSYMat"};
    Engine::Field<Engine::MeshRenderer> _mshRenderer{this, "_mshRenderer"};
    Engine::Field<std::shared_ptr<Engine::Material>> matIndividual{this, "matIndividual"};
    Engine::Field<std::shared_ptr<Engine::Material>> refractionMat{this, "refractionMat"};
    Engine::Field<std::shared_ptr<Engine::Material>> refractionMatBase{this, "refractionMatBase"};
    Engine::Field<bool> _init{this, "_init"};
};
