/*
 * Loads a character model by path and keeps it as a child of this object. Load drops the old
 * model, starts a request and enables the component; OnFrame then polls until the request is done,
 * creates the model, disables the component and calls back. The path doubles as the record of what
 * is loaded or on its way, so it has to be cleared whenever a load fails or is dropped.
 */
#include "ui/animation/AnimaRolePivot.h"

#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Graphic.h"
#include "resources/loading/LoadManager.h"

ENGINE_COMPONENT(AnimaRolePivot);

void AnimaRolePivot::Load(const std::string& path, Engine::Callback<void()> onCompleted) {
    HOTFIX(Load, path, onCompleted);
    // An empty path leaves the present model in place.
    if (path.empty() || path == _path) return onCompleted();
    Clean();
    _path = path;
    _onCompleted = std::move(onCompleted);
    _request = Utility::Resource::LoadManager::Instance()->LoadResource<Engine::Template>(path);
    SetEnabled(true);
}

void AnimaRolePivot::OnFrame() {
    HOTFIX(OnFrame);
    if (_request && !_request->IsDone()) return;
    const auto model = _request ? _request->LoadedAsset() : nullptr;
    if (_request && !model)
        CommonUtility::Debug::LogWarningFormat("[AnimaRolePivot]{0} not found", _path, Utility::Log::LogTagEx::UI);
    if (model) {
        // Dropped before SetEnabled, because OnDisabled takes a remaining request for a failed
        // load and would forget the path.
        _request = nullptr;
        Create(*model);
    }
    SetEnabled(false);
    // Comes last and moves the callback out first, since it may call Load again, which stores a
    // new callback and enables the component.
    if (model) std::exchange(_onCompleted, {})();
}

void AnimaRolePivot::OnDisabled() {
    HOTFIX(OnDisabled);
    if (!_request) return;
    // The model never came, so the next load of this path must try again.
    _request = nullptr;
    _path.clear();
}

void AnimaRolePivot::Create(const Engine::Template& model) {
    HOTFIX(Create, model);
    Engine::SceneObject& role = model.Instantiate(&GetObject());
    _lastRole = &role;
    skeletonMeshRenderer = role.GetInChildren<Engine::Renderer>();
    JustCreated = true;
    // A later SetExtraProcedure reaches a model that is already there by itself.
    if (skeletonMeshRenderer) _extraSkeletonProcedure(*skeletonMeshRenderer);
}

void AnimaRolePivot::SetFocus(bool isFocus) {
    HOTFIX(SetFocus, isFocus);
    const Engine::Color color = isFocus ? Engine::Color::White() : Engine::Color{0.5f, 0.5f, 0.5f, 1};
    if (_lastRole)
        for (auto* const drawing : _lastRole->GetAllInChildren<Engine::Graphic>()) drawing->SetColor(color);
    if (!skeletonMeshRenderer) return;
    for (const auto& material : skeletonMeshRenderer->materials)
        if (material.Get()) material.Get()->Set("_Color", color);
}

void AnimaRolePivot::SetExtraProcedure(RendererProcedure procedure) {
    HOTFIX(SetExtraProcedure, procedure);
    _extraSkeletonProcedure = std::move(procedure);
    if (skeletonMeshRenderer) _extraSkeletonProcedure(*skeletonMeshRenderer);
}

void AnimaRolePivot::Clean() {
    HOTFIX(Clean);
    // The grey is written into materials that others share, so it must be taken back while the
    // mesh is still there.
    SetFocus(true);
    if (_lastRole) _lastRole->DestroyNow();
    _request = nullptr;
    _path.clear();
}
