#pragma once

#include "engine/maths/Vector.h"
#include "engine/object/Tracked.h"

class ShipPreview;
namespace Engine {
class Camera;
class Template;
}  // namespace Engine

/// What lies behind a window that shows a ship. From opening to closing, the preview's camera is the main one; the
/// scene that it covers rests, and the main HUD is hidden.
class ShipPreviewStage {
public:
    ShipPreview& Open(const Engine::Template& shipPreviewTemplate, const Engine::Vector3& location);
    /// Destroys the preview at once.
    void Close();
    /// Null while it is closed.
    ShipPreview* Preview() const { return _shipPreview; }

private:
    /// With its camera the covered scene also stops following fingers.
    void SetCoveredSceneEnabled(bool enabled) const;

    Engine::Ref<ShipPreview> _shipPreview;
    Engine::Ref<Engine::Camera> _preCamera;
    bool _hasHiddenMainUi = false;
};
