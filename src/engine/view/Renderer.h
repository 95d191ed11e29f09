#pragma once

#include "engine/object/Callback.h"
#include "engine/render/Material.h"
#include "engine/template/Field.h"
#include "engine/view/ActiveList.h"

namespace Engine {

class Camera;
class DetailGroup;
struct RendererShape;

enum class ShadowCasting { Off, On, TwoSided, ShadowOnly };
enum class ProbeUse { Off, Blended };

/// Something that cameras see and draw while it is enabled.
class Renderer : public Component, public ActiveList<Renderer>::Member {
public:
    /// One for each part of what is drawn. Other renderers may share them.
    FieldList<std::shared_ptr<Material>> materials{this, "materials"};
    /// The first of them, or null.
    std::shared_ptr<Material> SharedMaterial() const;
    /// Replaces the first of them.
    void SetMaterial(std::shared_ptr<Material> material);
    /// A material that no other renderer shares: when it is first asked for, a copy takes the place of the shared one.
    /// Null when there is none.
    std::shared_ptr<Material> OwnMaterial(std::size_t index = 0);
    /// Stand before those of the materials, for this renderer alone.
    ShaderValues values;

    Field<std::string> sortingLayer{this, "sortingLayer"};
    Field<int> sortingOrder{this, "sortingOrder"};  ///< within the layer; higher ones are drawn later
    Field<ShadowCasting> shadowCasting{this, "shadowCasting", ShadowCasting::On};
    Field<bool> receivesShadows{this, "receivesShadows", true};
    Field<ProbeUse> lightProbes{this, "lightProbes", ProbeUse::Blended};
    Field<ProbeUse> reflectionProbes{this, "reflectionProbes", ProbeUse::Blended};

    /// The upright box around all that is drawn.
    virtual Bounds WorldBounds() const = 0;
    /// Fills the empty shape with what it shows to this eye.
    virtual void FillShape(RendererShape&, const Matrix& /*worldToCamera*/) const {}

    /// False when it belongs to a DetailGroup, which shows this camera another level or none.
    bool IsInDetailFor(const Camera& camera) const;
    /// Whether an enabled camera saw it when the last frame was drawn.
    bool IsVisible() const { return _visible; }
    /// Raised with the new state, in Stage::Visibility. One that is switched off while it is visible becomes invisible
    /// in the next frame; one that is destroyed stays silent.
    CallbackList<bool> onVisibleChanged;
    /// Raised for each camera that is about to draw it.
    CallbackList<Camera&> beforeDrawing;

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    Bounds ToWorld(const Bounds& local) const;
    Matrix ObjectToWorld() const;

private:
    friend class DetailGroup;
    friend class Visibility;

    Ref<const DetailGroup> _detailGroup;
    std::uint32_t _detailLevels = 0;  ///< a bit for each level that lists it
    bool _visible = false;
    std::vector<std::shared_ptr<Material>> _ownMaterials;  ///< copies made for this renderer, used or not
};

}  // namespace Engine
