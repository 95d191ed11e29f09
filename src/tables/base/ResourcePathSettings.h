#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// The asset of an animation.
class AnimationResourcesSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    std::string Path;  ///< asset path of the movie description that the movie window loads
};

class AnimationResourcesSettings : public Table<AnimationResourcesSettings, AnimationResourcesSetting> {
public:
    AnimationResourcesSettings();
};

/// The asset of an icon or picture.
class IconResourcesSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    std::string Path;  ///< asset path of the image (a sprite), in the form that the asset loader takes
};

class IconResourcesSettings : public Table<IconResourcesSettings, IconResourcesSetting> {
public:
    IconResourcesSettings();
};

/// The asset of the model of a building or map object.
class BuildingResourcesSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    std::string Path;  ///< asset path of the 3D model of the building or map object
};

class BuildingResourcesSettings : public Table<BuildingResourcesSettings, BuildingResourcesSetting> {
public:
    BuildingResourcesSettings();
};

}  // namespace TableManager
