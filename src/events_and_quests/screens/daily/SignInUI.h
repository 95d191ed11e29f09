#pragma once

#include "core/types/DateTime.h"
#include "events_and_quests/screens/daily/SignInUIIniData.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/time/Ticker.h"
#include "ui/windows/UIRootHandler.h"

class LanguageSwitcher;
class SceneObjectSwitch;
class StoreRefreshEvent;

namespace Engine {
class Toggle;
}

/// The monthly sign-in, the piggy bank and the month pass, each on its tab. A day that begins while the sign-in is open
/// is signed at once.
class SignInUI : public Utility::UI::UIRootHandler {
public:
    void OnCreated() override;
    /// On the first tab, unless SignInUIIniData names another.
    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;
    /// The request may have been lost with the connection.
    void OnReloaded() override { SignToday(); }

private:
    void OnTabChanged(SignInUIType type, bool isOn);
    void SignToday();
    void Switch(SignInUIType type);
    void SetServerTime(Core::DateTime time);
    void UpdateServerTime();
    void SetMonthCountDown();
    void RefreshMonthVFX();
    void OnRecvStoreRefreshEvent(const StoreRefreshEvent& event);

    Engine::Field<Engine::SceneObject> TopPanel{this, "TopPanel"};  ///< for the piggy bank alone
    Engine::FieldList<Engine::Toggle> ToggleList{this, "ToggleList", Core::EnumEntries<SignInUIType>().size()};
    Engine::Field<SceneObjectSwitch> PanelSwitcher{this, "PanelSwitcher"};
    BoolInvokeEvent ShowServerTimeBackground{this, "ShowServerTimeBackground"};
    Engine::Field<LanguageSwitcher> ServerTime{this, "ServerTime"};  ///< or the days that are left of the month pass
    Engine::Field<Engine::SceneObject> MonthToggleVFX{this, "MonthToggleVFX"};

    Ticker _clock{0.3f};
    Core::DateTime _serverTime;
    SignInUIType _currentUI = SignInUIType::SignIn;
};
