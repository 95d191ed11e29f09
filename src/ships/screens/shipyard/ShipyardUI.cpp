/*
 * Switches the shipyard's controller on and off with the window and sets it up from the data the
 * window was opened with.
 */
#include "ships/screens/shipyard/ShipyardUI.h"

#include "services/localisation/LanguageSwitcher.h"
#include "ships/ShipyardInitInfo.h"
#include "ships/screens/shipyard/ShipyardController.h"

ENGINE_COMPONENT(ShipyardUI);

void ShipyardUI::OnShow() {
    UIRootHandler::OnShow();
    _controller->GetObject().SetActive(true);
    auto initInfo = std::dynamic_pointer_cast<ShipyardInitInfo>(InitData());
    // The comparison is by pointer: the same object leaves title and controller alone, while an
    // equal copy sets them up anew.
    if (!initInfo || initInfo == _initInfo) return;
    _initInfo = std::move(initInfo);
    titleText->SetStringKey(_initInfo->ManufactureType == ShipManufactureType::Upgrade
                                ? "{UI_Shipyard_Upgrade_2}"
                                : "{UI_Shipyard_ShipsBuilding_1}");
    _controller->Initialize(*_initInfo);
}

void ShipyardUI::OnHide() {
    UIRootHandler::OnHide();
    _controller->GetObject().SetActive(false);
}
