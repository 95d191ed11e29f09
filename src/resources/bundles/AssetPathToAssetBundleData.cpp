/*
 * Holds only the ENGINE_ASSET line of the path table's class.
 */
#include "resources/bundles/AssetPathToAssetBundleData.h"

#include "engine/template/AssetFields.h"

namespace Utility::Resource {

ENGINE_ASSET(AssetPathToAssetBundleData);

}  // namespace Utility::Resource
