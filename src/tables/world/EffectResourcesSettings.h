#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// The asset of a visual effect.
class EffectResourcesSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    std::string Path;  ///< asset path of the visual effect, in the form that the asset loader takes
};

class EffectResourcesSettings : public Table<EffectResourcesSettings, EffectResourcesSetting> {
public:
    EffectResourcesSettings();
};

}  // namespace TableManager
