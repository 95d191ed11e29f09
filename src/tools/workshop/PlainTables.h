#pragma once

#include "tables/SettingModule.h"

/// While the result lives, tables come from the plain files of the content alone, with or without bundles:
///
///     const auto loader = ReadPlainTables();
///     TableManager::SettingsManager::AllSettingsReload({});
Tavrin::Modules::CustomLoadSetting ReadPlainTables();
