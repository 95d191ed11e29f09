/*
 * Keeps a graphic's mesh and makes it anew only when asked: a change sets a flag and raises
 * onVerticesDirty, and the next Mesh() fills it through OnPopulateMesh. The tint lies outside the
 * mesh, so a fade runs as a routine without making the mesh dirty. Enabling enters the graphic
 * with the layout, its rectangle and UiEvents, and disabling takes it out again.
 */
#include "engine/ui/Graphic.h"

#include "engine/loop/Runtime.h"
#include "engine/template/Operations.h"
#include "engine/ui/UiEvents.h"

namespace Engine {

ENGINE_COMPONENT(Graphic);

ENGINE_OPERATION(Graphic, SetColor);

void Graphic::SetColor(const Color& color) {
    if (_color.Change(color)) SetVerticesDirty();
}

void Graphic::SetTint(const Color& tint) {
    _fade.Stop();
    _tint = _fadesTo = tint;
}

void Graphic::FadeTint(const Color& tint, float seconds, FadeTime time) {
    if (seconds <= 0 || !IsActiveAndEnabled()) return SetTint(tint);
    // A fade already on its way to this tint goes on, so repeated calls do not start it over.
    if (tint == _fadesTo) return;
    _fade.Stop();
    _fadesTo = tint;
    _fade = StartRoutine(Fade(_tint, tint, seconds, time));
}

void Graphic::FadeAlpha(float alpha, float seconds, FadeTime time) {
    Color tint = _fadesTo;
    tint.a = alpha;
    FadeTint(tint, seconds, time);
}

Routine Graphic::Fade(Color from, Color to, float seconds, FadeTime time) {
    const FrameTime& clock = GetRuntime().Time();
    float passed = 0;
    while (passed < seconds) {
        co_await NextFrame();
        passed += time == FadeTime::Real ? clock.realDelta : clock.delta;
        _tint = passed < seconds ? Mix(from, to, passed / seconds) : to;
    }
}

const UiMesh& Graphic::Mesh() {
    if (_isMeshDirty) {
        // Cleared before the filling, so that a change marked during OnPopulateMesh is kept for
        // the next call.
        _isMeshDirty = false;
        _mesh.Clear();
        OnPopulateMesh(_mesh);
    }
    return _mesh;
}

const UiMesh& Graphic::Mesh(float pixelsPerUnit, std::uint32_t atlasEdition) {
    _isMeshDirty |= pixelsPerUnit != _pixelsPerUnit || atlasEdition != _atlasEdition;
    _pixelsPerUnit = pixelsPerUnit;
    _atlasEdition = atlasEdition;
    return Mesh();
}

void Graphic::SetVerticesDirty() {
    _isMeshDirty = true;
    onVerticesDirty.Raise();
}

void Graphic::SetAllDirty() {
    SetVerticesDirty();
    Layout::Mark(GetRect());
}

void Graphic::OnEnabled() {
    Layout::Join(GetRect(), *this);
    std::vector<Graphic*>& graphics = GetRect().parts.graphics;
    // Sorted by id, so the order does not depend on which graphic was enabled first.
    graphics.insert(std::ranges::upper_bound(graphics, GetId(), {}, &Graphic::GetId), this);
    GetRuntime().Service<UiEvents>().Add(*this);
    _resizeListener = GetRect().onResized.Add(this, &Graphic::SetVerticesDirty);
    SetVerticesDirty();
}

void Graphic::OnDisabled() {
    // Jumps to the goal, because FadeTint would later return early for the same goal and leave a
    // half-way tint.
    _tint = _fadesTo;
    GetRect().onResized.Remove(_resizeListener);
    GetRuntime().Service<UiEvents>().Remove(*this);
    std::erase(GetRect().parts.graphics, this);
    Layout::Leave(GetRect(), *this);
}

}  // namespace Engine
