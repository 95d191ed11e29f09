/*
 * Listens for the end of a scene change, reads from its bundle where to go next, and keeps that
 * target until GoToNextScene starts the routine that loads it. If the bundle names no target, the
 * default from the header stays. A tool template in the bundle takes precedence: it replaces the
 * initial window and blocks the way on.
 */
#include "account/scene/InitialSceneEntry.h"

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "resources/patch/PatchManager.h"
#include "ui/windows/UIManager.h"

using Utility::Scene::FindInBundle;

ENGINE_COMPONENT(InitialSceneEntry);

void InitialSceneEntry::OnCreated() {
    HOTFIX(OnCreated);
    _changeSceneListener.OnFinish = {this, &InitialSceneEntry::OnSceneChanged};
    SceneManager::Instance()->AddSceneChangeListener(_changeSceneListener);
}

void InitialSceneEntry::OnStart() {
    HOTFIX(OnStart);
    Utility::Resource::PatchManager::Instance()->SetServerTypeReady(true);
    Utility::UI::UIManager::Instance()->Show(UIName::InitialUI, nullptr, {}, true, true);
}

void InitialSceneEntry::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    // The manager can be gone before this object, hence the test.
    if (SceneManager* const scenes = SceneManager::Instance()) scenes->RemoveSceneChangeListener(_changeSceneListener);
}

void InitialSceneEntry::OnSceneChanged(bool isSuccess, SceneType from, SceneType to, const SceneBundle& bundle) {
    HOTFIX(OnSceneChanged, isSuccess, from, to, bundle);
    if (!bundle) return Debug::Log("bundle is null !!!!");
    if (const auto* const tool = FindInBundle<Engine::Template>(bundle, "editorWindowTemplate")) {
        _isToolOpen = true;
        Utility::UI::UIManager::Instance()->Hide(UIName::InitialUI);
        tool->Instantiate();
        return;
    }
    const auto* const target = FindInBundle<SceneType>(bundle, "BackSceneType");
    if (!target) return Debug::LogError("bundle doesn't contain SceneType !!!");
    _toSceneType = *target;
    // A target without a bundle of its own is valid. The field is then cleared, so that no bundle
    // from an earlier change goes along with the new target.
    const auto* const targetBundle = FindInBundle<SceneBundle>(bundle, "BackSceneBundle");
    _toSceneBundle = targetBundle ? *targetBundle : nullptr;
}

void InitialSceneEntry::GoToNextScene() {
    HOTFIX(GoToNextScene);
    StartTask(ChangeScene());
}

Engine::Routine InitialSceneEntry::ChangeScene() {
    HOTFIX_ROUTINE(ChangeScene);
    SceneManager& scenes = *SceneManager::Instance();
    // The flag and the target are read only after this wait, so what OnSceneChanged stores in the
    // meantime still counts.
    co_await Engine::Until([&scenes] { return !scenes.IsChangingScene(); });
    if (_isToolOpen) co_return;
    scenes.LoadScene(_toSceneType, _toSceneBundle);
    audioPlayer->PlayAudioSingle();
}
