#pragma once

#include "engine/loop/Routine.h"
#include "engine/render/Material.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/UiMesh.h"

namespace Engine {

/// Base of everything that is seen in the interface. A subclass draws itself in OnPopulateMesh.
class Graphic : public Component, public LayoutPart {
public:
    using Requires = Companions<RectTransform>;

    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color);

    /// What it is drawn with; the interface's own material when there is none.
    Field<std::shared_ptr<Material>> material{this, "material"};
    /// Whether pointers meet it.
    Field<bool> raycastTarget{this, "raycastTarget", true};

    /// A second colour that is multiplied with the first: buttons show their state with it, and marks fade.
    const Color& Tint() const { return _tint; }
    void SetTint(const Color& tint);
    enum class FadeTime { Scaled, Real };
    void FadeTint(const Color& tint, float seconds, FadeTime time = FadeTime::Real);
    void FadeAlpha(float alpha, float seconds, FadeTime time = FadeTime::Real);

    /// What it draws now; made anew only after a change.
    const UiMesh& Mesh();
    /// The same, with glyphs and painted sprites made for this scale and taken from this edition of the atlas.
    const UiMesh& Mesh(float pixelsPerUnit, std::uint32_t atlasEdition);
    /// Whether its shape is its whole rectangle, which is the cheapest for a Mask.
    virtual bool FillsRect() const { return false; }
    /// Null for the interface's own material.
    virtual const Material* DrawnWith() const { return material->get(); }
    /// The mesh is out of date.
    void SetVerticesDirty();
    CallbackList<> onVerticesDirty;

    RectTransform& GetRect() const { return *GetTransform().AsRect(); }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldSet(std::string_view) override { SetAllDirty(); }

protected:
    /// Fills the empty mesh; its colour is that of GetColor.
    virtual void OnPopulateMesh(UiMesh& mesh) = 0;
    /// Both the mesh and the wishes changed.
    void SetAllDirty();
    /// Of the screen, for OnPopulateMesh. It is 0 as long as nothing draws the graphic; then nothing need be painted.
    float PixelsPerUnit() const { return _pixelsPerUnit; }

private:
    friend class UiEvents;

    Routine Fade(Color from, Color to, float seconds, FadeTime time);

    Field<Color> _color{this, "color", Color::White()};
    Color _tint = Color::White(), _fadesTo = Color::White();
    RoutineHandle _fade;
    UiMesh _mesh;
    std::uint64_t _resizeListener = 0;
    std::size_t _place = 0;  ///< among the graphics that pointers may meet
    float _pixelsPerUnit = 0;
    std::uint32_t _atlasEdition = 0;
    bool _isMeshDirty = true;
};

}  // namespace Engine
