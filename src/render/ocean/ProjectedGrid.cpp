/*
 * Keeps screen-filling meshes for a sea and gives shaders the two matrices that cast them on the
 * water. In a frame, OnFrame has CreateGrid build or keep the grid of the wanted resolution, shows
 * it and hides the others. The first HappenWillRenderObject after that which finds a target camera
 * works out the matrices and publishes them. Grids stay in _grids for a later return to their
 * resolution, until OnDestroyed empties them and gives them back to the pool.
 */
#include "render/ocean/ProjectedGrid.h"

#include "core/log/Debug.h"
#include "core/memory/ObjectPool.h"
#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/render/Graphics.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"
#include "render/post/RenderSystem.h"

ENGINE_COMPONENT(ProjectedGrid);

namespace {

constexpr int MostGridVertices = 65000;
/// How far the grid reaches beyond each edge, as a part of the screen.
constexpr float Skirt = 0.1f;

/// Where a mesh is put together.
struct MeshTempData {
    std::vector<Engine::Vector3> vertices;
    std::vector<Engine::Vector2> texcoords;
    std::vector<int> indices;

    // A pooled buffer may still hold an older quad, so CreateQuad has to write all entries. 128 by
    // 128 vertices need 16384 places and 6 * 127 * 127 = 96774 indices.
    void Resize(int numVertsX, int numVertsY) {
        const auto count = std::size_t(numVertsX * numVertsY);
        if (vertices.size() != count)
            CommonUtility::Debug::LogFormat("Resize Vertex Temp Buffer {0} => {1}", vertices.size(), count,
                                            CommonUtility::LogTag::System);
        vertices.resize(count);
        texcoords.resize(count);
        indices.resize(std::size_t(6 * (numVertsX - 1) * (numVertsY - 1)));
    }
};

// Reached through Engine::Service and not held by a component, so a grid must be reset before it
// is freed, or its next owner would take over its sizes and objects.
struct GridPools {
    Utility::ObjectPool<ProjectedGrid::Grid> s_gridPool{[] { return std::make_unique<ProjectedGrid::Grid>(); }};
    Utility::ObjectPool<MeshTempData> s_meshTmepPool{[] { return std::make_unique<MeshTempData>(); }};
};

float SkirtFactor(float place) {
    const float beyond = std::max({-place, place - 1, 0.0f}) / Skirt;
    return beyond * beyond;
}

}  // namespace

// The zeros make the next CreateGrid build: no group size is 0, so its comparison cannot find a
// match.
void ProjectedGrid::Grid::Reset() {
    HOTFIX(Reset);
    _screenWidth = _screenHeight = _resolution = _groups = 0;
    _topRenderer.clear();
    _top.clear();
}

void ProjectedGrid::OnStart() {
    HOTFIX(OnStart);
    // Without this link the processor would take 0 and 1 for the sea's height and range, not this
    // component's fields.
    _projectionProcessor.TheProjectionProcessor = this;
    _meshFilter = Get<Engine::MeshRenderer>();
}

void ProjectedGrid::OnEnabled() {
    HOTFIX(OnEnabled);
    for (const auto& [resolution, grid] : _grids) Activate(*grid, true);
}

void ProjectedGrid::OnDisabled() {
    HOTFIX(OnDisabled);
    for (const auto& [resolution, grid] : _grids) Activate(*grid, false);
}

// The objects outlive scene loads and point back to this component through their WillRenderEvent,
// so they must go with it. The map is emptied first, so that it holds no grid that is already in
// the pool.
void ProjectedGrid::OnDestroyed() {
    HOTFIX(OnDestroyed);
    for (auto& [resolution, grid] : std::exchange(_grids, {})) {
        ClearGrid(*grid);
        Engine::Service<GridPools>().s_gridPool.Free(std::move(grid));
    }
}

void ProjectedGrid::OnFrame() {
    HOTFIX(OnFrame);
    _projectedUpdated = false;
    CreateGrid(_meshResolution);
    for (const auto& [resolution, grid] : _grids) {
        // Other resolutions are only hidden, so going back to one builds nothing unless the screen
        // or the group size has changed meanwhile.
        const bool isShown = resolution == _meshResolution;
        if (isShown) UpdateGrid(*grid);
        Activate(*grid, isShown);
    }
}

void ProjectedGrid::SetOceanTopSideMaterial(std::shared_ptr<Engine::Material> material) {
    HOTFIX(SetOceanTopSideMaterial, material);
    _oceanTopSideMaterial = std::move(material);
}

// The material is not stored: UpdateGrid gives the shown grid _oceanTopSideMaterial again in the
// next frame, while hidden grids keep this one until they are shown.
void ProjectedGrid::ChangeMaterial(const std::shared_ptr<Engine::Material>& material) {
    HOTFIX(ChangeMaterial, material);
    for (const auto& [resolution, grid] : _grids)
        for (Engine::MeshRenderer* const renderer : grid->_topRenderer)
            if (renderer) renderer->SetMaterial(material);
}

std::vector<const ProjectedGrid::Grid*> ProjectedGrid::GetAllGrids() const {
    HOTFIX(GetAllGrids);
    std::vector<const Grid*> grids;
    for (const auto& [resolution, grid] : _grids) grids.push_back(grid.get());
    return grids;
}

void ProjectedGrid::HappenWillRenderObject() {
    HOTFIX(HappenWillRenderObject);
    const Engine::Camera* const camera = RenderSystem::GetTargetCamera();
    if (!IsEnabled() || !camera) return;
    // The flag is raised only once a camera is known, so a call without one leaves the work to a
    // later call of the frame.
    if (!std::exchange(_projectedUpdated, true)) {
        static const Engine::NameId interpolation = "_ProjectedGridInterpolationMatrix";
        static const Engine::NameId viewPort = "_ProjectedGridViewPortMatrix";
        _projectionProcessor.UpdateProjection(camera, _projectorVP, _interpolation);
        Engine::ShaderValues& globals = Engine::Service<Engine::Graphics>().values;
        globals.Set(interpolation, _interpolation);
        globals.Set(viewPort, _projectorVP);
    }
    UpdateBounds(*camera);
}

void ProjectedGrid::UpdateBounds(const Engine::Camera& camera) const {
    HOTFIX(UpdateBounds, camera);
    if (!_meshFilter || !_meshFilter->mesh.Get()) return;
    const Engine::Vector3& eye = camera.GetTransform().Position();
    const float across = 2 * camera.farDistance;
    _meshFilter->mesh.Get()->bounds = {{eye.x, _oceanHeight, eye.z}, {across, _oceaRange, across}};
}

void ProjectedGrid::CreateGrid(MeshResolution resolution) {
    HOTFIX(CreateGrid, resolution);
    std::unique_ptr<Grid>& grid = _grids[resolution];
    if (!grid) grid = Engine::Service<GridPools>().s_gridPool.Allocate();
    const int width = GetScreenWidth(), height = GetScreenHeight(), cell = ResolutionToNumber(resolution);
    const int group = ChooseGroupSize(cell, _gridGroups, width, height);
    // The cell needs no comparison, as each resolution has its own entry in the map. A change of
    // _gridGroups that ends in the same group size keeps the meshes.
    if (width == grid->_screenWidth && height == grid->_screenHeight && group == grid->_groups) return;

    ClearGrid(*grid);
    *grid = {width, height, cell, group};
    // The sizes are stored by now, so without a material the grid counts as built and stays empty
    // until one of them changes.
    if (!_oceanTopSideMaterial) return;
    for (std::shared_ptr<Engine::Mesh>& mesh : CreateScreenQuads(cell, group, width, height)) {
        auto& object = Engine::SceneObject::Create(Core::Format("projected Grid LOD: {0}", resolution));
        object.SurviveSceneLoads();
        object.layer = Engine::Service<Engine::Layers>().Number("Water");
        auto& renderer = object.Add<Engine::MeshRenderer>();
        renderer.mesh = std::move(mesh);
        renderer.shadowCasting = Engine::ShadowCasting::Off;
        object.Add<WillRenderEvent>().RenderEventInterface = this;
        grid->_topRenderer.emplace_back(renderer);
        grid->_top.emplace_back(object);
    }
}

void ProjectedGrid::ClearGrid(Grid& grid) {
    HOTFIX_STATIC(ProjectedGrid, ClearGrid, grid);
    // They end with the frame, and must not be drawn beside those that take their place.
    Activate(grid, false);
    for (Engine::SceneObject* const object : grid._top)
        if (object) object->Destroy();
    grid.Reset();
}

void ProjectedGrid::Activate(const Grid& grid, bool active) {
    HOTFIX_STATIC(ProjectedGrid, Activate, grid, active);
    for (Engine::SceneObject* const object : grid._top)
        if (object) object->SetActive(active);
}

// Sets everything again in every frame. The vertices are places on the screen, so the transforms
// are held at identity and the casting is left to the matrices.
void ProjectedGrid::UpdateGrid(const Grid& grid) const {
    HOTFIX(UpdateGrid, grid);
    ResetBounds(grid);
    for (Engine::MeshRenderer* const renderer : grid._topRenderer) {
        if (!renderer) continue;
        renderer->receivesShadows = false;
        renderer->reflectionProbes = Engine::ProbeUse::Off;
        if (_oceanTopSideMaterial) renderer->SetMaterial(_oceanTopSideMaterial);
        Engine::Transform& place = renderer->GetTransform();
        place.SetLocalPosition({});
        place.SetLocalRotation({});
        place.SetLocalScale(Engine::Vector3::One());
    }
}

void ProjectedGrid::ResetBounds(const Grid& grid) const {
    HOTFIX(ResetBounds, grid);
    // Only the shader knows where the vertices are.
    for (Engine::MeshRenderer* const renderer : grid._topRenderer)
        if (renderer) renderer->mesh.Get()->bounds = {{}, {1e8f, _oceanHeight + _oceaRange, 1e8f}};
}

// A wider screen is still covered, as the vertices run from 0 to 1, but more coarsely: at 2560
// pixels the cells are 1.25 times as wide as at 2048.
int ProjectedGrid::GetScreenWidth() const {
    HOTFIX(GetScreenWidth);
    return std::min(Engine::Service<Engine::Device>().screen.width, MaxScreenWidth);
}

int ProjectedGrid::GetScreenHeight() const {
    HOTFIX(GetScreenHeight);
    return std::min(Engine::Service<Engine::Device>().screen.height, MaxScreenHeight);
}

int ProjectedGrid::ResolutionToNumber(MeshResolution resolution) {
    HOTFIX_STATIC(ProjectedGrid, ResolutionToNumber, resolution);
    constexpr std::array cells{32, 32, 16, 8, 4, 2, 1};
    return std::size_t(resolution) < cells.size() ? cells[std::size_t(resolution)] : cells.front();
}

int ProjectedGrid::GroupToNumber(GridGroups groups) {
    HOTFIX_STATIC(ProjectedGrid, GroupToNumber, groups);
    constexpr std::array sides{WholeScreen, 512, 256, 196, 128};
    return std::size_t(groups) < sides.size() ? sides[std::size_t(groups)] : sides.back();
}

// Steps to smaller groups until the vertices fit. On 1920 by 1080 with a cell of 4, the whole
// screen would take 480 * 270 = 129600, so 512 is tried next and fits with 128 * 128 = 16384. The
// smallest group is returned whatever its count, which ends the loop.
int ProjectedGrid::ChooseGroupSize(int resolution, GridGroups groups, int width, int height) {
    HOTFIX_STATIC(ProjectedGrid, ChooseGroupSize, resolution, groups, width, height);
    for (;; groups = GridGroups(int(groups) + 1)) {
        const int side = GroupToNumber(groups);
        const int vertices = side == WholeScreen ? (width / resolution) * (height / resolution)
                                                 : (side / resolution) * (side / resolution);
        if (vertices <= MostGridVertices || side == GroupToNumber(GridGroups::Extreme)) return side;
    }
}

std::vector<std::shared_ptr<Engine::Mesh>> ProjectedGrid::CreateScreenQuads(int resolution, int groupSize, int width,
                                                                            int height) {
    HOTFIX_STATIC(ProjectedGrid, CreateScreenQuads, resolution, groupSize, width, height);
    // A screen smaller than two cells still gets one.
    if (groupSize == WholeScreen)
        return {CreateQuad(std::max(width / resolution, 2), std::max(height / resolution, 2), 0, 0, 1, 1)};
    // Rounded up, so that no strip is left over: 1920 by 1080 in groups of 512 gives 4 columns and
    // 3 rows. A group then covers a quarter of the width and a third of the height.
    const int columns = (width + groupSize - 1) / groupSize, rows = (height + groupSize - 1) / groupSize;
    const int side = groupSize / resolution;
    std::vector<std::shared_ptr<Engine::Mesh>> meshes;
    for (int column = 0; column < columns; ++column)
        for (int row = 0; row < rows; ++row) {
            const float w = 1 / float(columns), h = 1 / float(rows);
            meshes.push_back(CreateQuad(side, side, w * float(column), h * float(row), w, h));
        }
    return meshes;
}

// The place and size of the quad are parts of the whole grid, skirt included. Both counts must be
// at least 2, because the steps divide by one less.
std::shared_ptr<Engine::Mesh> ProjectedGrid::CreateQuad(int numVertsX, int numVertsY, float ux, float uy, float w,
                                                        float h) {
    HOTFIX_STATIC(ProjectedGrid, CreateQuad, numVertsX, numVertsY, ux, uy, w, h);
    auto& pool = Engine::Service<GridPools>().s_meshTmepPool;
    std::unique_ptr<MeshTempData> data = pool.Allocate();
    data->Resize(numVertsX, numVertsY);
    auto corner = data->indices.begin();
    for (int x = 0; x < numVertsX; ++x)
        for (int y = 0; y < numVertsY; ++y) {
            // Stretches 0 to 1 into -0.1 to 1.1. At the left end u is -0.1, so the vertex is held
            // at 0 and its coordinate becomes 1, fully out.
            const float u = (float(x) / float(numVertsX - 1) * w + ux) * (1 + 2 * Skirt) - Skirt;
            const float v = (float(y) / float(numVertsY - 1) * h + uy) * (1 + 2 * Skirt) - Skirt;
            const int here = x + y * numVertsX, above = here + numVertsX;
            data->vertices[std::size_t(here)] = {std::clamp(u, 0.0f, 1.0f), std::clamp(v, 0.0f, 1.0f), 0};
            data->texcoords[std::size_t(here)] = {SkirtFactor(u), SkirtFactor(v)};
            // The last column and row start no cell. In a quad 128 wide the first cell gives 0,
            // 128, 1 and 128, 129, 1, which turn the same way.
            if (x + 1 < numVertsX && y + 1 < numVertsY)
                corner = std::ranges::copy(std::array{here, above, here + 1, above, above + 1, here + 1}, corner).out;
        }
    auto mesh = std::make_shared<Engine::Mesh>();
    mesh->name = "Projected Grid Mesh";
    mesh->vertices = data->vertices;
    mesh->coordinates = data->texcoords;
    mesh->triangles = {data->indices};
    // The buffer goes back only now, since the next quad may take it and write over it.
    pool.Free(std::move(data));
    return mesh;
}
