#pragma once

#include <array>
#include <vector>

#include "engine/template/Field.h"

namespace Engine {
class Renderer;
}

/// Shows still scenery only near the main camera. In its first frame it files the objects with the tag "ConvertGridMap"
/// into a grid around the origin; from then on only the renderers of the three by three cells around the camera are on.
/// What stands outside the grid is left alone.
class GridPartitionProcessor : public Engine::Component {
public:
    class PartitionCell {
    public:
        static constexpr float DefaultHeight = 0;

        void ResetBound(Engine::Vector2 StartPoint, int rowIndex, int columnIndex, float cellWidth, float cellLength);
        const Engine::Bounds& Bound() const { return _bound; }
        /// Switches it off.
        void AddSceneObject(Engine::Renderer& renderer);
        void SetVisibleState(bool bVisible);

    private:
        std::vector<Engine::Ref<Engine::Renderer>> _sceneObjectInfoList;
        Engine::Bounds _bound;
        bool _visible = false;
    };

    Engine::Field<Engine::Vector3> _worldSize{this, "_worldSize", {2000, 2000, 2000}};
    Engine::Field<int> _cellRowCounts{this, "_cellRowCounts", 50};        ///< along z
    Engine::Field<int> _cellColumnCounts{this, "_cellColumnCounts", 50};  ///< along x
    Engine::Field<float> _cellBoderSize{this, "_cellBoderSize", 200};     ///< is added to the size
    Engine::Field<bool> _enableManagement{this, "_enableManagement", true};

    /// For a point's x and z; the answer may lie outside the grid.
    void GetDestCellIndex(Engine::Vector2 destPoint, int& columnIndex, int& rowIndex) const;

    void OnStart() override;
    void OnFrame() override;

private:
    static constexpr float _minCheckValue = 0.0001f;  ///< the least move that counts, squared
    static constexpr int NoCell = -1;
    using Neighbourhood = std::array<int, 9>;

    int CellAt(std::int64_t column, std::int64_t row) const;
    void ProcessAllConvertGridMapObjects();
    void UpdateNewCellIndexs(Engine::Vector2 cameraPosition);
    void ShowAround(Engine::Vector2 cameraPosition);

    std::vector<PartitionCell> _partitionCells;  ///< row by row
    Neighbourhood _newCellIndexs{}, _oldCellIndexs{};
    Engine::Vector2 _worldBoundMinPoint;
    float _cellWidth = 0, _cellLength = 0;
    Engine::Vector2 _oldCameraPosition;
    Engine::Ref<Engine::Transform> _cameraTransform;
};
