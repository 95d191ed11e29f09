/*
 * Prepares events, configuration, filters and rendering before scenes use them. The engine's load
 * hook and GameApp::InitOnce both lead to Initialize, so it can run twice in one start.
 */
#include "startup/APPEntry.h"

#include "app/settings/StaticGameSetting.h"
#include "core/log/Debug.h"
#include "engine/device/Device.h"
#include "engine/view/Cameras.h"
#include "events/bus/EventSystemEntry.h"
#include "render/post/PostRenderManager.h"
#include "render/post/RenderSystem.h"
#include "resources/loading/FilterManager.h"
#include "services/settings/GameConfig.h"

void APPEntry::OnAppInitializeOnLoad() {
    const auto* const setting = Utility::StaticGameSetting::Instance();
    // Without settings nothing is done here either, and the set-up is left to the later call from
    // GameApp.
    if (setting && !setting->BuildVersion().UseAPKExpansionFile()) Initialize();
}

void APPEntry::Initialize() {
    EventSystemEntry::Instance()->Initialize();
    GameConfig::Initialize();
    // The quality is set up before CurrentQuality is read below to choose the render size.
    GameConfig::SetupNowQualitySetting();
    FilterManager::Instance()->Initialize();

    const Engine::Screen& screen = Engine::Service<Engine::Device>().screen;
    const bool isStrong = GameConfig::CurrentQuality() >= GameConfig::QuilityLevel::Good;
    // From Good upwards the size is that of the screen; lower levels get a square of 1024 by 1024.
    PostRenderManager::Instance()->Initialize(isStrong ? screen.width : 1024, isStrong ? screen.height : 1024);
    RenderSystem::ChangeMainCamera(Engine::Service<Engine::Cameras>().Main());
    CommonUtility::Debug::Log("Call APPEntry Initialize");
}
