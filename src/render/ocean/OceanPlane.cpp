/*
 * Builds a flat disc of 37 rings with 32 vertices each and hands it to the MeshRenderer.
 */
#include "render/ocean/OceanPlane.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(OceanPlane);

void OceanPlane::OnCreated() {
    HOTFIX(OnCreated);
    constexpr int rings = 36, spokes = 32;
    constexpr float growth = 1.22f;
    const auto disc = std::make_shared<Engine::Mesh>();
    disc->name = "Ocean Plane";
    std::vector<int>& corners = disc->triangles.emplace_back();
    for (int ring = 0; ring <= rings; ++ring) {
        // Each ring is 1.22 times as wide as the one inside it: ring 36 has radius 1, ring 35
        // about 0.82, ring 1 about 0.001. The vertices of ring 0 all lie in the centre.
        const float radius = ring == 0 ? 0 : std::pow(growth, float(ring - rings));
        for (int spoke = 0; spoke < spokes; ++spoke) {
            const float angle = 2 * Engine::Pi * float(spoke) / spokes;
            disc->vertices.emplace_back(radius * std::sin(angle), 0, radius * std::cos(angle));
            // The modulo closes the ring, as spoke 0 follows spoke 31.
            const int here = ring * spokes + spoke, beside = ring * spokes + (spoke + 1) % spokes;
            if (ring < rings)
                corners.insert(corners.end(), {here, here + spokes, beside + spokes, beside + spokes, beside, here});
        }
    }
    // The shader stretches the disc, so bounds of its true size could get it culled while it is in
    // view.
    disc->bounds.size = {1e8f, 1, 1e8f};
    Get<Engine::MeshRenderer>()->mesh = disc;
}
