/*
 * Keeps one byte per cell of a map that tells what occupies it. Tests and writes go through
 * gridFormula(), and CellsToWrite first fits the array to its size. The debug colours are copied
 * into a lookup table at first use. Setting a field drops both the cells and that table.
 */
#include "render/grid/GridMapEditor.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "render/grid/GridObject.h"

namespace GridMap {

ENGINE_COMPONENT(GridMapEditor);

GridMapDebug::GridMapDebug() {
    // Types not listed here have no colour unless the settings add one.
    for (const auto& [type, color] :
         {std::pair(GridType::Unwalkable, Engine::Color{1, 0, 0, 0.2f}), {GridType::CreatePoint, {0, 1, 1, 0.2f}}}) {
        GridTypeDebug& entry = *gridTypeColor.Add();
        entry.gridType = type;
        entry.typeColor = color;
    }
}

GridMapEditor& GridMapEditor::Find() {
    HOTFIX_STATIC(GridMapEditor, Find);
    auto* const present = Engine::Runtime::Current().GetScenes().FindFirst<GridMapEditor>();
    return present ? *present : Engine::SceneObject::Create("GridMapEditor").Add<GridMapEditor>();
}

std::vector<std::uint8_t>& GridMapEditor::CellsToWrite() {
    // Added cells start at 0, which counts as free. Old bytes keep their index, which means the
    // same cell only while the number of rows stays the same.
    _mapData.resize(std::size_t(gridFormula().RowCount()) * std::size_t(gridFormula().ColumnCount()));
    return _mapData;
}

bool GridMapEditor::HasOtherData(int grid, int width, int height) {
    HOTFIX(HasOtherData, grid, width, height);
    return gridFormula().HasOtherData(Cells(), grid, width, height);
}

bool GridMapEditor::WriteStaticOccupied(Engine::Vector3 pos, const GridObject& gridObj) {
    HOTFIX(WriteStaticOccupied, pos, gridObj);
    // A position outside the map is entered from the nearest border cell on.
    const int grid = gridFormula().ToGrid(pos);
    if (!gridFormula().Write(CellsToWrite(), grid, gridObj.width, gridObj.height, std::uint8_t(gridObj.gridType.Get())))
        return false;
    // The footprint keeps the object's type except for its first cell, which becomes unwalkable.
    // An empty footprint passes Write without a test, so the sizes are checked before this cell is
    // touched.
    if (gridObj.onlyPivot && gridObj.width > 0 && gridObj.height > 0)
        _mapData[std::size_t(grid)] = std::uint8_t(GridType::Unwalkable);
    return true;
}

std::optional<Engine::Color> GridMapEditor::DebugColorOf(GridType type) {
    HOTFIX(DebugColorOf, type);
    // Filled only while empty, so changed colours show up after CleanDebugColor. Of several
    // entries for one type, the last counts.
    if (_dicDebugColor.empty())
        for (const auto& entry : _debugSetting->gridTypeColor) _dicDebugColor[entry->gridType] = entry->typeColor;
    const auto found = _dicDebugColor.find(type);
    return _debugSetting->useDebug && found != _dicDebugColor.end() ? std::optional(found->second) : std::nullopt;
}

void GridMapEditor::OnCreated() {
    HOTFIX(OnCreated);
    GetTransform().SetAsFirstSibling();
    // Applies the fixed placement at once; later frames undo whatever has moved the object since.
    OnFrame();
}

void GridMapEditor::OnFrame() {
    HOTFIX(OnFrame);
    GetTransform().SetPosition({9999, 9999, 9999});
    GetTransform().SetRotation({});
    GetTransform().SetLocalScale(Engine::Vector3::One());
}

void GridMapEditor::OnFieldSet(std::string_view name) {
    HOTFIX(OnFieldSet, name);
    // Whichever field was set, the occupied cells are forgotten and have to be written again.
    _mapData.clear();
    CleanDebugColor();
}

}  // namespace GridMap
