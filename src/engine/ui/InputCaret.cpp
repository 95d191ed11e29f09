/*
 * Draws a blinking caret or a selection over a label, as a mesh on a child object of that label.
 * CreateOn makes the object inactive, Show sets the two ends and activates it, and OnFrame marks
 * the mesh whenever the blink turns. The places come from the label's lines, so a change of its
 * vertices marks this mesh too.
 */
#include "engine/ui/InputCaret.h"

#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"

namespace Engine {

ENGINE_COMPONENT(InputCaret);

namespace {

constexpr float CaretWidth = 2;
constexpr double CaretBlinkSeconds = 0.53;
constexpr float SelectionAlpha = 0.3f;

}  // namespace

InputCaret& InputCaret::CreateOn(Text& label) {
    SceneObject& object = SceneObject::Create("Caret", &label.GetObject());
    object.layer = label.GetObject().layer;
    object.SetActive(false);
    auto& caret = object.Add<InputCaret>();
    caret.raycastTarget = false;
    caret._label = &label;
    caret.GetRect().Stretch();
    label.onVerticesDirty.Add(&caret, [&caret] { caret.SetVerticesDirty(); });
    return caret;
}

void InputCaret::Show(int anchor, int caret) {
    _anchor = anchor;
    _caret = caret;
    // The blink starts over with each call, so a caret that was just moved is visible at once.
    _shownAt = GetRuntime().Time().realNow;
    _isLit = true;
    GetObject().SetActive(true);
    SetVerticesDirty();
}

void InputCaret::OnFrame() {
    // Lit for the first 0.53 seconds of every 1.06.
    const bool isLit = std::fmod(GetRuntime().Time().realNow - _shownAt, 2 * CaretBlinkSeconds) < CaretBlinkSeconds;
    if (std::exchange(_isLit, isLit) != isLit) SetVerticesDirty();
}

void InputCaret::OnPopulateMesh(UiMesh& mesh) {
    if (!_label) return;
    const TextGenerator& lines = _label->Lines();
    // Leads from the label's coordinates to those of this rectangle, whose lower left corner may
    // have other numbers.
    const Vector2 shift = GetRect().LocalRect().min - _label->GetRect().LocalRect().min;
    mesh.snapsVertices = true;
    Color color = _label->GetColor();
    if (_anchor == _caret) {
        const Rect cell = lines.CellOf(_caret);
        if (_isLit) mesh.AddQuad({cell.min + shift - Vector2{CaretWidth / 2, 0}, {CaretWidth, cell.size.y}}, color, {});
        return;
    }
    color.a *= SelectionAlpha;
    // The ends may come in either order and may lie beyond the text, so they are sorted and
    // limited.
    const int end = std::min(std::max(_anchor, _caret), lines.CharacterCount());
    // Each round adds one quad for one line: the inner loop moves i on while the cells share the
    // same lower edge.
    for (int i = std::max(std::min(_anchor, _caret), 0); i < end;) {
        Rect line = lines.CellOf(i);
        while (++i < end && lines.CellOf(i).min.y == line.min.y) line.size.x = lines.CellOf(i).Max().x - line.min.x;
        mesh.AddQuad({line.min + shift, line.size}, color, {});
    }
}

}  // namespace Engine
