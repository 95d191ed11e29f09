/*
 * Walks the rectangles of a canvas from back to front and turns their meshes into batches of
 * vertices and triangles in pixels. Gather sets the scale, the kind of pixels and an empty clip,
 * then Visit descends: a rectangle's own graphics come first, its children over them. Each mesh
 * passes through AddMesh, where Place writes its vertices to `_placed` and AddTriangles copies the
 * needed ones into the last batch or a new one. Masks change `_clip` on the way down and put it
 * back on the way up, so the order of the visits decides what is clipped.
 */
#include "engine/ui/CanvasBatches.h"

#include "engine/artwork/Atlas.h"
#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Mask.h"

namespace Engine {

namespace {

/// Centred things often lie half-way between two pixels. Rounding tips over elsewhere, so that the last bit of a float
/// does not send their edges different ways.
float Snapped(float place) {
    // Tips over at a fraction of 0.4827: 10.48 becomes 10, while 10.49 and 10.5 both become 11.
    return std::floor(place + 0.5173f);
}

Rect Spanned(Vector2 a, Vector2 b) {
    const Vector2 min{std::min(a.x, b.x), std::min(a.y, b.y)};
    return {min, Vector2{std::max(a.x, b.x), std::max(a.y, b.y)} - min};
}

/// Has a size of 0 or less when they do not meet.
Rect Overlap(const Rect& a, const Rect& b) {
    const Vector2 min{std::max(a.min.x, b.min.x), std::max(a.min.y, b.min.y)};
    return {min, Vector2{std::min(a.Max().x, b.Max().x), std::min(a.Max().y, b.Max().y)} - min};
}

bool HasArea(const Rect& rect) {
    return rect.size.x > 0 && rect.size.y > 0;
}

}  // namespace

// Compares exactly, without a tolerance. Mirrored axes still count as upright; a quarter turn does
// not, since its right axis points along y.
bool CanvasBatches::Placement::IsUpright() const {
    return right.y == 0 && right.z == 0 && up.x == 0 && up.z == 0;
}

CanvasBatches::Placement CanvasBatches::Placement::Inner(const RectTransform& child) const {
    const Vector3& scale = child.LocalScale();
    const Quaternion& rotation = child.LocalRotation();
    const Vector3 place = Point(child.LocalPosition());
    // Without a rotation the axes are only scaled, so their zeros stay exact for IsUpright and an
    // unscaled child keeps exactly the length that Place compares with `_scale`. The way below
    // adds and subtracts the origin, which can round.
    if (rotation == Quaternion()) return {right * scale.x, up * scale.y, forward * scale.z, place};
    const auto axis = [&](const Vector3& own) { return Point(rotation * own) - origin; };
    return {axis({scale.x, 0, 0}), axis({0, scale.y, 0}), axis({0, 0, scale.z}), place};
}

CanvasBatches::CanvasBatches(Runtime& runtime) : _atlas(runtime.Service<Atlas>()) {}

void CanvasBatches::Gather(Canvas& canvas, Pixels pixels) {
    _batches.clear();
    _vertices.clear();
    _triangles.clear();
    const Canvas& root = canvas.Root();
    _scale = root.ScaleFactor();
    _pixels = pixels;
    // A canvas that sorts by itself starts without the masks around it.
    _clip = {};
    const RectTransform& rect = *canvas.GetTransform().AsRect();
    // Starts at the parent because Visit multiplies by the group on the rectangle itself; counted
    // twice, a group of 0.5 would give 0.25.
    const float alpha = rect.ParentRect() ? CanvasGroup::On(*rect.ParentRect()).alpha : 1;
    Visit(rect, PlacementOf(rect, *root.GetTransform().AsRect()), alpha);
}

// Places in the world would be too coarse for pixels: windows stand far from its origin.
CanvasBatches::Placement CanvasBatches::PlacementOf(const RectTransform& rect, const RectTransform& root) const {
    // The root has to be among the ancestors of the rectangle, as the recursion ends only there.
    if (&rect != &root) return PlacementOf(*rect.ParentRect(), root).Inner(rect);
    // Puts the lower left corner of the root at pixel 0: with a scale of 2 and a left edge at -400
    // the origin is at 800, and -400 * 2 + 800 = 0.
    return {{_scale, 0, 0}, {0, _scale, 0}, {0, 0, _scale}, -root.LocalRect().min * _scale};
}

void CanvasBatches::Visit(const RectTransform& rect, const Placement& placement, float alpha) {
    // An outer alpha of 0.5 and a group of 0.5 give 0.25, or 0.5 when the group ignores its
    // parents.
    if (const CanvasGroup* group = rect.parts.group) alpha = (group->ignoreParentGroups ? 1 : alpha) * group->Alpha();
    const Mask* const mask = rect.parts.mask;
    if (!mask || mask->showMaskGraphic)
        for (Graphic* graphic : rect.parts.graphics) AddGraphic(*graphic, placement, alpha);
    if (mask)
        VisitMasked(rect, placement, alpha);
    else
        VisitChildren(rect, placement, alpha);
}

void CanvasBatches::VisitChildren(const RectTransform& rect, const Placement& placement, float alpha) {
    for (Transform* child : rect.Children()) {
        // What ends with this frame has often been replaced already.
        const SceneObject& object = child->GetObject();
        // A child that is not a rectangle is left out together with everything below it.
        const RectTransform* const inner = object.IsActive() && !object.IsEnding() ? child->AsRect() : nullptr;
        // A canvas that overrides the sorting gets a Gather of its own; visited here as well, its
        // content would be drawn twice.
        if (inner && !(inner->parts.canvas && inner->parts.canvas->overrideSorting))
            Visit(*inner, placement.Inner(*inner), alpha);
    }
}

void CanvasBatches::VisitMasked(const RectTransform& rect, const Placement& placement, float alpha) {
    const UseClip outer = _clip;
    // A scissor can only cut along the axes of the screen; other masks need the stencil.
    const bool hasScissor = _pixels == Pixels::OfScreen && placement.IsUpright();
    if (hasScissor) {
        const Vector3 a = placement.Point(rect.LocalRect().min), b = placement.Point(rect.LocalRect().Max());
        const Rect own = Spanned({Snapped(a.x), Snapped(a.y)}, {Snapped(b.x), Snapped(b.y)});
        // Nested scissors only ever shrink. If nothing is left, the whole branch below is skipped.
        _clip.scissor = outer.scissor ? Overlap(own, *outer.scissor) : own;
    }
    if (!_clip.scissor || HasArea(*_clip.scissor)) {
        // The scissor alone does for a mask that has no graphic or whose first graphic fills its
        // rectangle. Any other shape goes into the stencil too.
        const bool hasShape = !hasScissor || (!rect.parts.graphics.empty() && !rect.parts.graphics[0]->FillsRect());
        if (hasShape) AddShape(rect, placement, UseClip::Stencil::Raise);
        VisitChildren(rect, placement, alpha);
        // Draws the same shape again to take back what Raise did, so both must stand around the
        // children as a pair.
        if (hasShape) AddShape(rect, placement, UseClip::Stencil::Lower);
    }
    _clip = outer;
}

void CanvasBatches::AddShape(const RectTransform& rect, const Placement& placement, UseClip::Stencil change) {
    // The level changes only after the shape is added: Raise is drawn at level n, the children at
    // n + 1, and Lower at n + 1 before the level returns to n.
    _clip.stencil = change;
    if (!rect.parts.graphics.empty()) {
        // Only the first graphic gives the shape. No tint is passed, so a faded or wholly
        // transparent graphic masks all the same.
        AddMesh(rect.parts.graphics[0]->Mesh(_scale, _atlas.Edition()), placement, nullptr, nullptr);
    } else {
        _plain.Clear();
        _plain.AddQuad(rect.LocalRect(), Color::White(), {});
        AddMesh(_plain, placement, nullptr, nullptr);
    }
    _clip.stencil = UseClip::Stencil::Inside;
    _clip.level += change == UseClip::Stencil::Raise ? 1 : -1;
}

void CanvasBatches::AddGraphic(Graphic& graphic, const Placement& placement, float alpha) {
    Color tint = graphic.Tint();
    tint.a *= alpha;
    // What cannot be seen adds no mesh and therefore cannot split a batch either.
    if (tint.a * graphic.GetColor().a > 0)
        AddMesh(graphic.Mesh(_scale, _atlas.Edition()), placement, &tint, graphic.DrawnWith());
}

void CanvasBatches::AddMesh(const UiMesh& mesh, const Placement& placement, const Color* tint,
                            const Material* material) {
    if (mesh.triangles.empty() || !Place(mesh, placement, tint)) return;
    const std::span<const std::uint32_t> triangles = mesh.triangles;
    // Parts must be sorted by their starts, as each one ends where the next begins. With 30
    // corners and parts at 6 and 18, corners 0 to 5 have no texture, 6 to 17 belong to the first
    // part and 18 to 29 to the second.
    const auto startOf = [&](std::size_t part) {
        return part < mesh.parts.size() ? mesh.parts[part].start : triangles.size();
    };
    AddTriangles(triangles.first(startOf(0)), material, nullptr, false);
    for (std::size_t i = 0; i < mesh.parts.size(); ++i)
        AddTriangles(triangles.subspan(startOf(i), startOf(i + 1) - startOf(i)), material, mesh.parts[i].texture.get(),
                     mesh.parts[i].isInAtlas);
}

bool CanvasBatches::Place(const UiMesh& mesh, Placement placement, const Color* tint) {
    // What is turned or scaled is mostly on the move, and would jitter if it were snapped.
    const bool isSharp = _pixels == Pixels::OfScreen && placement.IsUpright() &&
                         std::abs(placement.right.x) == _scale && std::abs(placement.up.y) == _scale;
    // Moves the mesh as a whole, which keeps its shape: an anchor at 10.3 shifts everything by
    // -0.3. The placement is a copy, so children are not shifted.
    if (isSharp && mesh.anchor) {
        const Vector3 anchor = placement.Point(*mesh.anchor);
        placement.origin += Vector2{Snapped(anchor.x) - anchor.x, Snapped(anchor.y) - anchor.y};
    }
    const bool snaps = isSharp && mesh.snapsVertices;
    Vector2 min{HUGE_VALF, HUGE_VALF}, max = -min;
    _placed.resize(mesh.vertices.size());
    for (std::size_t i = 0; i < _placed.size(); ++i) {
        const UiVertex& vertex = mesh.vertices[i];
        Vector3 place = placement.Point(vertex.position);
        if (snaps) place = {Snapped(place.x), Snapped(place.y), place.z};
        min = {std::min(min.x, place.x), std::min(min.y, place.y)};
        max = {std::max(max.x, place.x), std::max(max.y, place.y)};
        _placed[i] = {place, ToPixel(tint ? vertex.color * *tint : Color::White()), vertex.uv[0], vertex.uv[1]};
    }
    // The bounds are taken after snapping, in the same pixels as the scissor. Without a scissor
    // the mesh always counts as visible.
    return !_clip.scissor || HasArea(Overlap({min, max - min}, *_clip.scissor));
}

void CanvasBatches::AddTriangles(std::span<const std::uint32_t> triangles, const Material* material,
                                 const Texture* texture, bool isInAtlas) {
    if (triangles.empty()) return;
    Batch* batch = _batches.empty() ? nullptr : &_batches.back();
    // Only the last batch may grow; joining an earlier one would draw these triangles beneath what
    // came in between.
    if (batch && (batch->material != material || batch->clip != _clip)) batch = nullptr;
    // Plain triangles take the white of whichever page is at hand, unless their material has a texture of its own.
    const bool takesWhite = !texture && !material;
    if (takesWhite) {
        texture = batch && batch->isInAtlas ? batch->texture : _atlas.FirstPage().get();
        isInAtlas = true;
    }
    if (!batch || batch->texture != texture)
        batch = &_batches.emplace_back(Batch{_clip, material, texture, isInAtlas, std::uint32_t(_vertices.size()),
                                             std::uint32_t(_triangles.size())});

    // Copies just the stretch of vertices these triangles use, not those of the whole mesh.
    const auto [lowest, highest] = std::ranges::minmax(triangles);
    const std::size_t start = _vertices.size(), firstCorner = _triangles.size();
    _vertices.insert(_vertices.end(), _placed.begin() + lowest, _placed.begin() + highest + 1);
    if (takesWhite)
        for (BatchVertex& vertex : std::span(_vertices).subspan(start)) vertex.coordinate = {};
    // Corners count from the first vertex of the batch. If that is 100, the copy starts at 120 and
    // the lowest corner is 4, the shift is 16 and corner 4 becomes 20. A shift below zero wraps
    // around, and the unsigned addition brings it back.
    const std::uint32_t shift = std::uint32_t(start) - batch->firstVertex - lowest;
    _triangles.insert(_triangles.end(), triangles.begin(), triangles.end());
    for (std::uint32_t& corner : std::span(_triangles).subspan(firstCorner)) corner += shift;
}

// A batch ends where the next one starts, which is found by address: pass an element of All(), not
// a copy.
std::span<const BatchVertex> CanvasBatches::VerticesOf(const Batch& batch) const {
    const std::size_t end = &batch == &_batches.back() ? _vertices.size() : (&batch + 1)->firstVertex;
    return std::span(_vertices).first(end).subspan(batch.firstVertex);
}

std::span<const std::uint32_t> CanvasBatches::TrianglesOf(const Batch& batch) const {
    const std::size_t end = &batch == &_batches.back() ? _triangles.size() : (&batch + 1)->firstCorner;
    return std::span(_triangles).first(end).subspan(batch.firstCorner);
}

}  // namespace Engine
