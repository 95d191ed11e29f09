#pragma once

#include "tools/simulator/editor/ChoiceList.h"
#include "tools/simulator/editor/SimulateEditorContentBase.h"

namespace SimulateEditor {

/// A captain with level and quality. A row may lack any of its lists.
class SimulateEditorCaptainSetting : public SimulateEditorContentBase {
public:
    Engine::Field<Engine::Text> CaptainIndexText{this, "CaptainIndexText"};
    Engine::Field<Engine::Dropdown> CaptainDropdown{this, "CaptainDropdown", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Dropdown> LevelDropdown{this, "LevelDropdown", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Dropdown> QualityDropdown{this, "QualityDropdown", Engine::Unset::StaysEmpty};

    using CaptainChanged = std::function<void(int captainID, int level, int quality, bool select)>;
    /// The two lists belong together and outlast the row. Every change is reported.
    void Init(int index, std::span<const std::string> nameList, std::span<const int> idList,
              CaptainChanged onUpdateCaptain);
    void UpdateCaptain(int captainID, int level, int quality);

private:
    void Report();

    std::span<const int> IDList;
    CaptainChanged _onUpdateCaptain;
    ChoiceList _captains, _levels, _qualities;
    int _captainID = 0;
    int _captainLevel = 1;
    int _captainQuality = 1;
    bool _select = false;
};

}  // namespace SimulateEditor
