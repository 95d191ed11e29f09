/*
 * Holds only the macro line that declares FontReplacerSetting an engine asset.
 */
#include "app/settings/FontReplacerSetting.h"

#include "engine/template/AssetFields.h"

ENGINE_ASSET(FontReplacerSetting);
