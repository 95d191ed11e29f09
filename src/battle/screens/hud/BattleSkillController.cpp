#include "battle/screens/hud/BattleSkillController.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "battle/screens/hud/BattleSkillView.h"
#include "engine/script/Hotfix.h"
#include "events/properties/PropertyKey.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "tables/base/ConditionSettings.h"
#include "tables/ships/SkillSettings.h"
#include "ui/lists/LayoutItemBuilder.h"

ENGINE_COMPONENT(BattleSkillController);

void BattleSkillController::OnCreated() {
    HOTFIX(OnCreated);
    _itemGo->SetActive(false);
    SubscribeProperty<int>(PropertyKey::TacticsPoint, &BattleSkillController::OnTacticsPoint);
}

void BattleSkillController::Refresh() {
    HOTFIX(Refresh);
    _skills.clear();
    for (const TableManager::TacticSkillSetting& row : TableManager::TacticSkillSettings::GetAll()) {
        const TableManager::ConditionSetting* failed = nullptr;
        const TableManager::SkillSetting* const skill = row.GetSkillSetting();
        if (!skill || !ConditionCheck::CheckConditions(
                          TableManager::ConditionSettings::GetConditionByOtherId(row.Condition), failed))
            continue;
        // A higher level of a tactic takes the place of the one before.
        const auto known = std::ranges::find(_skills, row.TacticGroup, &Tactic::group);
        if (known == _skills.end())
            _skills.push_back({row.TacticGroup, skill});
        else
            known->skill = skill;
    }
    _tacticsPoint->SetActive(!_skills.empty());
    _builder->Refresh();
}

int BattleSkillController::GetItemCount() {
    HOTFIX(GetItemCount);
    return int(_skills.size());
}

Engine::SceneObject* BattleSkillController::GetItemGo() {
    HOTFIX(GetItemGo);
    return &_itemGo->Clone(&_content->GetObject());
}

void BattleSkillController::RefreshItemView(int index, Engine::SceneObject* itemGo) {
    HOTFIX(RefreshItemView, index, itemGo);
    const Tactic& tactic = _skills.at(std::size_t(index));
    itemGo->Get<BattleSkillView>()->InitView(tactic.group, *tactic.skill);
}

void BattleSkillController::OnTacticsPoint(int previous, int next) {
    HOTFIX(OnTacticsPoint, previous, next);
    if (previous < next) _onTacticsChanged.Raise();
}
