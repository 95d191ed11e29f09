#pragma once

#include <functional>
#include <vector>

namespace TableManager {

class TableBase;

/// Knows all tables of the game.
class SettingsManager {
public:
    /// Always in the same order: the place of a table in it serves as its number.
    static std::vector<TableBase*> SettingsList();
    /// Reloads all tables and calls onLoaded, if any, once every one is done. A table that fails is logged; the others
    /// load, and onLoaded is not called.
    static void AllSettingsReload(std::function<void()> onLoaded);
};

}  // namespace TableManager
