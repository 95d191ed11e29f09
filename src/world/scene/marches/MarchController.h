#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

namespace Engine {
class BoxCollider;
}
class March;
class MarchManager;
class MeshRenderAnimatedArrow;
class SpriteShipController;
class WorldMapShipMarchGroup;

/// A march on the map: its ships in a column, and the line of its way. The first ship leads; the others appear behind
/// it in pairs as the march gets away from its start.
class MarchController : public BaseComponent {
public:
    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    /// What a tap must meet. It is as long as the column.
    Engine::Field<Engine::BoxCollider> BoxCollider{this, "BoxCollider", Optional};
    /// For templates whose column is made of pooled ships. It is theirs to use.
    Engine::Field<WorldMapShipMarchGroup> group{this, "group", Optional};

    /// Once, after it was put where the march is. The arrow may be missing.
    void Init(MarchManager& manager, std::shared_ptr<::March> march, MeshRenderAnimatedArrow* arrow);
    /// Takes its news. The column adapts when it moves next.
    void UpdateMarch(std::shared_ptr<::March> march);
    void SetPosition(Engine::Vector3 position);
    /// The player taps it.
    void OnClick();
    /// Ends with its object.
    void DoRelase();

    const std::shared_ptr<::March>& March() const { return _march; }
    MeshRenderAnimatedArrow* LineRender() const { return _lineRender; }

private:
    /// Of the column from the march's start.
    void UpdateDistance(float distance);
    /// At this place of the column.
    void AddSpriteShip(int index, int kind);
    void UpdateLine(const ::March& march);

    std::shared_ptr<::March> _march;
    Engine::Ref<MeshRenderAnimatedArrow> _lineRender;
    Engine::Ref<MarchManager> _manager;
    std::size_t _shipViewCount = 0;                            ///< when the collider was last fitted
    std::vector<Engine::Ref<SpriteShipController>> _shipList;  ///< by place; empty for a ship without a template
};
