/*
 * Keeps a sign in step with the alert state: it checks once when shown and again at each alert
 * event, until hiding drops the listeners.
 */
#include "world/screens/alerts/AlertDisplayUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/WorldMapEvents.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/UIManager.h"
#include "world/alerts/AlertSystem.h"
#include "world/screens/alerts/AlertInitData.h"

ENGINE_COMPONENT(AlertDisplayUI);

void AlertDisplayUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    RegisterListener<OnAlertNotifyEvent>([this] { CheckAlertDisplay(); });
    // The event tells of later changes, so the state that holds already has to be read here.
    CheckAlertDisplay();
}

void AlertDisplayUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
}

void AlertDisplayUI::CheckAlertDisplay() {
    HOTFIX(CheckAlertDisplay);
    auto* const alerts = GetSubsystem<AlertSystem>();
    AlertState state = AlertState::None;
    if (!alerts || !alerts->HasAlertState(state)) return Hide();
    // None gives 0, Scout 1 and any other state 2, so a new state would look like an attack until
    // it gets its own case.
    _alertSwitch->Switch(state == AlertState::None ? 0 : state == AlertState::Scout ? 1 : 2);
}

void AlertDisplayUI::OpenAlertBoard(int tab) {
    HOTFIX(OpenAlertBoard, tab);
    UIManager::Instance()->Show(UIName::RedAlertUI, Engine::MakeData(AlertInitData{tab}));
}
