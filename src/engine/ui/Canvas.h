#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/ui/RectTransform.h"
#include "engine/view/Camera.h"

namespace Engine {

/// What the widgets below it are drawn on.
///
/// An outermost canvas that is not in the world takes its place, size and scale from the screen or from the view of its
/// camera, at once when it is set up and then before every layout. A canvas inside another one is drawn with it, unless
/// it overrides the sorting. One that is moved from the view of its camera into the world, as windows are to be hidden,
/// keeps the size of that view and is seen by that camera alone.
class Canvas final : public Component {
public:
    using Requires = Companions<RectTransform>;
    enum class Mode {
        ScreenOverlay,  ///< over everything else; one unit is a pixel times the scale factor
        ScreenCamera,   ///< fills the view of its camera, some way in front of it; without a camera like an overlay
        World,          ///< stands in the world wherever its transform is
    };

    Mode GetMode() const { return _mode; }
    void SetMode(Mode mode);
    /// Pointers reach a canvas in the world through it as well, or through the main camera when there is none.
    Camera* WorldCamera() const { return _worldCamera; }
    void SetWorldCamera(Camera* camera);
    void SetPlaneDistance(float distance);
    /// Pixels for each unit of the canvas; a CanvasScaler on the same object sets it.
    float ScaleFactor() const { return _scaleFactor; }
    void SetScaleFactor(float factor);

    /// Canvases are drawn in the order of their layers (see SortingLayers), then of their numbers.
    Field<std::string> sortingLayerName{this, "sortingLayerName", "Default"};
    Field<int> sortingOrder{this, "sortingOrder"};
    Field<bool> overrideSorting{this, "overrideSorting"};  ///< of a canvas inside another one
    /// How many pixels of a sprite with 100 pixels a unit make one unit here.
    Field<float> referencePixelsPerUnit{this, "referencePixelsPerUnit", 100};

    /// The nearest canvas of a rectangle, or null.
    static Canvas* Of(const RectTransform& rect);
    /// The outermost canvas; this one when there is none around it.
    Canvas& Root();
    bool IsRoot() { return &Root() == this; }
    /// The canvas whose layer and order count: this one or one around it.
    Canvas& SortedWith();

    /// Whether it is drawn over all that cameras draw.
    bool IsOverlay() { return Root().IsFlatOnScreen(); }
    /// Whether an outermost canvas has the size of its camera's view, wherever it stands.
    bool FitsCamera() const { return _worldCamera && _fittedTo.has_value(); }

    /// The place of a canvas that sorts by itself, both for drawing and for pointers: later ones lie in front.
    struct Order {
        bool isOverlay;
        float cameraDepth;
        int layer, number;
        float nearness;         ///< the distance in front of the camera, negated
        std::uint64_t enabled;  ///< settles ties
        friend auto operator<=>(const Order&, const Order&) = default;
    };
    /// As a camera sees it; without one, the camera through which pointers reach it.
    Order GetOrder(const Camera* camera = nullptr);

    /// The line in the world that lies under a point of the screen; nothing for a canvas in the world that no camera
    /// sees.
    std::optional<Ray> RayAt(Vector2 screenPoint);
    Vector2 ToScreen(const Vector3& worldPoint);
    /// Where a line meets the plane of a rectangle, in its own space; nothing when it is seen from its edge.
    static std::optional<Vector2> Meet(const RectTransform& rect, const Ray& ray);
    /// Where the point of the screen lies on a rectangle, in its own space.
    static std::optional<Vector2> ToLocal(const RectTransform& rect, Vector2 screenPoint);
    /// Whether the point lies within the rectangle, seen through its canvas.
    static bool Contains(const RectTransform& rect, Vector2 screenPoint);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldSet(std::string_view) override { Place(); }

private:
    friend class Canvases;

    void Place();
    void Fit(Vector2 screen, const Camera* camera);
    bool IsFlatOnScreen() const {
        return _mode == Mode::ScreenOverlay || (_mode == Mode::ScreenCamera && !_worldCamera);
    }
    /// The one that shows it, or null for an overlay.
    const Camera* Eye() const;

    Field<Mode> _mode{this, "renderMode"};
    Field<Camera> _worldCamera{this, "worldCamera", Unset::StaysEmpty};
    Field<float> _planeDistance{this, "planeDistance", 100};
    Field<float> _scaleFactor{this, "scaleFactor", 1};
    std::optional<Vector2> _fittedTo;  ///< the size of its camera's view when it was last fitted to that
    std::uint64_t _enabledAs = 0;
};

/// All acting canvases, a service of the runtime.
class Canvases {
public:
    explicit Canvases(Runtime& runtime);

    std::span<Canvas* const> All() const { return _all; }
    /// Fits all outermost canvases to the screen and their cameras.
    void Place();

private:
    friend class Canvas;
    std::vector<Canvas*> _all;  ///< in the order in which they were enabled
    std::uint64_t _enablings = 0;
};

}  // namespace Engine
