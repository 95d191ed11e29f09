#include "engine/assets/AssetReaders.h"
#include "engine/loop/Runtime.h"
#include "engine/render/Material.h"

namespace Engine {

namespace {

/// Fields name shaders as materials do: "Ocean/Depth".
std::shared_ptr<Asset> FindShaderAsset(std::string_view name) {
    const std::shared_ptr<Shader>& shader = Service<Shaders>().Find(name);
    return shader->source ? shader : nullptr;
}

[[maybe_unused]] const bool findsShaders = AssetReaders::AddStandIn<Shader>(&FindShaderAsset);

}  // namespace

}  // namespace Engine
