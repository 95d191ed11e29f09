#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "tables/TableFile.h"

namespace Tavrin::Modules {

/// Takes the text of a table file, at once or later.
using TextCallback = std::function<void(std::string text)>;

/// Finds the text of the table file with this name and hands it over. One that cannot deliver logs the reason and
/// calls nothing; the table that waits for the file then stays unfinished.
using LoadSettingFuncDelegate = std::function<void(const std::string& fileName, const TextCallback& invoke)>;

/// Changes the raw bytes of a file that was read from disk.
using SettingBytesFilterDelegate = std::function<std::string(std::string bytes)>;

/// The one door through which tables get their files. Where the texts come from is decided by the installed loaders;
/// without one they are read from the working directory. One thread loads at a time.
class SettingModule {
public:
    /// The folder of the table files below a data root.
    static constexpr std::string_view SubFolder = "/TableSetting/";
    /// Serves the files that are read from the working directory.
    static inline SettingBytesFilterDelegate SettingBytesFilter;

    using FileCallback = std::function<void(Table::TableFile& file)>;

    /// Calls back with the parsed file, which is gone afterwards unless the cache keeps it. A text that is no table
    /// is logged with the file's name. Loaders and reading from disk may throw.
    static void Get(const std::string& path, FileCallback invoke, bool useCache);

    /// "./Assets/PublicAssets/TableSetting/<path>" as an absolute path.
    static std::filesystem::path GetFileSystemPath(std::string_view path);

private:
    static void LoadSetting(const std::string& path, const TextCallback& invoke);
};

/// A loader that serves the setting module for as long as this object lives:
///
///     const CustomLoadSetting loader([&](const std::string& fileName, const TextCallback& invoke) { ... });
///
/// Every request goes to all loaders, in the order of their installation, and each may answer. The youngest loader
/// installed `InsteadOfOthers` gets the requests alone, so that a reload takes all its rows from one source.
class CustomLoadSetting {
public:
    enum class Place { BesideOthers, InsteadOfOthers };

    explicit CustomLoadSetting(LoadSettingFuncDelegate loader, Place place = Place::BesideOthers);
    ~CustomLoadSetting();
    CustomLoadSetting(const CustomLoadSetting&) = delete;
    CustomLoadSetting& operator=(const CustomLoadSetting&) = delete;

private:
    friend class SettingModule;
    const std::shared_ptr<const LoadSettingFuncDelegate> _loader;
    const Place _place;
};

}  // namespace Tavrin::Modules
