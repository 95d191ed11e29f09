#pragma once

#include "core/types/EnumNames.h"
#include "engine/object/Callback.h"
#include "research/screens/trees/SubjectTile.h"

class SceneObjectSwitch;
class UITextHandler;
namespace TableManager {
class TechLevelSetting;
class TechSetting;
}  // namespace TableManager

/// A research with the level that it has reached: a member of the tree, or the head of its own window.
class TechItemUI : public SubjectTile {
public:
    using ClickCallback = Engine::Callback<void(const TableManager::TechSetting&)>;

    /// Without `showsState` it always looks the same.
    void Init(const TableManager::TechSetting& tech, bool showsState, ClickCallback onClick);
    void OnClick();
    /// Opens the table of the levels.
    void OnClickDetail();

private:
    NESTED_NAMED_ENUM(TechState, None = 0, Researching = 1, NotEnough = 2, Lock = 3)

    /// The next level may be null.
    TechState StateBefore(const TableManager::TechLevelSetting* next) const;

    Engine::Field<SceneObjectSwitch> StateSwitcher{this, "StateSwitcher", Engine::Unset::StaysEmpty};
    Engine::Field<UITextHandler> LevelText{this, "LevelText"};
    Engine::Field<Engine::Image> LevelBar{this, "LevelBar"};

    const TableManager::TechSetting* _techSetting = nullptr;
    int _level = 0;
    ClickCallback _onClick;
};
