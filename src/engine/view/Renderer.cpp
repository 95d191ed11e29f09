/*
 * Holds what renderers share: their materials, their place in a detail group and the conversion of
 * local boxes to world boxes. Enabling and disabling joins and leaves Visibility, while
 * DetailGroup writes the level bits that IsInDetailFor tests.
 */
#include "engine/view/Renderer.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/view/DetailGroup.h"
#include "engine/view/Visibility.h"

namespace Engine {

ENGINE_COMPONENT(Renderer);

std::shared_ptr<Material> Renderer::SharedMaterial() const {
    return materials.Empty() ? nullptr : materials[0].Get();
}

void Renderer::SetMaterial(std::shared_ptr<Material> material) {
    if (materials.Empty()) materials.Resize(1);
    materials[0] = std::move(material);
}

std::shared_ptr<Material> Renderer::OwnMaterial(std::size_t index) {
    if (index >= materials.Size() || !materials[index].Get()) return nullptr;
    // A reference to the slot itself, so that the assignment below puts the copy into the list.
    std::shared_ptr<Material>& material = materials[index].Get();
    // Compares pointers, so a later call returns the same copy, while a shared material set since
    // then is copied anew.
    if (std::ranges::find(_ownMaterials, material) == _ownMaterials.end()) {
        material = std::make_shared<Material>(*material);
        material->name += " (Instance)";
        _ownMaterials.push_back(material);
    }
    return material;
}

bool Renderer::IsInDetailFor(const Camera& camera) const {
    if (!_detailGroup) return true;
    const std::optional<std::size_t> level = _detailGroup->LevelFor(camera);
    // Without a level the renderer is hidden. One listed in levels 0 and 2 holds the bits 101 and
    // is seen at 0 and 2 but not at 1.
    return level && (_detailLevels >> *level & 1);
}

void Renderer::OnEnabled() {
    GetRuntime().Service<Visibility>().Join(*this);
}

void Renderer::OnDisabled() {
    GetRuntime().Service<Visibility>().Leave(*this);
}

Matrix Renderer::ObjectToWorld() const {
    const Transform& transform = GetTransform();
    return Matrix::FromAxes(transform.VectorToWorld(Vector3::Right()), transform.VectorToWorld(Vector3::Up()),
                            transform.VectorToWorld(Vector3::Forward()), transform.Position());
}

Bounds Renderer::ToWorld(const Bounds& local) const {
    const Transform& transform = GetTransform();
    const Vector3 right = transform.VectorToWorld({local.size.x, 0, 0}),
                  up = transform.VectorToWorld({0, local.size.y, 0}),
                  forward = transform.VectorToWorld({0, 0, local.size.z});
    // Adds up how far the three turned sides stretch along one world axis. A box of 2 by 2 by 0
    // turned 45 degrees about z reaches 1.41 + 1.41 = 2.83 along x.
    const auto reach = [&](float Vector3::*axis) {
        return std::abs(right.*axis) + std::abs(up.*axis) + std::abs(forward.*axis);
    };
    return {transform.ToWorld(local.center), {reach(&Vector3::x), reach(&Vector3::y), reach(&Vector3::z)}};
}

}  // namespace Engine
