#pragma once

#include "engine/maths/Vector.h"
#include "engine/object/Component.h"

namespace Utility {

/// Keeps an upright sign readable: turns it about the vertical so that it looks away from the main camera.
class LookAtMainCamera : public Engine::Component {
public:
    void OnFrame() override;

private:
    Engine::Vector3 _directionCache;  ///< in which it was turned last
};

}  // namespace Utility
