#pragma once

#include <memory>

#include "battle/simulator/SimulateCaptainGroup.h"
#include "tools/simulator/editor/SimulateEditorManagerBase.h"
#include "tools/simulator/pages/SimulateEditorCaptainDetail.h"
#include "tools/simulator/pages/SimulateEditorCaptainGroupDetail.h"

namespace SimulateEditor {

/// The captains of a player, with what the selected one and all together can do. Every captain that is set here gets
/// the highest rank.
class SimulateEditorCaptainUI : public SimulateEditorManagerBase {
public:
    Engine::Field<SimulateEditorCaptainDetail> CaptainDetail{this, "CaptainDetail"};
    Engine::Field<SimulateEditorCaptainGroupDetail> CaptainGroupDetail{this, "CaptainGroupDetail"};
    /// The fifth skill of the captain who was shown last.
    Engine::Field<Engine::Dropdown> RandomSkillDropdown{this, "RandomSkillDropdown"};

    void Init(std::shared_ptr<SimulateCaptainGroup> captainGroup);
    void UpdateRandomSkill(int index, int captainID, int level, int rank, int skillID);

private:
    void InitItem(int index, SimulateEditorContentBase& row) override;
    void RefreshItem(int index, SimulateEditorContentBase& row) override;
    void UpdateCaptain(int index, int captainID, int level, int quality, bool select);
    void ShowCaptain(const SimulateCaptain& captain);

    std::shared_ptr<SimulateCaptainGroup> _captainGroup;
};

}  // namespace SimulateEditor
