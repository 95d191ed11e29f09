/*
 * Finds windows by name among the loaded settings and leaves the actual hiding and closing to the
 * base manager. Initialize hooks the manager into scene changes: LeaveScene marks the change and
 * destroys the windows bound to the old scene, and EndSceneChange follows on entry or at the
 * finish. Methods that close several windows empty the back stack first and then close by name.
 */
#include "ui/windows/UIManager.h"

#include <algorithm>

#include "app/scenes/SceneManager.h"
#include "core/log/Debug.h"
#include "engine/input/Input.h"
#include "engine/ui/UiEvents.h"
#include "engine/view/Camera.h"
#include "engine/view/Layers.h"
#include "ui/windows/UISetting.h"

namespace Utility::UI {

using CommonUtility::Debug;

ENGINE_COMPONENT(UIManager);

void UIManager::OnSingletonInitialize() {
    // From back to front. Full-screen windows that leave the scene in sight lie below the others.
    using enum UISortingLayer;
    // Layers that are registered already keep their place and only missing ones are appended, so a
    // second run adds nothing. The numbers of the enum do not give this order: FullScreenWith3D is
    // declared last but comes second here.
    auto& names = Engine::Service<Engine::SortingLayers>().names;
    for (const UISortingLayer layer : {MainUI, FullScreenWith3D, FullScreen, Window, MessageHint, Animation, NewbieMask,
                                       Message, LoadingView, CriticalMessage, DebugLog})
        if (const auto name = Core::EnumName(layer); std::ranges::find(names, name) == names.end())
            names.emplace_back(name);
}

void UIManager::Initialize() {
    using Scene::SceneType;
    _sceneChangeListener.OnStart = {this, [this](SceneType, SceneType to, const Scene::SceneBundle&) {
                                        _holdsSequence = to != SceneType::InitialScene;  // the game begins anew there
                                        // On the way to the initial scene the windows go at the
                                        // very start; for other targets they stay until
                                        // OnTransitionOpenAfter.
                                        if (to == SceneType::InitialScene) LeaveScene();
                                    }};
    _sceneChangeListener.OnTransitionOpenAfter = {this, &UIManager::LeaveScene};
    _sceneChangeListener.OnEnterTargetScene = {this, [this](auto&&...) { EndSceneChange(); }};
    _sceneChangeListener.OnFinish = {this, [this](auto&&...) { EndSceneChange(); }};  // also when it failed
    auto& scenes = *Scene::SceneManager::Instance();
    // Removing the listener before adding it keeps a repeated Initialize from registering it
    // twice.
    scenes.RemoveSceneChangeListener(_sceneChangeListener);
    scenes.AddSceneChangeListener(_sceneChangeListener);
    BaseUIManager::Initialize();
}

void UIManager::LeaveScene() {
    // Set before the windows close, so that code running while they close already finds the scene
    // change under way.
    _isChangingScene = true;
    CloseAllUIScene();
}

void UIManager::Hide(UIName name, bool backgroundActive) {
    if (const auto found = _settingList.find(name); found != _settingList.end())
        BaseUIManager::Hide(*std::shared_ptr(found->second), backgroundActive);
    else
        Debug::LogWarningFormat("Hide UI [{0}] setting no found", name);
}

void UIManager::HideAndAddToBacktrack(UIName name, bool backgroundActive) {
    if (const auto found = _settingList.find(name); found != _settingList.end())
        BaseUIManager::HideAndAddToBacktrack(*std::shared_ptr(found->second), backgroundActive);
    else
        Debug::LogWarningFormat("Hide UI [{0}] setting no found", name);
}

void UIManager::DestroyUI(UIName name, bool includeDontDestroy, bool justHide) {
    Close(name, includeDontDestroy, justHide);
}

void UIManager::DestroyAllBacktrack(UIName exception) {
    // With the stack emptied first, closing one window cannot bring another back from it. This
    // drops the entries of the excepted window too; that window is merely left as it is.
    _backtrackModule.Clear();
    // The names are gathered before anything closes, because closing may change _settingList and
    // would upset a loop over it.
    std::vector<UIName> names;
    for (const auto& [name, setting] : _settingList)
        if (setting->Backtrack && name != exception) names.push_back(name);
    for (const UIName name : names) DestroyUI(name);
}

void UIManager::CloseAllUIScene() {
    _backtrackModule.Clear();
    std::vector<UIName> names;
    for (const auto& [name, setting] : _settingList)
        if (!setting->DontDestroy) names.push_back(name);
    // With justHide false the windows are destroyed instead of staying loaded and hidden, which is
    // the default of DestroyUI.
    for (const UIName name : names) DestroyUI(name, false, false);
}

UIRootHandler* UIManager::GetUI(UIName name) const {
    const UISetting* const setting = GetSetting(name);
    // IsAlive comes first because RootHandle would log an error for a destroyed window, where a
    // warning is enough here.
    if (setting && setting->IsAlive()) return setting->RootHandle();
    Debug::LogWarningFormat("UI[{0}] doesn't load complete", name);
    return nullptr;
}

bool UIManager::IsShow(UIName name) const {
    const UISetting* const setting = GetSetting(name);
    return setting && setting->IsShow();
}

std::int64_t UIManager::UICameraInstanceId() const {
    const Engine::Camera* const camera = UICamera();
    return camera ? std::int64_t(camera->GetId()) : -1;
}

Engine::Vector3 UIManager::GetPositionWorldToScreen(const Engine::Vector3& worldPosition) const {
    const Engine::Camera* const camera = UICamera();
    // Without a camera the result is the default vector, so callers cannot tell a missing camera
    // from the value alone.
    return camera ? camera->WorldToScreenPoint(worldPosition) : Engine::Vector3();
}

std::vector<Engine::SceneObject*> UIManager::GetUIElementsUnderPointer() const {
    std::vector<Engine::SceneObject*> elements;
    const Engine::Vector2 pointer = Engine::Service<Engine::Input>().MousePosition();
    for (const Engine::PointerHit& hit : Engine::Service<Engine::UiEvents>().HitsAt(pointer)) {
        // Hits outside the interface and hits without an object are dropped; the rest keep the
        // order in which HitsAt gave them.
        if (!hit.isInterface || !hit.object) continue;
        elements.push_back(hit.object);
        Debug::Log("go name :  " + hit.object->Name());
    }
    return elements;
}

}  // namespace Utility::UI
