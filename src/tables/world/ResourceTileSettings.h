#pragma once

#include <string>

#include "tables/RowReference.h"
#include "tables/Table.h"

namespace TableManager {

class BuildingResourcesSetting;
class IconResourcesSetting;

/// What all resource fields of the world map have in common.
class ResourceFieldSetting : public Tavrin::Table::TableRowParser {
public:
    std::string Name;  ///< text key
    int Level = 0;
    int Type = 0;        ///< the resource that is gathered there: 21 food, 22 metal, 23 oil, 24 uranium, 31 gold
    int Resources = 0;   ///< BuildingResources id
    int Resources2 = 0;  ///< BuildingResources id
    int ResourceAmount = 0;
    int GatherSpeed = 0;
    int RefreshTime = 0;
    int Area = 0;            ///< side length of the field in tiles
    int IconResources1 = 0;  ///< IconResources id of the icon in lists, alerts and mails
    int IconResources2 = 0;
    std::string Info;

    const BuildingResourcesSetting* ResourcesSetting() const;   ///< the model while nobody gathers there
    const BuildingResourcesSetting* ResourcesSetting2() const;  ///< the model while somebody does
    const TableManager::IconResourcesSetting* IconResourcesSetting() const;
    const TableManager::IconResourcesSetting* IconResourcesSetting2() const;

private:
    RowReference<BuildingResourcesSetting> _model, _model2;
    RowReference<TableManager::IconResourcesSetting> _icon, _icon2;
};

/// An ordinary resource field.
class ResourceTileSetting : public ResourceFieldSetting {
public:
    int ResourceTileID = 0;

    /// The localised level and the text key of the name.
    std::string LevelWithName() const;
};

class ResourceTileSettings : public Table<ResourceTileSettings, ResourceTileSetting> {
public:
    ResourceTileSettings();
};

/// A rich resource field.
class SuperResourceTileSetting : public ResourceFieldSetting {
public:
    int SuperResourceTileID = 0;
    int RestoreTime = 0;
    float SuperFarmProbability = 0;
    float SuperMetalProbability = 0;
    float SuperOilProbability = 0;
    float SuperUraniumProbability = 0;
};

class SuperResourceTileSettings : public Table<SuperResourceTileSettings, SuperResourceTileSetting> {
public:
    SuperResourceTileSettings();
};

}  // namespace TableManager
