/*
 * Lets the player edit toggles and sliders for three kinds of warning and sends them together. A
 * change runs through DelayRequest, which waits a second before SendRequest; leaving the page
 * sends a waiting change at once. _shown is the setting last displayed, _isFilling marks changes
 * made by code, and _isChanged protects edits that are not sent yet.
 */
#include "world/screens/alerts/AlertSetting.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"
#include "protocol/messages/WorldMap.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "ui/input/InputSlider.h"
#include "world/alerts/AlertSystem.h"

ENGINE_COMPONENT(AlertSetting);

void AlertSetting::OnCreated() {
    HOTFIX(OnCreated);
    constexpr int HighestLevel = 30;
    _isFilling = true;
    for (InputSlider* const slider : {&*_attackRange, &*_scoutRange, &*_assistRange}) slider->minValue(1);
    _attackRange->maxValue(HighestLevel);
    _scoutRange->maxValue(HighestLevel);
    _assistRange->maxValue(TableManager::ParameterSettings::SingleSetting().MinGetInformationTotalPower);
    _isFilling = false;
}

void AlertSetting::OnEnabled() {
    HOTFIX(OnEnabled);
    Refresh();
}

void AlertSetting::OnFrame() {
    HOTFIX(OnFrame);
    const auto* const alerts = GetSubsystem<AlertSystem>();
    // Compares pointers, not contents, so a new setting object causes a refresh even with equal
    // values. While an edit waits to be sent this is held back, or the player would see his change
    // overwritten.
    if (alerts && alerts->Setting() != _shown && !_isChanged) Refresh();
}

void AlertSetting::Refresh() {
    HOTFIX(Refresh);
    const auto* const alerts = GetSubsystem<AlertSystem>();
    _shown = alerts ? alerts->Setting() : nullptr;
    SetInteractable(_shown != nullptr);
    if (!_shown) return;
    // Setting the controls may call the change handlers; the flag makes DelayRequest ignore that,
    // so the server's own values are not sent back to it.
    _isFilling = true;
    _attackSign->SetOn(_shown->attackNotify == 1);
    _scoutSign->SetOn(_shown->scoutNotify == 1);
    _assistSign->SetOn(_shown->defenceNotify == 1);
    _attackRange->value(_shown->attackLevelFilter);
    _scoutRange->value(_shown->scoutLevelFilter);
    _assistRange->value(_shown->defenceLevelFilter);
    _isFilling = false;
}

void AlertSetting::SetInteractable(bool interactable) {
    HOTFIX(SetInteractable, interactable);
    for (Engine::Toggle* const sign : {&*_attackSign, &*_scoutSign, &*_assistSign}) sign->SetInteractable(interactable);
    for (InputSlider* const range : {&*_attackRange, &*_scoutRange, &*_assistRange})
        range->SetInteractable(interactable);
}

void AlertSetting::OnToggleChanged() {
    HOTFIX(OnToggleChanged);
    DelayRequest();
}

void AlertSetting::OnSliderChanged() {
    HOTFIX(OnSliderChanged);
    DelayRequest();
}

void AlertSetting::DelayRequest() {
    HOTFIX(DelayRequest);
    if (_isFilling || !_shown) return;
    _isChanged = true;
    // Dropping the earlier wait makes the second count from the last change: edits at 0 and 0.6
    // seconds lead to one request at 1.6.
    _delayRequester.Stop();
    _delayRequester = StartTask(DoDelayRequest());
}

Engine::Routine AlertSetting::DoDelayRequest() {
    HOTFIX_ROUTINE(DoDelayRequest);
    co_await Engine::Seconds(1);
    SendRequest();
}

void AlertSetting::SendRequest() {
    HOTFIX(SendRequest);
    // Cleared whether or not there is a system to send to, which lets OnFrame follow the server's
    // setting again.
    _isChanged = false;
    if (auto* const alerts = GetSubsystem<AlertSystem>())
        alerts->RequestSetSetting(_attackSign->IsOn(), _scoutSign->IsOn(), _assistSign->IsOn(), _attackRange->value(),
                                  _scoutRange->value(), _assistRange->value());
}

void AlertSetting::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    if (_isChanged) SendRequest();
}
