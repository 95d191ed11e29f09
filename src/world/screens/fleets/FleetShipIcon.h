#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/template/Event.h"
#include "engine/template/Field.h"

class SceneObjectSwitch;
class SpriteSwitcher;
class UITextHandler;
namespace Engine {
class Button;
class Image;
}  // namespace Engine

/// Shows a stack of ships: its picture, level and type, and how full it is.
class FleetShipIcon : public Engine::Component {
public:
    enum class Type { Normal = 0, Lock = 1, Empty = 2 };

    Engine::Callback<void()> OnClickEvent, OnClickRemoveEvent;

    /// For an id that the table lacks, picture, level and type stay as they are.
    void Init(int shipId, int count, int maxFleetSize, Type type);
    void SetEditMode(bool edit);
    virtual void UpdateCount(int count);

    void OnClick();
    void OnClickRemove();

private:
    static constexpr auto Optional = Engine::Unset::StaysEmpty;

    void LoadShipIcon(const std::string& path);
    void ShowRemoveButton();
    std::string CapacityString(int count, float ratio) const;

    Engine::Field<SceneObjectSwitch> ObjSwitch{this, "ObjSwitch", Optional};  ///< has a state for each Type
    Engine::Field<Engine::Image> ShipIcon{this, "ShipIcon"};
    Engine::Field<UITextHandler> LevelText{this, "LevelText"};
    Engine::Field<UITextHandler> CountText{this, "CountText", Optional};
    Engine::Field<SpriteSwitcher> TypeIcon{this, "TypeIcon", Optional};
    Engine::Field<Engine::Image> CapacityIcon{this, "CapacityIcon", Optional};
    Engine::Field<UITextHandler> CapacityText{this, "CapacityText", Optional};
    /// Without it the capacity always reads from 1 to 100 %.
    Engine::Field<std::string> FullString{this, "FullString", "{UI_CommandCenter_Info_16}"};
    Engine::Field<bool> ShowNumber{this, "ShowNumber"};  ///< the count in place of a percentage
    Engine::Field<Engine::Button> RemoveButton{this, "RemoveButton", Optional};
    Engine::Event<> ShowEditEvent{this, "ShowEditEvent"};
    Engine::Event<> HideEditEvent{this, "HideEditEvent"};

    int _maxFleetSize = 0;
    Type _type = Type::Normal;
    bool _edit = false;
    std::string _iconPath;  ///< asked for last
};
