/*
 * Keeps the saved set-ups in memory as a map from name to text, beside a list of names for the
 * drop-down. The list has one entry more than the map, the placeholder at place 0, and the other
 * entries must each have a text in the map. Loading, adding and clearing change both together, and
 * adding and clearing touch the disk first.
 */
#include "tools/simulator/launch/SaveSettings.h"

#include <algorithm>
#include <stdexcept>

#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"
#include "tools/simulator/editor/SimulateEditor.h"

namespace SimulateEditor {

std::filesystem::path SaveSettings::Folder() {
    return Engine::Service<Engine::Folders>().content / SimulateEditor::MainDataPath;
}

std::filesystem::path SaveSettings::GetSaveFilePath(const std::string& fileName) {
    // The length is given because the third character is a null, at which the view would otherwise
    // end.
    constexpr std::string_view notInNames("/\\\0", 3);
    // Separators and ".." could lead out of the folder, and the placeholder's name would be found
    // at place 0.
    if (fileName.find_first_of(notInNames) != fileName.npos || fileName.find("..") != fileName.npos ||
        fileName == NewSetUp)
        throw std::invalid_argument(Core::Format("A set-up cannot be called \"{0}\"", fileName));
    return Folder() / (fileName + ".txt");
}

void SaveSettings::LoadSaveSetting() {
    // Drops all names but the placeholder.
    _saveKeyList.resize(1);
    _saveString.clear();
    std::error_code isMissing;
    // With the error code a missing folder yields an empty range instead of an exception.
    for (const auto& file : std::filesystem::directory_iterator(Folder(), isMissing)) {
        if (file.path().extension() != ".txt" || !file.is_regular_file()) continue;
        try {
            std::string text = Engine::ReadFile(file.path());
            constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
            // Some text editors put this mark first, and it is not part of the set-up.
            if (text.starts_with(byteOrderMark)) text.erase(0, byteOrderMark.size());
            _saveString.emplace(file.path().stem(), std::move(text));
        } catch (const std::system_error& error) {
            CommonUtility::Debug::LogError(error.what());
        }
    }
    // The map is sorted, so the names are listed in order after a load.
    for (const auto& [name, text] : _saveString) _saveKeyList.push_back(name);
}

void SaveSettings::AddSaveSetting(const std::string& fileName, std::string data) {
    // Written first: if this throws, map and list still match the old file.
    Engine::ReplaceFile(GetSaveFilePath(fileName), data);
    // second is true only for a new name, so replacing adds no duplicate to the list.
    if (_saveString.insert_or_assign(fileName, std::move(data)).second) _saveKeyList.push_back(fileName);
}

void SaveSettings::ClearSaveSetting() {
    // Only files that were loaded or added are deleted; one that could not be read stays.
    for (const auto& [name, text] : _saveString) std::filesystem::remove(Folder() / (name + ".txt"));
    _saveString.clear();
    _saveKeyList.resize(1);
}

std::string SaveSettings::NewName() const {
    // The size includes the placeholder: with 3 set-ups the search starts at 4, and goes on to 5
    // if "4" is taken.
    std::size_t number = _saveKeyList.size();
    while (_saveString.contains(std::to_string(number))) ++number;
    return std::to_string(number);
}

int SaveSettings::PlaceOf(const std::string& fileName) const {
    // An unknown name gives the size of the list, one past the last place.
    return int(std::ranges::find(_saveKeyList, fileName) - _saveKeyList.begin());
}

}  // namespace SimulateEditor
