/*
 * Registers the asset type and writes the current time, as text, into each newly constructed
 * object.
 */
#include "resources/bundles/AssetBundleBuildTimeData.h"

#include "core/types/DateTime.h"
#include "engine/template/AssetFields.h"

namespace Utility::Resource {

ENGINE_ASSET(AssetBundleBuildTimeData);

AssetBundleBuildTimeData::AssetBundleBuildTimeData() {
    _buildDate = Core::DateTime::Now().ToString();
}

}  // namespace Utility::Resource
