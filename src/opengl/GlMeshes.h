#pragma once

#include "engine/render/GraphicsOrder.h"
#include "opengl/DeviceCopies.h"
#include "opengl/GlObject.h"

namespace Engine {

class Log;

/// The device's triangles: meshes, which are uploaded when they are new or changed, and batches, which pass through.
class GlMeshes {
public:
    /// What each vertex shader begins with.
    static const std::string_view Attributes;

    /// A range of the triangles that are bound.
    struct Triangles {
        std::size_t first = 0, corners = 0;

        void Draw() const;
    };

    explicit GlMeshes(Log& log);

    /// None for a part that the mesh does not have. A mesh whose lists do not fit together has none, and is logged.
    Triangles Bind(const Mesh& mesh, int part);
    Triangles Bind(std::span<const BatchVertex> vertices, std::span<const std::uint32_t> triangles);

    void DropOrphans() { _copies.DropOrphans(); }
    std::size_t Count() const { return _copies.Size(); }

private:
    struct Copy {
        GlVertexArray layout;
        GlBuffer vertices, triangles;
        std::vector<Triangles> parts;
    };

    void Upload(const Mesh& mesh, Copy& copy);

    Log& _log;
    DeviceCopies<Copy> _copies;
    Copy _batch;
};

}  // namespace Engine
