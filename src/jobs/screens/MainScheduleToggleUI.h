#pragma once

#include <string>

#include "core/types/EnumNames.h"
#include "engine/template/Field.h"

class SceneObjectSwitch;
class UITextHandler;

/// What opens one category of the schedule bar, with a count of its lines and a mark for those that want attention.
class MainScheduleToggleUI : public Engine::Component {
public:
    NESTED_NAMED_ENUM(State, Normal = 0, Free = 1, Finish = 2, AnyIdle = 3);

    void SwitchState(State state);
    void ShowToggle() { Show(true); }
    void HideToggle() { Show(false); }
    /// For a category without lines.
    void HideAll();
    void SetHintText(std::string text);

private:
    void Show(bool isChosen);

    Engine::Field<Engine::SceneObject> ShowObj{this, "ShowObj"};  ///< the look of the open category
    Engine::Field<Engine::SceneObject> HideObj{this, "HideObj"};  ///< the look of the others
    Engine::Field<UITextHandler> HintText{this, "HintText"};
    Engine::Field<SceneObjectSwitch> ObjSwitch{this, "ObjSwitch"};  ///< by State
};
