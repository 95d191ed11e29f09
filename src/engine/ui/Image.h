#pragma once

#include "engine/render/Texture.h"
#include "engine/ui/Graphic.h"

namespace Engine {

class PaintedSprite;

/// Shows a sprite, or an area in its colour when it has none. A skin is always sliced, and a painted icon keeps its
/// aspect.
class Image : public Graphic {
public:
    enum class Type {
        Simple,  ///< stretched
        Sliced,  ///< the sprite's border keeps its size; with a horizontal or vertical fill it is shortened
        Tiled,
        Filled,  ///< only a part, see SetFillAmount
    };
    enum class FillMethod { Horizontal, Vertical, Radial90, Radial180, Radial360 };

    const std::shared_ptr<Sprite>& GetSprite() const { return _sprite; }
    void SetSprite(std::shared_ptr<Sprite> sprite);
    Type GetType() const { return _type; }
    void SetType(Type type) { Set(_type, type); }
    bool PreservesAspect() const { return _preserveAspect; }
    void SetPreservesAspect(bool preserves) { Set(_preserveAspect, preserves); }

    /// From 0 to 1.
    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount) { Set(_fillAmount, std::clamp(amount, 0.0f, 1.0f)); }
    /// The origin is the edge or corner at which the filling starts, by number: left and right; bottom and top; the
    /// corners from the lower left clockwise; for half and whole circles the edges bottom, left, top and right (a whole
    /// one has right before top and left after it).
    void SetFill(FillMethod method, int origin = 0, bool clockwise = true);

    /// Gives the rectangle the size of the sprite.
    void SetNativeSize();

    LayoutWish Wish(Axis axis) const override;
    bool FillsRect() const override;

protected:
    void OnPopulateMesh(UiMesh& mesh) override;

private:
    template <class T>
    void Set(Field<T>& field, const std::type_identity_t<T>& value) {
        if (field.Change(value)) SetVerticesDirty();
    }
    /// In units of the canvas.
    Vector2 NativeSize() const;
    float UnitsPerPixel() const;
    const PaintedSprite* Painted() const;
    bool FillsStraight() const;
    Rect KeptAspect(Rect rect) const;
    Rect FilledPart(Rect rect) const;
    void AddTextured(UiMesh& mesh) const;
    void AddPainted(UiMesh& mesh, const PaintedSprite& sprite) const;
    /// A picture that is stretched as one, or the filled part of it.
    void AddWhole(UiMesh& mesh, const Rect& rect, const Rect& uv) const;
    /// Size and border are in pixels of the picture.
    void AddSlices(UiMesh& mesh, const Rect& rect, const Rect& uv, Vector2 pixels, const Vector4& border,
                   float unitsPerPixel) const;
    void AddTiles(UiMesh& mesh, const Rect& rect, const Rect& uv, Vector2 tile) const;
    void AddSector(UiMesh& mesh, const Rect& rect, const Rect& uv) const;

    Field<std::shared_ptr<Sprite>> _sprite{this, "sprite"};
    Field<Type> _type{this, "type"};
    Field<bool> _preserveAspect{this, "preserveAspect"};
    Field<FillMethod> _fillMethod{this, "fillMethod", FillMethod::Radial360};
    Field<float> _fillAmount{this, "fillAmount", 1};
    Field<int> _fillOrigin{this, "fillOrigin"};
    Field<bool> _fillClockwise{this, "fillClockwise", true};
};

/// Shows a texture, or a part of one.
class RawImage final : public Graphic {
public:
    const std::shared_ptr<Texture>& GetTexture() const { return _texture; }
    void SetTexture(std::shared_ptr<Texture> texture);
    /// The part that is shown, from 0 to 1; beyond that the texture repeats.
    const Rect& UvRect() const { return _uvRect; }
    void SetUvRect(const Rect& rect);

    bool FillsRect() const override { return true; }

protected:
    void OnPopulateMesh(UiMesh& mesh) override;

private:
    Field<std::shared_ptr<Texture>> _texture{this, "texture"};
    Field<Rect> _uvRect{this, "uvRect", Rect{{0, 0}, {1, 1}}};
};

}  // namespace Engine
