/*
 * Opens, hides and closes windows by name. Show reuses a window that is still alive; otherwise
 * CreateUI notes its data in _initUIDataList and starts loading, and SetUIRootHandle strikes the
 * note out when the window registers. When loading is over, a note that is still there means
 * failure and leads to GiveUp. Close hides an enabled window and then destroys it or keeps it for
 * later. Hiding may also move the queue of windows on, bring back windows from _backtrackModule
 * and change what covers the screen.
 */
#include "ui/windows/BaseUIManager.h"

#include "core/log/Debug.h"
#include "engine/template/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiEvents.h"
#include "engine/view/Camera.h"
#include "events/catalogue/SubsystemEvents.h"
#include "events/catalogue/WindowEvents.h"
#include "resources/bundles/SceneDataInExecutionFile.h"
#include "resources/loading/LoadManager.h"
#include "resources/loading/LoadSceneRequest.h"
#include "ui/hints/HintManager.h"
#include "ui/loading/LoadingMaskManager.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/UISetting.h"

namespace Utility::UI {

using BaseUIManager = UIRootHandler::BaseUIManager;
using CommonUtility::Debug;
using Log::LogTagEx;
using Resource::LoadManager;

namespace {

/// A hidden window is only out of sight: what is typed from now on must not reach its fields.
void TakeCursorOutOf(const UIRootHandler& window) {
    // A selection outside the window is left as it is.
    auto& events = Engine::Service<Engine::UiEvents>();
    if (events.Selected() && events.Selected()->GetTransform().IsBelow(window.GetTransform())) events.Select(nullptr);
}

}  // namespace

void BaseUIManager::OnAwake() {
    CommonUtility::EventSystem::EventSystem::Instance()
        .RegisterListenerWithObject<Subsystems::OnAllSysteManagerReadyEvent>(&BaseUIManager::AnnounceReload, this);
    // Initialize may have run before this. Running it again would close the windows opened since.
    if (!_isInitialized) Initialize();
}

void BaseUIManager::AnnounceReload() {
    // The windows are gathered first, because OnReloaded may open or close some and so change
    // _settingList. A window destroyed meanwhile is skipped below.
    std::vector<Engine::Ref<UIRootHandler>> windows;
    for (const auto& [name, setting] : _settingList)
        if (setting->IsAlive() && (setting->IsShow() || _backtrackModule.IsInBackTrackList(name)))
            windows.emplace_back(setting->RootHandle());
    for (const auto& window : windows)
        if (window) GetRuntime().Guard("OnReloaded", [&] { window->OnReloaded(); });
}

void BaseUIManager::Initialize() {
    InitCamera();
    // These are emptied before the windows close. Otherwise Close would keep windows that wait to
    // come back, and Hide would open the next one in the queue.
    _backtrackModule.Clear();
    _waitQueue.clear();
    _isSequenceHeld = false;
    // Close removes entries from _settingList, so the loop that calls it runs over a copy of the
    // names.
    std::vector<UIName> names;
    for (const auto& [name, setting] : _settingList)
        if (!IsIgnored(name)) names.push_back(name);
    for (const UIName name : names) Close(name, true, false);
    _isInitialized = true;
}

void BaseUIManager::InitCamera() {
    static constexpr const char* Path = "CommonTemplates/UICamera";
    // Show calls this each time, so a camera that could not be made is tried again with the next
    // window.
    if (_uiCamera) return;
    const auto camera = LoadManager::LoadResourceDirectly<Engine::Template>(Path);
    if (!camera) {
        Debug::LogErrorFormat("the template dose not exist! path: {0}", Path, LogTagEx::Resource);
        return;
    }
    Engine::SceneObject& object = camera->Instantiate();
    object.GetTransform().SetLocalPosition({-10000, -10000, 0});
    object.SurviveSceneLoads();
    _uiCamera = object.Get<Engine::Camera>();
}

UISetting* BaseUIManager::GetSetting(UIName name) const {
    const auto found = _settingList.find(name);
    return found == _settingList.end() ? nullptr : found->second.get();
}

void BaseUIManager::RemoveUISetting(UIName name) {
    if (_settingList.erase(name) == 0)
        Debug::LogWarningFormat("RemoveUISetting Fail!! Canvas [{0}] Doesn't exist", name, LogTagEx::UI);
}

void BaseUIManager::Show(UIName name, Engine::DataPtr initData, Completed onCompleted, bool isShowLoadingMask,
                         bool force) {
    if (_isChangingScene && !force) {
        Debug::LogWarningFormat("UI:{0} can't open on changing scene", name, LogTagEx::UI);
        return;
    }
    // The chat makes way first, since its end may itself open this window.
    if (const UISetting* const chat = GetSetting(UIName::ChatUI); chat && chat->IsShow())
        if (UIRootHandler& window = *chat->RootHandle(); window.IsSpecial(name, initData)) window.DestroyUI();
    // A name in this list is still being loaded. A second request would load the window twice and
    // replace the data of the first.
    if (_initUIDataList.contains(name)) {
        Debug::LogWarningFormat("UI:{0} was showed", name, LogTagEx::UI);
        return;
    }
    InitCamera();

    const UISetting* const setting = GetSetting(name);
    // The setting can outlive its window. The stale entry goes, and the window is loaded as if for
    // the first time.
    if (!setting || !setting->IsAlive()) {
        _settingList.erase(name);  // something else ended the window
        CreateUI(name, std::move(initData), std::move(onCompleted), isShowLoadingMask);
        return;
    }
    // The window is reused with new data. The callback makes another exclusive window give way, as
    // SetUIRootHandle does for a window that has just been loaded.
    setting->RootHandle()->Show(std::move(initData), [this](UIName shown) { CloseExclusiveUi(shown); });
    CheckFullScreen();
    onCompleted(true, {}, Engine::LoadScene::Alone);
}

void BaseUIManager::CreateUI(UIName name, Engine::DataPtr initData, Completed onCompleted, bool isShowLoadingMask) {
    LoadingMaskManager::Request mask;
    if (isShowLoadingMask) mask = LoadingMaskManager::Instance()->Show("LoadUI");
    // The note must be there before loading starts, since its absence afterwards is what counts as
    // success.
    _initUIDataList[name] = std::move(initData);
    const Completed complete(
        this, [this, name, onCompleted, mask](bool isOK, const std::string& path, Engine::LoadScene mode) mutable {
            // Loading alone is not enough: if a template loads but its window never reaches
            // SetUIRootHandle, the note remains and the caller gets false.
            const bool hasOpened = !_initUIDataList.contains(name);
            // Without a callback nobody else can tell the player, so GiveUp does it.
            if (!hasOpened) GiveUp(name, !onCompleted);
            onCompleted(isOK && hasOpened, path, mode);
            mask.Dismiss();
        });
    const std::string window(Core::EnumName(name));
    if (LoadManager::ComesAsScene(window))
        LoadManager::Instance()->LoadScene(window, Engine::LoadScene::Beside, complete);
    else
        LoadTemplate(window, complete);
}

void BaseUIManager::LoadTemplate(const std::string& window, const Completed& onCompleted) {
    const auto* const builtIn = Resource::SceneDataInExecutionFile::Instance();
    // ChatUI, for example, comes from PreloadTemplates/ChatUI when it is built in, and from
    // UISceneTemplates/ChatUI.template when it is not.
    const bool isBuiltIn = builtIn && builtIn->FilenameMap().contains(window);
    const std::string path =
        isBuiltIn ? PRELOAD_TEMPLATE_PATH + window : Core::Format("UISceneTemplates/{0}.template", window);
    // Instantiate comes before onCompleted, which checks whether the window has registered by
    // then.
    const auto open = [onCompleted](Resource::AssetRequestBase<Engine::Template>& request) {
        const std::shared_ptr<Engine::Template> loaded = request.LoadedAsset();
        if (loaded)
            loaded->Instantiate();
        else
            Debug::LogErrorFormat("UI Template Loading Failed! {0}", request.Path(), LogTagEx::Resource);
        onCompleted(loaded != nullptr, {}, Engine::LoadScene::Alone);
    };
    LoadManager::Instance()->LoadResourceWithCallback<Engine::Template>(path, {this, open},
                                                                        {.isFromResource = isBuiltIn});
}

void BaseUIManager::GiveUp(UIName name, bool tellsPlayer) {
    // This comes first, because ShowNextSeqence stays with a window that is still noted as loading
    // and would not move past this one.
    _initUIDataList.erase(name);
    const bool isInSequence = !_waitQueue.empty() && _waitQueue.front().Name == name;
    // Only who asked for a window is told that it is missing.
    const bool popsUpByItself = name == UIName::StorePopUI || name == UIName::PiggyPopUI;
    if (isInSequence)
        ShowNextSeqence();
    else if (tellsPlayer && !IsIgnored(name) && !popsUpByItself)
        HintManager::PushHintMessage("MainUI_NoWindow");
}

void BaseUIManager::SetUIRootHandle(UIRootHandler& window) {
    const UIName name = window.uiName();
    // A window without a note, which was not asked for through CreateUI, is registered all the
    // same, just without data.
    if (const auto pending = _initUIDataList.find(name); pending != _initUIDataList.end()) {
        if (pending->second) window.SetInitData(pending->second);
        _initUIDataList.erase(name);
    }
    UISetting& setting = *window.Setting();
    setting.Canvas->SetWorldCamera(_uiCamera);
    setting.Canvas->SetMode(Engine::Canvas::Mode::ScreenCamera);
    // The list and the window share the setting, so either may let go of it first.
    _settingList[name] = window._setting;
    if (setting.Exclusive) CloseExclusiveUi(name);
}

void BaseUIManager::Hide(UISetting& setting, bool backgroundActive) {
    UIRootHandler* const window = setting.RootHandle();
    if (!window) return;
    TakeCursorOutOf(*window);
    window->OnHide();
    window->_isAfterOnShow = false;
    setting.State = UIState::Normal;
    window->onHideEvent.Raise();
    setting.ShowUI(false);
    // With false, a later Close finds the window disabled and does not hide it a second time.
    window->SetEnabled(backgroundActive);
    // This has to follow ShowUI(false), since ShowNextSeqence does nothing while the first window
    // in the queue is shown.
    if (!_waitQueue.empty() && _waitQueue.front().Name == setting.Name) ShowNextSeqence();
    ShowBacktrackAfter(setting);
    CheckFullScreen();
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(
        OnUIVisibleChangeEvent::Allocate(setting.Name, false));
}

void BaseUIManager::Close(UIName name, bool includeDontDestroy, bool justHide) {
    const auto found = _settingList.find(name);
    if (found == _settingList.end()) {
        Debug::LogWarningFormat("Close UI [{0}] setting no found", name);
        return;
    }
    // This copy keeps the setting alive after RemoveUISetting, for ShowBacktrackAfter below.
    const std::shared_ptr<UISetting> setting = found->second;
    UIRootHandler* const window = setting->RootHandle();
    if (!window) {
        RemoveUISetting(name);
        return;
    }
    if (window->IsEnabled()) Hide(*setting, false);
    // A window that waits to come back is never destroyed here. It stays hidden and gets back the
    // data it was recorded with.
    if (const UIData* const waiting = _backtrackModule.Find(name)) {
        setting->ShowUI(false);
        window->SetInitData(waiting->Data);
    } else if (!justHide && (includeDontDestroy || !setting->DontDestroy)) {
        // Reached unless justHide is set or DontDestroy protects the window; includeDontDestroy
        // overrides that protection. The window goes before its setting does.
        Destroy(*window);
        RemoveUISetting(name);
    }
    // Hide has done this already for an enabled window, but one that was disabled has skipped it.
    ShowBacktrackAfter(*setting);
    CheckFullScreen();
}

void BaseUIManager::Destroy(UIRootHandler& window) {
    // A window that came as a scene of its own goes with it.
    Engine::Scene& scene = window.GetObject().GetScene();
    if (scene.Name() == Core::EnumName(window.uiName()))
        GetRuntime().GetScenes().Unload(scene);
    else
        window.GetObject().Destroy();
}

}  // namespace Utility::UI
