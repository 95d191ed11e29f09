/*
 * Lets the designer pick the player whose gate defends and lists that gate's towers. Refresh
 * collects the names from the defending camp, and ChooseDoor turns the chosen option back into a
 * player code, stores it in SaveData and has the text redrawn. Option numbers are indices into
 * _nameList, so the list and the dropdown must be filled together.
 */
#include "tools/simulator/pages/SimulateEditorDefenderPage.h"

#include <algorithm>

#include "core/types/Format.h"
#include "tools/simulator/editor/ChoiceList.h"
#include "tools/simulator/editor/SimulateEditor.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorDefenderPage);

void SimulateEditorDefenderPage::Init() {
    DoorPlayerDropDown->onValueChanged.Clear();
    DoorPlayerDropDown->onValueChanged.Add(this, &SimulateEditorDefenderPage::ChooseDoor);
    // A set-up that was just loaded keeps its gate until the designer sees it here.
    if (IsActiveAndEnabled()) Refresh();
}

void SimulateEditorDefenderPage::OnEnabled() {
    if (SaveData) Refresh();
}

void SimulateEditorDefenderPage::ChooseDoor(int option) {
    SaveData->DoorPlayerCode = _nameList[std::size_t(option)];
    ShowDoorDetail();
}

void SimulateEditorDefenderPage::Refresh() {
    // Entry 0 is the empty name for no gate. Codes A, B, A in corps 1 to 3 give empty, A, B, as a
    // player with several corps is offered once.
    _nameList = {std::string()};
    const SimulateCamp& camp = SaveData->Defender;
    for (int corp = 1; corp <= camp.CorpCount; ++corp) {
        const auto code = camp.PlayerCodeDict.find(corp);
        if (code != camp.PlayerCodeDict.end() && std::ranges::count(_nameList, code->second) == 0)
            _nameList.push_back(code->second);
    }
    const auto chosen = std::ranges::find(_nameList, SaveData->DoorPlayerCode);
    const int place = chosen == _nameList.end() ? 0 : int(chosen - _nameList.begin());
    DoorPlayerDropDown->ClearOptions();
    DoorPlayerDropDown->AddOptions(_nameList);
    DoorPlayerDropDown->SetValue(place);
    // Called directly so that SaveData and the text are right whether or not SetValue raises the
    // event. A code that is no longer listed is replaced by the empty one here.
    ChooseDoor(place);
}

void SimulateEditorDefenderPage::ShowDoorDetail() {
    std::string text;
    if (const SimulateDoorTower* const door = SaveData->Defender.GetDoorData(SaveData->DoorPlayerCode)) {
        const std::vector<int>& ids = SimulateEditor::TowerIDList();
        // Outside player mode only tower 1 counts, whatever TowerCount says.
        const int count = door->Mode == DoorMode::Player ? door->TowerCount : 1;
        for (int index = 1; index <= std::min(count, SimulateDoorTower::MAX_TOWER); ++index) {
            const auto tower = door->TowerDict.find(index);
            if (tower == door->TowerDict.end() || tower->second.TowerID == 0) continue;
            if (const auto place = PlaceOf(ids, tower->second.TowerID); place >= 0)
                text +=
                    Core::Format("{0} {1}\n", SimulateEditor::TowerNameList()[std::size_t(place)], tower->second.Count);
        }
    }
    DoorInformation->SetText(text);
}

}  // namespace SimulateEditor
