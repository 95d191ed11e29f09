#pragma once

#include <string>

#include "engine/object/Callback.h"
#include "engine/object/Scene.h"
#include "resources/loading/AssetRequest.h"

namespace Utility::Resource {

/// The load of a scene that comes to the running ones; `co_await` it.
class LoadSceneRequest : public IAssetRequestExcute {
public:
    /// Whether the scene is there, the path as it was asked for, and the mode.
    using Callback = Engine::Callback<void(bool isOk, const std::string& scenePath, Engine::LoadScene mode)>;

    bool IsDone() const final { return _isDone; }

protected:
    bool _isDone = false;
};

/// Loads a scene that is built in, or one from its bundle.
class LoadSceneRequestExecutor final : public MemoryManagement::CountedBase<LoadSceneRequest> {
public:
    LoadSceneRequestExecutor(std::string scenePath, Engine::LoadScene mode, Callback callback)
        : _callback(std::move(callback)), _mode(mode), _scenePath(std::move(scenePath)) {}

    Engine::Routine Execute() override;
    const std::string& LoadAssetName() const override { return _scenePath; }

private:
    // `isOk` stays false when there is no such scene.
    Engine::Routine Load(const std::string& sceneName, bool& isOk);
    Engine::Routine LoadFromAssetBundle(const std::string& sceneName, bool& isOk);
    Engine::Routine LoadByName(const std::string& sceneName, bool& isOk);

    const Callback _callback;
    const Engine::LoadScene _mode;
    const std::string _scenePath;
};

}  // namespace Utility::Resource
