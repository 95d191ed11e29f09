/*
 * Binds the ID and Path columns of three resource tables to the fields of their rows; neither
 * column is given a check function.
 */
#include "tables/base/ResourcePathSettings.h"

namespace TableManager {

AnimationResourcesSettings::AnimationResourcesSettings()
    : Table("AnimationResources.bytes", {{"ID", &Row::ID}, {"Path", &Row::Path}}) {}

IconResourcesSettings::IconResourcesSettings()
    : Table("IconResources.bytes", {{"ID", &Row::ID}, {"Path", &Row::Path}}) {}

BuildingResourcesSettings::BuildingResourcesSettings()
    : Table("BuildingResources.bytes", {{"ID", &Row::ID}, {"Path", &Row::Path}}) {}

}  // namespace TableManager
