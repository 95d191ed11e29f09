#pragma once

#include <string>

#include "tables/RowReference.h"
#include "tables/Table.h"

namespace TableManager {

class BuildingResourcesSetting;
class IconResourcesSetting;

/// A resource field of the world map.
class ResourceTileSetting : public Tavrin::Table::TableRowParser {
public:
    int ResourceTileID = 0;
    std::string Name;        ///< text key of the field's name
    int Level = 0;           ///< the field's level
    int Type = 0;            ///< kind of resource gathered there
    int Resources = 0;       ///< BuildingResources id
    int Resources2 = 0;      ///< BuildingResources id
    int ResourceAmount = 0;  ///< amount of resource the field holds
    int GatherSpeed = 0;
    int RefreshTime = 0;  ///< the field's refresh time
    int Area = 0;         ///< side length in tiles of the field on the map
    int IconResources1 = 0;
    int IconResources2 = 0;  ///< id of a second IconResources row
    std::string Info;        ///< text key of the field's description

    const BuildingResourcesSetting* ResourcesSetting() const;   ///< the model while nobody gathers there
    const BuildingResourcesSetting* ResourcesSetting2() const;  ///< the model while somebody does
    const TableManager::IconResourcesSetting* IconResourcesSetting() const;
    const TableManager::IconResourcesSetting* IconResourcesSetting2() const;
    /// The localised level and the text key of the name.
    std::string LevelWithName() const;

private:
    RowReference<BuildingResourcesSetting> _model, _model2;
    RowReference<TableManager::IconResourcesSetting> _icon, _icon2;
};

class ResourceTileSettings : public Table<ResourceTileSettings, ResourceTileSetting> {
public:
    ResourceTileSettings();
};

/// A rich resource field of the world map.
class SuperResourceTileSetting : public Tavrin::Table::TableRowParser {
public:
    int SuperResourceTileID = 0;
    std::string Name;        ///< text key of the tile's name
    int Level = 0;           ///< the tile's level
    int Type = 0;            ///< the resource the tile yields, by resource type id
    int Resources = 0;       ///< BuildingResources id of the tile's world-map model while no troop gathers on it
    int Resources2 = 0;      ///< BuildingResources id of the model while a troop gathers on it
    int ResourceAmount = 0;  ///< the tile's resource amount
    int GatherSpeed = 0;
    int RestoreTime = 0;
    int RefreshTime = 0;
    int Area = 0;                       ///< the side, in map cells, of the square the tile covers on the world map
    int IconResources1 = 0;             ///< IconResources id of the tile's icon in lists, alerts and mails
    int IconResources2 = 0;             ///< a second IconResources id
    float SuperFarmProbability = 0;     ///< a probability for the farm kind
    float SuperMetalProbability = 0;    ///< a probability for the metal kind
    float SuperOilProbability = 0;      ///< a probability for the oil kind
    float SuperUraniumProbability = 0;  ///< a probability for the uranium kind
    std::string Info;                   ///< a description text

    const BuildingResourcesSetting* ResourcesSetting() const;   ///< the model while nobody gathers there
    const BuildingResourcesSetting* ResourcesSetting2() const;  ///< the model while somebody does
    const TableManager::IconResourcesSetting* IconResourcesSetting() const;
    const TableManager::IconResourcesSetting* IconResourcesSetting2() const;

private:
    RowReference<BuildingResourcesSetting> _model, _model2;
    RowReference<TableManager::IconResourcesSetting> _icon, _icon2;
};

class SuperResourceTileSettings : public Table<SuperResourceTileSettings, SuperResourceTileSetting> {
public:
    SuperResourceTileSettings();
};

}  // namespace TableManager
