/*
 * Loads the data tables in steps that DoInitProcess drives until it returns true. LoadConfig asks
 * for the encryption flag and the client's checksums; the flag's arrival leads to LoadTable,
 * because table files cannot be turned into text before it is known. There a custom loader fetches
 * the files through LoadManager, and the end of the reload leads to Finished. What cannot be
 * loaded is tried again after a pause. CheckTableDataCheckSum stands apart from these steps and
 * needs both checksum mappings.
 */
#include "app/tables/TableSystem.h"

#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "app/tables/EncryptConfig.h"
#include "app/tables/TableEvents.h"
#include "core/log/Debug.h"
#include "engine/assets/TextAsset.h"
#include "engine/script/Hotfix.h"
#include "resources/loading/LoadManager.h"
#include "resources/patch/PatchManager.h"
#include "tables/Rijndael.h"
#include "tables/SettingsManager.h"
#include "tables/player/NotificationSettings.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/text/StringMapping.h"

using Tavrin::Modules::SettingModule;
using Tavrin::Modules::TextCallback;
using Utility::Resource::AssetRequestBase;
using Utility::Resource::PatchManager;
using Utility::Security::EncryptConfig;

REGISTER_SUBSYSTEM(TableSystem);

namespace {

constexpr double LoadAgainAfter = 10;
constexpr const char* MissingBox = "TablesMissing";
constexpr const char* EncryptConfigPath = "Assets/PublicAssets/Config/EncryptConfig.asset";

/// The application's own may have come in its place. Only what comes from a bundle is kept.
bool IsOutOfReach(const std::string& path) {
    // A path without a bundle is not out of reach: trying again would change nothing, so the
    // caller takes what it got.
    return !PatchManager::Instance()->GetAssetBundleName(path).empty() &&
           !LoadManager::Instance()->GetPreloadedResource<Engine::Asset>(path);
}

/// The next try comes by itself.
void ShowMissing() {
    auto request =
        MessageBoxRequest::CreateSingleButton("{Message_100011}", "{MainUI_internetcheck2}", "{Message_100001}", {});
    // OnTablesLoaded finds the box by this name and removes it.
    request.Name = MissingBox;
    request.HasPositiveButton = request.IsSystem = request.IsCritical = true;
    MessageBoxManager::Instance()->Show(request);
}

}  // namespace

// File names are appended directly, so the separator must come from SubFolder or from the name.
const std::string TableSystem::SettingPath = "Assets/PublicAssets" + std::string(SettingModule::SubFolder);

TableSystem::TableSystem() : SubsystemBase(SystemId) {}

void TableSystem::OnAttached() {
    HOTFIX(OnAttached);
}

void TableSystem::OnDetached() {
    HOTFIX(OnDetached);
    // The loader's callback holds a bare this, so it must not outlast the system.
    _loader.reset();
}

bool TableSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    // The state is not ticked before the first bundle is there, so the entry into LoadConfig still
    // lies ahead.
    if (!PatchManager::Instance()->IsFirstBundleDownloaded()) return false;
    const InitState state = _state.Tick();
    // Each step starts on entry only; later ticks wait for a callback to change the state. As
    // state was read beforehand, one tick starts one step at most.
    if (_state.Entering()) {
        if (state == InitState::LoadConfig) LoadConfig();
        if (state == InitState::LoadTable) LoadRemoteSetting();
        if (state == InitState::Finished) OnTablesLoaded();
    }
    return state == InitState::Finished;
}

void TableSystem::LoadConfig() {
    HOTFIX(LoadConfig);
    // Only this answer moves the state on. The checksums load beside it and may come later or not
    // at all.
    LoadEncryptConfig();
    LoadManager::Instance()->LoadResourceWithCallback<StringMapping>(
        "Assets/PublicAssets/Config/MD5Check/DataCheckSum.asset", {this, &TableSystem::OnCheckSumLoaded});
}

void TableSystem::LoadEncryptConfig() {
    HOTFIX(LoadEncryptConfig);
    LoadManager::Instance()->LoadResourceWithCallback<EncryptConfig>(EncryptConfigPath,
                                                                     {this, &TableSystem::OnEncryptConfigLoaded});
}

void TableSystem::OnEncryptConfigLoaded(AssetRequestBase<EncryptConfig>& request) {
    HOTFIX(OnEncryptConfigLoaded, request);
    // The state stays at LoadConfig meanwhile, so no table is read with an unknown flag.
    if (IsOutOfReach(EncryptConfigPath)) return LoadAgain([this] { LoadEncryptConfig(); });
    const auto config = request.LoadedAsset();
    // Without a config the files count as plain text and loading goes on.
    _enableEncrypt = config && config->enableEncrypt;
    if (config)
        Debug::LogFormat("table enableEncrypt: {0}", _enableEncrypt);
    else
        Debug::LogError("encrypt config is null !!!!");
    _state.Transit(InitState::LoadTable);
}

void TableSystem::OnCheckSumLoaded(AssetRequestBase<StringMapping>& request) {
    HOTFIX(OnCheckSumLoaded, request);
    if (const auto checkSum = request.LoadedAsset())
        ClientDataCheckSum = checkSum;
    else
        Debug::LogWarning("No Data Checksum Asset in Client");
}

void TableSystem::LoadRemoteSetting() {
    HOTFIX(LoadRemoteSetting);
    // It stays, since a table may be loaded anew by itself.
    _loader.emplace(
        [this](const std::string& fileName, const TextCallback& invoke) { CustomLoadSetting(fileName, invoke); },
        Tavrin::Modules::CustomLoadSetting::Place::InsteadOfOthers);
    // The reload may end after this system is gone; the reference is then empty and nothing
    // happens.
    TableManager::SettingsManager::AllSettingsReload([self = Engine::Ref(this)] {
        if (self) self->_state.Transit(InitState::Finished);
    });
}

void TableSystem::CustomLoadSetting(const std::string& fileName, const TextCallback& invoke) {
    HOTFIX(CustomLoadSetting, fileName, invoke);
    LoadManager::Instance()->LoadResourceWithCallback<Engine::TextAsset>(
        SettingPath + fileName,
        {this, [this, fileName, invoke](AssetRequestBase<Engine::TextAsset>& request) {
             // Tested for presence, not length: an empty file is a valid text, while a missing or
             // undecipherable one leaves this unset.
             std::optional<std::string> text;
             if (const auto file = request.LoadedAsset()) {
                 try {
                     text = TextOf(*file);
                 } catch (const std::exception& error) {
                     Debug::LogErrorFormat("{0} cannot be deciphered: {1}", fileName, error.what());
                 }
             } else {
                 Debug::LogErrorFormat("Remote Update TableSetting Fail, FileName:[{0}]", fileName);
             }
             if (text) return invoke(std::move(*text));
             // The same callback goes along to the next try, so a failed file delays its table
             // instead of giving it a false text.
             LoadAgain([this, fileName, invoke] { CustomLoadSetting(fileName, invoke); });
         }});
}

void TableSystem::LoadAgain(std::function<void()> load) {
    HOTFIX(LoadAgain, load);
    // Silent for reloads after the start. Example: a failure 2 seconds into the state shows
    // nothing; if the next try fails after 12, the box appears.
    if (_state.Current() != InitState::Finished && _state.Elapsed() >= LoadAgainAfter) ShowMissing();
    // Captures nothing on purpose: the lambda object is gone when this function returns, but
    // parameters are copied into the coroutine and survive the wait.
    const auto later = [](Engine::Ref<TableSystem> self, std::function<void()> again) -> Engine::Routine {
        co_await Engine::RealSeconds(LoadAgainAfter);
        // The function to repeat holds a bare this, so it may run only while the system exists and
        // is attached.
        if (self && self->IsAttached()) again();
    };
    Engine::Runtime::Current().StartRoutine(later(this, std::move(load)));
}

std::string TableSystem::TextOf(const Engine::TextAsset& file) const {
    HOTFIX(TextOf, file);
    return _enableEncrypt ? Utility::Security::Rijndael::DecryptStringFromBytes(file.bytes) : std::string(file.Text());
}

void TableSystem::OnTablesLoaded() {
    HOTFIX(OnTablesLoaded);
    // The box may still be open from a failed try, and nothing else here takes it away.
    MessageBoxManager::Instance()->CancelByName(MissingBox);
    OrvSdk::OrvSdkCross::Instance()->ExportNotificationSettings(
        TableManager::NotificationSettings::ConvertAllToJSONString());
    usedEventSystem().SendEvent(InitLanguageEvent::Allocate());
    // The step is optional: it is empty if no higher area has set it.
    if (const auto& initForbiddenWords = Engine::Service<TablesLoadedSteps>().initForbiddenWords) initForbiddenWords();
}

bool TableSystem::CheckTableDataCheckSum() {
    HOTFIX(CheckTableDataCheckSum);
    if (!ClientDataCheckSum || !ServerDataCheckSum) return false;
    const std::string& checkSum = ClientDataCheckSum->Get("checkSum");
    const bool isEqual = checkSum == ServerDataCheckSum->Get("checkSum");
    // Sent for equal and unequal data alike. Sharing the mappings lets listeners keep them even if
    // the members are replaced.
    usedEventSystem().SendEvent(
        EventDataChecksumUpdate::Alloc(isEqual, checkSum, ClientDataCheckSum, ServerDataCheckSum));
    return isEqual;
}
