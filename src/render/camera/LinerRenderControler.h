#pragma once

#include "engine/maths/Vector.h"
#include "engine/object/Component.h"

namespace Engine {
class LineRenderer;
}

/// For a test of many lines: keeps the line of its object stretched from there to a point that all of them share.
class LinerRenderControler : public Engine::Component {
public:
    /// A service of the runtime.
    struct Target {
        Engine::Vector3 _targetPosition;
    };

    void OnStart() override;
    void OnFrame() override;

private:
    Engine::Ref<Engine::LineRenderer> _lineRender;
};
