/*
 * Registers the asset type with the engine; it only holds data.
 */
#include "tools/prototypes/records/ReferenceTracker.h"

#include "engine/template/AssetFields.h"

ENGINE_ASSET(ReferenceTracker);
