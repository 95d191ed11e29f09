/*
 * Carries a window from its creation through showing, the back key and its end. OnCreated either
 * starts the application first or makes the setting, registers the window with the manager, places
 * it and announces it. Later openings of the loaded window come through Show, while Hide and
 * DestroyUI go to the manager by name. The setting is shared by nearly all of this: before
 * OnCreated has made it, IsVisible answers false, but Show and the sorting methods must not be
 * called.
 */
#include "ui/windows/UIRootHandler.h"

#include <algorithm>
#include <array>

#include "app/scenes/SceneManager.h"
#include "app/settings/ApplicationState.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/template/Operations.h"
#include "engine/ui/Canvas.h"
#include "events/catalogue/WindowEvents.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/IEffectLayers.h"
#include "ui/windows/NewbieChecks.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/UISetting.h"

namespace Utility::UI {

ENGINE_COMPONENT(UIRootHandler);

ENGINE_OPERATION(UIRootHandler, DestroyUI);
ENGINE_OPERATION(UIRootHandler, Hide);

namespace {

using CommonUtility::Debug;
using Log::LogTagEx;

/// The name of a window whose template does not tell it: HintUi is the window HintUI.
UIName NameOf(const Engine::ComponentClass& windowClass) {
    // The casts matter: std::tolower is undefined for negative values, which a plain char may
    // hold.
    const auto isSame = [](char a, char b) { return std::tolower(std::uint8_t(a)) == std::tolower(std::uint8_t(b)); };
    std::string className = windowClass.Name();
    // Strips the namespaces: "Utility::UI::HintUi" becomes "HintUi". Without a colon rfind gives
    // npos, and npos + 1 wraps to 0, so nothing is erased.
    className.erase(0, className.rfind(':') + 1);
    for (const Core::EnumEntry& entry : Core::EnumEntries<UIName>())
        if (std::ranges::equal(entry.name, className, isSame)) return UIName(entry.value);
    return UIName::None;
}

}  // namespace

UIRootHandler::UIRootHandler() = default;
UIRootHandler::~UIRootHandler() = default;

bool UIRootHandler::IsIgnored(UIName name) {
    static constexpr std::array ignoreList{UIName::InitialUI,   UIName::DebugUI,          UIName::PatchView,
                                           UIName::LoadingMask, UIName::HintUI,           UIName::WebViewUI,
                                           UIName::PMUI,        UIName::SystemMessageBox, UIName::EnvironmentSetupUI};
    return std::ranges::find(ignoreList, name) != ignoreList.end();
}

void UIRootHandler::OnCreated() {
    // The name must be known before the setting is made, since UISetting copies it into a
    // constant.
    _uiName = UIKey->empty() ? NameOf(GetClass()) : ORVUtility::GetCurrentEnumValueFromString<UIName>(UIKey.Get());
    if (!ApplicationState::Get().isInitialized && !IsIgnored(_uiName)) {
        StartApplicationFirst();
        // Leaving here means that the window has no setting, is not registered with the manager
        // and never gets OnShow.
        return;
    }
    _setting = std::make_shared<UISetting>(*this);
    UIManager* const manager = UIManager::Instance();
    if (!manager) {
        Debug::LogError("UIManager is null?", LogTagEx::UI);
        return;
    }
    manager->SetUIRootHandle(*this);
    if (dontDestroy) GetObject().SurviveSceneLoads();
    SetSortingLayer(sortingLayer);
    SetOrder(manager->GetNextSortOrder(sortingLayer));
    manager->CheckFullScreen();
    AnnounceShown();
}

void UIRootHandler::StartApplicationFirst() {
    // One bundle travels inside another: this one names the window and its data, and the outer one
    // carries it along with the main scene as the place to return to.
    const auto back = Scene::MakeSceneBundle({{"UIName", Engine::MakeData(_uiName)}, {"InitData", TempInitData()}});
    if (auto* const scenes = Scene::SceneManager::Instance())
        scenes->LoadInitScene(Scene::MakeSceneBundle({{"BackSceneType", Engine::MakeData(Scene::SceneType::MainScene)},
                                                      {"BackSceneBundle", Engine::MakeData(back)},
                                                      {"ForInitializeGameApp", Engine::MakeData(true)}}));
}

void UIRootHandler::SetSortingLayer(UISortingLayer layer) {
    const std::string name(Core::EnumName(layer));
    _setting->Canvas->sortingLayerName = name;
    for (auto& canvas : subCanvas)
        if (canvas) canvas->sortingLayerName = name;
}

void UIRootHandler::SetOrder(int order) {
    // Stores the new order and yields the distance from the old one, by which the sub-canvases
    // move to keep their place above the window. From 10 to 25 the rise is 15, so a sub-canvas at
    // 12 goes to 27. On the first call the old order is 0, so the template's values count as
    // offsets.
    const int rise = order - std::exchange(_order, order);
    _setting->Canvas->sortingOrder = order;
    for (auto& canvas : subCanvas)
        if (canvas) canvas->sortingOrder = rise + canvas->sortingOrder;
    for (auto& layers : effects)
        if (layers) layers->AddLayer(order);
}

void UIRootHandler::RiseAboveOthers() {
    const UIManager& manager = *UIManager::Instance();
    // An equal order counts as being covered too. Windows on other layers keep the order that they
    // got when they were created.
    if (sortingLayer == UISortingLayer::Window && manager.GetMaxSortOrder(sortingLayer) >= _order)
        SetOrder(manager.GetNextSortOrder(sortingLayer));
}

void UIRootHandler::Show(Engine::DataPtr initData, const std::function<void(UIName)>& closeExclusiveUi) {
    // Stored even if the window is already visible: InitData is then new, but OnShow does not run
    // again.
    _initData = std::move(initData);
    if (IsVisible()) {
        Debug::LogFormat("UI {0} has already been shown", _uiName, LogTagEx::UI);
        return;
    }
    // A window that comes back from the stack keeps its place and does not climb over the others.
    if (_setting->State != UIState::Backtrack) RiseAboveOthers();
    _setting->ShowUI(true);
    SetEnabled(true);
    // The others close only once this window is in place and enabled; the name tells the manager
    // which one to spare.
    if (closeExclusiveUi && _setting->Exclusive) closeExclusiveUi(_uiName);
    AnnounceShown();
}

void UIRootHandler::AnnounceShown() {
    GetRuntime().Guard("OnShow", [this] { OnShow(); });
    // Set only after OnShow, so on a first opening CanPlayNow still answers false inside it.
    _isAfterOnShow = true;
    SendEvent(OnUIVisibleChangeEvent::Allocate(_uiName, true));
}

void UIRootHandler::OnShow() {
    onShowEvent.Raise();
    if (!runNewbieOnShow) return;
    // Until the tutorial fills in the function it is empty, and calling it would throw
    // std::bad_function_call.
    if (const auto& check = Engine::Service<NewbieChecks>().checkNewbieTeach)
        check(NewbieSourceType::GUI, int(_uiName), 0);
}

void UIRootHandler::Hide(bool backgroundActive) {
    if (IsVisible()) UIManager::Instance()->Hide(_uiName, backgroundActive);
}

void UIRootHandler::DestroyUI() {
    if (UIManager* const manager = UIManager::Instance()) manager->DestroyUI(_uiName);
}

bool UIRootHandler::IsVisible() const {
    return _setting && _setting->IsShow();
}

void UIRootHandler::OnEscape() {
    if (!IsVisible()) return;
    // A receiver takes the key over completely: the window stays open unless the receiver closes
    // it.
    if (!onEscapeEvent.Empty()) return onEscapeEvent.Raise();
    // Being exclusive counts before the layer, so an exclusive window on MainUI closes and does
    // not ask about leaving the game. Windows that fit neither branch ignore the key.
    if (_setting->Exclusive || sortingLayer == UISortingLayer::Window)
        DestroyUI();
    else if (sortingLayer == UISortingLayer::MainUI)
        MessageBoxManager::Instance()->Show(MessageBoxRequest::CreateLeaveGameAlert());
}

void UIRootHandler::OnDestroyFromBase() {
    GetRuntime().Guard("onDestroyOnBaseEvent", [this] { onDestroyOnBaseEvent.Raise(); });
}

}  // namespace Utility::UI
