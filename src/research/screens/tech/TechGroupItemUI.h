#pragma once

#include "core/types/EnumNames.h"
#include "engine/object/Callback.h"
#include "research/screens/trees/SubjectTile.h"

class SceneObjectSwitch;
namespace TableManager {
class TechGroupSetting;
}

/// A group of researches that the player can open once its conditions are met.
class TechGroupItemUI : public SubjectTile {
public:
    using ClickCallback = Engine::Callback<void(int groupId)>;

    void Init(const TableManager::TechGroupSetting& group, ClickCallback onClick);
    void Refresh();
    void OnClick();

private:
    NESTED_NAMED_ENUM(TechGroupState, None = 0, CanResearch = 1, Researching = 2, Lock = 3)

    TechGroupState RefreshState() const;
    /// Neither materials nor another research under way matter.
    static bool IsTechCanResearch(int techId);
    bool IsResearching() const;

    Engine::Field<SceneObjectSwitch> StateSwitch{this, "StateSwitch"};
    Engine::Field<LanguageSwitcher> LockText{this, "LockText"};
    Engine::Field<Engine::SceneObject> ResearchingVFX{this, "ResearchingVFX"};

    const TableManager::TechGroupSetting* _techGroupSetting = nullptr;
    ClickCallback _onClick;
    TechGroupState _state = TechGroupState::None;
};
