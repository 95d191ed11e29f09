/*
 * Gathers the tactics whose conditions the player meets, keeps one skill for each group and shows
 * them as BattleSkillView cards. The display of tactics points is switched off when no tactic
 * remains. Separately, it watches the points and raises an event when they grow.
 */
#include "battle/screens/hud/BattleSkillController.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "battle/screens/hud/BattleSkillView.h"
#include "engine/script/Hotfix.h"
#include "events/properties/PropertyKey.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "tables/base/ConditionSettings.h"
#include "tables/ships/SkillSettings.h"

ENGINE_COMPONENT(BattleSkillController);

void BattleSkillController::OnCreated() {
    HOTFIX(OnCreated);
    SubscribeProperty<int>(PropertyKey::TacticsPoint, &BattleSkillController::OnTacticsPoint);
}

void BattleSkillController::Refresh() {
    HOTFIX(Refresh);
    std::vector<Tactic> skills;
    for (const TableManager::TacticSkillSetting& row : TableManager::TacticSkillSettings::GetAll()) {
        const TableManager::ConditionSetting* failed = nullptr;
        const TableManager::SkillSetting* const skill = row.GetSkillSetting();
        if (!skill || !ConditionCheck::CheckConditions(
                          TableManager::ConditionSettings::GetConditionByOtherId(row.Condition), failed))
            continue;
        // A higher level of a tactic takes the place of the one before.
        const auto known = std::ranges::find(skills, row.TacticGroup, &Tactic::group);
        // The later row wins but keeps the place of the first, so the table must list the levels
        // of a group in rising order. Rows of group 1 with skill A, group 2 with B and group 1
        // with C give the cards C, B.
        if (known == skills.end())
            skills.push_back({row.TacticGroup, skill});
        else
            known->skill = skill;
    }
    _tacticsPoint->SetActive(!skills.empty());
    _cards.Show(*_itemGo, skills, [](Engine::SceneObject& card, const Tactic& tactic) {
        card.Get<BattleSkillView>()->InitView(tactic.group, *tactic.skill);
    });
}

void BattleSkillController::OnTacticsPoint(int previous, int next) {
    HOTFIX(OnTacticsPoint, previous, next);
    // Going from 3 to 5 points raises the event; spending them from 5 to 3 does not.
    if (previous < next) _onTacticsChanged.Raise();
}
