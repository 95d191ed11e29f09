/*
 * Binds the ordinary and the rich resource field tables to their rows and resolves the model and
 * icon ids that both kinds of row share. The lookups are written once, on the common base class,
 * and go through four separate references in the row, one for each id column. The two column lists
 * repeat the shared fields, so a new shared column has to be added to both.
 */
#include "tables/world/ResourceTileSettings.h"

#include "tables/GameSources.h"
#include "tables/base/ResourcePathSettings.h"

namespace TableManager {

namespace {

// Both model lookups use this text, so the message gives the id but not whether it came from
// Resources or Resources2. NoIcon works the same way for the two icons.
constexpr std::string_view NoModel = "building resource id: {0} , not in BuildingResources.xlsx";
constexpr std::string_view NoIcon = "icon resource id: {0} , not in IconResources.xlsx";

}  // namespace

const BuildingResourcesSetting* ResourceFieldSetting::ResourcesSetting() const {
    return _model.Find(BuildingResourcesSettings::Get, Resources, NoModel);
}

// Has a reference of its own, since Resources2 can name a different row than Resources.
const BuildingResourcesSetting* ResourceFieldSetting::ResourcesSetting2() const {
    return _model2.Find(BuildingResourcesSettings::Get, Resources2, NoModel);
}

// Inside the class this method's name hides the row type of the same name, which is why the header
// writes TableManager:: before the type. Here the return type stands before the class scope is
// entered and needs no qualifier.
const IconResourcesSetting* ResourceFieldSetting::IconResourcesSetting() const {
    return _icon.Find(IconResourcesSettings::Get, IconResources1, NoIcon);
}

const IconResourcesSetting* ResourceFieldSetting::IconResourcesSetting2() const {
    return _icon2.Find(IconResourcesSettings::Get, IconResources2, NoIcon);
}

// Apart from ResourceTileID the fields are inherited. A pointer such as &Row::Name therefore has
// the base class's member type and converts to one of the derived row.
ResourceTileSettings::ResourceTileSettings()
    : Table("ResourceTile.bytes", {{"ResourceTileID", &Row::ResourceTileID},
                                   {"Name", &Row::Name, TextKey},
                                   {"Level", &Row::Level},
                                   {"Type", &Row::Type},
                                   {"Resources", &Row::Resources, BuildingResourcesSettings::Has},
                                   {"Resources2", &Row::Resources2, BuildingResourcesSettings::Has},
                                   {"ResourceAmount", &Row::ResourceAmount},
                                   {"GatherSpeed", &Row::GatherSpeed},
                                   {"RefreshTime", &Row::RefreshTime},
                                   {"Area", &Row::Area},
                                   {"IconResources1", &Row::IconResources1, IconResourcesSettings::Has},
                                   {"IconResources2", &Row::IconResources2, IconResourcesSettings::Has},
                                   {"Info", &Row::Info, TextKey}}) {}

// Name goes in as the field holds it, so the result mixes a finished level text with a key. The
// space is added even when the name is empty.
std::string ResourceTileSetting::LevelWithName() const {
    return LevelString(Level) + " " + Name;
}

// Adds RestoreTime and the four probabilities to the shared columns, and has its own id column.
SuperResourceTileSettings::SuperResourceTileSettings()
    : Table("SuperResourceTile.bytes", {{"SuperResourceTileID", &Row::SuperResourceTileID},
                                        {"Name", &Row::Name, TextKey},
                                        {"Level", &Row::Level},
                                        {"Type", &Row::Type},
                                        {"Resources", &Row::Resources, BuildingResourcesSettings::Has},
                                        {"Resources2", &Row::Resources2, BuildingResourcesSettings::Has},
                                        {"ResourceAmount", &Row::ResourceAmount},
                                        {"GatherSpeed", &Row::GatherSpeed},
                                        {"RestoreTime", &Row::RestoreTime},
                                        {"RefreshTime", &Row::RefreshTime},
                                        {"Area", &Row::Area},
                                        {"IconResources1", &Row::IconResources1, IconResourcesSettings::Has},
                                        {"IconResources2", &Row::IconResources2, IconResourcesSettings::Has},
                                        {"SuperFarmProbability", &Row::SuperFarmProbability},
                                        {"SuperMetalProbability", &Row::SuperMetalProbability},
                                        {"SuperOilProbability", &Row::SuperOilProbability},
                                        {"SuperUraniumProbability", &Row::SuperUraniumProbability},
                                        {"Info", &Row::Info, TextKey}}) {}

}  // namespace TableManager
