#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace SimulateEditor {

/// The set-ups that designers have saved, each as a text file in one folder of the content.
class SaveSettings {
public:
    /// The first entry of the list stands for no file, but for a new set-up.
    static constexpr std::string_view NewSetUp = "預設值";

    /// Reads all files anew. What cannot be read is logged and left out.
    void LoadSaveSetting();
    /// Replaces one of the same name. Throws std::invalid_argument for a name that no file can have, and
    /// std::system_error when the file cannot be written; then the old one is still there.
    void AddSaveSetting(const std::string& fileName, std::string data);
    /// Deletes the files.
    void ClearSaveSetting();

    const std::vector<std::string>& SaveKeyList() const { return _saveKeyList; }
    /// Of a place in the list, but not of the first.
    const std::string& SaveString(int place) const { return _saveString.at(_saveKeyList.at(std::size_t(place))); }
    int PlaceOf(const std::string& fileName) const;
    /// A number that no set-up has for its name.
    std::string NewName() const;

    static std::filesystem::path Folder();

private:
    static std::filesystem::path GetSaveFilePath(const std::string& fileName);

    std::vector<std::string> _saveKeyList{std::string(NewSetUp)};
    std::map<std::string, std::string> _saveString;
};

}  // namespace SimulateEditor
