/*
 * Files tagged renderers into a flat grid of cells once, then switches whole cells as the camera
 * moves. OnStart works out the measures, makes the cells, files the renderers and shows the first
 * neighbourhood, in that order, because filing needs both measures and cells. OnFrame compares the
 * camera's place with the one last handled and calls ShowAround when it has moved. If OnStart
 * leaves early, the camera reference stays unset and OnFrame does nothing.
 */
#include "render/grid/GridPartitionProcessor.h"

#include "core/types/ToInteger.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Cameras.h"
#include "engine/view/Renderer.h"

using Engine::Vector2;

ENGINE_COMPONENT(GridPartitionProcessor);

namespace {

Vector2 GroundPlaceOf(const Engine::Transform& transform) {
    return {transform.Position().x, transform.Position().z};
}

}  // namespace

void GridPartitionProcessor::PartitionCell::ResetBound(Vector2 StartPoint, int rowIndex, int columnIndex,
                                                       float cellWidth, float cellLength) {
    HOTFIX(ResetBound, StartPoint, rowIndex, columnIndex, cellWidth, cellLength);
    // The centre lies half a cell beyond the cell's lower corner. With a start of -1100 and a
    // width of 44, column 25 is centred at x = -1100 + 1100 + 22 = 22.
    _bound = {{StartPoint.x + float(columnIndex) * cellWidth + cellWidth / 2, DefaultHeight,
               StartPoint.y + float(rowIndex) * cellLength + cellLength / 2},
              {cellWidth, 0, cellLength}};
}

void GridPartitionProcessor::PartitionCell::AddSceneObject(Engine::Renderer& renderer) {
    HOTFIX(AddSceneObject, renderer);
    // Matches the cell's initial hidden state. SetVisibleState skips a state that the cell already
    // has, so a renderer left on would stay on until its cell had been shown and hidden again.
    renderer.SetEnabled(false);
    _sceneObjectInfoList.emplace_back(renderer);
}

void GridPartitionProcessor::PartitionCell::SetVisibleState(bool bVisible) {
    HOTFIX(SetVisibleState, bVisible);
    if (std::exchange(_visible, bVisible) == bVisible) return;
    // A reference may have become null since the renderer was filed, so each is tested.
    for (Engine::Renderer* const renderer : _sceneObjectInfoList)
        if (renderer) renderer->SetEnabled(bVisible);
}

void GridPartitionProcessor::OnStart() {
    HOTFIX(OnStart);
    const Engine::Camera* const camera = Engine::Service<Engine::Cameras>().Main();
    // The counts are divisors below, so they must be at least 1.
    if (!camera || _cellColumnCounts < 1 || _cellRowCounts < 1) return;
    // In these two-dimensional vectors y stands for the world's z. The default size gives 2000 +
    // 200 = 2200, so the grid starts at -1100 and 50 cells are 44 wide each.
    const Vector2 size{_worldSize->x + _cellBoderSize, _worldSize->z + _cellBoderSize};
    _worldBoundMinPoint = -size / 2;
    _cellWidth = size.x / float(_cellColumnCounts);
    _cellLength = size.y / float(_cellRowCounts);
    for (int row = 0; row < _cellRowCounts; ++row)
        for (int column = 0; column < _cellColumnCounts; ++column)
            _partitionCells.emplace_back().ResetBound(_worldBoundMinPoint, row, column, _cellWidth, _cellLength);

    _cameraTransform = camera->GetTransform();
    ProcessAllConvertGridMapObjects();
    // The array starts with zeros, and 0 is the index of a real cell.
    _oldCellIndexs.fill(NoCell);
    ShowAround(GroundPlaceOf(*_cameraTransform));
}

void GridPartitionProcessor::OnFrame() {
    HOTFIX(OnFrame);
    if (!_cameraTransform) return;
    const Vector2 position = GroundPlaceOf(*_cameraTransform), way = position - _oldCameraPosition;
    // The old position changes only in ShowAround, so slow drift adds up until it passes 0.01
    // units.
    if (Dot(way, way) > _minCheckValue) ShowAround(position);
}

void GridPartitionProcessor::GetDestCellIndex(Vector2 destPoint, int& columnIndex, int& rowIndex) const {
    HOTFIX(GetDestCellIndex, destPoint, columnIndex, rowIndex);
    // With the default sizes, x = 0 gives (0 + 1100) / 44 = 25.
    columnIndex = Core::Truncate((destPoint.x - _worldBoundMinPoint.x) / _cellWidth);
    rowIndex = Core::Truncate((destPoint.y - _worldBoundMinPoint.y) / _cellLength);
}

// The parameters have 64 bits so that a step to a neighbour cannot overflow an int. With 50
// columns, column 3 in row 2 is cell 103.
int GridPartitionProcessor::CellAt(std::int64_t column, std::int64_t row) const {
    HOTFIX(CellAt, column, row);
    if (column < 0 || column >= _cellColumnCounts || row < 0 || row >= _cellRowCounts) return NoCell;
    const std::int64_t index = column + row * _cellColumnCounts;
    // The counts are public fields and may change after the cells were made, so the index is also
    // held against the real number of cells.
    return index < std::ssize(_partitionCells) ? int(index) : NoCell;
}

void GridPartitionProcessor::ProcessAllConvertGridMapObjects() {
    HOTFIX(ProcessAllConvertGridMapObjects);
    // The cells then stay empty, and showing or hiding them touches no renderer.
    if (!_enableManagement) return;
    for (const Engine::SceneObject* const object : GetRuntime().GetScenes().FindAllWithTag("ConvertGridMap")) {
        int column = 0, row = 0;
        GetDestCellIndex(GroundPlaceOf(object->GetTransform()), column, row);
        auto* const renderer = object->Get<Engine::Renderer>();
        if (const int index = CellAt(column, row); renderer && index != NoCell)
            _partitionCells[std::size_t(index)].AddSceneObject(*renderer);
    }
}

void GridPartitionProcessor::UpdateNewCellIndexs(Vector2 cameraPosition) {
    HOTFIX(UpdateNewCellIndexs, cameraPosition);
    int column = 0, row = 0;
    GetDestCellIndex(cameraPosition, column, row);
    auto next = _newCellIndexs.begin();
    // The camera's own cell comes first. Neighbours beyond the edge become NoCell: in a corner of
    // the default grid only four of the nine remain.
    for (const std::int64_t rowsAway : {0, -1, 1})
        for (const std::int64_t columnsAway : {0, -1, 1}) *next++ = CellAt(column + columnsAway, row + rowsAway);
}

void GridPartitionProcessor::ShowAround(Vector2 cameraPosition) {
    HOTFIX(ShowAround, cameraPosition);
    UpdateNewCellIndexs(cameraPosition);
    // Hides just the cells that are no longer near. Those in both sets are left alone, so their
    // renderers are not switched off and on again.
    for (const int index : _oldCellIndexs)
        if (index != NoCell && std::ranges::count(_newCellIndexs, index) == 0)
            _partitionCells[std::size_t(index)].SetVisibleState(false);
    for (const int index : _newCellIndexs)
        if (index != NoCell) _partitionCells[std::size_t(index)].SetVisibleState(true);
    _oldCellIndexs = _newCellIndexs;
    _oldCameraPosition = cameraPosition;
}
