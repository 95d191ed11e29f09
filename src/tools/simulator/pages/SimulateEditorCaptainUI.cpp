/*
 * Lets the captains of one player be edited. The rows, the random skill list and the two detail
 * panels all work on the same _captainGroup: a change in a row comes in through UpdateCaptain,
 * which writes it to the group and then renews the panels from there. The random skill list
 * belongs to the captain selected last, whose index its callback carries.
 */
#include "tools/simulator/pages/SimulateEditorCaptainUI.h"

#include "services/localisation/LocalizationManager.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "tools/simulator/editor/ChoiceList.h"
#include "tools/simulator/editor/SimulateEditor.h"
#include "tools/simulator/pages/SimulateEditorCaptainSetting.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorCaptainUI);

void SimulateEditorCaptainUI::Init(std::shared_ptr<SimulateCaptainGroup> captainGroup) {
    // Must come first, as the count handed to Initialize and the callbacks are read from this
    // group.
    _captainGroup = std::move(captainGroup);
    Initialize(
        1, SimulateCaptainGroup::MAX_CAPTAIN, _captainGroup->CaptainCount,
        [this](int count) { _captainGroup->CaptainCount = count; },
        [this] {
            // Emptied before the refresh, because RefreshItem reads the values of the rows from
            // the group.
            _captainGroup->ClearCaptain();
            Refresh();
            RandomSkillDropdown->SetValue(0);
        });
    // It was for a captain of the player before.
    RandomSkillDropdown->onValueChanged.Clear();
    RandomSkillDropdown->ClearOptions();
    CaptainDetail->ClearDetail();
    CaptainGroupDetail->ShowCaptainGroup(*_captainGroup);
}

void SimulateEditorCaptainUI::InitItem(int index, SimulateEditorContentBase& row) {
    // The cast is not checked, so the rows of this panel must be SimulateEditorCaptainSetting. The
    // row does not send its index, which is therefore bound here.
    static_cast<SimulateEditorCaptainSetting&>(row).Init(
        index, SimulateEditor::CaptainNameList(), SimulateEditor::CaptainIDList(),
        [this, index](auto... values) { UpdateCaptain(index, values...); });
}

void SimulateEditorCaptainUI::RefreshItem(int index, SimulateEditorContentBase& row) {
    const SimulateCaptain* const found = _captainGroup->GetCaptain(index);
    // A place without a captain shows the values of a default SimulateCaptain.
    const SimulateCaptain captain = found ? *found : SimulateCaptain();
    static_cast<SimulateEditorCaptainSetting&>(row).UpdateCaptain(captain.ID, captain.Level, captain.Quality);
}

void SimulateEditorCaptainUI::UpdateCaptain(int index, int captainID, int level, int quality, bool select) {
    const SimulateCaptain* const present = _captainGroup->GetCaptain(index);
    // A row knows no rank. If it reports unchanged values, as when it is only selected, the
    // captain keeps the rank it has; a new captain or any other level or quality gets the highest
    // one.
    const bool isSame =
        present && std::tie(present->ID, present->Level, present->Quality) == std::tie(captainID, level, quality);
    // The number of rows serves as the highest rank, which holds while ranks are numbered from 1
    // without gaps.
    const int highestRank = int(TableManager::CaptainRankSettings::GetAll().size());
    _captainGroup->UpdateCaptain(index, captainID, level, quality, isSame ? present->Rank : highestRank);
    if (select) {
        // Read again after the update, so that rank and random skill are those the group now
        // holds. There must be a captain at this index by then, as the pointer is not tested.
        const SimulateCaptain captain = *_captainGroup->GetCaptain(index);
        ShowCaptain(captain);
        UpdateRandomSkill(index, captain.ID, captain.Level, captain.Rank, captain.RandomSkillID);
    }
    // Done for unselected rows too, since any captain changes the sums of the group.
    CaptainGroupDetail->ShowCaptainGroup(*_captainGroup);
}

void SimulateEditorCaptainUI::ShowCaptain(const SimulateCaptain& captain) {
    CaptainDetail->ShowCaptainDetail(captain.ID, captain.Level, captain.Quality, captain.Rank, captain.RandomSkillID);
}

// Builds names and ids side by side, so that an option is the index for both; option 0 is "empty"
// with the id 0.
void SimulateEditorCaptainUI::UpdateRandomSkill(int index, [[maybe_unused]] int captainID, [[maybe_unused]] int level,
                                                int rank, int skillID) {
    constexpr int fixedSkills = 4;
    std::vector<std::string> names{"empty"};
    std::vector<int> ids{0};
    const auto* const rankRow = TableManager::CaptainRankSettings::Get(rank);
    // A rank with an Unlock of 5 offers the skills of the table; with 4 there is only "empty".
    if (rankRow && rankRow->Unlock > fixedSkills)
        for (const auto& skill : TableManager::CaptainSkillSettings::GetAll()) {
            names.push_back(Localization::LocalizationManager::GetTextValue(skill.Name));
            ids.push_back(skill.CaptainSkillID);
        }
    // The old callback goes before the list is rebuilt, and the new one comes only after SetValue.
    // Otherwise filling the list could itself write a skill into the group, even for the captain
    // selected before.
    RandomSkillDropdown->onValueChanged.Clear();
    RandomSkillDropdown->ClearOptions();
    RandomSkillDropdown->AddOptions(names);
    RandomSkillDropdown->SetValue(int(PlaceOf(ids, skillID)));
    // The ids move into the callback, because the local list ends with this method while the
    // callback stays with the dropdown.
    RandomSkillDropdown->onValueChanged.Add(this, [this, index, ids = std::move(ids)](int option) {
        _captainGroup->UpdateCaptainSkill(index, ids[std::size_t(option)]);
        ShowCaptain(*_captainGroup->GetCaptain(index));
        CaptainGroupDetail->ShowCaptainGroup(*_captainGroup);
    });
}

}  // namespace SimulateEditor
