/*
 * Drives one stage row: its stars, the plays left, the costs of a sweep and its buttons. Init
 * stores the window and the stage, then Refresh derives the rest from the BattleSystem and can be
 * repeated whenever plays or stamina change. The stars choose one of three states, which decides
 * whether sweeping, the way to the stage or a lock is shown. Sweeps pass through RaidStage, and
 * drop details go through the owning window so that one row at a time has them open.
 */
#include "captains/screens/medals/MedalStageItemUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/stage/BattleSystem.h"
#include "battle/stage/StageUtility.h"
#include "captains/screens/medals/MedalLinkUI.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/MessageBoxUtility.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Battles.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/world/StageSettings.h"

ENGINE_COMPONENT(MedalStageItemUI);

namespace {

constexpr int MostRaids = 10;

// Without a PlayerSystem this is 0, so RaidStage then offers stamina for a stage that costs any.
int OwnStamina() {
    const auto* const player = GetSubsystem<PlayerSystem>();
    return player ? player->Stamina().Value() : 0;
}

std::string RunsText(int count) {
    return LocalizationManager::GetTextValue("{UI_Stage_AutoBattle}") + std::to_string(count);
}

}  // namespace

void MedalStageItemUI::Init(MedalLinkUI& mainUI, const TableManager::PVEStageSetting& stageSetting) {
    HOTFIX(Init, mainUI, stageSetting);
    _mainUI = &mainUI;
    // Must be set before Refresh, which dereferences it.
    _stageSetting = &stageSetting;
    StageText->SetText(Core::Format("{0}-{1}", stageSetting.Chapter, stageSetting.Unit));
    Refresh(OwnStamina());
}

void MedalStageItemUI::Refresh(int stamina) {
    HOTFIX(Refresh, stamina);
    auto* const stages = GetSubsystem<BattleSystem>();
    if (!stages) return;
    const TableManager::PVEStageSetting& stage = *_stageSetting;
    const auto info = stages->GetStageInfo(stage.StageId);
    if (!info) Debug::LogFormat("StageInfo Not Find Chapter:{0} Unit:{1}", stage.Chapter, stage.Unit);
    // A stage without info is logged and counts as having no stars.
    OnSwitchState(ShowStars(info ? info->stars.Value() : 0));

    const int limit = stages->GetStageLimit(stage);
    // Cleared first, because an empty value means "no limit" to both the text below and RaidStage.
    // With a limit of 3 and one play left the text ends in "1/3".
    _canUseLimit.reset();
    if (limit < BattleSystem::NoPlayLimit) _canUseLimit = stages->GetStageLimitTime(stage.StageId);
    LimitText->SetText(_canUseLimit ? Core::Format("{0} {1}/{2}", LocalizationManager::GetTextValue("{UI_Stage_Count}"),
                                                   *_canUseLimit, limit)
                                    : "");
    // Held between 0 and MostRaids: 14 possible plays become 10, and at 6 stamina a run the cost
    // reads "x 60".
    _maxRaidsCount = std::clamp(stages->GetMaxPlayTime(stage.StageId), 0, MostRaids);
    RaidCountText->SetText(RunsText(1));
    RaidsCountText->SetText(RunsText(_maxRaidsCount));
    RaidStaminaCostText->SetText(Core::Format("x {0}", stage.Stamina));
    RaidsStaminaCostText->SetText(Core::Format("x {0}", stage.Stamina * _maxRaidsCount));
}

// Colours the first places and picks the state. With three star images, two stars light places 0
// and 1 and give NotFullStar, while three give FullStar. With no stars, a stage beyond the latest
// one gives Unlock, the state that shows LockObj.
MedalStageItemUI::State MedalStageItemUI::ShowStars(int stars) {
    HOTFIX(ShowStars, stars);
    for (int place = 0; Engine::Image* const star : Stars)
        star->SetColor(place++ < stars ? StarEnableColor : StarDisableColor);
    if (stars >= 1) return stars == int(Stars.Size()) ? State::FullStar : State::NotFullStar;
    const auto* const stages = GetSubsystem<BattleSystem>();
    return stages && _stageSetting->StageId > stages->GetLatestStageId() ? State::Unlock : State::NotFullStar;
}

void MedalStageItemUI::OnSwitchState(State state) {
    HOTFIX(OnSwitchState, state);
    ShowRaidEvent.Raise(state == State::FullStar);
    GotoButton->SetActive(state == State::NotFullStar);
    LockObj->SetActive(state == State::Unlock);
}

// The used-up limit is checked before stamina, so a player without plays is not offered stamina in
// vain. An empty limit skips the first check.
void MedalStageItemUI::RaidStage(int count) {
    HOTFIX(RaidStage, count);
    _mainUI->HideDetails();
    if (_canUseLimit && *_canUseLimit <= 0) return MessageBoxUtility::ShowPVEStageLimit();
    auto* const stages = GetSubsystem<BattleSystem>();
    if (OwnStamina() < _stageSetting->Stamina)
        ShowItemUseOrBuyEvent();
    else if (stages)
        stages->RequestSweepStage(_stageSetting->StageId, count);
}

void MedalStageItemUI::OnClickRaid() {
    HOTFIX(OnClickRaid);
    RaidStage(1);
}

void MedalStageItemUI::OnClickRaids() {
    HOTFIX(OnClickRaids);
    RaidStage(_maxRaidsCount);
}

void MedalStageItemUI::OnClickGoto() {
    HOTFIX(OnClickGoto);
    StageUtility::SelectStage(_stageSetting->StageId, true);
    _mainUI->DestroyUI();  // it would lie over the stages
}

void MedalStageItemUI::OnClickDetail() {
    HOTFIX(OnClickDetail);
    // The active face of the toggle is its only state. ShowDetails clears the other rows, and this
    // row follows afterwards.
    if (DetailOnObj->IsActiveSelf()) return _mainUI->HideDetails();
    _mainUI->ShowDetails(*this, *_stageSetting);
    SetDetailShown(true);
}

void MedalStageItemUI::HideDetail() {
    HOTFIX(HideDetail);
    SetDetailShown(false);
}

void MedalStageItemUI::SetDetailShown(bool isShown) {
    HOTFIX(SetDetailShown, isShown);
    DetailOnObj->SetActive(isShown);
    DetailOffObj->SetActive(!isShown);
}
