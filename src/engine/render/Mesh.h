#pragma once

#include <vector>

#include "engine/assets/Asset.h"
#include "engine/maths/Geometry.h"
#include "engine/render/Revision.h"

namespace Engine {

/// A surface made of triangles. The lists that are not empty are as long as `vertices`.
class Mesh : public Asset {
public:
    std::vector<Vector3> vertices, normals;
    std::vector<Vector4> tangents;                             ///< w is the side, 1 or -1, on which the third axis lies
    std::vector<Vector2> coordinates;                          ///< in the texture: (0, 0) is its lower left corner
    std::vector<Vector2> secondCoordinates, thirdCoordinates;  ///< for shaders that want more of them
    std::vector<Color> colors;
    /// Three vertices for each triangle, clockwise when seen from the front. One list for each of the renderer's
    /// materials.
    std::vector<std::vector<int>> triangles;
    /// Decides what is seen; wider than the vertices where a shader moves them.
    Bounds bounds;
    Revision revision;  ///< advance it when one of the lists changes

    void FitBounds();
    /// Points each vertex the way that its triangles face on average, larger ones counting more.
    void FindNormals();
};

}  // namespace Engine
