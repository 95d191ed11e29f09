#pragma once

#include <array>
#include <map>

#include "engine/object/Callback.h"
#include "engine/object/Component.h"
#include "ui/binding/InvokeEvents.h"

class SceneObjectSwitch;
class SpriteSwitcher;
namespace TableManager {
class TowerSetting;
}

/// Chooses the type of the defence tower on one place.
class TowerSelectView : public Engine::Component {
public:
    enum class ETowerTypeLock { Lock = 0, UnLock = 1 };
    static constexpr int UNSELECT_IDX = 0;

    std::array<int, 4> towerIds{};  ///< by place; 0 for an empty one
    /// The highest unlocked row of each type.
    std::map<int, const TableManager::TowerSetting*> TowerTypeToMaxLVSetting;
    Engine::Callback<void(int place, int type)> onSelectType;

    /// Places count from 1.
    void InitView(int place);
    void RefreshContent();
    /// No place is selected any more.
    void ResetContent();
    /// A locked type offers the research that unlocks it.
    void OnSelectType(int type);

private:
    Engine::Field<SceneObjectSwitch> selectSwitch{this, "selectSwitch"};  ///< by place
    Engine::Field<SceneObjectSwitch> typeSwitch{this, "typeSwitch"};      ///< by type, 0 for an empty place
    StringInvokeEvent towerNameDisplay{this, "towerNameDisplay"};
    StringInvokeEvent towerLevelDisplay{this, "towerLevelDisplay"};
    // One for each type, from 1 on.
    Engine::FieldList<SceneObjectSwitch> lockSwitchs{this, "lockSwitchs"};
    Engine::FieldList<SpriteSwitcher> iconSwitch{this, "iconSwitch"};  ///< by level

    int _nowSelectIdx = UNSELECT_IDX;
};
