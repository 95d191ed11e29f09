#pragma once

#include <memory>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "core/singleton/Singleton.h"
#include "engine/object/Transform.h"

namespace Engine {
class Template;
}

/// One copy to make.
struct InstantiateRecordInfo {
    std::shared_ptr<Engine::Template> template_;  ///< without one the record is passed over
    Engine::Vector3 localPosition;
    Engine::Quaternion localRotation;
    Engine::Vector3 localScale = Engine::Vector3::One();
    Engine::Callback<void(Engine::SceneObject*)> OnInstantiateFinished;
};

/// A batch of copies.
struct InstantiateSetting {
    int InstantiatePerFrame = 1;
    int priority = 0;                       ///< higher ones run first
    bool useTemplateTransform = false;      ///< instead of the records' placements
    Engine::Ref<Engine::Transform> parent;  ///< without one nothing is copied
    std::vector<InstantiateRecordInfo> infos;
    /// Called once, also when nothing was copied.
    Engine::Callback<void()> OnAllInstantiateFinished;
};

/// Makes the many small objects of the home port, some in each frame, one batch after the other. It works only between
/// the end of a change into that scene and the start of the next change.
class InstantiateManager : public Singleton<InstantiateManager> {
public:
    /// Forgets what was still to be made.
    void Initialize();
    void AddInstantiateRecorder(std::shared_ptr<InstantiateSetting> setting);
    /// A batch that has begun runs to its end.
    void RemoveInstantiateRecorder(const std::shared_ptr<InstantiateSetting>& setting);

    bool shoudInstantiateNow() const { return _shoudInstantiateNow; }
    void SetShoudInstantiateNow(bool now) { _shoudInstantiateNow = now; }

    void OnFrame() override;

private:
    void OnChangeStart();
    void Instantiate(const InstantiateSetting& batch, InstantiateRecordInfo& info);

    Utility::Scene::ChangeSceneListener _listener;
    bool _shoudInstantiateNow = false;
    std::vector<std::shared_ptr<InstantiateSetting>> instantiateRecorderList;  ///< by falling priority
    std::shared_ptr<InstantiateSetting> currentRecorder;
    std::size_t currentInstantiateIndex = 0;
};
