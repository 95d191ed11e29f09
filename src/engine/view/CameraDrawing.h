#pragma once

#include <cstdint>
#include <vector>

namespace Engine {

class Camera;
class Canvas;
class CanvasDrawing;
class Graphics;
class Lighting;
class Material;
class Renderer;
class Runtime;
struct DrawMesh;
struct SortingLayers;
struct UseView;

/// Turns what a camera sees into orders for the graphics device: `runtime.Service<CameraDrawing>()`.
///
/// Materials with a smaller queue come first. Within a queue sorting layer and order of the renderers decide, then the
/// distance: opaque things from near to far, transparent ones from far to near. Canvases stand among the transparent
/// things.
class CameraDrawing {
public:
    explicit CameraDrawing(Runtime& runtime);

    void Draw(Camera& camera);
    static UseView ViewOf(const Camera& camera);

private:
    struct Item {
        const Renderer* renderer;  ///< null for a canvas, or a mesh that is drawn in this frame alone
        const DrawMesh* mesh;
        const Material* material;
        int part, queue, layer, order;
        float distance;
        std::uint64_t age;    ///< settles ties
        int objectLayer = 0;  ///< decides which sun shines on it
        Canvas* canvas = nullptr;
    };

    void Collect(const Camera& camera);
    void Run(const Item& item, const Camera& camera);

    Graphics& _graphics;
    Lighting& _lighting;
    const SortingLayers& _layers;
    CanvasDrawing& _canvases;
    std::vector<Item> _items;
};

}  // namespace Engine
