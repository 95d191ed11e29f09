#pragma once

#include <memory>
#include <vector>

#include "engine/template/Template.h"
#include "ui/copies/SceneObjectsSpawner.h"

/// A grid of ships whose parts are shown and hidden together, to see what each kind costs.
class ShipsSpawner : public SceneObjectsSpawner {
public:
    void ChangeMeshState(bool show);
    void ChangeDyingEffectState(bool show);
    void ChangeSprayEffectState(bool show);
    void ChangeFoamEffectState(bool show);
    void ChangeWaterTailEffectState(bool show);
    void ChangeWaterLocalEffectState(bool show);
    /// Lets the ships sail or stops them. Those without a dying effect don't listen.
    void ChangeAIState(bool enable);

protected:
    void ProcessAfterCreateObject(Engine::Transform& created, Engine::Transform& spawner) override;

private:
    using Objects = std::vector<Engine::Ref<Engine::SceneObject>>;

    static void Show(const Objects& objects, bool show);

    /// For every ship but submarines.
    Engine::Field<std::shared_ptr<Engine::Template>> _dyingEffect{this, "_dyingEffect"};
    /// Scenes may set it, but nothing reads it.
    Engine::Field<float> _offestHeight{this, "_offestHeight"};
    Objects _meshObjects, _dyingEffects, _sprayEffects, _foamEffects, _waterTailEffects, _waterLocalEffects;
};
