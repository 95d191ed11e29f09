/*
 * Registers the replay settings as a local configuration and as an engine asset.
 */
#include "social/screens/reports/ReplaySetting.h"

#include "core/singleton/LocalConfig.h"
#include "engine/template/AssetFields.h"

LOCAL_CONFIG(ReplaySetting);

ENGINE_ASSET(ReplaySetting);
