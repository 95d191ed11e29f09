#pragma once

#include <vector>

#include "ui/copies/SceneObjectsSpawner.h"

/// Rows of planes, parts of which can be switched off to see what they cost.
class AirPlaneSpawner : public SceneObjectsSpawner {
public:
    void ChangeMeshShowState(bool show);
    void ChangeSmokeShowState(bool show);
    void ChangeFireShowState(bool show);

protected:
    void ProcessAfterCreateObject(Engine::Transform& created, Engine::Transform& spawner) override;

private:
    using Parts = std::vector<Engine::Ref<Engine::SceneObject>>;
    static void Show(const Parts& parts, bool show);

    Parts _models, _smokes, _fires;
};
