/*
 * Bakes the meshes of the gathered renderers into one mesh in world space, with one triangle list
 * for each distinct material. Add gathers sources, Apply builds a fresh mesh and hands it to a
 * renderer on a result object, which later bakes reuse. Sources stay gathered after Apply, so
 * another Apply bakes them again where they then stand, until ClearMesh forgets them.
 */
#include "engine/view/MeshCombiner.h"

#include "engine/maths/Placements.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/RendererShape.h"

namespace Engine {

ENGINE_COMPONENT(MeshCombiner);

namespace {

/// Continues one of a mesh's lists from the vertex `first` on. Vertices whose mesh lacks the list get `missing`.
template <class T, class Change = std::identity>
void ContinueList(std::vector<T>& list, std::size_t first, const std::vector<T>& added, T missing, Change change = {}) {
    if (added.empty()) return;
    // Fills the gap left by earlier meshes that lacked this list, so that the added values start
    // at their own vertices.
    list.resize(first, missing);
    std::ranges::transform(added, std::back_inserter(list), change);
}

void AppendVertices(Mesh& all, const Mesh& mesh, const Matrix& placement) {
    // Must be read before the vertices are added, since the other lists are aligned to this same
    // start.
    const std::size_t first = all.vertices.size();
    const Matrix inverse = placement.Inverse();
    const auto row = [&inverse](std::size_t i) {
        return Vector3{inverse.rows[i].x, inverse.rows[i].y, inverse.rows[i].z};
    };
    const auto add = [&]<class T>(std::vector<T> Mesh::*list, T missing, auto... change) {
        ContinueList(all.*list, first, mesh.*list, missing, change...);
        // Pads a list that is in use when this mesh has none. Four vertices without colours
        // followed by three with them give seven colours, the first four white. A list that no
        // mesh has stays empty.
        if (!(all.*list).empty()) (all.*list).resize(first + mesh.vertices.size(), missing);
    };
    add(&Mesh::vertices, Vector3(), [&](const Vector3& vertex) { return placement.Point(vertex); });
    // Weighting the rows of the inverse applies its transpose, which keeps normals at right angles
    // to the surface when the scale is uneven.
    add(&Mesh::normals, Vector3::Up(),
        [&](const Vector3& normal) { return Normalized(row(0) * normal.x + row(1) * normal.y + row(2) * normal.z); });
    // Mirroring swaps the handedness that the tangent's w holds, so its sign changes too.
    add(&Mesh::tangents, Vector4{1, 0, 0, -1}, [&, side = Mirrors(placement) ? -1.f : 1.f](const Vector4& tangent) {
        const Vector3 way = Normalized(placement.Direction({tangent.x, tangent.y, tangent.z}));
        return Vector4{way.x, way.y, way.z, tangent.w * side};
    });
    for (const auto list : {&Mesh::coordinates, &Mesh::secondCoordinates, &Mesh::thirdCoordinates})
        add(list, Vector2());
    add(&Mesh::colors, Color::White());
}

}  // namespace

void MeshCombiner::Add(std::span<SceneObject* const> objects) {
    for (const SceneObject* object : objects)
        if (auto* const source = object ? object->Get<MeshRenderer>() : nullptr)
            if (!std::ranges::count(_sources, source, &Ref<MeshRenderer>::Get)) _sources.push_back(source);
}

void MeshCombiner::Apply() {
    const auto all = std::make_shared<Mesh>();
    std::vector<std::shared_ptr<Material>> materials;
    for (const Ref<MeshRenderer>& source : _sources) {
        RendererShape shape;
        if (source) source->FillShape(shape, {});
        if (!shape.mesh) continue;
        const int first = int(all->vertices.size());
        AppendVertices(*all, *shape.mesh, shape.placement);
        // Parts without a material slot are left out, as are slots without a part.
        for (std::size_t part = 0; part < std::min(shape.mesh->triangles.size(), source->materials.Size()); ++part) {
            // The place of a material in this list is also the number of its triangle list, so
            // parts that share a material end up together.
            const auto index =
                std::size_t(std::ranges::find(materials, source->materials[part].Get()) - materials.begin());
            if (index == materials.size()) materials.push_back(source->materials[part]);
            all->triangles.resize(materials.size());
            std::vector<int> corners = shape.mesh->triangles[part];
            // A mirrored placement turns triangles inside out. Reversing the whole list keeps the
            // triples together and turns each round: 0 1 2 3 4 5 becomes 5 4 3 2 1 0.
            if (Mirrors(shape.placement)) std::ranges::reverse(corners);
            for (const int corner : corners) all->triangles[index].push_back(first + corner);
        }
    }
    // With nothing to bake, an earlier result keeps its mesh.
    if (materials.empty()) return;
    all->FitBounds();
    MeshRenderer& renderer = ResultRenderer();
    renderer.mesh = _mesh = all;
    renderer.materials.Resize(0);
    for (const auto& material : materials) renderer.materials.Add() = material;
}

MeshRenderer& MeshCombiner::ResultRenderer() {
    if (!_result || _result->IsEnding()) {
        _result = SceneObject::Create("Combined");
        SceneObject::Create("Mesh", _result).Add<MeshRenderer>();
    }
    // Inactive children are included so that the renderer is found while the result is switched
    // off.
    return *_result->GetInChildren<MeshRenderer>(Inactive::Include);
}

void MeshCombiner::ClearMesh() {
    _sources.clear();
    // The result's renderer shares this mesh, so emptying it in place also clears what is drawn.
    if (const auto mesh = std::exchange(_mesh, nullptr)) *mesh = Mesh();
}

void MeshCombiner::DestroyMesh() {
    ClearMesh();
    if (const auto result = std::exchange(_result, nullptr)) result->Destroy();
}

}  // namespace Engine
