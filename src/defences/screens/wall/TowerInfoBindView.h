#pragma once

#include <string>

#include "engine/object/Callback.h"
#include "engine/object/Component.h"
#include "ui/binding/InvokeEvents.h"

class SceneObjectSwitch;
class SpriteSwitcher;
namespace Engine {
class Image;
}
namespace TableManager {
class TowerSetting;
}

/// One of the places for defence towers, as a button.
class TowerInfoBindView : public Engine::Component {
public:
    enum class ETowerEquipState { Empty = 0, Equiped = 1 };
    // The places in typeSpSwitch.
    static constexpr int SUB_TYPE_ICON_IDX = 0, DS_TYPE_ICON_IDX = 1, AR_TYPE_ICON_IDX = 2, BT_TYPE_ICON_IDX = 3;

    int nowId = 0;  ///< from 1 to 4
    Engine::Callback<void(int nowId)> clickOnItem;

    /// Null for an empty place.
    void InitView(const TableManager::TowerSetting* tower);
    void OnClick();

private:
    void SetType(int type);
    void SetLevel(int level);
    void LoadImage(const std::string& path);

    Engine::Field<SceneObjectSwitch> ObjSwitch{this, "ObjSwitch"};  ///< by ETowerEquipState
    Engine::Field<Engine::Image> iconImage{this, "iconImage"};
    Engine::Field<SpriteSwitcher> typeSpSwitch{this, "typeSpSwitch"};  ///< the type of ship that it suits
    StringInvokeEvent levelDisplay{this, "levelDisplay"};

    std::string _iconPath;  ///< asked for last
};
