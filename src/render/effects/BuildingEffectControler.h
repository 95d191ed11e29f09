#pragma once

#include <vector>

#include "core/config/SyncTransformData.h"
#include "engine/template/Field.h"
#include "render/effects/IEffectControler.h"

class EffectTemplateHolder;

/// Stands on a lasting effect of a building, such as its smoke, and obeys the EffectControlerManager from its start on.
/// A child called "high" is left out while power is saved.
class BuildingEffectControler : public Engine::Component, public IEffectControler {
public:
    /// Keep parts of the effect where moving parts of the building are.
    Engine::FieldList<SyncTransformData> SyncTransformList{this, "SyncTransformList"};

    /// From here on the parts are kept together.
    void InitWithEffectTemplateHolder(EffectTemplateHolder* holder);

    void SetQuality(EffectQuality quality) override;
    void SetActive(bool active) override;
    EffectControlerType GetEffectControlerType() const override { return EffectControlerType::BuildingEffect; }

    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    std::vector<Engine::Ref<Engine::SceneObject>> _pats;  ///< those with particles
    Engine::Ref<Engine::Transform> _high;
    bool hasInit = false;
};
