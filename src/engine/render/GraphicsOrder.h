#pragma once

#include <array>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <variant>
#include <vector>

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"

namespace Engine {

class Renderer;

/// Where drawings go: up to four colour textures at once, or the screen when there is none. Without a depth texture of
/// its own, the first colour texture's depth buffer is used. Choosing targets widens the viewport to all of them
/// and ends any clip.
struct RenderTargets {
    std::array<std::shared_ptr<Texture>, 4> colors;
    std::shared_ptr<Texture> depth;
    friend bool operator==(const RenderTargets&, const RenderTargets&) = default;
};

/// Clears the viewport.
struct ClearTargets {
    enum class To { Color, Sky, NoColor };  ///< the sky is that of the render settings
    To to = To::Color;
    Color color = Color::Clear();
    bool depth = true;  ///< and the stencil
};

/// The eye that later drawings are seen through.
struct UseView {
    Matrix worldToCamera, projection;
    Rect viewport;  ///< in pixels of the target
    // Draws renderers instead of the materials' own shaders: the variant whose tag of this name has the same value.
    std::shared_ptr<const Shader> replacementShader;
    std::string replacementTag;
};

/// Limits later drawings to a part of the target, until the next clip. The default one ends all limits.
struct UseClip {
    /// Each pixel has a stencil level, 0 at first. Nested shapes raise it one after the other, and lower it again.
    /// The levels are part of the depth buffer: in a target without one they limit nothing.
    enum class Stencil {
        Off,
        Inside,  ///< draws only on pixels of this level
        Raise,   ///< draws no colour: pixels of this level that the shader does not discard go up by one
        Lower,   ///< the same, down by one
    };

    std::optional<Rect> scissor;  ///< in pixels of the target; its edges are rounded
    Stencil stencil = Stencil::Off;
    int level = 0;
    friend bool operator==(const UseClip&, const UseClip&) = default;
};

constexpr int AllPasses = -1;

struct DrawMesh {
    std::shared_ptr<const Mesh> mesh;
    std::shared_ptr<const Material> material;
    Matrix placement;
    int part = 0;  ///< which of the mesh's lists of triangles
    int pass = AllPasses;
    ShaderValues values;  ///< stand before those of the material
};

/// Draws one part of a renderer of the scene, of whatever kind. Only for orders that are run at once.
struct DrawRenderer {
    const Renderer* renderer;
    const Material* material;
    int part = 0;
};

struct BatchVertex {
    Vector3 position;
    Pixel color;
    Vector2 coordinate, secondCoordinate;
};

/// Draws triangles that are made anew for each frame, such as those of a canvas. Only for orders that are run at once.
struct DrawBatch {
    std::span<const BatchVertex> vertices;
    std::span<const std::uint32_t> triangles;  ///< three places in `vertices` each
    const Material* material;
    const Texture* texture = nullptr;  ///< the shader finds it as _MainTex; null for that of the material
    Matrix placement;
};

/// Fills the whole target with what the material makes of the source, or with the source as it is. The targets in use
/// stay the same.
struct FullScreenPass {
    std::shared_ptr<Texture> source;  ///< the shader finds it as _MainTex
    std::shared_ptr<Texture> target;  ///< null for the screen
    std::shared_ptr<const Material> material;
    int pass = AllPasses;
};

/// One thing for the graphics device to do.
using GraphicsOrder =
    std::variant<RenderTargets, ClearTargets, UseView, UseClip, DrawMesh, DrawRenderer, DrawBatch, FullScreenPass>;

/// Orders that are put together once and run when their time comes; see Camera::commands.
struct CommandList {
    std::vector<GraphicsOrder> orders;

    void Add(GraphicsOrder order) { orders.push_back(std::move(order)); }
    void Clear() { orders.clear(); }
};

}  // namespace Engine
