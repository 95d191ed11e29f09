#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/object/SceneObject.h"

namespace Engine {

class Mesh;
class MeshRenderer;

/// Bakes the meshes of several objects into one, with a part for each material. The objects stay as they are.
class MeshCombiner final : public Component {
public:
    /// Their own mesh renderers, not those of their children.
    void Add(std::span<SceneObject* const> objects);
    /// Bakes all that was added, as it stands in the world now.
    void Apply();
    /// An object at the origin whose first child draws the mesh. Null until something was baked.
    SceneObject* Result() const { return _result; }
    /// Forgets the objects and empties the mesh.
    void ClearMesh();
    /// Also ends the result.
    void DestroyMesh();

private:
    MeshRenderer& ResultRenderer();

    std::vector<Ref<MeshRenderer>> _sources;
    std::shared_ptr<Mesh> _mesh;
    Ref<SceneObject> _result;
};

}  // namespace Engine
