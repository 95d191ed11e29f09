#pragma once

#include <map>

#include "battle/simulator/SimulateCaptainGroup.h"
#include "battle/simulator/SimulatePlayerShipEquipment.h"
#include "tools/simulator/editor/SimulateEditorDetailBase.h"

namespace TableManager {
class CaptainRankSetting;
class CaptainSetting;
}  // namespace TableManager

namespace SimulateEditor {

/// What a player's captains can do together. All values are those of quality 1.
class SimulateEditorCaptainGroupDetail : public SimulateEditorDetailBase {
public:
    /// The fleet bonus is that of the last captain.
    void ShowCaptainGroup(const SimulateCaptainGroup& captainGroup);
    void CaptainSkillAbility(int randomSkillID, const TableManager::CaptainSetting& captain,
                             const TableManager::CaptainRankSetting& rank, AbilityDict& abilityDict);
    /// A skill without ability adds nothing.
    void SkillAbility(int captainSkillID, AbilityDict& abilityDict);

private:
    std::map<int, std::string> _abilityNameDict;  ///< by type
};

}  // namespace SimulateEditor
