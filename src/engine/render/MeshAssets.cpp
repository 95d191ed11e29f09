#include "engine/assets/AssetReaders.h"
#include "engine/render/Mesh.h"

namespace Engine {

namespace {

/// "Meshes/Square" has no file: sides of one unit along x and y, facing backwards, with the whole texture on it.
std::shared_ptr<Asset> MakeBuiltInMesh(std::string_view path) {
    if (path != "Meshes/Square") return nullptr;
    auto square = std::make_shared<Mesh>();
    square->vertices = {{-0.5f, -0.5f}, {-0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}};
    square->coordinates = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    square->triangles = {{0, 1, 2, 2, 3, 0}};
    square->FitBounds();
    return square;
}

[[maybe_unused]] const bool makesMeshes = AssetReaders::AddStandIn<Mesh>(&MakeBuiltInMesh);

}  // namespace

}  // namespace Engine
