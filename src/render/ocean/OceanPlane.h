#pragma once

#include "engine/view/MeshRenderer.h"

/// Gives the renderer of a flat sea its mesh: a disc of radius 1, which the sea's shader lays around the eye and
/// stretches to the end of the view. Its rings lie closer towards the middle, so that what changes slowly across the
/// picture can be worked out for the vertices alone.
class OceanPlane : public Engine::Component {
public:
    using Requires = Engine::Companions<Engine::MeshRenderer>;

    void OnCreated() override;
};
