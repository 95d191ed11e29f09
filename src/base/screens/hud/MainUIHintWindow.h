#pragma once

#include <string>

#include "core/types/DateTime.h"
#include "core/types/EnumNames.h"
#include "ui/hints/UIHintWindow.h"

/// Explains might, energy or stamina below its field of the main HUD, and counts down until the last two are full.
class MainUIHintWindow : public UIHintWindow {
public:
    NESTED_NAMED_ENUM(HintType, Power = 0, Energy = 1, Stamina = 2);

    void ShowPower(Engine::Transform* parent);
    void ShowEnergy(Engine::Transform* parent);
    void ShowStamina(Engine::Transform* parent);
    /// It lies in its new parent as it lay in the old one.
    void ShowWindow(Engine::Transform* parent);

    void OnFrame() override;

protected:
    void OnDestroyFromBase() override;

private:
    void RefreshEnergyEndTime();
    void SetEnergyString();
    void RefreshStaminaUseContent();
    void SetStaminaUseContent(int vip, int use);
    void SetStaminaString();
    /// Ends the listener that is held.
    static void Replace(Counted<EventListener>& held, Counted<EventListener> listener);

    HintType _type = HintType::Power;
    float _timeStamp = 0;  ///< seconds since the text was made
    bool _energyCountDown = false;
    Core::DateTime _energyEndTime;  ///< by the device's clock
    Counted<EventListener> _energyListener, _maxEnergyListener, _usePVEItemCountListener, _vipListener;
    std::string _staminaUseContent;
};

/// A field of the main HUD that has the hint window explain it.
class MainUIHintField : public Engine::Component {
public:
    void OnClick();

private:
    Engine::Field<MainUIHintWindow> hintWindow{this, "hintWindow"};
    Engine::Field<MainUIHintWindow::HintType> type{this, "type"};
};
