#pragma once

#include "engine/view/Layers.h"
#include "services/input/TapableObejct.h"

namespace Utility::Input {

/// Finds what a tap in the scene hits. Scene data binds it to the taps of the finger layer.
class FingerTapOn3DObject : public Engine::Component {
public:
    /// Where the target of the tap is, seen from the collider that was hit. The nearest one counts.
    enum class SearchType { GetComponent = 0, GetComponentInParent = 1, GetComponentInChildren = 2 };

    Engine::Field<SearchType> search{this, "search"};
    Engine::Field<Engine::LayerMask> layerMask{this, "layerMask", Engine::RayCastLayers};
    /// The target of the last tap, or null when that hit no target.
    Engine::Ref<TapableObejct> lastTapableObejct;

    void OnFingerTap(const Engine::FingerPtr& finger);
};

}  // namespace Utility::Input
