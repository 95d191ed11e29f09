/*
 * Draws solid spheres and cubes for one frame and builds the meshes for them. Setup fills the
 * shared DebugMeshes; DrawSphere and DrawCube pass one of its meshes to DrawDebugMesh, which does
 * nothing while that mesh is null. MeshCreator begins with a cube, cuts its triangles at points
 * from GetMiddlePoint, and gets the sphere by moving the cube's vertices to length 1.
 * RecalculateTangents reads normals and texture coordinates, so both must be there for each vertex
 * before it runs.
 */
#include "render/devtools/DebugMeshDrawer.h"

#include <algorithm>

#include "engine/loop/Runtime.h"
#include "engine/render/Graphics.h"
#include "engine/script/Hotfix.h"

using Engine::Mesh;
using Engine::Vector2;
using Engine::Vector3;

namespace {

struct DebugMeshes {
    std::shared_ptr<const Engine::Material> s_material = std::make_shared<Engine::Material>("CustomShader/DebugSolid");
    std::shared_ptr<const Mesh> s_solidSphere, s_solidCube;
};

void DrawDebugMesh(const std::shared_ptr<const Mesh>& mesh, const Vector3& position, const Engine::Quaternion& rotation,
                   float size, const Engine::Color& color) {
    if (!mesh) return;
    Engine::DrawMesh drawing;
    drawing.mesh = mesh;
    drawing.material = Engine::Service<DebugMeshes>().s_material;
    // The meshes reach 1 from their centre along each axis, so the scaled axes make the size a
    // sphere's radius or half a cube's edge. A cube of size 0.5 is one unit wide.
    drawing.placement = Engine::Matrix::FromAxes(rotation * Vector3{size, 0, 0}, rotation * Vector3{0, size, 0},
                                                 rotation * Vector3{0, 0, size}, position);
    drawing.values.Set("_Color", color);
    Engine::Service<Engine::Graphics>().DrawInFrame(std::move(drawing));
}

}  // namespace

void DebugMeshDrawer::Setup() {
    HOTFIX_STATIC(DebugMeshDrawer, Setup);
    auto& meshes = Engine::Service<DebugMeshes>();
    // The sphere stands for both meshes, since they are made together.
    if (meshes.s_solidSphere) return;
    MeshCreator creator;
    // Three subdivisions turn the cube's 12 triangles into 12 * 4 * 4 * 4 = 768. The cube below
    // needs none, as its faces are flat.
    meshes.s_solidSphere = creator.CreateSphere(3);
    meshes.s_solidCube = creator.CreateCube(0);
}

void DebugMeshDrawer::DrawSphere(const Vector3& position, float radius, const Engine::Color& color) {
    HOTFIX_STATIC(DebugMeshDrawer, DrawSphere, position, radius, color);
    DrawDebugMesh(Engine::Service<DebugMeshes>().s_solidSphere, position, {}, radius, color);
}

void DebugMeshDrawer::DrawCube(const Vector3& position, const Engine::Quaternion& rotation, float size,
                               const Engine::Color& color) {
    HOTFIX_STATIC(DebugMeshDrawer, DrawCube, position, rotation, size, color);
    DrawDebugMesh(Engine::Service<DebugMeshes>().s_solidCube, position, rotation, size, color);
}

// Both lists grow together, so one index serves for position and texture coordinate. Equal
// positions are not merged.
int DebugMeshDrawer::MeshCreator::AddVertex(const Vector3& p, Vector2 uv) {
    _positions.push_back(p);
    _uvs.push_back(uv);
    return int(_positions.size()) - 1;
}

int DebugMeshDrawer::MeshCreator::GetMiddlePoint(int p1, int p2) {
    const auto [low, high] = std::minmax(p1, p2);
    // The smaller index goes into the upper 32 bits, so both directions of an edge have one key: 7
    // to 3 and 3 to 7 both give 3 * 2^32 + 7. Neighbouring triangles thus share the middle vertex.
    const auto [middle, isNew] = _middlePointIndexCache.try_emplace((std::int64_t(low) << 32) + high);
    if (isNew) {
        const auto first = std::size_t(p1), second = std::size_t(p2);
        // The entry holds 0 until this line fills it in. AddVertex does not touch the cache, so
        // the iterator stays valid.
        middle->second =
            AddVertex((_positions.at(first) + _positions.at(second)) / 2, (_uvs[first] + _uvs[second]) / 2);
    }
    return middle->second;
}

std::shared_ptr<Mesh> DebugMeshDrawer::MeshCreator::CreateCube(int subdivisions) {
    // Lets one creator make several bodies. A cache that outlived its positions would answer with
    // indices of vertices from the last body.
    _positions.clear();
    _uvs.clear();
    _middlePointIndexCache.clear();
    struct Corner {
        Vector3 position;
        Vector2 uv;
    };
    struct Face {
        Corner corners[4];
        int order[4];
    };
    // The order makes the triangles of all faces run the same way round, seen from outside. The
    // first face gives the corners 0, 3, 2 and 2, 1, 0, and the cross product of their edges
    // points to +z, out of the cube.
    static constexpr Face Faces[] = {
        {{{{-1, -1, 1}, {1, 0}}, {{-1, 1, 1}, {1, 1}}, {{1, 1, 1}, {0, 1}}, {{1, -1, 1}, {0, 0}}}, {0, 3, 2, 1}},
        {{{{1, -1, 1}, {1, 0}}, {{1, 1, 1}, {1, 1}}, {{1, 1, -1}, {0, 1}}, {{1, -1, -1}, {0, 0}}}, {0, 3, 2, 1}},
        {{{{1, -1, -1}, {1, 0}}, {{1, 1, -1}, {1, 1}}, {{-1, 1, -1}, {0, 1}}, {{-1, -1, -1}, {0, 0}}}, {0, 3, 2, 1}},
        {{{{-1, -1, -1}, {1, 0}}, {{-1, 1, -1}, {1, 1}}, {{-1, 1, 1}, {0, 1}}, {{-1, -1, 1}, {0, 0}}}, {0, 3, 2, 1}},
        {{{{1, 1, 1}, {0, 0}}, {{1, 1, -1}, {0, 1}}, {{-1, 1, -1}, {1, 1}}, {{-1, 1, 1}, {1, 0}}}, {0, 1, 2, 3}},
        {{{{1, -1, 1}, {1, 0}}, {{1, -1, -1}, {1, 1}}, {{-1, -1, -1}, {0, 1}}, {{-1, -1, 1}, {0, 0}}}, {1, 0, 3, 2}}};
    std::vector<int> triangles;
    for (const Face& face : Faces) {
        // Each face adds four vertices of its own, 24 in all, so that a corner can have other
        // texture coordinates on each face. Middle points are not shared across faces either,
        // because the indices differ.
        const int first = int(_positions.size());
        for (const Corner& corner : face.corners) AddVertex(corner.position, corner.uv);
        for (const int corner : {0, 1, 2, 2, 3, 0}) triangles.push_back(first + face.order[corner]);
    }
    for (int i = 0; i < subdivisions; ++i) {
        std::vector<int> finer;
        finer.reserve(triangles.size() * 4);
        for (std::size_t corner = 0; corner < triangles.size(); corner += 3) {
            const int i1 = triangles[corner], i2 = triangles[corner + 1], i3 = triangles[corner + 2];
            const int a = GetMiddlePoint(i1, i2), b = GetMiddlePoint(i2, i3), c = GetMiddlePoint(i3, i1);
            // Three triangles at the old corners and one between the middle points, all in the
            // direction of the old one.
            finer.insert(finer.end(), {i1, a, c, i2, b, a, i3, c, b, a, b, c});
        }
        triangles = std::move(finer);
    }
    auto mesh = std::make_shared<Mesh>();
    mesh->vertices = _positions;
    mesh->triangles = {std::move(triangles)};
    mesh->coordinates = _uvs;
    mesh->FindNormals();
    mesh->colors.assign(_positions.size(), Engine::Color::White());
    RecalculateTangents(*mesh);
    mesh->FitBounds();
    return mesh;
}

std::shared_ptr<Mesh> DebugMeshDrawer::MeshCreator::CreateSphere(int subdivisions) {
    auto mesh = CreateCube(subdivisions);
    // Points on the cube's surface are at least 1 away from its centre, so no vertex has length
    // zero here. Normals, tangents and bounds still belong to the cube and are made anew below;
    // triangles and texture coordinates stay.
    for (Vector3& vertex : mesh->vertices) vertex = Normalized(vertex);
    mesh->FindNormals();
    RecalculateTangents(*mesh);
    mesh->FitBounds();
    return mesh;
}

std::shared_ptr<Mesh> DebugMeshDrawer::MeshCreator::CreateQuad() {
    auto mesh = std::make_shared<Mesh>();
    mesh->vertices = {{0, 0, 0}, {1, 0, 0}, {0, 1, 0}, {1, 1, 0}};
    // Both triangles run so that they face -z, as the normals say.
    mesh->triangles = {{0, 2, 1, 2, 3, 1}};
    mesh->normals.assign(4, {0, 0, -1});
    mesh->coordinates = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};
    mesh->FitBounds();
    return mesh;
}

void DebugMeshDrawer::MeshCreator::RecalculateTangents(Mesh& mesh) {
    // The directions in which the texture's two axes grow, added up over the triangles around each vertex.
    std::vector<Vector3> tan1(mesh.vertices.size()), tan2(mesh.vertices.size());
    for (const auto& part : mesh.triangles) {
        for (std::size_t corner = 0; corner + 2 < part.size(); corner += 3) {
            const auto i1 = std::size_t(part[corner]), i2 = std::size_t(part[corner + 1]),
                       i3 = std::size_t(part[corner + 2]);
            const Vector3 first = mesh.vertices[i2] - mesh.vertices[i1], second = mesh.vertices[i3] - mesh.vertices[i1];
            const Vector2 s = mesh.coordinates[i2] - mesh.coordinates[i1],
                          t = mesh.coordinates[i3] - mesh.coordinates[i1];
            const float area = s.x * t.y - t.x * s.y;
            // A triangle without area on the texture has no such directions, and the division
            // below would spread infinite or undefined values to its vertices.
            if (area == 0) continue;
            // Solves the two edges for the texture's axes. Edges (1, 0, 0) and (0, 1, 0) with s =
            // (1, 0) and t = (0, 1) give just these two directions; with s = (-1, 0) the area is
            // -1 and sdir becomes (-1, 0, 0).
            const Vector3 sdir = (first * t.y - second * s.y) / area, tdir = (second * s.x - first * t.x) / area;
            for (const std::size_t vertex : {i1, i2, i3}) {
                tan1[vertex] += sdir;
                tan2[vertex] += tdir;
            }
        }
    }
    mesh.tangents.clear();
    for (std::size_t i = 0; i < mesh.vertices.size(); ++i) {
        const Vector3& normal = mesh.normals[i];
        // Takes away the part along the normal, so that the tangent is square to it: normal (0, 0,
        // 1) and sum (3, 0, 4) leave (3, 0, 0), which becomes (1, 0, 0).
        const Vector3 tangent = Normalized(tan1[i] - normal * Dot(normal, tan1[i]));
        // The fourth number is -1 where the texture is mirrored, so that the second axis can be
        // found again from normal and tangent.
        mesh.tangents.push_back(
            {tangent.x, tangent.y, tangent.z, Dot(Cross(normal, tan1[i]), tan2[i]) < 0 ? -1.0f : 1.0f});
    }
}
