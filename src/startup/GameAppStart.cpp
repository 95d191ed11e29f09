// How the application starts. It stands here and not with the rest of GameApp since it wakes every area of the game.

#include <array>

#include "account/sdk/AppEvent.h"
#include "account/sdk/OrvGameId.h"
#include "account/sdk/OrvSdkCross.h"
#include "account/sdk/TidemootCross.h"
#include "app/CommonNames.h"
#include "app/FontPreCache.h"
#include "app/GameApp.h"
#include "app/SceneUiHandler.h"
#include "app/scenes/SceneManager.h"
#include "app/scripts/LuaManager.h"
#include "app/settings/StaticGameSetting.h"
#include "app/subsystems/SystemManager.h"
#include "app/web/WebViewManager.h"
#include "battle/driver/core/BattleModuleFactory.h"
#include "battle/scene/ConnectBattleViews.h"
#include "core/config/GameSetting.h"
#include "core/debug/DebugController.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "core/text/TextSources.h"
#include "engine/assets/TextAsset.h"
#include "engine/device/Device.h"
#include "engine/device/StoredSettings.h"
#include "engine/render/Graphics.h"
#include "net/ErrorCodeConverter.h"
#include "render/effects/EffectManager.h"
#include "render/environment/InstantiateManager.h"
#include "render/post/PostRenderManager.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/bundles/BackGroundLoadBundleManager.h"
#include "resources/bundles/PreLoadBundleAllAssetManager.h"
#include "resources/loading/LoadManager.h"
#include "resources/media/VideoLoadManager.h"
#include "resources/patch/PatchManager.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/input/InputManager.h"
#include "services/localisation/LocalizationManager.h"
#include "services/settings/QualitySettingDB.h"
#include "ships/scene/models/AvatarResourceManager.h"
#include "startup/APPEntry.h"
#include "startup/FeatureSources.h"
#include "tables/TableFile.h"
#include "tables/items/ItemSettings.h"
#include "tables/player/LanguageSettings.h"
#include "tutorial/NewbieManager.h"
#include "ui/hints/HintManager.h"
#include "ui/loading/LoadingMaskManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

using OrvSdk::OrvSdkCross;
using Utility::StaticGameSetting;
using Utility::Resource::AssetBundleManager;
using Utility::Resource::PatchManager;
using Utility::Scene::SceneType;

namespace {

/// These tables are needed before any other content is there.
void LoadBuiltInTable(TableManager::TableBase& table, const char* path) {
    const auto file = LoadManager::LoadResourceDirectly<Engine::TextAsset>(path);
    if (!file) return Debug::LogErrorFormat("There is no built-in table {0}", path, LogTag::System);
    Engine::Runtime::Current().Guard(path, [&] {
        // The rows get a string of their own, copied from the asset's text.
        Tavrin::Table::TableFile rows{std::string(file->Text())};
        table.LoadTable(rows);
    });
}

/// The game speaks English again when the player's language is no longer offered.
void FixLanguage() {
    auto& stored = Engine::Service<Engine::StoredSettings>();
    const std::string language = stored.Text(LocalizationManager::StoredLanguageKey);
    // Looks for the row of the stored language and stops there. Only a row with Display off leads
    // to English; a stored key that has no row is left as it is.
    for (const TableManager::LanguageSetting& known : TableManager::LanguageSettings::GetAll()) {
        if (known.Key != language) continue;
        if (!known.Display) stored.Set(LocalizationManager::StoredLanguageKey, "English");
        return;
    }
}

// Gives the text utilities their answers about items, error codes and service addresses through
// functions, so that they need not know those areas. Nothing is looked up until a text asks.
void ConnectTexts() {
    auto& sources = Engine::Service<ORVUtility::TextSources>();
    sources.itemName = [](std::int32_t id) -> std::optional<std::string> {
        const auto* const item = TableManager::ItemSettings::Get(id);
        return item ? std::optional(item->Name) : std::nullopt;
    };
    sources.errorCodeDescription = [](EErrorCode code) -> std::optional<std::string> {
        const std::string_view description = NetSystem::ErrorCodeConverter::Describe(code);
        // An empty description means there is none. A found one is copied into a string, since the
        // optional has to own its text.
        return description.empty() ? std::nullopt : std::optional<std::string>(description);
    };
    sources.getServiceURL = [] { return OrvSdkCross::Instance()->GetServiceURL(); };
    sources.getLivechatURL = [] { return OrvSdkCross::Instance()->GetLivechatURL(); };
}

std::uint64_t SdkGameId() {
    const StaticGameSetting* const setting = StaticGameSetting::Instance();
    // Without settings the beta flag is false, so the id of the normal game is used. The language
    // is read at each call, which is why FixLanguage comes before the first one.
    return OrvSdk::OrvGameId::GetGameId(LocalizationManager::CurrentLanguageId(), setting && setting->IsBeta());
}

/// Ends without an answer when the device gives none in time, so that the game starts all the same.
Engine::Wait UntilAnswered(const std::function<bool()>& hasAnswered) {
    constexpr double patience = 30;  // seconds
    const Engine::FrameTime& time = Engine::Runtime::Current().Time();
    // The function runs after this call has returned, so it holds its own copy of `hasAnswered`
    // and a fixed end. The clock is held by reference to see it advance: started at 100, the wait
    // ends at 130.
    const auto isOver = [hasAnswered, &time, end = time.realNow + patience] {
        // Tested before the deadline, so an answer that comes in the very last frame is not logged
        // as missing.
        if (hasAnswered()) return true;
        if (time.realNow < end) return false;
        Debug::LogError("The SDK does not answer", LogTag::System);
        return true;
    };
    return Engine::Until(isOver);
}

}  // namespace

// Starts the game or starts it anew. A call during a running start is ignored; one after it goes
// through DoInitialize again, while InitOnce returns at once. The flags are set before the routine
// starts, so that nobody takes the game for ready in the meantime.
void GameApp::Initialize() {
    if (IsInitializing()) return;
    SetInitialized(false);
    SetInitializing(true);
    InitOnce();
    StartRoutine(DoInitialize());
}

void GameApp::InitOnce() {
    // The flag is raised before the work and not after it, so a call from within one of these
    // steps cannot begin them a second time.
    if (std::exchange(_initOnce, true)) return;
    Debug::Log("Game App Initialize Once", LogTag::System);
    // The language table has to be loaded before FixLanguage searches it, and both come from
    // built-in files because the bundles are not set up yet.
    LoadBuiltInTable(TableManager::LanguageSettings::GetInstance(), "TableSetting/Language");
    LoadBuiltInTable(TableManager::MaintenanceSettings::GetInstance(), "TableSetting/Maintenance");
    FixLanguage();
    ConnectTexts();
    GameLogic::ConnectBattleViews();

    OrvSdkCross::Instance()->StartAppsFlyerTracking(std::to_string(SdkGameId()));
    Tidemoot::TidemootCross::Instance()->InitOnce();
    OrvSdk::Facebook::AppEvent::InitializeAppEvent();

    // The load hook may have done this already, but not for an application with an expansion file.
    APPEntry::Initialize();
    // Comes before the subsystems start, so that their questions find the functions in place.
    FillInFeatureSources();
    Subsystems::SystemManager::Instance()->Initialize();
    SceneManager::Instance()->SetUiMaskHandler(std::make_shared<SceneUiHandler>());
    SceneManager::Instance()->StartFromSceneType(SceneType::InitialScene);
    AddProperty(PropertyObserve::PropertyKey::ServerBuildID, ServerBuildID);
    SetUpLog();

    PatchManager::Instance()->Initialize();
    AssetBundleManager::Instance()->Initialize();
    Utility::Effect::EffectManager::Instance()->Initialize();
    Utility::Audio::AudioManagerSoundEngine::Instance()->Initialize();
    Utility::Input::InputManager::Instance()->Initialize();
    AvatarResourceManager::Instance()->Initialize();
    Utility::Resource::BackGroundLoadBundleManager::Instance()->Initialize();
    Utility::Resource::PreLoadBundleAllAssetManager::Instance()->Initialize();
}

void GameApp::SetUpLog() {
    static constexpr std::array quietTags{"Default", "Loading", "Network", "Audio", "Resource"};
    // The controller is searched for once and then kept. Inactive children count too, as it may be
    // switched off in the scene.
    if (!_logController)
        _logController = GetObject().GetInChildren<Utility::Log::DebugController>(Engine::Inactive::Include);
    if (!_logController) return;
    // Only the information level of the listed tags is turned off; their other levels and all
    // other tags stay as they are.
    for (auto& setting : _logController->TagList())
        if (std::ranges::count(quietTags, setting->tagName.Get()) > 0) setting->visible->Info = false;
    _logController->ShowLogChange();
}

// The part of the start that is run each time. It lowers the frame rate, drops what was preloaded,
// starts the slow steps side by side and waits for all of them. Only then does it report the game
// as initialized.
Engine::Routine GameApp::DoInitialize() {
    GameConfig::Initialize();
    PrepareLoadingSetting();
    // Nobody waits for these two here; the loading scene does.
    StartRoutine(PatchManager::Instance()->UpdateFirstBundle());
    StartRoutine(AssetBundleManager::Instance()->UpdateManifest());

    // On a renewed start the assets of the previous run are dropped before the managers below
    // begin again.
    Utility::Resource::PreLoadBundleAllAssetManager::Instance()->UnloadAll();
    LoadManager::Instance()->UnloadAllPreload();
    Utility::Resource::VideoLoadManager::Instance()->Initialize();
    InstantiateManager::Instance()->Initialize();
    Utility::UI::UIManager::Instance()->Initialize();

    StaticGameSetting* const setting = StaticGameSetting::Instance();
    // Without settings the defaults of the setting's type give the interval and number of retries
    // for the scripts.
    const AssetBundleManagerSetting retries =
        setting ? setting->AssetBundleManagerSetting() : AssetBundleManagerSetting();
    // Each routine is started while the array is built, so they all overlap and the wait is about
    // as long as the slowest: steps of 5 and 2 seconds take about 5, not 7. None of them may rely
    // on an earlier entry being finished.
    const std::array steps{
        StartRoutine(Utility::LoadingMaskManager::Instance()->Initialize()),
        StartRoutine(Utility::MessageBoxManager::Instance()->Initialize()),
        StartRoutine(HintManager::Instance()->Initialize()),
        StartRoutine(WebViewManager::Instance()->Initialize()),
        StartRoutine(Utility::Effect::EffectManager::Instance()->LoadEffectInfo()),
        StartRoutine(Utility::Audio::AudioManagerSoundEngine::Instance()->InitSoundEngine()),
        StartRoutine(NewbieManager::Instance()->Initialize()),
        StartRoutine(LoadGameSetting()),
        StartRoutine(LoadBattleModuleVersion()),
        StartRoutine(InitOrvSdk(setting && setting->ChinaMainLandVersion())),
        StartRoutine(LuaManager::Instance()->Initialize(retries.RetryInterval(), retries.RetryCount())),
    };
    // Awaits in the order of the array, so the log does not show which step was done first. The
    // last index logged before a halt points to the next one: after 8 the start is waiting for 9,
    // the SDK.
    for (std::size_t index = 0; index < steps.size(); ++index) {
        co_await steps[index];
        Debug::LogFormat("GameApp init finish index {0}", index, LogTag::System);
    }

    FontPreCache::RequestCacheCharacters({});
    if (setting) setting->DebugSetting().SetPlayVideo(GameConfig::CurrentQuality() >= GameConfig::QuilityLevel::Good);
    // Set before the other flag is cleared, so there is no moment at the end when the game is
    // neither initializing nor initialized.
    SetInitialized(true);
    SetInitializing(false);
}

// Starts the SDK and then asks for its configuration, each with its own patience of 30 seconds. A
// silent SDK can therefore hold up the start for about a minute, but does not stop it.
Engine::Routine GameApp::InitOrvSdk(bool chinaMainLand) {
    OrvSdkCross& sdk = *OrvSdkCross::Instance();
    sdk.Initialize(SdkGameId(), chinaMainLand);
    const std::function<bool()> isReady = [&sdk] { return sdk.IsInitFinished(); };
    co_await UntilAnswered(isReady);
    // Reached after a timeout as well, since the wait does not say how it ended.
    sdk.InitOnce();

    // Shared with both callbacks, because an answer may come after the wait was given up. A plain
    // local would be gone with the routine by then.
    const auto isAnswered = std::make_shared<bool>(false);
    const auto onLoaded = [isAnswered](const OrvSdk::ORVAppConfig& config) {
        *isAnswered = true;
        // Only the text "1" turns the verification on; another value changes nothing. This also
        // holds for an answer that comes too late for the wait.
        if (config.CustomConfig().LoginBox.verified == "1")
            OrvSdkCross::Instance()->SetRealNameVerificationEnable(true);
    };
    // A failure counts as an answer too. Otherwise each failed load would cost the full 30
    // seconds.
    sdk.LoadConfig({.onLoaded = {this, onLoaded},
                    .onLoadFailed = {this, [isAnswered](const std::string&) { *isAnswered = true; }}});
    const std::function<bool()> hasConfig = [isAnswered] { return *isAnswered; };
    co_await UntilAnswered(hasConfig);
}

Engine::Routine GameApp::LoadGameSetting() {
    using Utility::GameSetting;
    static const std::string path = std::string(GameSetting::Path).append(GameSetting::FileNameWithExtension);
    const auto request = LoadManager::Instance()->LoadResource<GameSetting>(path);
    co_await request;
    // Stored even when it is null, so a failed load also replaces the settings of an earlier
    // start. The failure is only logged and the start goes on.
    SetGameSettings(request->LoadedAsset());
    if (!GameSettings()) Debug::LogError("GameSetting Loading Failed !!!!!!!!!!!");
}

Engine::Routine GameApp::LoadBattleModuleVersion() {
    const auto request =
        LoadManager::Instance()->LoadResource<Engine::TextAsset>(BattleModuleFactory::ProjectAssetFileFullPath);
    co_await request;
    const std::shared_ptr<Engine::TextAsset> text = request->LoadedAsset();
    // The file may be missing, and then the module keeps the version it has. The same goes for a
    // text that holds no number, but that is logged.
    if (!text) co_return;
    if (const auto version = Core::ParseInteger<int>(text->Text()))
        BattleModuleFactory::MODULE_VERSION = *version;
    else
        Debug::LogErrorFormat("{0} holds no number", request->Path());
}

// Holds the frame rate down while the game loads. ApplyPerformanceSetting is the counterpart that
// lets the quality settings decide again.
void GameApp::PrepareLoadingSetting() {
    // While this answers false, the quality settings are told not to apply their own sync rate,
    // which could undo the values set below.
    if (QualitySettingDB* const qualities = QualitySettingDB::Instance())
        qualities->IsSyncRateAppliable = [](const QualitySettingDB&) { return false; };
    GetRuntime().Service<Engine::Graphics>().settings.framesPerRefresh = 2;
    GetRuntime().SetTargetFrameRate(30);
}

// Puts the chosen quality into effect after loading and fits the render size to the density of the
// screen. It releases the sync rate first, so that InitQuality is no longer held back by
// PrepareLoadingSetting.
void GameApp::ApplyPerformanceSetting() {
    using enum GameConfig::QuilityLevel;
    QualitySettingDB* const qualities = QualitySettingDB::Instance();
    if (qualities) qualities->IsSyncRateAppliable = nullptr;
    GameConfig::InitQuality();

    const QualitySettingData* const quality = qualities ? qualities->GetNowQualitySettingData() : nullptr;
    const Engine::Screen& screen = GetRuntime().Service<Engine::Device>().screen;
    // Screens of 96 dots per inch or fewer keep their present render size, and so does a game
    // without quality data.
    if (!quality || screen.dotsPerInch <= 96) return;
    const GameConfig::QuilityLevel level = quality->QuilityLevel();
    int targetDpi = quality->_targetDPI;
    // Power saving lowers the target by a fifth, for example from 300 to 240, so more screens
    // count as too dense. The two levels named here keep their target.
    if (level != Fast && level != Simple && GameConfig::PowerSaving()) targetDpi = int(float(targetDpi) * 0.8f);
    // A screen no denser than the target needs no new size: at a target of 240, one with 220 dots
    // per inch ends here.
    if (screen.dotsPerInch <= float(targetDpi)) return;

    PostRenderManager& rendering = *PostRenderManager::Instance();
    // Picks a square by width alone: 1440 gives 1024, while 1024 itself and 800 give 512. Widths
    // up to 512 and the level Beautiful take the other branch and keep the full screen size.
    if (level != Beautiful && screen.width > 512) {
        const int size = screen.width > 1024 ? 1024 : 512;
        rendering.ReInitialize(size, size);
    } else {
        rendering.ReInitialize(screen.width, screen.height);
    }
}
