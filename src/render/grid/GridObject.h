#pragma once

#include <optional>
#include <tuple>

#include "engine/template/Field.h"
#include "render/grid/DrawMeshObject.h"
#include "render/grid/GridObjectDatabase.h"
#include "render/grid/GridType.h"

namespace GridMap {

class GridMapEditor;

/// A footprint that a designer moves over the map. It snaps to the cells, stays on the map, and shows its model in its
/// centre.
class GridObject : public Engine::Component {
public:
    Engine::Field<std::uint8_t> width{this, "width", 1};    ///< cells along x
    Engine::Field<std::uint8_t> height{this, "height", 1};  ///< cells along z
    Engine::Field<GridType> gridType{this, "gridType", GridType::Unwalkable};
    Engine::Field<bool> onlyPivot{this, "onlyPivot", true};  ///< its first cell is written as Unwalkable
    Engine::Field<std::shared_ptr<GridObjectDatabase>> database{this, "database"};
    Engine::Field<int> dataIndex{this, "dataIndex"};

    const std::shared_ptr<Engine::Template>& GetTemplate() const { return _template; }
    void SetTemplate(std::shared_ptr<Engine::Template> model) { _template = std::move(model); }
    GridMapEditor* mapEditor() const;

    void AttachToEditor();
    void SnapToGrid();
    /// From the database, if it has one.
    void ReloadTemplate();
    void RepositionDrawMeshObject();
    /// For designers: attaches, snaps and reloads.
    void Reset();

    void OnCreated() override;
    void OnFrame() override;
    void OnFieldSet(std::string_view name) override;

protected:
    virtual void OnTransformChanged();

private:
    using Pose = std::tuple<Engine::Vector3, Engine::Quaternion, Engine::Vector3>;

    Pose PresentPose() const;

    std::shared_ptr<Engine::Template> _template;
    std::optional<DrawMeshObject> _drawMeshObj;
    Engine::Ref<GridMapEditor> _mapEditor;
    Engine::Ref<Engine::SceneObject> _attachedBelow;
    std::optional<Pose> _snappedPose;
};

}  // namespace GridMap
