/*
 * Runs one row in which a captain, a level and a quality are chosen. A choice is stored in the row
 * first, and Report then sends the whole state to the callback given to Init. UpdateCaptain goes
 * the other way: it takes values from outside into the row and its lists and does not call Report
 * itself.
 */
#include "tools/simulator/pages/SimulateEditorCaptainSetting.h"

#include "tables/ships/CaptainRankSettings.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorCaptainSetting);

void SimulateEditorCaptainSetting::Init(int index, std::span<const std::string> nameList, std::span<const int> idList,
                                        CaptainChanged onUpdateCaptain) {
    IDList = idList;
    _onUpdateCaptain = std::move(onUpdateCaptain);
    // Selecting the row is reported like a change, with the values it already has.
    Initialize({this, [this](bool select) {
                    _select = select;
                    Report();
                }});
    CaptainIndexText->SetText(std::to_string(index));
    std::vector<std::string> levels;
    for (const auto& level : TableManager::CaptainLevelSettings::GetAll())
        levels.push_back(std::to_string(level.CaptainLevel));
    const std::string qualities[] = {"1", "2", "3", "4", "5"};
    // Stores the choice before reporting, so that the callback gets the new value together with
    // the other ones.
    const auto offer = [this](ChoiceList& choices, Engine::Dropdown* list, std::span<const std::string> names,
                              auto choose) {
        if (!list) return;
        choices.Offer(*list, this, names, [this, choose](int option) {
            choose(option);
            Report();
        });
    };
    offer(_captains, CaptainDropdown, nameList, [this](int option) { _captainID = IDList[std::size_t(option)]; });
    // The level is worked out from the place, not read from the table: option 4 is level 5. This
    // fits the names shown only while the table runs from 1 upwards without gaps.
    offer(_levels, LevelDropdown, levels, [this](int option) { _captainLevel = option + 1; });
    offer(_qualities, QualityDropdown, qualities, [this](int option) { _captainQuality = option + 1; });
}

void SimulateEditorCaptainSetting::Report() {
    if (_onUpdateCaptain) _onUpdateCaptain(_captainID, _captainLevel, _captainQuality, _select);
}

void SimulateEditorCaptainSetting::UpdateCaptain(int captainID, int level, int quality) {
    _captainID = captainID;
    _captainLevel = level;
    _captainQuality = quality;
    // Each list gets the place and also the value as text. The place is one less than the level or
    // quality; the wider type keeps the subtraction from overflowing even for the smallest int.
    _captains.Show(PlaceOf(IDList, captainID), std::to_string(captainID));
    _levels.Show(std::ptrdiff_t(level) - 1, std::to_string(level));
    _qualities.Show(std::ptrdiff_t(quality) - 1, std::to_string(quality));
}

}  // namespace SimulateEditor
