#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"

class GateBind;
class ItemUseOrBuyView;
class SceneObjectSwitch;
namespace Utility::UI {
class UIRootHandler;
}

/// Shows the gate with its hit points, and puts out its fire or speeds up its repair. It stands beside the window's
/// root, whose events call it.
class CityWallRepairUI : public BaseComponent {
public:
    void OnShow();
    void OnHide();
    void OnBack();
    void OnBtnClick();

    /// While the gate is not full.
    void OnFrame() override;

private:
    void RefreshGate();
    void ShowHp();

    Engine::Field<Utility::UI::UIRootHandler> root{this, "root"};
    Engine::Field<SceneObjectSwitch> stateSwitcher{this, "stateSwitcher"};  ///< by EGateState
    FloatInvokeEvent nowValueDisplayFloat{this, "nowValueDisplayFloat"};    ///< the share of its hit points
    StringInvokeEvent nowValueDisplayString{this, "nowValueDisplayString"};
    StringInvokeEvent maxValueDisplayString{this, "maxValueDisplayString"};
    LongInvokeEvent remainTimeDisplayString{this, "remainTimeDisplayString"};  ///< in seconds
    Engine::Field<ItemUseOrBuyView> itemUseOrBuyRoot{this, "itemUseOrBuyRoot"};

    std::shared_ptr<const GateBind> _gate;
    int _lastHp = 0;
};
