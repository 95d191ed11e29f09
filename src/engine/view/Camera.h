#pragma once

#include <array>
#include <memory>
#include <optional>

#include "engine/maths/Matrix.h"
#include "engine/object/Callback.h"
#include "engine/render/Texture.h"
#include "engine/template/Field.h"
#include "engine/view/ActiveList.h"
#include "engine/view/Layers.h"

namespace Engine {

class Camera;
class Renderer;
class Shader;
struct CommandList;

/// What a camera does to the picture that is there before it draws.
enum class ClearMode { Sky, Color, DepthOnly, Nothing };

/// The moments of one drawing, each told with the camera.
struct CameraMoments {
    CallbackList<Camera&> beforeCulling;  ///< the camera may still be moved
    CallbackList<Camera&> beforeDrawing;  ///< it is known what the camera sees
    CallbackList<Camera&> drawing;        ///< the drawing itself
    CallbackList<Camera&> afterDrawing;
};

/// Further orders for the graphics device, run at a certain point of a camera's drawing.
struct CameraCommands {
    enum class At { BeforeOpaque, BeforeTransparent, AfterTransparent };
    At at;
    std::shared_ptr<const CommandList> list;
};

/// The space that a camera sees, bounded by planes.
struct Frustum {
    std::array<Vector4, 6> planes;  ///< x, y, z dot a point, plus w, is positive inside

    /// May say yes for a box just outside a corner, never no for one that is seen.
    bool Touches(const Bounds& bounds) const;
};

/// Sees the scene along its object's forward direction and draws it once a frame while it is enabled.
///
/// Viewport points run from (0, 0), bottom left, to (1, 1); screen points are pixels from the bottom left of the whole
/// screen or target texture. The z of both is the distance in front of the camera, in world units.
class Camera final : public Component, public ActiveList<Camera>::Member {
public:
    /// The tag of the object whose camera shows the game world; see Cameras::Main.
    static constexpr std::string_view MainTag = "MainCamera";

    Field<bool> flat{this, "flat"};                     ///< without perspective
    Field<float> flatSize{this, "flatSize", 5};         ///< of a flat view: half its height in world units
    Field<float> fieldOfView{this, "fieldOfView", 60};  ///< of a perspective view: from bottom to top, in degrees
    Field<float> nearDistance{this, "nearDistance", 0.3f};
    Field<float> farDistance{this, "farDistance", 1000};
    Field<float> depth{this, "depth"};  ///< cameras draw in rising order
    Field<LayerMask> cullingMask{this, "cullingMask", EveryLayer};
    Field<ClearMode> clearMode{this, "clearMode"};
    Field<Color> backgroundColor{this, "backgroundColor"};
    Field<Rect> viewport{this, "viewport", Rect{{0, 0}, {1, 1}}};          ///< the part of the target that it fills
    Field<std::shared_ptr<Texture>> targetTexture{this, "targetTexture"};  ///< instead of the screen
    /// More colour targets beside the target texture, and a depth buffer that it shares with other cameras.
    std::vector<std::shared_ptr<Texture>> furtherTargets;
    std::shared_ptr<Texture> depthTarget;
    /// Draws everything instead of the materials' own shaders: the variant whose tag of this name has the same value.
    std::shared_ptr<Shader> replacementShader;
    std::string replacementTag;
    /// Stay until they are taken away.
    std::vector<CameraCommands> commands;

    /// Width of the view over its height: that of the part of the target that it fills, unless it is set.
    float Aspect() const;
    void SetAspect(std::optional<float> aspect) { _aspect = aspect; }

    /// Of the whole target, in pixels.
    Vector2 TargetSize() const;
    /// The part of the target that the view fills, in pixels.
    Rect PixelRect() const;

    Vector3 WorldToViewportPoint(const Vector3& worldPoint) const;
    Vector3 ViewportToWorldPoint(const Vector3& viewportPoint) const;
    Vector3 WorldToScreenPoint(const Vector3& worldPoint) const;
    Vector3 ScreenToWorldPoint(const Vector3& screenPoint) const;
    Vector3 ViewportToScreenPoint(const Vector3& viewportPoint) const;
    Vector3 ScreenToViewportPoint(const Vector3& screenPoint) const;
    /// From the near plane on.
    Ray ViewportPointToRay(Vector2 viewportPoint) const;
    Ray ScreenPointToRay(Vector2 screenPoint) const;

    // In camera space x points right, y up and z backwards. Projections take it to a cube from -1 to 1 whose z grows
    // with the distance. Both matrices follow the object and the fields unless they are set.
    Matrix WorldToCamera() const;
    void SetWorldToCamera(std::optional<Matrix> matrix) { _worldToCamera = matrix; }
    Matrix Projection() const;
    void SetProjection(std::optional<Matrix> matrix) { _projection = matrix; }
    /// The projection with its near plane replaced by a plane in camera space (normal and offset).
    Matrix ObliqueProjection(const Vector4& plane) const;
    Frustum GetFrustum() const;

    /// Draws at once, whether it is enabled or not. A camera that is drawing already does nothing.
    void Render();
    /// The renderers that it sees, in no order. Only while it draws, after the culling.
    std::span<Renderer* const> Seen() const { return _seen; }
    /// Of this camera alone; Cameras has those of all cameras.
    CameraMoments moments;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Cameras;

    std::optional<float> _aspect;
    std::optional<Matrix> _worldToCamera, _projection;
    bool _rendering = false;
    std::vector<Renderer*> _seen;
};

}  // namespace Engine
