#pragma once

#include <memory>
#include <optional>

#include "engine/maths/Matrix.h"
#include "engine/maths/Quaternion.h"

namespace Engine {
class Material;
class Mesh;
class Template;
}  // namespace Engine

namespace GridMap {

/// Shows the first mesh of a template without making a copy of it.
class DrawMeshObject {
public:
    /// None without a template, or for one without a mesh.
    static std::optional<DrawMeshObject> Create(const std::shared_ptr<Engine::Template>& go);

    const std::shared_ptr<Engine::Template>& TargetTemplate() const { return _template; }
    /// Position, rotation and scale.
    void UpdateState(Engine::Vector3 p, Engine::Quaternion q, Engine::Vector3 s);
    /// In this frame.
    void Draw() const;

private:
    std::shared_ptr<Engine::Template> _template;
    std::shared_ptr<const Engine::Mesh> _mesh;
    std::shared_ptr<const Engine::Material> _material;
    Engine::Matrix _matrix;
};

}  // namespace GridMap
