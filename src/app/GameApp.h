#pragma once

#include <memory>
#include <string_view>

#include "events/component/BaseComponent.h"
#include "events/properties/SubscribableField.h"

namespace Utility {
class GameSetting;
}

namespace Utility::Log {
class DebugController;
}

namespace Utility::Scene {
class SceneEntry;
}

/// The application. Every entry into the initial scene starts it anew; what a process needs only once is done the first
/// time. Its object outlives all scenes and answers the device's back key.
class GameApp : public BaseComponent {
public:
    /// Covers the screen during scene changes; see SceneUiHandler.h.
    class SceneUiHandler;

    /// Made on first use. Null without a running engine.
    static GameApp* Instance();

    /// Does nothing while the application is starting.
    void Initialize();
    static bool IsInitialized();
    static void SetInitialized(bool isInitialized);
    static bool IsInitializing();
    static void SetInitializing(bool isInitializing);

    /// Null until the start-up has loaded them, and when there are none.
    static const std::shared_ptr<Utility::GameSetting>& GameSettings();
    static void SetGameSettings(std::shared_ptr<Utility::GameSetting> settings);

    /// Whether the player sees the server's failures that nobody expects. Connections take it over when they are made.
    static bool EnableErroCodeDisplay();
    static void SetEnableErroCodeDisplay(bool enable);

    /// Of the scene that was entered last; null when it is gone.
    static Utility::Scene::SceneEntry* CurrentSceneEntry();

    /// The version of the application as one number: 207 for 2.7.13.
    static int VersionHashCode();

    /// The build of the server that the player is connected with, published under this name.
    CommonUtility::EventSystem::SubscribableField<int> ServerBuildID;

    /// Null when the application's object has none.
    Utility::Log::DebugController* LogController() const { return _logController; }

    /// Ends the lower frame rate of the start-up and gives the screen the resolution that suits the device.
    void ApplyPerformanceSetting();

    /// Of the device's language ("en-US").
    static std::string_view GetCurrentCultureInfo();

    void OnFrame() override;

private:
    void OnBackKey();

    void InitOnce();
    void SetUpLog();
    Engine::Routine DoInitialize();
    Engine::Routine InitOrvSdk(bool chinaMainLand);
    Engine::Routine LoadGameSetting();
    Engine::Routine LoadBattleModuleVersion();
    void PrepareLoadingSetting();

    bool _initOnce = false;
    Engine::Ref<Utility::Log::DebugController> _logController;
};
