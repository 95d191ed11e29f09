#include "app/GameApp.h"

#include "app/web/WebViewManager.h"
#include "core/text/ORVUtility.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/template/Template.h"
#include "events/component/ITimers.h"
#include "resources/loading/LoadManager.h"
#include "services/localisation/SystemLanguageExtensionMethods.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/NewbieChecks.h"
#include "ui/windows/UIManager.h"

using Utility::MessageBoxManager;

ENGINE_COMPONENT(GameApp);

/// Known also where nobody has asked for the application's object yet.
struct GameApp::State {
    Engine::Ref<GameApp> application;
    bool isInitialized = false;
    bool isInitializing = false;
    bool enableErroCodeDisplay = false;
    std::shared_ptr<Utility::GameSetting> gameSettings;
    Engine::Ref<Utility::Scene::SceneEntry> sceneEntry;

    static State& Get() { return Engine::Service<State>(); }
};

GameApp* GameApp::Instance() {
    const Engine::Runtime* const runtime = Engine::Runtime::CurrentOrNull();
    if (!runtime || !runtime->IsRunning()) return nullptr;
    auto& application = State::Get().application;
    if (!application) {
        const auto built =
            Utility::Resource::LoadManager::LoadResourceDirectly<Engine::Template>("CommonTemplates/GameApp");
        Engine::SceneObject& object = built ? built->Instantiate() : Engine::SceneObject::Create("GameApp");
        object.SurviveSceneLoads();
        application = object.GetOrAdd<GameApp>();
    }
    return application;
}

bool GameApp::IsInitialized() {
    return State::Get().isInitialized;
}
void GameApp::SetInitialized(bool isInitialized) {
    State::Get().isInitialized = isInitialized;
    Engine::Service<TimerSource>().isApplicationInitialized = isInitialized;
}
bool GameApp::IsInitializing() {
    return State::Get().isInitializing;
}
void GameApp::SetInitializing(bool isInitializing) {
    State::Get().isInitializing = isInitializing;
}

const std::shared_ptr<Utility::GameSetting>& GameApp::GameSettings() {
    return State::Get().gameSettings;
}
void GameApp::SetGameSettings(std::shared_ptr<Utility::GameSetting> settings) {
    State::Get().gameSettings = std::move(settings);
}

bool GameApp::EnableErroCodeDisplay() {
    return State::Get().enableErroCodeDisplay;
}
void GameApp::SetEnableErroCodeDisplay(bool enable) {
    State::Get().enableErroCodeDisplay = enable;
}

Utility::Scene::SceneEntry* GameApp::CurrentSceneEntry() {
    return State::Get().sceneEntry;
}
void GameApp::SetCurrentSceneEntry(Engine::Ref<Utility::Scene::SceneEntry> entry) {
    State::Get().sceneEntry = std::move(entry);
}

int GameApp::VersionHashCode() {
    const ORVUtility::ApplicationVersion version = ORVUtility::GetApplicationVersion();
    return version.major * 100 + version.minor;
}

std::string_view GameApp::GetCurrentCultureInfo() {
    const std::string& ofDevice = Engine::Service<Engine::Device>().facts.language;
    const auto language = Core::EnumFromName<SystemLanguage>(ofDevice).value_or(SystemLanguage::Unknown);
    return SystemLanguageExtensionMethods::GetCurrentCultureInfo(
        SystemLanguageExtensionMethods::ToCountryCode(language));
}

void GameApp::OnFrame() {
    if (GetRuntime().Service<Engine::Input>().WasPressed(Engine::Key::Back)) OnBackKey();
}

void GameApp::OnBackKey() {
    WebViewManager& webView = *WebViewManager::Instance();
    const auto& isPerforming = Engine::Service<NewbieChecks>().isPerforming;
    if (webView.IsOpening())
        webView.CloseURL();
    else if (isPerforming && isPerforming())
        MessageBoxManager::Instance()->Show(Utility::MessageBoxRequest::CreateLeaveGameAlert());
    else if (!MessageBoxManager::Instance()->OnEscape())
        Utility::UI::UIManager::Instance()->OnEscape();
}
