#pragma once

#include <map>
#include <memory>
#include <vector>

#include "core/types/EnumNames.h"
#include "engine/view/MeshRenderer.h"
#include "render/ocean/ProjectionProcessor.h"
#include "render/ocean/WillRenderEvent.h"

/// The surface of a sea with waves: meshes that lie flat on the screen, and two matrices with which the shader casts
/// them on the water before the main camera. The sea must lie at the height 0.
///
/// The meshes are built anew only when the size of the screen changes. If there is no material at that time, nothing is
/// drawn until it changes again.
class ProjectedGrid : public Engine::Component, public IRenderEvent, public IProjectionProcessor {
public:
    NESTED_NAMED_ENUM(MeshResolution, SuperLow = 0, VeryLow = 1, Low = 2, Medium = 3, High = 4, Ultra = 5, Extreme = 6);
    /// Into how many meshes the screen is split, at least.
    NESTED_NAMED_ENUM(GridGroups, Single = 0, Low = 1, Medium = 2, High = 3, Extreme = 4);

    static constexpr int MaxScreenWidth = 2048, MaxScreenHeight = 2048;
    /// The size of a group that covers the whole screen.
    static constexpr int WholeScreen = -1;

    /// The objects of one resolution, and the sizes in pixels that they were built for.
    struct Grid {
        int _screenWidth = 0, _screenHeight = 0, _resolution = 0, _groups = 0;
        std::vector<Engine::Ref<Engine::MeshRenderer>> _topRenderer;
        std::vector<Engine::Ref<Engine::SceneObject>> _top;

        void Reset();
    };

    Engine::Field<MeshResolution> _meshResolution{this, "_meshResolution", MeshResolution::High};
    Engine::Field<GridGroups> _gridGroups{this, "_gridGroups"};
    Engine::Field<float> _oceanHeight{this, "_oceanHeight"};
    /// How far the waves reach above and below.
    Engine::Field<float> _oceaRange{this, "_oceaRange", 1};

    const std::shared_ptr<Engine::Material>& OceanTopSideMaterial() const { return _oceanTopSideMaterial; }
    /// The grid that is shown takes it in the next frame.
    void SetOceanTopSideMaterial(std::shared_ptr<Engine::Material> material);
    /// All grids take it at once.
    void ChangeMaterial(const std::shared_ptr<Engine::Material>& material);
    std::vector<const Grid*> GetAllGrids() const;
    const Engine::Matrix& GetInterpolation() const { return _interpolation; }

    float GetOceanHeight() const override { return _oceanHeight; }
    float GetOceaRange() const override { return _oceaRange; }
    /// The first call of a frame publishes the matrices.
    void HappenWillRenderObject() override;

    /// The side of a cell in pixels.
    static int ResolutionToNumber(MeshResolution resolution);
    /// The side of a group in pixels.
    static int GroupToNumber(GridGroups groups);
    /// The wanted side of a group, or the next smaller one whose mesh does not have too many vertices.
    static int ChooseGroupSize(int resolution, GridGroups groups, int width, int height);
    /// Their vertices are places on the screen, from 0 to 1. Those of a skirt around it are held at its edges, and
    /// their coordinates tell how far out they belong.
    static std::vector<std::shared_ptr<Engine::Mesh>> CreateScreenQuads(int resolution, int groupSize, int width,
                                                                        int height);

    void OnStart() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void CreateGrid(MeshResolution resolution);
    void UpdateGrid(const Grid& grid) const;
    void ResetBounds(const Grid& grid) const;
    void UpdateBounds(const Engine::Camera& camera) const;
    static void ClearGrid(Grid& grid);
    static void Activate(const Grid& grid, bool active);
    int GetScreenWidth() const;
    int GetScreenHeight() const;
    static std::shared_ptr<Engine::Mesh> CreateQuad(int numVertsX, int numVertsY, float ux, float uy, float w, float h);

    std::map<MeshResolution, std::unique_ptr<Grid>> _grids;
    std::shared_ptr<Engine::Material> _oceanTopSideMaterial;
    ProjectionProcessor _projectionProcessor;
    Engine::Ref<Engine::MeshRenderer> _meshFilter;  ///< of the ocean's own object, if it has one
    bool _projectedUpdated = false;
    Engine::Matrix _projectorVP, _interpolation;
};
