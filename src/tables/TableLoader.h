#pragma once

#include <string>

#include "tables/SettingModule.h"

namespace GameLogic {

/// Feeds the tables from a folder of plain table files. It serves where battles are computed without the game's
/// start-up: battle hosting and automated clients. One thread loads at a time.
class TableLoader {
public:
    /// The one of the process, which answers the setting module from the first call on.
    static TableLoader& GetInstance();

    TableLoader();

    /// Reads the files of one folder, whose path ends with a separator. Installed for the length of a call, it serves a
    /// reload alone, also in a running client:
    ///
    ///     const CustomLoadSetting loader(TableLoader::ReadsFrom(folder), CustomLoadSetting::Place::InsteadOfOthers);
    static Tavrin::Modules::LoadSettingFuncDelegate ReadsFrom(std::string rootPath);

    enum class Reload { AllTables, Nothing };
    /// Names the folder; the path ends with a separator, since file names are appended as they are. Once a file was
    /// read the folder stays, and the call does nothing.
    void Initialize(std::string rootPath, Reload reload);

private:
    void CustomLoadSetting(const std::string& fileName, const Tavrin::Modules::TextCallback& invoke);

    std::string _rootPath;
    bool _isInit = false;
    const Tavrin::Modules::CustomLoadSetting _loader;
};

}  // namespace GameLogic
