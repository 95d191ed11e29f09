#pragma once

#include <memory>
#include <vector>

#include "engine/template/Event.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

namespace TableManager {
class SkillSetting;
}

/// The row of cards with the tactics that the player can use in a stage, one for each group of them.
class BattleSkillController : public BaseComponent {
public:
    /// Shows what the player has by now.
    void Refresh();
    bool HasTactics() const { return _cards.Count() > 0; }

    void OnCreated() override;

private:
    struct Tactic {
        int group;
        const TableManager::SkillSetting* skill;
    };

    void OnTacticsPoint(int previous, int next);

    Engine::Field<Engine::SceneObject> _tacticsPoint{this, "_tacticsPoint"};
    Engine::Field<Engine::SceneObject> _itemGo{this, "_itemGo"};
    Engine::Event<> _onTacticsChanged{this, "_onTacticsChanged"};  ///< the tactics points have risen

    RecordRows _cards;
};
