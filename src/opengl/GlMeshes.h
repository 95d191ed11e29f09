#pragma once

#include "engine/view/RendererShape.h"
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
        std::size_t copies = 0;  ///< none draws them once

        void Draw() const;
    };

    explicit GlMeshes(Log& log);

    /// None for a part that the mesh does not have. A mesh whose lists do not fit together has none, and is logged.
    Triangles Bind(const Mesh& mesh, int part, std::span<const MeshCopy> copies = {});
    Triangles Bind(std::span<const BatchVertex> vertices, std::span<const std::uint32_t> triangles);

    void DropOrphans() { _copies.DropOrphans(); }
    std::size_t Count() const { return _copies.Size(); }

private:
    struct Copy {
        GlVertexArray layout;
        GlBuffer vertices, triangles;
        std::vector<Triangles> parts;
        bool readsCopies = false;
    };

    void Upload(const Mesh& mesh, Copy& copy);
    /// Into the layout that is bound.
    void BindCopies(std::span<const MeshCopy> copies);

    Log& _log;
    DeviceCopies<Copy> _copies;
    Copy _batch;
    GlBuffer _meshCopies;
};

}  // namespace Engine
