/*
 * Turns the path of a table into a parsed file and hands it to a callback. A request looks in the
 * cache first, if allowed; otherwise the text comes from the installed loaders, or from disk when
 * there are none, and is then parsed. Loaders enter a shared list when constructed and leave it
 * when destroyed.
 */
#include "tables/SettingModule.h"

#include <map>
#include <vector>

#include "core/log/Debug.h"
#include "tables/ReadFile.h"

namespace Tavrin::Modules {

using Table::TableFile;

namespace {

/// In the order of installation.
std::vector<const CustomLoadSetting*>& Installed() {
    // Created on first use, so a loader that is itself a static object can register during
    // start-up.
    static std::vector<const CustomLoadSetting*> installed;
    return installed;
}

std::map<std::string, std::unique_ptr<TableFile>>& Cache() {
    static std::map<std::string, std::unique_ptr<TableFile>> cache;
    return cache;
}

std::string LoadSettingFromFile(const std::string& path) {
    std::string bytes = ReadFile(SettingModule::GetFileSystemPath(path));
    return SettingModule::SettingBytesFilter ? SettingModule::SettingBytesFilter(std::move(bytes)) : bytes;
}

// A text that cannot be parsed ends as a log entry and null, so the exception does not reach the
// loader that delivered it.
std::unique_ptr<TableFile> Parse(const std::string& path, std::string text) {
    try {
        return std::make_unique<TableFile>(std::move(text));
    } catch (const std::exception& error) {
        CommonUtility::Debug::LogErrorFormat("{0} is no table file: {1}", path, error.what());
        return nullptr;
    }
}

}  // namespace

CustomLoadSetting::CustomLoadSetting(LoadSettingFuncDelegate loader, Place place)
    : _loader(std::make_shared<LoadSettingFuncDelegate>(std::move(loader))), _place(place) {
    Installed().push_back(this);
}

CustomLoadSetting::~CustomLoadSetting() {
    std::erase(Installed(), this);
}

void SettingModule::LoadSetting(const std::string& path, const TextCallback& invoke) {
    // A loader may install or remove loaders while it runs.
    std::vector<std::shared_ptr<const LoadSettingFuncDelegate>> asked;
    // Sharing ownership keeps a function alive while it runs, even if its loader is destroyed
    // meanwhile.
    for (const CustomLoadSetting* loader : Installed()) asked.push_back(loader->_loader);
    // Each such loader replaces the whole selection, so the last one installed wins.
    for (const CustomLoadSetting* loader : Installed())
        if (loader->_place == CustomLoadSetting::Place::InsteadOfOthers) asked = {loader->_loader};
    if (asked.empty()) invoke(LoadSettingFromFile(path));
    for (const auto& loader : asked) (*loader)(path, invoke);
}

void SettingModule::Get(const std::string& path, FileCallback invoke, bool useCache) {
    // On a cache hit the callback runs before Get returns; otherwise the loader decides when.
    if (const auto cached = Cache().find(path); useCache && cached != Cache().end()) return invoke(*cached->second);
    LoadSetting(path, [path, invoke = std::move(invoke), useCache](std::string text) {
        std::unique_ptr<TableFile> file = Parse(path, std::move(text));
        if (!file) return;
        // Without the cache the file is destroyed once the callback returns, so the callback must
        // not keep the reference.
        if (!useCache) return invoke(*file);
        invoke(*(Cache()[path] = std::move(file)));
    });
}

std::filesystem::path SettingModule::GetFileSystemPath(std::string_view path) {
    // The path starts from the current working directory; dots are resolved by text alone, so the
    // file need not exist.
    return std::filesystem::absolute("./Assets/PublicAssets/" + std::string(SubFolder) + std::string(path))
        .lexically_normal();
}

}  // namespace Tavrin::Modules
