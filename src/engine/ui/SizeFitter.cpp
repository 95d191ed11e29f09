/*
 * Holds two ways to size a rectangle. The content fitter marks its rectangle for layout and takes
 * on the wished size when Arrange is called for an axis. The aspect fitter stays outside layout
 * and corrects the size at once, on each resize it hears of.
 */
#include "engine/ui/SizeFitter.h"

namespace Engine {

ENGINE_COMPONENT(ContentSizeFitter);
ENGINE_COMPONENT(AspectRatioFitter);

void ContentSizeFitter::SetHorizontalFit(Fit fit) {
    if (_horizontalFit.Change(fit)) Layout::Mark(*GetTransform().AsRect());
}

void ContentSizeFitter::SetVerticalFit(Fit fit) {
    if (_verticalFit.Change(fit)) Layout::Mark(*GetTransform().AsRect());
}

void ContentSizeFitter::Arrange(Axis axis) {
    const Fit fit = axis == Axis::Horizontal ? _horizontalFit : _verticalFit;
    if (fit == Fit::Unconstrained) return;
    RectTransform& rect = *GetTransform().AsRect();
    const LayoutWish wish = Layout::WishOf(rect, axis);
    rect.SetSize(axis, fit == Fit::MinSize ? wish.least : wish.preferred);
}

void AspectRatioFitter::SetMode(Mode mode) {
    if (_aspectMode.Change(mode)) Apply();
}

void AspectRatioFitter::SetAspectRatio(float ratio) {
    if (_aspectRatio.Change(std::clamp(ratio, 0.001f, 1000.0f))) Apply();
}

void AspectRatioFitter::OnEnabled() {
    _listener = GetTransform().AsRect()->onResized.Add(this, &AspectRatioFitter::Apply);
    Apply();
}

void AspectRatioFitter::OnDisabled() {
    GetTransform().AsRect()->onResized.Remove(_listener);
}

void AspectRatioFitter::Apply() {
    // SetSize below can raise `onResized`, which calls this again; the flag ends that loop. Each
    // case leaves by break, since a return would keep the flag set.
    if (_applying || !IsActiveAndEnabled()) return;
    _applying = true;
    RectTransform& rect = *GetTransform().AsRect();
    // A value set through the field has not passed the clamp in SetAspectRatio, and zero would
    // break the divisions.
    const float ratio = std::max(_aspectRatio.Get(), 0.001f);
    switch (_aspectMode) {
        case Mode::None:
            break;
        case Mode::WidthControlsHeight:
            rect.SetSize(Axis::Vertical, rect.Width() / ratio);
            break;
        case Mode::HeightControlsWidth:
            rect.SetSize(Axis::Horizontal, rect.Height() * ratio);
            break;
        case Mode::FitInParent:
        case Mode::EnvelopeParent: {
            const RectTransform* parent = rect.ParentRect();
            if (!parent) break;
            // The anchors span the parent, so that its changes arrive here as changes of the own size.
            rect.Stretch();
            const Vector2 room = parent->Size();
            // In a parent of 300 by 100 with ratio 2, full height needs a width of 200. Fitting
            // takes 200 by 100, enveloping 300 by 150.
            const bool fullHeight = (room.y * ratio < room.x) == (_aspectMode == Mode::FitInParent);
            rect.SetSize(fullHeight ? Vector2{room.y * ratio, room.y} : Vector2{room.x, room.x / ratio});
            break;
        }
    }
    _applying = false;
}

}  // namespace Engine
