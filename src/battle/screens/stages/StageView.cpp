/*
 * Shows the details of one stage through bound events and redraws them all whenever something they
 * depend on changes. Listeners live from OnEnabled to OnDisableFromBase, and each of them ends in
 * the same Refresh, which reads the current values anew.
 */
#include "battle/screens/stages/StageView.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/stage/BattleSceneEvent.h"
#include "battle/stage/BattleSystem.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "tables/base/ConditionSettings.h"
#include "tables/world/StageSettings.h"
#include "tutorial/NewbieQuestEvent.h"
#include "ui/switches/FiniteStateChanger.h"

ENGINE_COMPONENT(StageView);

void StageView::OnEnabled() {
    HOTFIX(OnEnabled);
    SubscribeProperty<int>(PropertyKey::PlayerHasStamina, [this] { Refresh(); });
    SubscribeProperty<int>(PropertyKey::PlayerVip, [this] { Refresh(); });  // who may play more often
    RegisterListener(&StageView::OnStageNews);
    RegisterListener<NewbieQuestEvent>([this] { Refresh(); });
    // Catches up with whatever changed while the view was disabled and heard nothing.
    Refresh();
}

// Undoes the subscriptions of OnEnabled; without this each new enabling would add them again.
void StageView::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnsubstribeAllPropertyListener();
    UnregisterAllEvent();
}

void StageView::OnStageNews(const BattleSceneEvent& event) {
    HOTFIX(OnStageNews, event);
    using enum BattleSceneEvent::BattleEventType;
    if (event.battleEventType == StageInfoUpdated || event.battleEventType == OnSweepResponse) Refresh();
}

void StageView::Refresh(const TableManager::PVEStageSetting& value) {
    HOTFIX(Refresh, value);
    // Only the address is kept for later refreshes, so the setting must outlive its use here.
    _setting = &value;
    Refresh();
}

void StageView::Refresh() {
    HOTFIX(Refresh);
    auto* const stages = GetSubsystem<BattleSystem>();
    if (!_setting || !stages) return;
    const int id = _setting->StageId;
    _stageName.Raise(_setting->Name);
    _staminaCost.Raise(std::to_string(_setting->Stamina));
    const int limit = stages->GetStageLimit(*_setting);
    // A limit of NoPlayLimit or more counts as unlimited, and the count text is then left as it
    // was. With a limit of 5 and a GetStageLimitTime of 2 it reads "2/5".
    _hasPlayTimeLimit.Raise(limit < BattleSystem::NoPlayLimit);
    if (limit < BattleSystem::NoPlayLimit)
        _playTimeDisplay.Raise(Core::Format("{0}/{1}", stages->GetStageLimitTime(id), limit));
    _canSweep.Raise(stages->IsStageCanSweep(id));
    // The same cap as in StageController's full sweep: 25 plays show 10, and 7 show 7.
    _sweepMaxTime.Raise(std::to_string(std::min(MostSweeps, stages->GetMaxPlayTime(id))));
    const TableManager::ConditionSetting* failed = nullptr;
    const auto conditions = TableManager::ConditionSettings::GetConditionByOtherId(_setting->Condition);
    _stateChanger->Change(ConditionCheck::CheckConditions(conditions, failed) ? "Normal" : "Locked");
}
