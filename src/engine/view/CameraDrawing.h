#pragma once

#include <cstdint>
#include <vector>

namespace Engine {

class Camera;
class Graphics;
class Material;
class Renderer;
class Runtime;
struct DrawMesh;
struct SortingLayers;

/// Turns what a camera sees into orders for the graphics device: `runtime.Service<CameraDrawing>()`.
///
/// Materials with a smaller queue come first. Within a queue sorting layer and order of the renderers decide, then the
/// distance: opaque things from near to far, transparent ones from far to near.
class CameraDrawing {
public:
    explicit CameraDrawing(Runtime& runtime);

    void Draw(Camera& camera);

private:
    struct Item {
        const Renderer* renderer;  ///< null for a mesh that is drawn in this frame alone
        const DrawMesh* mesh;
        const Material* material;
        int part, queue, layer, order;
        float distance;
        std::uint64_t age;  ///< settles ties
    };

    void Collect(const Camera& camera);
    void Run(const Item& item);

    Graphics& _graphics;
    const SortingLayers& _layers;
    std::vector<Item> _items;
};

}  // namespace Engine
