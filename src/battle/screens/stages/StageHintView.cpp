/*
 * Draws one stage marker as hidden, locked or open, and turns its toggle into a report of the
 * chosen stage. RefreshView picks the look and then remembers the stage; changes of the toggle go
 * through OnValueChanged, which fades the highlight and calls onSelected.
 */
#include "battle/screens/stages/StageHintView.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/stage/BattleSystem.h"
#include "core/types/Format.h"
#include "engine/motion/Tween.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/CanvasGroup.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/base/ConditionSettings.h"
#include "tables/world/StageSettings.h"
#include "tutorial/hooks/FocusGuiPlugin.h"
#include "ui/images/ImageLoader.h"
#include "ui/switches/FiniteStateChanger.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(StageHintView);

void StageHintView::OnCreated() {
    HOTFIX(OnCreated);
    // Sets the highlight at once, so a new marker does not begin with a fade.
    RefreshSelect(true);
}

void StageHintView::RefreshView(const Stage& stage) {
    HOTFIX(RefreshView, stage);
    const auto* const stages = GetSubsystem<BattleSystem>();
    // Ids are compared by size, so this relies on later stages having higher ids.
    const bool isReached = stages && stage.StageId <= stages->GetLatestStageId();
    GetObject().SetActive(isReached);
    if (!isReached) return;
    // Lessons lead to the one that comes next.
    GetObject().GetOrAdd<FocusGuiPlugin>().SetPluginName(stage.StageId == stages->GetLatestStageId() ? "Stage_Next"
                                                                                                     : "");
    const TableManager::ConditionSetting* failed = nullptr;
    const auto conditions = TableManager::ConditionSettings::GetConditionByOtherId(stage.Condition);
    // When the check fails it has to leave the failed condition behind, since ShowLocked gets it
    // by reference.
    if (ConditionCheck::CheckConditions(conditions, failed))
        ShowOpen(stage);
    else
        ShowLocked(*failed);
    // Until this is set, OnValueChanged has no stage to report and leaves onSelected alone.
    _curStage = &stage;
}

void StageHintView::ShowOpen(const Stage& stage) {
    HOTFIX(ShowOpen, stage);
    // An IconResource of 0 means no picture: nothing is loaded and the marker takes the general
    // look.
    if (stage.IconResource != 0) ImageLoader::LoadByIconResourceId(stage.IconResource, _stageIcon);
    _stateChanger->Change(stage.IconResource != 0 ? "Special" : "General");
    _stageName->SetText(Core::Format("{0}-{1}", stage.Chapter, stage.Unit));
    const int stars = NeedSubsystem<BattleSystem>().GetStageProgress(stage.StageId);
    // With a progress of 2, places 0 and 1 are lit and the later ones are turned off, which also
    // clears stars from an earlier stage.
    for (int place = 0; Engine::SceneObject* const star : _starGo) star->SetActive(place++ < stars);
}

void StageHintView::ShowLocked(const TableManager::ConditionSetting& condition) {
    HOTFIX(ShowLocked, condition);
    _stateChanger->Change("Locked");
    std::string reason = Localization::LocalizationManager::GetTextValue("{PVEStage_Condition_309}");
    ConditionCheck::GetRequreConditionText(reason, condition.Type, condition.Value1, condition.Value2);
    _lockedReason->SetText(reason);
}

void StageHintView::SetSelected(bool isSelected) {
    HOTFIX(SetSelected, isSelected);
    _toggle->SetOn(isSelected);
}

void StageHintView::RefreshSelect(bool instant) {
    HOTFIX(RefreshSelect, instant);
    constexpr float FadeSeconds = 0.2f;
    const float alpha = _toggle->IsOn() ? 1 : 0;
    // A fade starts from the opposite end. When the toggle goes on, alpha is 1, so the highlight
    // jumps to 0 and rises to 1 in 0.2 seconds.
    _select->SetAlpha(instant ? alpha : 1 - alpha);
    if (!instant) Engine::FadeTo(*_select, alpha, FadeSeconds);
    _onSelected.Raise(_toggle->IsOn());
}

void StageHintView::OnValueChanged(bool value) {
    HOTFIX(OnValueChanged, value);
    RefreshSelect(false);
    // Turning off only fades the highlight. When the selection moves, just the newly chosen marker
    // reports.
    if (value && _curStage) onSelected(*_curStage);
}
