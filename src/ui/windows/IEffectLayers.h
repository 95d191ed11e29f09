#pragma once

namespace Utility::UI {

/// A component that keeps groups of particles in their order among the canvases.
class IEffectLayers {
public:
    /// Puts each group as far above this sorting order as it says itself.
    virtual void AddLayer(int order) = 0;

protected:
    virtual ~IEffectLayers() = default;
};

}  // namespace Utility::UI
