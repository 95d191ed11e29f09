/*
 * Keeps a footprint on the cells of the editor's map and draws its model there. OnFrame drives it:
 * it attaches again after a change of parent, snaps when the pose has changed, and makes a new
 * mesh when the template differs. Attaching has to come before snapping, which does nothing
 * without an editor.
 */
#include "render/grid/GridObject.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "render/grid/GridMapEditor.h"

namespace GridMap {

ENGINE_COMPONENT(GridObject);

GridMapEditor* GridObject::mapEditor() const {
    return _mapEditor;
}

void GridObject::AttachToEditor() {
    HOTFIX(AttachToEditor);
    _mapEditor = GridMapEditor::Find();
    _attachedBelow = GetObject().Parent();
}

void GridObject::SnapToGrid() {
    HOTFIX(SnapToGrid);
    if (!_mapEditor) return;
    const GridFormula formula = _mapEditor->gridFormula();
    const int rows = formula.RowCount(), grid = formula.ToGrid(GetTransform().Position());
    // Keeps the whole footprint on the map. With 20 rows and a width of 3, cell 59 lies at x 19
    // and z 2, and x becomes 17. The lower limit is applied last, so a footprint wider than the
    // map starts at 0.
    const int x = std::max(std::min(grid % rows, rows - width), 0);
    const int z = std::max(std::min(grid / rows, formula.ColumnCount() - height), 0);
    GetTransform().SetPosition(formula.ToPosition(x + z * rows));
}

void GridObject::ReloadTemplate() {
    HOTFIX(ReloadTemplate);
    // Without a database, a template given through SetTemplate stays.
    if (database.Get()) _template = database.Get()->GetDataTemplate(dataIndex);
}

void GridObject::RepositionDrawMeshObject() {
    HOTFIX(RepositionDrawMeshObject);
    const auto [position, rotation, scale] = PresentPose();
    if (_drawMeshObj)
        _drawMeshObj->UpdateState(position + Engine::Vector3{float(width), 0, float(height)} * 0.5f, rotation, scale);
}

void GridObject::Reset() {
    HOTFIX(Reset);
    AttachToEditor();
    SnapToGrid();
    ReloadTemplate();
}

void GridObject::OnCreated() {
    HOTFIX(OnCreated);
    AttachToEditor();
}

void GridObject::OnFrame() {
    HOTFIX(OnFrame);
    if (GetObject().Parent() != _attachedBelow.Get()) AttachToEditor();
    // The stored pose starts empty, so the first frame snaps in any case. It is taken again after
    // snapping, or the snap itself would count as a move in the next frame.
    if (_snappedPose != PresentPose()) {
        OnTransformChanged();
        _snappedPose = PresentPose();
        RepositionDrawMeshObject();
    }
    if (!_drawMeshObj || _drawMeshObj->TargetTemplate() != _template) {
        _drawMeshObj = DrawMeshObject::Create(_template);
        // A new mesh has not been given this object's pose yet.
        RepositionDrawMeshObject();
    }
    if (_drawMeshObj) _drawMeshObj->Draw();
}

void GridObject::OnFieldSet(std::string_view name) {
    HOTFIX(OnFieldSet, name);
    RepositionDrawMeshObject();
    ReloadTemplate();
}

void GridObject::OnTransformChanged() {
    HOTFIX(OnTransformChanged);
    SnapToGrid();
}

GridObject::Pose GridObject::PresentPose() const {
    return {GetTransform().Position(), GetTransform().Rotation(), GetTransform().LocalScale()};
}

}  // namespace GridMap
