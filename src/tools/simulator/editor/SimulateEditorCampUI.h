#pragma once

#include <memory>
#include <string>

#include "battle/simulator/SimulateCamp.h"
#include "tools/simulator/editor/SimulateEditorManagerBase.h"

namespace SimulateEditor {

class SimulateEditorPlayerWindow;

/// The corps of a camp and the players whom they use. Several may use the same one. A player whom no corp uses any more
/// stays in the set-up.
class SimulateEditorCampUI : public SimulateEditorManagerBase {
public:
    static constexpr int _maxCorpCount = 100;

    Engine::Field<Engine::Button> EditButton{this, "EditButton"};
    Engine::Field<Engine::Dropdown> ReplaceDropdown{this, "ReplaceDropdown"};  ///< the codes in use
    Engine::Field<Engine::Button> ReplaceButton{this, "ReplaceButton"};
    Engine::Field<Engine::Button> ClearButton{this, "ClearButton"};
    Engine::Field<SimulateEditorPlayerWindow> PlayerUI{this, "PlayerUI"};

    /// The code is that with which the names of the camp's players begin, "Attacker" or "Defender".
    void Init(const std::string& code, std::shared_ptr<SimulateCamp> campData);
    /// Selects the corp's code among those in use.
    void SelectCorp(int corp);

private:
    void InitItem(int corp, SimulateEditorContentBase& row) override;
    void RefreshItem(int corp, SimulateEditorContentBase& row) override;

    /// The buttons work on the corp whose row is marked; the first one when the list has become shorter.
    void MarkCorp();
    void EditPlayer();
    void ReplaceCode();
    void ClearCode();
    void RefreshReplaceDropdown();

    std::shared_ptr<SimulateCamp> _campData;
    std::string _code;
    int _selectCorp = 1;
};

}  // namespace SimulateEditor
