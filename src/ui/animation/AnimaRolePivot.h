#pragma once

#include <functional>
#include <string>

#include "engine/template/Template.h"
#include "engine/view/Renderer.h"
#include "resources/loading/AssetRequest.h"

/// Holds the model of a character, which it loads by path. It steps only while a model is on its way.
class AnimaRolePivot : public Engine::Component {
public:
    using RendererProcedure = Engine::Callback<void(Engine::Renderer&)>;

    /// Replaces the model. The callback comes once the new one is there, and never for a model that does not exist. For
    /// an empty path and for the one that was asked for last it comes inside the call.
    void Load(const std::string& path, Engine::Callback<void()> onCompleted);
    void Clean();

    /// Characters that are not in focus are grey, together with all others that share their materials.
    void SetFocus(bool isFocus);
    /// Called with the mesh of the present model and of every later one.
    void SetExtraProcedure(RendererProcedure procedure);

    /// Set for each new model; whoever reads it may clear it.
    bool JustCreated = false;

    void OnFrame() override;
    void OnDisabled() override;

private:
    using Request = Utility::Resource::AssetRequestBase<Engine::Template>;

    void Create(const Engine::Template& model);

    std::string _path;
    Engine::Callback<void()> _onCompleted;
    RendererProcedure _extraSkeletonProcedure;
    Engine::Ref<Engine::SceneObject> _lastRole;
    Engine::Ref<Engine::Renderer> skeletonMeshRenderer;
    Utility::MemoryManagement::Counted<Request> _request;
};
