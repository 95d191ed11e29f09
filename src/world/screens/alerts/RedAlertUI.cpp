/*
 * Shows one of three pages, chosen by toggles that OnPageChanged translates into a state of the
 * page switch.
 */
#include "world/screens/alerts/RedAlertUI.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "world/screens/alerts/AlertInitData.h"

ENGINE_COMPONENT(RedAlertUI);

void RedAlertUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto* const data = Engine::DataAs<AlertInitData>(InitData());
    // Any tab other than 1 or 2 also leads to the warning page.
    const int tab = data ? data->tab : 0;
    (tab == 1 ? _pageAssistance : tab == 2 ? _pageSetting : _pageWarning)->SetOn(true);
    // OnHide left the switch without a page, so it is set here even if the toggle was on already.
    OnPageChanged();
}

void RedAlertUI::OnHide() {
    HOTFIX(OnHide);
    constexpr int NoPage = -1;
    _pageSwitch->Switch(NoPage);  // which ends what a page does while it is shown
    UIRootHandler::OnHide();
}

void RedAlertUI::OnPageChanged() {
    HOTFIX(OnPageChanged);
    if (_pageWarning->IsOn()) _pageSwitch->Switch(0);
    if (_pageAssistance->IsOn()) _pageSwitch->Switch(1);
    if (_pageSetting->IsOn()) _pageSwitch->Switch(2);
}
