/*
 * Shows the window around the minimap and owns the scene object in which the map is drawn. OnShow
 * makes that object, brings the toggles into line with the player's rights and hides the main
 * window; OnHide destroys the object and shows the main window again. The toggles pass their state
 * on to the scene object and do nothing to it while there is none.
 */
#include "world/screens/minimap/WorldSceneMiniMapUI.h"

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"
#include "protocol/messages/Alliance.h"
#include "ui/windows/UIManager.h"
#include "world/screens/minimap/WorldSceneMiniMapSceneObj.h"

ENGINE_COMPONENT(WorldSceneMiniMapUI);

void WorldSceneMiniMapUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // A second OnShow without a hide in between keeps the scene that is already there.
    if (!_uiSceneObject && sceneObjectTemplate.Get()) {
        Engine::SceneObject& scene = sceneObjectTemplate.Get()->Instantiate();
        _uiSceneObject = scene.Get<WorldSceneMiniMapSceneObj>();
        scene.SetActive(true);
    }
    if (!_uiSceneObject) Debug::LogWarning("_uiSceneObject is null");
    OnResouceToggleValueChanged();
    const bool canSeeMembers = CanSeeMembers();
    memberToggle->SetOn(canSeeMembers);
    for (Engine::SceneObject* const part : {&memberToggle->GetObject(), memberIconRoot.Get(), leaderIconRoot.Get()})
        part->SetActive(canSeeMembers);
    if (UIManager::Instance()->IsShow(UIName::MainUI)) UIManager::Instance()->Hide(UIName::MainUI);
    OnMemberToggleValueChanged();
}

void WorldSceneMiniMapUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    EndScene();
    UIManager::Instance()->Show(UIName::MainUI, false);
}

void WorldSceneMiniMapUI::OnDestroyFromBase() {
    EndScene();
    UIRootHandler::OnDestroyFromBase();
}

void WorldSceneMiniMapUI::EndScene() {
    HOTFIX(EndScene);
    // Both hiding and destroying the window lead here. Emptying the reference keeps the second
    // call from destroying the scene twice.
    if (_uiSceneObject) _uiSceneObject->GetObject().Destroy();
    _uiSceneObject = nullptr;
}

bool WorldSceneMiniMapUI::CanSeeMembers() {
    HOTFIX_STATIC(WorldSceneMiniMapUI, CanSeeMembers);
    const auto* const guild = GetSubsystem<GuildSystem>();
    return guild && guild->IsJoinGuild() && guild->CheckPermission(EGuildAuthority::eGA_MemberInMap);
}

void WorldSceneMiniMapUI::OnResouceToggleValueChanged() {
    HOTFIX(OnResouceToggleValueChanged);
    if (_uiSceneObject) _uiSceneObject->SetDistributionVisibility(resouceToggle->IsOn());
}

void WorldSceneMiniMapUI::OnMemberToggleValueChanged() {
    HOTFIX(OnMemberToggleValueChanged);
    // The right is asked for again at each change, as it may have been lost since the window
    // opened. Without it the toggle goes back to off.
    if (memberToggle->IsOn() && !CanSeeMembers()) return memberToggle->SetOn(false);
    if (_uiSceneObject) _uiSceneObject->SetGuildMemberVisibility(memberToggle->IsOn());
}
