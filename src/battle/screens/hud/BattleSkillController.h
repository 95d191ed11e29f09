#pragma once

#include <memory>
#include <vector>

#include "engine/template/Event.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/ILayoutContent.h"

class LayoutItemBuilder;
namespace TableManager {
class SkillSetting;
}

/// The row of cards with the tactics that the player can use in a stage, one for each group of them.
class BattleSkillController : public BaseComponent, public ILayoutContent {
public:
    /// Shows what the player has by now.
    void Refresh();

    void OnCreated() override;
    int GetItemCount() override;
    Engine::SceneObject* GetItemGo() override;
    void RefreshItemView(int index, Engine::SceneObject* itemGo) override;

private:
    struct Tactic {
        int group;
        const TableManager::SkillSetting* skill;
    };

    void OnTacticsPoint(int previous, int next);

    Engine::Field<Engine::SceneObject> _tacticsPoint{this, "_tacticsPoint"};
    Engine::Field<Engine::Transform> _content{this, "_content"};
    Engine::Field<Engine::SceneObject> _itemGo{this, "_itemGo"};
    Engine::Field<LayoutItemBuilder> _builder{this, "_builder"};
    Engine::Event<> _onTacticsChanged{this, "_onTacticsChanged"};  ///< the tactics points have risen

    std::vector<Tactic> _skills;
};
