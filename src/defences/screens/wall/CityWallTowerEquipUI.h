#pragma once

#include <memory>

#include "engine/object/Data.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"

class SceneObjectSwitch;
class TowerInfoBindView;
class TowerSelectView;
namespace Utility::UI {
class UIRootHandler;
}

/// The ammunition of the defence towers, and which towers stand on the wall. It stands beside the window's root, whose
/// events call it.
class CityWallTowerEquipUI : public BaseComponent {
public:
    enum class EViewType { AmmoStateView = 0, TowerSelectView = 1 };

    /// The view in which the window opens; without it that of the ammunition.
    struct UIInitData : Engine::Data {
        explicit UIInitData(EViewType viewType) : ViewType(viewType) {}

        EViewType ViewType;
    };

    void OnShow();
    void OnHide();
    /// From the choice of a tower back to the ammunition, from there to the port.
    void OnBack();
    /// Speeds up the ammunition.
    void OnBtnClick();

    /// While ammunition is being made.
    void OnFrame() override;

private:
    void ShowView(EViewType view);
    void SelectTower(int place);
    void CameraGoToTower(int place);
    void RefreshAmmo();
    void ShowCount(int count, int maxCount);
    void RefreshTower();
    /// The type that stands there already is taken off.
    void OnSelectTowerType(int place, int type);

    Engine::Field<Utility::UI::UIRootHandler> root{this, "root"};
    Engine::Field<SceneObjectSwitch> stateSwitcher{this, "stateSwitcher"};  ///< by EAmmoState
    Engine::Field<SceneObjectSwitch> viewSwitcher{this, "viewSwitcher"};    ///< by EViewType
    StringInvokeEvent titleDisplay{this, "titleDisplay"};
    Engine::Field<::TowerSelectView> selectView{this, "selectView"};
    Engine::FieldList<TowerInfoBindView> towers{this, "towers", 4};
    FloatInvokeEvent nowValueDisplayFloat{this, "nowValueDisplayFloat"};
    StringInvokeEvent nowValueDisplayString{this, "nowValueDisplayString"};
    StringInvokeEvent maxValueDisplayString{this, "maxValueDisplayString"};
    StringInvokeEvent remainTimeDisplayString{this, "remainTimeDisplayString"};

    EViewType _view = EViewType::AmmoStateView;
    int _lastCount = 0;
    float _timer = 0;  ///< seconds since the texts were brought up to date
};
