#pragma once

#include <memory>
#include <string>

#include "engine/loop/Routine.h"
#include "engine/object/Data.h"
#include "engine/template/Field.h"
#include "engine/template/Template.h"

struct InstantiateSetting;

/// Loads and holds the model on one building space. The last request wins. Models of the first area are made at once;
/// the others wait until the scene is open and the delay is lifted, and then take their turn, one in each frame.
class BuildingModelLoader : public Engine::Component {
public:
    using OnModelLoaded = Engine::CallbackList<Engine::SceneObject*, const Engine::DataPtr&>;

    /// Raised with the model, if there is any, and the tag of the request.
    OnModelLoaded onloaded;
    /// Stands for a model that is missing, unless the one before is still shown.
    Engine::Field<std::shared_ptr<Engine::Template>> placeholder{this, "placeholder"};

    /// The model that is held answers inside the call.
    void SetBuildingSpaceInfo(const std::string& path, Engine::DataPtr loadingTag, int areaNumber);
    /// Ends any load. A model that is not destroyed is hidden.
    void Clear(bool destroyObj);

    bool IsLoading() const { return _isLoading; }
    Engine::SceneObject* LoadedObj() const { return _obj; }
    bool IsDelayToLoad() const { return isDelayToLoad; }
    void SetDelayToLoad(bool delay) { isDelayToLoad = delay; }

    void OnEnabled() override;
    void OnDestroyed() override { StopLoading(); }

private:
    Engine::Routine Load();
    bool MayLoad() const;
    void Enqueue(std::shared_ptr<Engine::Template> model);
    void Fail();
    void Hold(Engine::SceneObject& model, const std::string& path);
    void Finish();
    void StopLoading();

    std::string _targetPath, _curPath;
    Engine::DataPtr _loadingTag;
    Engine::Ref<Engine::SceneObject> _obj;
    Engine::RoutineHandle _routine;
    std::shared_ptr<InstantiateSetting> _queued;
    int priority = 0;
    bool isDelayToLoad = true;
    bool _isLoading = false;
};
