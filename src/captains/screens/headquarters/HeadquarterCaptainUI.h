#pragma once

#include "captains/screens/captain/CaptainIconUI.h"
#include "core/types/EnumNames.h"

class Medal;
class MedalNotifyEvent;

/// A captain in the headquarters' list: one of the player's, or one whom he may hire or collects medals of.
class HeadquarterCaptainUI : public CaptainIconUI {
public:
    enum class Type { Normal = 0, Hire = 1, Activity = 2, Lock = 3 };
    using OnCaptainInitialized = IntInvokeEvent;

    // Taps. Without the first the captain's own window opens.
    Engine::Callback<void(const std::shared_ptr<Captain>& captain)> OnClickNormal;
    Engine::Callback<void(const TableManager::CaptainSetting& captainSetting, int medalCount)> OnClickEmpty;

    /// The captain is null unless he is the player's; so is the medal when there never was any.
    void Init(const TableManager::CaptainSetting& captainSetting, std::shared_ptr<Captain> captain,
              std::shared_ptr<Medal> medal, Type type);
    void OnClickCaptain();

    void OnCreated() override;

private:
    void RefreshType();
    /// The key of a text; empty when there is nothing to tell.
    std::string Notice() const;
    void RefreshMedal();
    void RefreshCaptain();
    int MedalCount() const;
    void OnCaptainNotify(const CaptainNotifyEvent& event);
    void OnMedalNotify(const MedalNotifyEvent& event);

    Engine::Field<Engine::SceneObject> NotifyObj{this, "NotifyObj"};
    Engine::Field<LanguageSwitcher> NotifyText{this, "NotifyText"};
    Engine::Field<Engine::SceneObject> MedalObj{this, "MedalObj"};
    Engine::Field<Engine::Text> MedalText{this, "MedalText"};
    Engine::Field<Engine::SceneObject> HireObj{this, "HireObj"};
    Engine::Field<Engine::SceneObject> LevelObj{this, "LevelObj"};
    OnCaptainInitialized _onCaptainInitialized{this, "_onCaptainInitialized"};  ///< takes his id

    Type _curType = Type::Normal;
    const TableManager::CaptainSetting* _captainSetting = nullptr;
    std::shared_ptr<Captain> _captain;
    std::shared_ptr<Medal> _medal;
};
