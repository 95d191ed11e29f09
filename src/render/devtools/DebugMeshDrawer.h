#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/maths/Quaternion.h"

namespace Engine {
class Mesh;
}

/// Marks places in the world for one frame, for developers' test scenes. The colour's alpha lets the scene through.
struct DebugMeshDrawer {
    /// Nothing is drawn before the first call; later ones do nothing.
    static void Setup();
    static void DrawSphere(const Engine::Vector3& position, float radius, const Engine::Color& color);
    /// The size is half an edge.
    static void DrawCube(const Engine::Vector3& position, const Engine::Quaternion& rotation, float size,
                         const Engine::Color& color);

    /// Makes simple bodies. Each subdivision cuts every triangle into four.
    class MeshCreator {
    public:
        /// From -1 to 1 along each axis.
        std::shared_ptr<Engine::Mesh> CreateCube(int subdivisions);
        /// Of radius 1: a cube that is blown up.
        std::shared_ptr<Engine::Mesh> CreateSphere(int subdivisions);
        /// From 0 to 1 in x and y.
        static std::shared_ptr<Engine::Mesh> CreateQuad();

        /// Answers its index.
        int AddVertex(const Engine::Vector3& p, Engine::Vector2 uv);
        /// The vertex in the middle of an edge, which is made for the first that asks.
        int GetMiddlePoint(int p1, int p2);
        /// From normals and texture coordinates.
        static void RecalculateTangents(Engine::Mesh& mesh);

    private:
        std::vector<Engine::Vector3> _positions;
        std::vector<Engine::Vector2> _uvs;
        std::unordered_map<std::int64_t, int> _middlePointIndexCache;  ///< by the edge
    };
};
