#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/object/Data.h"
#include "engine/template/Event.h"
#include "engine/template/Field.h"
#include "engine/ui/Canvas.h"
#include "events/component/BaseComponent.h"
#include "services/audio/IAudioPlayerFilter.h"
#include "ui/UIName.h"
#include "ui/windows/IEffectLayers.h"
#include "ui/windows/UISortingLayer.h"

namespace Utility::UI {

class UISetting;

/// Base of all windows. A window stands on the root object of its template, beside the canvas:
///
///     class ShelterUI : public Utility::UI::UIRootHandler {
///         Engine::Field<Engine::Text> capacity{this, "capacity"};
///         Engine::Field<Engine::Button> closeButton{this, "closeButton", &ShelterUI::DestroyUI};
///
///         void OnShow() override {
///             UIRootHandler::OnShow();
///             const auto& shelter = Engine::TakeData<ShelterInfo>(InitData());
///             capacity->SetText(std::to_string(shelter.capacity));
///         }
///     };
///     ENGINE_COMPONENT(ShelterUI);  // in the .cpp file
///
/// The fields below are set by the template "UISceneTemplates/ShelterUI.template". A window without one works as well:
/// the engine makes the objects that it declares, and its constructor may set the fields.
///
/// Windows are opened and closed through the window manager (UIManager.h). A hidden window stays loaded, out of the
/// sight of the camera.
class UIRootHandler : public BaseComponent, public Audio::IAudioPlayerFilter {
public:
    using Requires = Engine::Companions<Engine::Canvas>;
    class BaseUIManager;

    UIRootHandler();
    ~UIRootHandler() override;

    Engine::Field<std::string> UIKey{this, "UIKey"};  ///< the UIName; when it is empty, that of the class counts
    Engine::Field<UISortingLayer> sortingLayer{this, "sortingLayer", UISortingLayer::Window};
    Engine::Field<bool> backtrack{this, "backtrack"};      ///< comes back after the exclusive window that displaced it
    Engine::Field<bool> exclusive{this, "exclusive"};      ///< displaces the exclusive window that is shown
    Engine::Field<bool> dontDestroy{this, "dontDestroy"};  ///< outlives scene changes
    Engine::Field<bool> showVFX{this, "showVFX"};          ///< of a full-screen window: effects are drawn over it
    Engine::FieldList<Engine::Canvas> subCanvas{this, "subCanvas"};
    Engine::FieldList<IEffectLayers> effects{this, "effects"};
    Engine::Event<> onShowEvent{this, "onShowEvent"};
    Engine::Event<> onHideEvent{this, "onHideEvent"};
    Engine::Event<> onDestroyOnBaseEvent{this, "onDestroyOnBaseEvent"};
    Engine::Event<> onEscapeEvent{this, "onEscapeEvent"};  ///< the back key; without a receiver it closes the window
    Engine::Field<bool> runNewbieOnShow{this, "runNewbieOnShow", true};  ///< the tutorial may start a lesson here

    // Overrides of these three call the base.
    void OnCreated() override;
    /// The window is on the screen and has its data.
    virtual void OnShow();
    virtual void OnHide() {}
    /// Everything was loaded anew, as after a lost connection, while the window was shown or waited to come back: time
    /// to show what it would show if it were opened now.
    virtual void OnReloaded() {}
    /// The device's back key, when this is the last window.
    virtual void OnEscape();

    /// Closes the window. It stays loaded for the next time.
    void DestroyUI();
    /// Hides the window if it is shown; it may go on working in the background.
    void Hide(bool backgroundActive = false);
    bool IsVisible() const;

    UIName uiName() const { return _uiName; }
    /// What the window was last opened with.
    const Engine::DataPtr& InitData() const { return _initData; }
    void SetInitData(Engine::DataPtr data) { _initData = std::move(data); }
    /// Null for a window that the manager does not know.
    UISetting* Setting() const { return _setting.get(); }
    /// From the end of OnShow until the window is hidden.
    bool IsAfterShow() const { return _isAfterOnShow; }
    bool CanPlayNow() const override { return _isAfterOnShow; }

    /// What a window that opens before the application has started is to be opened with afterwards.
    virtual Engine::DataPtr TempInitData() { return nullptr; }
    /// Asked of the chat window before another one is shown: whether the chat must close first.
    virtual bool IsSpecial([[maybe_unused]] UIName name, [[maybe_unused]] const Engine::DataPtr& initData) {
        return false;
    }

    /// Windows that work without the started application; the back key never reaches them.
    static bool IsIgnored(UIName name);

protected:
    /// Overrides call the base.
    void OnDestroyFromBase() override;

private:
    /// The manager's way to show a window that is loaded. An exclusive one asks to close the others.
    void Show(Engine::DataPtr initData, const std::function<void(UIName)>& closeExclusiveUi);
    /// Starts the application, which then comes back to this window.
    void StartApplicationFirst();
    void SetSortingLayer(UISortingLayer layer);
    void SetOrder(int order);
    /// A window that was loaded before may be opened from a newer dialog.
    void RiseAboveOthers();
    /// Tells the window and everybody else that it is shown.
    void AnnounceShown();

    UIName _uiName = UIName::None;
    Engine::DataPtr _initData;
    std::shared_ptr<UISetting> _setting;
    int _order = 0;
    bool _isAfterOnShow = false;
};

}  // namespace Utility::UI
