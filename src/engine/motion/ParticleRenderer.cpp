/*
 * Turns the particles that a ParticleSystem works out for the current moment into copies of a mesh
 * or into squares, and keeps none of them. The system enters itself in _system when it is created;
 * without it nothing is drawn. ParticleSystem::Play switches the late frame step on, and the step
 * switches itself off once no particle can be out.
 */
#include "engine/motion/ParticleRenderer.h"

#include "engine/motion/ParticleSystem.h"
#include "engine/object/Transform.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/RendererShape.h"

namespace Engine {

ENGINE_COMPONENT(ParticleRenderer);

namespace {

void AddParticleSquare(RendererShape& shape, const Vector3& center, const Vector3& right, const Vector3& up,
                       Pixel color) {
    // Taken before the corners are added, since the triangles count from the first of them and the
    // shape may hold squares already.
    const auto first = std::uint32_t(shape.vertices.size());
    shape.vertices.insert(shape.vertices.end(), {{center - right - up, color, {0, 0}},
                                                 {center - right + up, color, {0, 1}},
                                                 {center + right + up, color, {1, 1}},
                                                 {center + right - up, color, {1, 0}}});
    for (const std::uint32_t corner : {0, 1, 2, 2, 3, 0}) shape.triangles.push_back(first + corner);
}

}  // namespace

Bounds ParticleRenderer::WorldBounds() const {
    Bounds bounds = _system ? _system->Reach(stretch) : ToWorld({{}, Vector3::One()});
    if (liesFlat) {
        bounds.center.y = level;
        bounds.size.y = 0;
    }
    return bounds;
}

void ParticleRenderer::FillShape(RendererShape& shape, const Matrix& worldToCamera) const {
    if (!_system) return;
    // Without a model, or with one that has no MeshRenderer at its root, squares are drawn
    // instead.
    if (const MeshRenderer* const copied = model.Get() ? model.Get()->Prototype().Get<MeshRenderer>() : nullptr) {
        _system->ForParticles([&](const Particle& particle) {
            const Vector3& at = particle.position;
            // With a full size of 0.5, a vertical speed of 2 and a stretch of 0.1 this is 1 + 0.2
            // / 0.5 = 1.4. Only particles with a size above 0 are visited, so fullSize is not 0.
            const float tallness = 1 + std::abs(particle.velocity.y) * stretch / particle.fullSize;
            shape.copies.push_back({{at.x, at.y, at.z, particle.size},
                                    {tallness, particle.chance, particle.age, 0},
                                    ToPixel(particle.color)});
        });
        if (!shape.copies.empty()) shape.mesh = copied->mesh.Get().get();
        return;
    }
    const Matrix cameraToWorld = worldToCamera.Inverse();
    const Vector3 facing = liesFlat ? Vector3::Up() : Normalized(cameraToWorld.Direction(Vector3::Forward()));
    const Vector3 upright = liesFlat ? Vector3::Forward() : Normalized(cameraToWorld.Direction(Vector3::Up()));
    _system->ForParticles([&](const Particle& particle) {
        // The part of the velocity along the line of sight is taken out, so that the square stays
        // flat towards the eye. Half the stretch is enough because the smear is added at both
        // ends.
        const Vector3 smear = (particle.velocity - facing * Dot(particle.velocity, facing)) * (stretch / 2);
        // A particle that rests or flies straight along the line of sight has no smear to give a
        // direction.
        const Vector3 up = Normalized(smear) == Vector3() ? upright : Normalized(smear);
        const Vector3& at = particle.position;
        AddParticleSquare(shape, {at.x, liesFlat ? level.Get() : at.y, at.z}, Cross(facing, up) * particle.size,
                          up * particle.size + smear, ToPixel(particle.color));
    });
}

void ParticleRenderer::OnLateFrame() {
    if (_system && _system->IsAlive())
        _system->NoteWay();
    else
        SetStepping(false);
}

}  // namespace Engine
