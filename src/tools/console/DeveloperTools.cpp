/*
 * Keeps two developer windows present in whichever scene is running. OnFrame waits until the
 * application is initialized and no scene is changing, then shows them once, hidden. Each change
 * of scene clears _isLoaded, so the next scene gets them again.
 */
#include "tools/console/DeveloperTools.h"

#include "app/CommonNames.h"
#include "app/GameApp.h"
#include "app/scenes/SceneManager.h"
#include "app/settings/StaticGameSetting.h"
#include "engine/object/SceneObject.h"
#include "tools/robots/panel/DebugConsole.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/UISetting.h"

ENGINE_COMPONENT(DeveloperTools);

void DeveloperTools::OnCreated() {
    GetObject().SurviveSceneLoads();
    GetRuntime().Service<DebugConsole>();  // collects the log from now on
    if (auto* const setting = Utility::StaticGameSetting::Instance()) setting->DebugSetting().ShowDeveloperTools();
}

void DeveloperTools::OnFrame() {
    if (!GameApp::IsInitialized() || SceneManager::Instance()->IsChangingScene()) {
        _isLoaded = false;
        return;
    }
    // Sets the mark and reads its old value in one step, so the rest runs once per scene.
    if (std::exchange(_isLoaded, true)) return;
    UIManager& windows = *UIManager::Instance();
    for (const UIName name : {UIName::DebugUI, UIName::PMUI}) {
        const auto* const setting = windows.GetSetting(name);
        // One that was still loading when the last scene ended has gone with it.
        if (!setting || !setting->IsAlive()) windows.Show(name, false);
    }
}
