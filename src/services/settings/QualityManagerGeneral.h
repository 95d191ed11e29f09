#pragma once

#include "engine/view/MeshRenderer.h"
#include "services/settings/AvatarQualityBase.h"
#include "services/settings/QualityMaterialManager.h"

/// Shows on a ship model, at both of its levels of detail, how rare it is.
class QualityManagerGeneral : public Engine::Component, public AvatarQualityBase {
public:
    void SetQuality(ItemQualityLevel quality) override;

private:
    Engine::Field<std::shared_ptr<Engine::Material>> _lod1MatBase{this, "_lod1MatBase"};
    Engine::Field<std::shared_ptr<Engine::Material>> _lod2MatBase{this, "_lod2MatBase"};
    Engine::Field<std::shared_ptr<AvatarQualityColorColorConfig>> colorConfig{this, "colorConfig"};
    Engine::Field<Engine::MeshRenderer> _rendLOD1{this, "_rendLOD1"};
    Engine::Field<Engine::MeshRenderer> _rendLOD2{this, "_rendLOD2"};
};
