#pragma once

#include <memory>
#include <optional>

#include "battle/Forward.h"
#include "battle/memory/Pooled.h"
#include "battle/screens/setup/IVisibleUnitView.h"
#include "engine/template/Field.h"
#include "engine/template/Template.h"

/// Draws two rings on the sea around a tapped unit: how far it sees, and how near the player's submarines may come.
class AttackRangeView : public Engine::Component, public IVisibleUnitView {
public:
    void SetVisibleUnit(const IVisibleUnitViewRoot& root, GameLogic::IVisibleUnit& visibleUnit) override;

    void OnDisabled() override;
    void OnFrame() override;

private:
    struct Ranges {
        float search = 0, detect = 0;  ///< 0 for no ring
    };
    using Ring = Engine::Ref<Engine::SceneObject>;

    /// Nothing for a unit that does not look out.
    static std::optional<Ranges> GetRanges(const IVisibleUnitViewRoot& root, const GameLogic::IUnit& unit);
    void ShowRing(Ring& ring, const std::shared_ptr<Engine::Template>& look, float range);
    /// Around the unit.
    void Place();

    // Rings of the radius 1.
    Engine::Field<std::shared_ptr<Engine::Template>> searchRing{this, "searchRing"};
    Engine::Field<std::shared_ptr<Engine::Template>> detectRing{this, "detectRing"};

    Ring searchRangeTrans, detectRangeTrans;
    GameLogic::Handle<GameLogic::IUnit> _targetUnit;  ///< only while it is shown
};
