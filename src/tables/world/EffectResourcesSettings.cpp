/*
 * Binds the ID and Path columns of the visual effects table to its rows.
 */
#include "tables/world/EffectResourcesSettings.h"

namespace TableManager {

EffectResourcesSettings::EffectResourcesSettings()
    : Table("EffectResources.bytes", {{"ID", &Row::ID}, {"Path", &Row::Path}}) {}

}  // namespace TableManager
