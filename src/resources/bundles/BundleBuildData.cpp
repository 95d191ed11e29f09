/*
 * Serves the content build's asset classes; its one piece of logic picks the stored shader names
 * that a given list lacks.
 */
#include "resources/bundles/BundleBuildData.h"

#include <algorithm>

#include "engine/template/AssetFields.h"

namespace Utility::Resource {

ENGINE_ASSET(BundleGroupData);

}  // namespace Utility::Resource

ENGINE_ASSET(AssetBundleShaderData);
ENGINE_ASSET(AssetBundleDepSpriteAtlasData);

std::vector<std::string> AssetBundleShaderData::GetExclusiveShaderList(const std::vector<std::string>& shaders) const {
    std::vector<std::string> exclusive;
    // Stored a, b, c against a given b leaves a, c, in the stored order.
    std::ranges::copy_if(_ShaderList.Get(), std::back_inserter(exclusive), [&shaders](const std::string& shader) {
        return std::ranges::find(shaders, shader) == shaders.end();
    });
    return exclusive;
}
