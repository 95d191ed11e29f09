/*
 * Turns a sprite, a type and a fill into quads and triangles. OnPopulateMesh chooses between a
 * plain texture and a painted sprite, which is painted for its size on the screen; both ways work
 * out a rectangle and its uv and end in AddSlices, AddTiles or AddWhole, which hands round fills
 * to AddSector. Three measures meet here: UnitsPerPixel leads from the picture to the canvas,
 * PixelsPerUnit from the canvas to the screen. RawImage needs none of this and adds a single quad.
 */
#include "engine/ui/Image.h"

#include "engine/artwork/Artwork.h"
#include "engine/loop/Runtime.h"
#include "engine/template/Operations.h"
#include "engine/ui/Canvas.h"

namespace Engine {

ENGINE_COMPONENT(Image);
ENGINE_OPERATION(Image, SetSprite);
ENGINE_OPERATION(Image, SetFillAmount);
ENGINE_OPERATION(Image, SetNativeSize);
ENGINE_COMPONENT(RawImage);
ENGINE_OPERATION(RawImage, SetTexture);

namespace {

constexpr Rect WholeTexture{{0, 0}, {1, 1}};

/// The sprite's part of its texture, from 0 to 1.
Rect UvOf(const Sprite* sprite) {
    const Texture* texture = sprite ? sprite->texture.get() : nullptr;
    // Also keeps the division below from meeting a width or height of 0.
    if (!texture || texture->width <= 0 || texture->height <= 0) return WholeTexture;
    const Vector2 pixel{1 / float(texture->width), 1 / float(texture->height)};
    // In a texture of 128 by 64, a rect at (64, 0) of 32 by 32 gives the corner (0.5, 0) and the
    // size (0.25, 0.5).
    return {sprite->rect.min * pixel, sprite->rect.size * pixel};
}

/// Makes what is only a few pixels thick a whole number of them, so that a line is as thick wherever it lies.
Rect WithEvenLines(Rect rect, float pixelsPerUnit) {
    // At 2 pixels per unit, 0.7 units are 1.4 pixels and become 1 pixel, or 0.5 units; 0.3 pixels
    // would become 1 as well. From 12 pixels on the size stays, and a scale of 0 changes nothing.
    constexpr float ThickestLine = 12;
    for (const Axis axis : BothAxes)
        if (const float pixels = Along(rect.size, axis) * pixelsPerUnit; pixels > 0 && pixels < ThickestLine)
            Along(rect.size, axis) = std::max(std::round(pixels), 1.0f) / pixelsPerUnit;
    return rect;
}

/// Where a point of one rectangle lies in another.
Vector2 Carry(Vector2 point, const Rect& from, const Rect& to) {
    const auto share = [](float way, float size) { return size == 0 ? 0 : way / size; };
    const Vector2 way = point - from.min;
    return to.min + to.size * Vector2{share(way.x, from.size.x), share(way.y, from.size.y)};
}

/// What is left of a convex shape on one side of a line: points p with Dot(p - origin, inward) >= 0.
std::vector<Vector2> Cut(const std::vector<Vector2>& shape, Vector2 origin, Vector2 inward) {
    std::vector<Vector2> left;
    for (std::size_t i = 0; i < shape.size(); ++i) {
        const Vector2 a = shape[i], b = shape[(i + 1) % shape.size()];
        const float inA = Dot(a - origin, inward), inB = Dot(b - origin, inward);
        if (inA >= 0) left.push_back(a);
        // The distances give the crossing: with inA = 1 and inB = -3 it lies a quarter of the way
        // from a to b. The comparisons are strict because a corner on the line itself was already
        // kept above and must not come twice.
        if ((inA > 0 && inB < 0) || (inA < 0 && inB > 0)) left.push_back(Mix(a, b, inA / (inA - inB)));
    }
    return left;
}

Vector2 DirectionAt(float degrees) {
    return {std::cos(degrees * RadiansPerDegree), std::sin(degrees * RadiansPerDegree)};
}

}  // namespace

void Image::SetSprite(std::shared_ptr<Sprite> sprite) {
    // The wished size comes from the sprite, so the layout has to hear of it too, not only the
    // mesh.
    if (_sprite.Change(sprite)) SetAllDirty();
}

void Image::SetFill(FillMethod method, int origin, bool clockwise) {
    Set(_fillMethod, method);
    Set(_fillOrigin, origin);
    Set(_fillClockwise, clockwise);
}

float Image::UnitsPerPixel() const {
    const Canvas* canvas = Canvas::Of(GetRect());
    const Sprite* sprite = _sprite->get();
    const float pixels = sprite && sprite->pixelsPerUnit > 0 ? sprite->pixelsPerUnit : 100;
    // A sprite of 200 pixels per unit on a canvas of 100 gives 0.5, so 64 of its pixels take 32
    // units.
    return (canvas ? canvas->referencePixelsPerUnit.Get() : 100) / pixels;
}

Vector2 Image::NativeSize() const {
    return _sprite.Get() ? _sprite.Get()->rect.size * UnitsPerPixel() : Vector2{};
}

void Image::SetNativeSize() {
    if (!_sprite.Get()) return;
    // With both anchors in one place the size no longer depends on the parent, and the size delta
    // alone decides it.
    GetRect().SetAnchorMax(GetRect().AnchorMin());
    GetRect().SetSizeDelta(NativeSize());
}

LayoutWish Image::Wish(Axis axis) const {
    if (!_sprite.Get()) return {0, 0, -1};
    const PaintedSprite* const painted = Painted();
    if (_type == Type::Simple || _type == Type::Filled || (painted && _type == Type::Sliced))
        return {0, Along(NativeSize(), axis), -1};
    // What is left are textures that are sliced or tiled; they ask only for their borders. Borders
    // of 10 and 10 pixels at 0.5 units each make 10 units.
    const Vector4& border = _sprite.Get()->border;
    return {0, (axis == Axis::Horizontal ? border.x + border.z : border.y + border.w) * UnitsPerPixel(), -1};
}

const PaintedSprite* Image::Painted() const {
    return dynamic_cast<const PaintedSprite*>(_sprite->get());
}

bool Image::FillsRect() const {
    const PaintedSprite* const painted = Painted();
    // A sprite with a plain texture never counts as filling the rectangle, whatever its picture
    // looks like.
    return _fillAmount == 1 && (painted ? painted->HasSquareCorners() : !_sprite.Get());
}

bool Image::FillsStraight() const {
    return _fillMethod == FillMethod::Horizontal || _fillMethod == FillMethod::Vertical;
}

Rect Image::KeptAspect(Rect rect) const {
    const Vector2 native = NativeSize();
    if (native.x <= 0 || native.y <= 0) return rect;
    // The smaller ratio makes the whole picture fit: 100 by 50 in 200 by 200 gives 2, so 200 by
    // 100. The 100 left over in height is shared out by the pivot; at 0.5 the picture moves up by
    // 50.
    const float scale = std::min(rect.size.x / native.x, rect.size.y / native.y);
    const Vector2 size = native * scale;
    rect.min += (rect.size - size) * GetRect().Pivot();
    rect.size = size;
    return rect;
}

Rect Image::FilledPart(Rect rect) const {
    if (!FillsStraight() || _type == Type::Simple) return rect;
    const Axis axis = _fillMethod == FillMethod::Horizontal ? Axis::Horizontal : Axis::Vertical;
    // Filling from the far end moves the near edge, and must do so while the size is still whole:
    // from 10 with size 100 and amount 0.25 it moves to 85, and the size then becomes 25.
    if (_fillOrigin == 1) Along(rect.min, axis) += Along(rect.size, axis) * (1 - _fillAmount);
    Along(rect.size, axis) *= _fillAmount;
    return rect;
}

void Image::OnPopulateMesh(UiMesh& mesh) {
    const Sprite* const sprite = _sprite->get();
    const PaintedSprite* painted = Painted();
    // Without a scale the size in pixels is unknown, so nothing can be painted yet.
    if (PixelsPerUnit() <= 0) return AddTextured(mesh);
    // A sprite with neither a painting nor a texture is replaced by what Artwork gives for its
    // name.
    if (sprite && !painted && !sprite->texture) painted = GetRuntime().Service<Artwork>().Missing(sprite->name).get();
    return painted ? AddPainted(mesh, *painted) : AddTextured(mesh);
}

void Image::AddTextured(UiMesh& mesh) const {
    const Sprite* const sprite = _sprite->get();
    const Rect uv = UvOf(sprite), rect = WithEvenLines(GetRect().LocalRect(), PixelsPerUnit());
    if (sprite) mesh.UseTexture(sprite->texture);
    // The corners of a round fill lie on slanted edges, so they are left unsnapped.
    mesh.snapsVertices = _type != Type::Filled || FillsStraight();
    if (_type == Type::Sliced)
        AddSlices(mesh, FilledPart(rect), uv, sprite ? sprite->rect.size : Vector2{1, 1},
                  sprite ? sprite->border : Vector4{}, UnitsPerPixel());
    else if (_type == Type::Tiled)
        AddTiles(mesh, rect, uv, NativeSize());
    else
        AddWhole(mesh, _preserveAspect ? KeptAspect(rect) : rect, uv);
}

void Image::AddPainted(UiMesh& mesh, const PaintedSprite& sprite) const {
    using Slices = PaintedSprite::Slices;
    const float scale = PixelsPerUnit();
    // A painted sprite that stretches is sliced whatever the type says, even Simple or Tiled; only
    // a round fill needs it as one picture.
    const bool isSliced = sprite.Stretches() && (_type != Type::Filled || FillsStraight());
    const bool isTiled = _type == Type::Tiled && !isSliced;
    Rect rect = WithEvenLines(GetRect().LocalRect(), scale);
    if (!isTiled) rect = isSliced ? FilledPart(rect) : KeptAspect(rect);
    const Vector2 wanted = (isTiled ? NativeSize() : rect.size) * scale;
    const Vector2 pixels{std::round(wanted.x), std::round(wanted.y)};
    // Written as a negation so that sizes that are not numbers end here too.
    if (!(pixels.x >= 1 && pixels.y >= 1)) return;

    const auto& [place, border, margin] = sprite.Paint(pixels, scale, isSliced ? Slices::Allowed : Slices::None);
    mesh.UseTexture(place.page);
    // The margin surrounds the painted shape on both sides, so the quad grows around the same
    // centre. With a margin of 2 pixels at scale 2, a width of 100 units becomes 102.
    const auto around = [&rect](Vector2 size) { return Rect{rect.Center() - size / 2, size}; };
    const Vector2 margins = Vector2{2, 2} * margin;
    if (isSliced) {
        mesh.snapsVertices = true;
        AddSlices(mesh, around(rect.size + margins / scale), place.uv, place.size,
                  {border.x, border.y, border.x, border.y}, 1 / scale);
    } else if (isTiled) {
        mesh.snapsVertices = true;
        // The tile is the native size rounded to whole pixels, so that it matches what was
        // painted.
        AddTiles(mesh, rect, place.uv, pixels / scale);
    } else {
        // Takes the rounded size, not that of the rectangle, so that the picture is not stretched
        // by a fraction of a pixel.
        const Rect whole = around((pixels + margins) / scale);
        mesh.anchor = whole.min;
        AddWhole(mesh, whole, place.uv);
    }
}

void Image::AddWhole(UiMesh& mesh, const Rect& rect, const Rect& uv) const {
    if (_type != Type::Filled) return mesh.AddQuad(rect, GetColor(), uv);
    if (!FillsStraight()) return AddSector(mesh, rect, uv);
    // Rectangle and uv are shortened alike, so the picture is cut off and not squeezed.
    if (_fillAmount > 0) mesh.AddQuad(FilledPart(rect), GetColor(), FilledPart(uv));
}

void Image::AddSlices(UiMesh& mesh, const Rect& rect, const Rect& uv, Vector2 pixels, const Vector4& border,
                      float unitsPerPixel) const {
    // Four lines each way: outer edge, border, border, outer edge. Borders that do not fit shrink together.
    const auto lines = [&](Axis axis, float before, float after, float(&places)[4], float(&shares)[4]) {
        const float size = Along(rect.size, axis), wanted = (before + after) * unitsPerPixel;
        // Borders of 10 and 10 at one unit per pixel in a width of 15 get the scale 0.75: each
        // takes 7.5 and the middle nothing. Each axis shrinks by itself.
        const float scale = wanted > size && wanted > 0 ? size / wanted * unitsPerPixel : unitsPerPixel;
        const float start = Along(rect.min, axis), uvStart = Along(uv.min, axis), uvSize = Along(uv.size, axis);
        const float whole = std::max(Along(pixels, axis), 1e-6f);
        const float at[] = {start, start + before * scale, start + size - after * scale, start + size};
        // The shares follow the picture and not the shrunken borders: 10 of 40 pixels give 0,
        // 0.25, 0.75 and 1.
        const float part[] = {0, before / whole, 1 - after / whole, 1};
        for (int i = 0; i < 4; ++i) {
            places[i] = at[i];
            shares[i] = uvStart + uvSize * part[i];
        }
    };
    float x[4], y[4], u[4], v[4];
    lines(Axis::Horizontal, border.x, border.z, x, u);
    lines(Axis::Vertical, border.y, border.w, y, v);
    for (int column = 0; column < 3; ++column)
        for (int row = 0; row < 3; ++row) {
            const Rect part{{x[column], y[row]}, {x[column + 1] - x[column], y[row + 1] - y[row]}};
            // Drops the columns and rows that have no border or no room left.
            if (part.size.x <= 0 || part.size.y <= 0) continue;
            mesh.AddQuad(part, GetColor(), {{u[column], v[row]}, {u[column + 1] - u[column], v[row + 1] - v[row]}});
        }
}

void Image::AddTiles(UiMesh& mesh, const Rect& rect, const Rect& uv, Vector2 tile) const {
    // A vertex needs 16 bits in most renderers; beyond that one stretched tile is drawn.
    constexpr float MostTiles = 16000;
    // Four vertices a tile make 64000 at the limit, just under the 65536 that 16 bits can number.
    // Tiles of 5 by 5 in 1000 by 1000 would be 40000, so one quad is drawn.
    if (tile.x <= 0 || tile.y <= 0 || rect.size.x / tile.x * (rect.size.y / tile.y) > MostTiles)
        return mesh.AddQuad(rect, GetColor(), uv);
    const Vector2 end = rect.Max();
    for (int row = 0; rect.min.y + float(row) * tile.y < end.y; ++row)
        for (int column = 0; rect.min.x + float(column) * tile.x < end.x; ++column) {
            const Vector2 start = rect.min + tile * Vector2{float(column), float(row)};
            // The last tile of a row or column is cut: a width of 100 with tiles of 30 ends in one
            // of 10, which shows a third of the picture.
            const Vector2 size{std::min(tile.x, end.x - start.x), std::min(tile.y, end.y - start.y)};
            mesh.AddQuad({start, size}, GetColor(), {uv.min, uv.size * Vector2{size.x / tile.x, size.y / tile.y}});
        }
}

void Image::AddSector(UiMesh& mesh, const Rect& rect, const Rect& uv) const {
    // Everything is cut out of a square around the centre, so that angles mean the same for all sizes.
    constexpr Rect Square{{-1, -1}, {2, 2}};
    struct Start {
        Vector2 center;
        float degrees;  ///< where a clockwise filling begins
    };
    // The tables are indexed by the origin. Angles fall as a clockwise fill proceeds: from the
    // lower left corner it starts upwards at 90 and ends to the right at 0.
    static constexpr Start Corners[] = {{{-1, -1}, 90}, {{-1, 1}, 0}, {{1, 1}, -90}, {{1, -1}, 180}};
    static constexpr Start Edges[] = {{{0, -1}, 180}, {{-1, 0}, 90}, {{0, 1}, 0}, {{1, 0}, -90}};
    static constexpr Start Center[] = {{{0, 0}, -90}, {{0, 0}, 0}, {{0, 0}, 90}, {{0, 0}, 180}};
    // Keeps the index within the four entries for any number, so 5 counts as 1.
    const int origin = _fillOrigin & 3;
    const bool quarter = _fillMethod == FillMethod::Radial90, half = _fillMethod == FillMethod::Radial180;
    const Start start = quarter ? Corners[origin] : half ? Edges[origin] : Center[origin];
    const float whole = quarter ? 90 : half ? 180 : 360;
    const float sweep = whole * _fillAmount;
    // Counter-clockwise fillings end where the clockwise ones begin.
    const float from = _fillClockwise ? start.degrees : start.degrees - whole + sweep;
    const std::vector<Vector2> square{{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
    // A sector of up to half a circle is what two lines leave over.
    for (float done = 0; done < sweep; done += 180) {
        // A sweep of 270 is made of a piece of 180 and one of 90, because Cut only keeps convex
        // shapes right.
        const float part = std::min(sweep - done, 180.0f);
        const Vector2 first = DirectionAt(from - done), last = DirectionAt(from - done - part);
        // Keeps the clockwise side of the first line, then the other side of the last one. At 180
        // degrees both lines are the same, so the second cut is left out.
        std::vector<Vector2> shape = Cut(square, start.center, {first.y, -first.x});
        if (part < 180) shape = Cut(shape, start.center, {-last.y, last.x});
        const auto base = std::uint32_t(mesh.vertices.size());
        for (const Vector2 point : shape) {
            const Vector2 place = Carry(point, Square, rect);
            mesh.Add(place, GetColor(), Carry(place, rect, uv));
        }
        // A fan from the first corner covers the shape because it is convex; fewer than three
        // corners add no triangle.
        for (std::uint32_t i = 2; i < shape.size(); ++i) mesh.AddTriangle(base, base + i - 1, base + i);
    }
}

void RawImage::SetTexture(std::shared_ptr<Texture> texture) {
    // Unlike Image it derives no wished size from its picture, so only the mesh is out of date.
    if (_texture.Change(texture)) SetVerticesDirty();
}

void RawImage::SetUvRect(const Rect& rect) {
    if (_uvRect.Change(rect)) SetVerticesDirty();
}

void RawImage::OnPopulateMesh(UiMesh& mesh) {
    mesh.UseTexture(_texture.Get());
    mesh.snapsVertices = true;
    mesh.AddQuad(GetRect().LocalRect(), GetColor(), _uvRect);
}

}  // namespace Engine
