/*
 * Keeps meshes and batches in OpenGL buffers and returns Triangles, a range within the index
 * buffer that is bound. Each Bind leaves its vertex array bound, so Triangles must be drawn before
 * the next Bind. A mesh has buffers of its own that are filled again only when its revision
 * changes, while all batches share one set that is refilled each time. Attributes that a mesh or
 * batch lacks are read from constants.
 */
#include "opengl/GlMeshes.h"

#include "engine/loop/Log.h"

namespace Engine {

const std::string_view GlMeshes::Attributes = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 tangent;
layout(location = 3) in vec4 color;
layout(location = 4) in vec2 coordinate;
layout(location = 5) in vec2 secondCoordinate;
layout(location = 6) in vec4 copyPlace;
layout(location = 7) in vec4 copyShape;
layout(location = 8) in vec4 copyColor;
layout(location = 9) in vec2 thirdCoordinate;
)";

namespace {

// Counts up from 0 and must agree with the numbers in Attributes, so a new name belongs at the end
// of both.
enum Location : GLuint {
    Position,
    Normal,
    Tangent,
    VertexColor,
    Coordinate,
    SecondCoordinate,
    CopyPlace,
    CopyShape,
    CopyColor,
    ThirdCoordinate
};

/// OpenGL takes places in buffers as pointers.
const void* BufferPlace(std::size_t bytes) {
    return reinterpret_cast<const void*>(bytes);
}

/// What shaders read where vertices bring nothing. Drawing from a list leaves these undefined.
void SetMissingAttributes() {
    // These values belong to the context and not to a vertex array, so each Bind sets them again.
    // They have no effect where an array is enabled.
    glVertexAttrib3f(Normal, 0, 0, -1);
    glVertexAttrib4f(Tangent, 1, 0, 0, -1);
    glVertexAttrib4f(VertexColor, 1, 1, 1, 1);
    glVertexAttrib2f(Coordinate, 0, 0);
    glVertexAttrib2f(SecondCoordinate, 0, 0);
    glVertexAttrib4f(CopyPlace, 0, 0, 0, 1);
    glVertexAttrib4f(CopyShape, 0, 0, 0, 0);
    glVertexAttrib4f(CopyColor, 1, 1, 1, 1);
    glVertexAttrib2f(ThirdCoordinate, 0, 0);
}

// A view of one list of a mesh, valid only while that list is unchanged. Its elements must consist
// of floats alone: 12 bytes give 3 floats for each vertex.
struct VertexList {
    template <class Floats>
    VertexList(Location location_, const std::vector<Floats>& list)
        : location(location_),
          floats(sizeof(Floats) / sizeof(float)),
          size(list.size()),
          bytes(std::as_bytes(std::span(list))) {}

    Location location;
    GLint floats;
    std::size_t size;
    std::span<const std::byte> bytes;
};

bool NamesOnlyItsVertices(const Mesh& mesh) {
    // The cast turns a negative corner into a huge number, so one comparison rejects both ends.
    // This keeps OpenGL from reading beyond the buffer.
    const auto isVertex = [&](int corner) { return std::size_t(corner) < mesh.vertices.size(); };
    return std::ranges::all_of(mesh.triangles, [&](const auto& part) { return std::ranges::all_of(part, isVertex); });
}

}  // namespace

void GlMeshes::Triangles::Draw() const {
    // The place is in bytes: first = 6 starts at byte 24. A mesh without copies has copies = 0 and
    // is still drawn once.
    glDrawElementsInstanced(GL_TRIANGLES, GLsizei(corners), GL_UNSIGNED_INT, BufferPlace(first * sizeof(GLuint)),
                            std::max(GLsizei(copies), 1));
}

GlMeshes::GlMeshes(Log& log) : _log(log) {
    glBindVertexArray(_batch.layout);
    glBindBuffer(GL_ARRAY_BUFFER, _batch.vertices);
    // The vertex array remembers this binding, so binding the layout later brings the index buffer
    // along. The vertex buffer is remembered only through the attribute pointers.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _batch.triangles);
    const auto describe = [](Location location, GLint count, GLenum type, std::size_t offset) {
        glEnableVertexAttribArray(location);
        // Types other than float are scaled to the range 0 to 1, so a colour byte of 255 is read
        // as 1.
        glVertexAttribPointer(location, count, type, type != GL_FLOAT, sizeof(BatchVertex), BufferPlace(offset));
    };
    describe(Position, 3, GL_FLOAT, offsetof(BatchVertex, position));
    describe(VertexColor, 4, GL_UNSIGNED_BYTE, offsetof(BatchVertex, color));
    describe(Coordinate, 2, GL_FLOAT, offsetof(BatchVertex, coordinate));
    describe(SecondCoordinate, 2, GL_FLOAT, offsetof(BatchVertex, secondCoordinate));
}

GlMeshes::Triangles GlMeshes::Bind(const Mesh& mesh, int part, std::span<const MeshCopy> copies) {
    const auto [copy, isStale] = _copies.Find(mesh.revision);
    // Must come before Upload and BindCopies, whose attribute settings and index buffer go into
    // the vertex array that is bound.
    glBindVertexArray(copy.layout);
    if (isStale) Upload(mesh, copy);
    // The layout remembers whether its copy attributes are on. BindCopies therefore also runs once
    // without copies after a draw that had some, to turn them off; otherwise the next draw would
    // read old copies.
    if (std::exchange(copy.readsCopies, !copies.empty()) || !copies.empty()) BindCopies(copies);
    SetMissingAttributes();
    // A part out of range, or any part of a mesh that Upload refused, gives no corners.
    Triangles triangles = std::size_t(part) < copy.parts.size() ? copy.parts[std::size_t(part)] : Triangles();
    triangles.copies = copies.size();
    return triangles;
}

void GlMeshes::BindCopies(std::span<const MeshCopy> copies) {
    glBindBuffer(GL_ARRAY_BUFFER, _meshCopies);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(copies.size_bytes()), copies.data(), GL_STREAM_DRAW);
    const auto describe = [&](Location location, GLenum type, std::size_t offset) {
        (copies.empty() ? glDisableVertexAttribArray : glEnableVertexAttribArray)(location);
        // The buffer is shared by all meshes, but each vertex array has pointers of its own, so
        // they are set for each one.
        glVertexAttribPointer(location, 4, type, type != GL_FLOAT, sizeof(MeshCopy), BufferPlace(offset));
        // Steps on once per copy and not once per vertex.
        glVertexAttribDivisor(location, 1);
    };
    describe(CopyPlace, GL_FLOAT, offsetof(MeshCopy, place));
    describe(CopyShape, GL_FLOAT, offsetof(MeshCopy, shape));
    describe(CopyColor, GL_UNSIGNED_BYTE, offsetof(MeshCopy, color));
}

// The numbers in triangles must be below the count of vertices, as they go to OpenGL as they are.
GlMeshes::Triangles GlMeshes::Bind(std::span<const BatchVertex> vertices, std::span<const std::uint32_t> triangles) {
    glBindVertexArray(_batch.layout);
    glBindBuffer(GL_ARRAY_BUFFER, _batch.vertices);
    // New storage each time, so that nothing waits for the drawing of the batch before.
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size_bytes()), vertices.data(), GL_STREAM_DRAW);
    // Fills the index buffer of the bound layout, so without the binding above it would overwrite
    // that of another mesh.
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(triangles.size_bytes()), triangles.data(), GL_STREAM_DRAW);
    SetMissingAttributes();
    return {0, triangles.size()};
}

void GlMeshes::Upload(const Mesh& mesh, Copy& copy) {
    // Cleared first, so that a refused mesh draws nothing instead of its old parts. Bind has noted
    // the revision by then, so the refusal is logged once for each change and not for each draw.
    copy.parts.clear();
    const VertexList lists[] = {{Position, mesh.vertices},
                                {Normal, mesh.normals},
                                {Tangent, mesh.tangents},
                                {VertexColor, mesh.colors},
                                {Coordinate, mesh.coordinates},
                                {SecondCoordinate, mesh.secondCoordinates},
                                {ThirdCoordinate, mesh.thirdCoordinates}};
    // A list may be missing, but one that is there needs an entry for each vertex.
    const auto fits = [&](const VertexList& list) { return list.size == 0 || list.size == mesh.vertices.size(); };
    if (!std::ranges::all_of(lists, fits) || !NamesOnlyItsVertices(mesh)) {
        _log.Write(LogLevel::Error, "The lists of the mesh \"" + mesh.name + "\" do not fit its vertices");
        return;
    }

    // Written list by list, so that a mesh which changes in each frame takes no memory here.
    std::size_t bytes = 0, corners = 0;
    for (const VertexList& list : lists) bytes += list.bytes.size();
    glBindBuffer(GL_ARRAY_BUFFER, copy.vertices);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(bytes), nullptr, GL_STATIC_DRAW);
    std::size_t place = 0;
    for (const VertexList& list : lists) {
        (list.size > 0 ? glEnableVertexAttribArray : glDisableVertexAttribArray)(list.location);
        // The lists lie one after another. With 4 vertices, positions of 3 floats start at 0,
        // normals at 48 and coordinates of 2 floats at 96, for 128 bytes in all; empty lists take
        // no room.
        glVertexAttribPointer(list.location, list.floats, GL_FLOAT, GL_FALSE, 0, BufferPlace(place));
        glBufferSubData(GL_ARRAY_BUFFER, GLintptr(place), GLsizeiptr(list.bytes.size()), list.bytes.data());
        place += list.bytes.size();
    }

    for (const std::vector<int>& part : mesh.triangles) {
        // Parts of 6 and 3 corners become {0, 6} and {6, 3}, counted in corners and not in bytes.
        copy.parts.push_back({corners, part.size()});
        corners += part.size();
    }
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, copy.triangles);
    // The corners are stored as int and drawn as unsigned, which is the same for them since none
    // is negative.
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(corners * sizeof(int)), nullptr, GL_STATIC_DRAW);
    for (std::size_t part = 0; part < copy.parts.size(); ++part) {
        const std::span<const int> list = mesh.triangles[part];
        glBufferSubData(GL_ELEMENT_ARRAY_BUFFER, GLintptr(copy.parts[part].first * sizeof(int)),
                        GLsizeiptr(list.size_bytes()), list.data());
    }
}

}  // namespace Engine
