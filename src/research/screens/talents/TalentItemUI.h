#pragma once

#include "engine/object/Callback.h"
#include "research/screens/trees/SubjectTile.h"

class SceneObjectSwitch;
class SpriteSwitcher;
class UITextHandler;
namespace TableManager {
class TalentSetting;
}

/// A talent with the level that it has reached: a member of the tree, or the head of its own panel.
class TalentItemUI : public SubjectTile {
public:
    using ClickCallback = Engine::Callback<void(const TableManager::TalentSetting&)>;

    void Init(const TableManager::TalentSetting& talent, ClickCallback onClick);
    void OnClick();

private:
    Engine::Field<Engine::SceneObject> LockState{this, "LockState", Engine::Unset::StaysEmpty};
    Engine::Field<UITextHandler> LevelText{this, "LevelText"};
    Engine::Field<SceneObjectSwitch> FrameSwitch{this, "FrameSwitch"};  ///< 1 for what unlocks a weapon
    Engine::Field<SpriteSwitcher> TechAbilityIcon{this, "TechAbilityIcon"};

    const TableManager::TalentSetting* _setting = nullptr;
    ClickCallback _onClick;
};
