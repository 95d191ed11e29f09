#pragma once

#include <vector>

#include "engine/template/Field.h"
#include "render/effects/IEffectControler.h"

class EffectTemplateHolder;

/// Keeps a part of an effect where a moving part of the building is.
struct SyncTransformData : Engine::Record {
    Engine::Field<Engine::Transform> SyncSource{this, "SyncSource", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Transform> SyncTarget{this, "SyncTarget", Engine::Unset::StaysEmpty};
    /// Which of the holder's transforms is the source; negative for none.
    Engine::Field<int> matchIndex{this, "matchIndex"};
};

/// Stands on a lasting effect of a building, such as its smoke, and obeys the EffectControlerManager from its start on.
/// A child called "high" is left out while power is saved.
class BuildingEffectControler : public Engine::Component, public IEffectControler {
public:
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
