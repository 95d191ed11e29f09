#pragma once

#include <string>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "engine/maths/Vector.h"
#include "ui/windows/BaseUIManager.h"

namespace Utility::UI {

/// Opens, hides and closes all windows by name:
///
///     UIManager::Instance()->Show(UIName::ShelterUI, std::make_shared<ShelterInfo>(info));
///     UIManager::Instance()->DestroyUI(UIName::ShelterUI);
///
/// One exclusive window is shown at a time. The one that it displaces comes back after it if its fields say so. Before
/// the target of a scene change is loaded, all windows end but those that outlive scene changes.
class UIManager : public UIRootHandler::BaseUIManager {
public:
    void Hide(UIName name, bool backgroundActive = false);
    /// It comes back when the next exclusive window is gone.
    void HideAndAddToBacktrack(UIName name, bool backgroundActive = false);
    /// Closes a window. It stays loaded, hidden, if `justHide` says so or while it is to come back; one that outlives
    /// scene changes ends only with `includeDontDestroy`.
    void DestroyUI(UIName name, bool includeDontDestroy = false, bool justHide = true);
    /// Closes all windows that come back after others, except one: the way back to the bare main screen.
    void DestroyAllBacktrack(UIName exception = UIName::None);
    /// Destroys all windows that do not outlive scene changes.
    void CloseAllUIScene();

    /// Null, with a warning, when it is not loaded.
    UIRootHandler* GetUI(UIName name) const;
    bool IsShow(UIName name) const;

    /// -1 when there is no camera.
    std::int64_t UICameraInstanceId() const;
    Engine::Vector3 GetPositionWorldToScreen(const Engine::Vector3& worldPosition) const;
    /// For developers: what the pointer would reach, the nearest first.
    std::vector<Engine::SceneObject*> GetUIElementsUnderPointer() const;

    void Initialize() override;

protected:
    void OnSingletonInitialize() override;

private:
    void LeaveScene();

    Scene::ChangeSceneListener _sceneChangeListener;
};

}  // namespace Utility::UI
