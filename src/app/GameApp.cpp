/*
 * Creates the application component on demand, gives static access to the shared start-up state
 * and decides who answers the back key. The static getters and setters work on the
 * ApplicationState record, so callers can use them without holding the component. OnFrame looks
 * for the back key in each frame and passes a press to OnBackKey, where one receiver at most acts
 * on it.
 */
#include "app/GameApp.h"

#include "app/CommonNames.h"
#include "app/settings/ApplicationState.h"
#include "app/web/WebViewManager.h"
#include "core/text/ORVUtility.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/template/Template.h"
#include "events/component/ITimers.h"
#include "resources/loading/LoadManager.h"
#include "services/localisation/SystemLanguageExtensionMethods.h"
#include "ui/loading/LoadingMaskManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/NewbieChecks.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(GameApp);

namespace {

// Kept as an engine service, so that all calls of Instance share one reference.
struct ApplicationObject {
    Engine::Ref<GameApp> application;
};

}  // namespace

GameApp* GameApp::Instance() {
    const Engine::Runtime* const runtime = Engine::Runtime::CurrentOrNull();
    // Tested before the service lookup below, so that no application is built while the engine is
    // absent or stopped.
    if (!runtime || !runtime->IsRunning()) return nullptr;
    auto& application = Engine::Service<ApplicationObject>().application;
    if (!application) {
        const auto built =
            Utility::Resource::LoadManager::LoadResourceDirectly<Engine::Template>("CommonTemplates/GameApp");
        // Without the template a bare object takes its place; GetOrAdd then supplies the component
        // in either case.
        Engine::SceneObject& object = built ? built->Instantiate() : Engine::SceneObject::Create("GameApp");
        object.SurviveSceneLoads();
        application = object.GetOrAdd<GameApp>();
    }
    return application;
}

bool GameApp::IsInitialized() {
    return ApplicationState::Get().isInitialized;
}
void GameApp::SetInitialized(bool isInitialized) {
    ApplicationState::Get().isInitialized = isInitialized;
    // The timers keep their own copy of the flag. Set it through this method, or the two will
    // disagree.
    Engine::Service<TimerSource>().isApplicationInitialized = isInitialized;
}
bool GameApp::IsInitializing() {
    return ApplicationState::Get().isInitializing;
}
void GameApp::SetInitializing(bool isInitializing) {
    ApplicationState::Get().isInitializing = isInitializing;
}

const std::shared_ptr<Utility::GameSetting>& GameApp::GameSettings() {
    return ApplicationState::Get().gameSettings;
}
void GameApp::SetGameSettings(std::shared_ptr<Utility::GameSetting> settings) {
    ApplicationState::Get().gameSettings = std::move(settings);
}

bool GameApp::EnableErroCodeDisplay() {
    return ApplicationState::Get().enableErroCodeDisplay;
}
void GameApp::SetEnableErroCodeDisplay(bool enable) {
    ApplicationState::Get().enableErroCodeDisplay = enable;
}

Utility::Scene::SceneEntry* GameApp::CurrentSceneEntry() {
    return ApplicationState::Get().sceneEntry;
}

int GameApp::VersionHashCode() {
    const ORVUtility::ApplicationVersion version = ORVUtility::GetApplicationVersion();
    // The third part of the version does not count. Numbers stay distinct while the minor part is
    // below 100: 2.100 and 3.0 would both give 300.
    return version.major * 100 + version.minor;
}

std::string_view GameApp::GetCurrentCultureInfo() {
    const std::string& ofDevice = Engine::Service<Engine::Device>().facts.language;
    // A device language that matches no name in the enumeration becomes Unknown, so the lookups
    // below still get a valid value.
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
    // The order decides who gets the key: an open web page, the newbie check, a message box, the
    // loading mask, and last the windows. OnEscape of the boxes is both a question and an action;
    // true means that the key is used up. The isPerforming callback may be unset, so it is tested
    // before it is called.
    if (webView.IsOpening())
        webView.CloseURL();
    else if (MessageBoxManager& boxes = *MessageBoxManager::Instance(); isPerforming && isPerforming())
        boxes.Toggle(Utility::MessageBoxRequest::CreateLeaveGameAlert());
    else if (boxes.OnEscape())
        return;
    else if (Utility::LoadingMaskManager::Instance()->IsMasked())
        boxes.Show(Utility::MessageBoxRequest::CreateLeaveGameAlert());
    else
        Utility::UI::UIManager::Instance()->OnEscape();
}
