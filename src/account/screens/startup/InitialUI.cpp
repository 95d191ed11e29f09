/*
 * Starts the application and then moves on to the next scene, with or without the logo animation
 * in between. Both ways meet in OnLogoEnd.
 */
#include "account/screens/startup/InitialUI.h"

#include "account/scene/InitialSceneEntry.h"
#include "app/GameApp.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(InitialUI);

InitialUI::InitialUI() {
    sortingLayer = UISortingLayer::FullScreen;
}

bool& InitialUI::playLogoOnNextStart() {
    struct Logo {
        bool isDue = false;
    };
    return Engine::Service<Logo>().isDue;
}

void InitialUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    GameApp::Instance()->Initialize();
    // Reads the flag and sets it in one step: the first showing gets false and skips the logo,
    // later ones get true.
    const bool playLogo = std::exchange(playLogoOnNextStart(), true);
    logo->SetEnabled(playLogo);
    if (!playLogo) return OnLogoEnd();
    // Showing the window again would otherwise add a second handler, and OnLogoEnd would run
    // twice.
    tweenAnimation->onEnd.RemoveOwnedBy(this);
    tweenAnimation->onEnd.Add(this, &InitialUI::OnLogoEnd);
    tweenAnimation->Play();
}

void InitialUI::OnLogoEnd() {
    HOTFIX(OnLogoEnd);
    if (auto* const entry = GetRuntime().GetScenes().FindFirst<InitialSceneEntry>()) entry->GoToNextScene();
}
