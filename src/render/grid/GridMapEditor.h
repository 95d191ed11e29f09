#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "engine/template/Field.h"
#include "render/grid/GridFormula.h"
#include "render/grid/GridType.h"

namespace GridMap {

class GridObject;

struct GridTypeDebug : Engine::Record {
    Engine::Field<GridType> gridType{this, "gridType"};
    Engine::Field<Engine::Color> typeColor{this, "typeColor"};
};

/// How a designer sees the cells.
struct GridMapDebug : Engine::Record {
    Engine::Field<bool> useDebug{this, "useDebug", true};
    Engine::FieldList<GridTypeDebug> gridTypeColor{this, "gridTypeColor"};

    GridMapDebug();
};

/// The cells of a map while a designer lays it out. It keeps its own object far out of the way.
class GridMapEditor : public Engine::Component {
public:
    // For whoever saves the map.
    Engine::Field<Engine::Vector2> gridSize{this, "gridSize", {1, 1}};
    Engine::Field<float> _horizontalHeightMin{this, "_horizontalHeightMin"};
    Engine::Field<float> _horizontalHeightMax{this, "_horizontalHeightMax", 3};
    const std::string& TargetTag() const { return _tag; }

    /// The scene's own, which is made if there is none.
    static GridMapEditor& Find();

    GridFormula gridFormula() const { return {_rowCount, _columnCount}; }
    /// A GridType or 0 for each cell. All are free again after a setting has changed.
    const std::vector<std::uint8_t>& Cells() { return CellsToWrite(); }
    /// A footprint from this cell on leaves the map or meets another one.
    bool HasOtherData(int grid, int width, int height);
    /// False, and nothing is written, when it has other data.
    bool WriteStaticOccupied(Engine::Vector3 pos, const GridObject& gridObj);

    /// None while the colours are off, and for a type without one.
    std::optional<Engine::Color> DebugColorOf(GridType type);
    void CleanDebugColor() { _dicDebugColor.clear(); }

    void OnCreated() override;
    void OnFrame() override;
    void OnFieldSet(std::string_view name) override;

private:
    std::vector<std::uint8_t>& CellsToWrite();

    Engine::Field<int> _rowCount{this, "_rowCount", 20}, _columnCount{this, "_columnCount", 20};
    Engine::Field<std::string> _tag{this, "_tag"};
    Engine::Field<GridMapDebug> _debugSetting{this, "_debugSetting"};
    std::vector<std::uint8_t> _mapData;
    std::map<GridType, Engine::Color> _dicDebugColor;
};

}  // namespace GridMap
