/*
 * Answers requests for table files with the text of files in one folder. The process-wide loader
 * hands `_loader` a callback that joins `_rootPath` and the file name and passes the text on
 * through Read. The first file read sets `_isInit`, which fixes the folder, so Initialize has to
 * come before the first load. ReadsFrom makes a separate callback with its own folder that leaves
 * this state alone.
 */
#include "tables/TableLoader.h"

#include <filesystem>

#include "core/log/Debug.h"
#include "core/types/TypeName.h"
#include "tables/ReadFile.h"
#include "tables/SettingsManager.h"
#include "tables/Table.h"

namespace GameLogic {

using CommonUtility::Debug;
using TableManager::SettingsManager;

namespace {

void LogTables() {
    const std::vector<TableManager::TableBase*> tables = SettingsManager::SettingsList();
    Debug::LogFormat("{0} Setting files are loaded completely.", tables.size());
    for (const TableManager::TableBase* table : tables)
        Debug::LogFormat("Table {0} : {1} entries.", Core::SimpleName(typeid(*table)), table->Count());
}

/// Whether there is such a file.
bool Read(const std::string& path, const Tavrin::Modules::TextCallback& invoke) {
    if (!std::filesystem::is_regular_file(path)) {
        Debug::LogWarningFormat("Load TableSetting Fail, FilePath:{0}", path);
        return false;
    }
    // The receiver runs before true is answered, so if it throws, CustomLoadSetting does not mark
    // the loader as initialised.
    invoke(Tavrin::ReadFile(path));
    return true;
}

}  // namespace

TableLoader& TableLoader::GetInstance() {
    static TableLoader loader;
    return loader;
}

TableLoader::TableLoader()
    : _loader([this](const std::string& fileName, const Tavrin::Modules::TextCallback& invoke) {
          CustomLoadSetting(fileName, invoke);
      }) {}

void TableLoader::Initialize(std::string rootPath, Reload reload) {
    if (_isInit) return;
    // The path has to be in place before the reload, whose requests are joined to it: "data/" and
    // "Building.bytes" give "data/Building.bytes".
    _rootPath = std::move(rootPath);
    if (reload == Reload::AllTables) SettingsManager::AllSettingsReload(LogTables);
}

void TableLoader::CustomLoadSetting(const std::string& fileName, const Tavrin::Modules::TextCallback& invoke) {
    if (Read(_rootPath + fileName, invoke)) _isInit = true;
}

Tavrin::Modules::LoadSettingFuncDelegate TableLoader::ReadsFrom(std::string rootPath) {
    // The callback owns its copy of the path, so it may outlive the caller's string.
    return [rootPath = std::move(rootPath)](const std::string& fileName, const Tavrin::Modules::TextCallback& invoke) {
        Read(rootPath + fileName, invoke);
    };
}

}  // namespace GameLogic
