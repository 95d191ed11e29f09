// What the buttons of the building screen ask for.

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "base/screens/buildings/CommonBuildingUi.h"
#include "engine/script/Hotfix.h"
#include "items/WorkingFormula.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "player/system/AttributeType.h"
#include "player/system/PlayerSystem.h"
#include "tables/Formula.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/numbers/AmountText.h"
#include "ui/time/TimeText.h"
#include "ui/windows/UIManager.h"
#include "views/forms/FormUiInitData.h"
#include "views/items/SpeedUpRequester.h"

// The check here also covers OnBuild and OnUpgradeClick, which use _spaceInfo without testing it.
void CommonBuildingUi::OnBuildOrUpgrade() {
    HOTFIX(OnBuildOrUpgrade);
    if (!HasSubject()) return;
    if (IsEmpty())
        OnBuild();
    else
        OnUpgradeClick();
}

// The space is empty here, so Subject is the building chosen for it. A refused request returns
// false and gives its reason in result; after a sent one the window waits for the space event to
// redraw it.
void CommonBuildingUi::OnBuild() {
    HOTFIX(OnBuild);
    BuildRequestResult result{};
    if (!NeedSubsystem<BuildingSystem>().SendConstructBuilding(_spaceInfo->SpaceId, Subject()->BuildingID, result))
        HandleBuildRequestResult::HandleResult(result);
}

void CommonBuildingUi::OnUpgradeClick() {
    HOTFIX(OnUpgradeClick);
    BuildRequestResult result{};
    if (!NeedSubsystem<BuildingSystem>().SendUpgradeBuilding(_spaceInfo->SpaceId, result))
        HandleBuildRequestResult::HandleResult(result);
}

// Tests the conditions before the gold, so a player who lacks both is told of the conditions.
// Materials are not asked for, as the gold stands in for them. Nothing is sent until the purchase
// question is answered.
void CommonBuildingUi::OnRightNowClick() {
    HOTFIX(OnRightNowClick);
    const auto* const requirement = HasSubject() ? PendingRequirement() : nullptr;
    if (!requirement) return;
    if (!AreConditionsMet(*requirement))
        return HandleBuildRequestResult::HandleResult(BuildRequestResult::ConditionCheckFailed);
    const int price = GoldFor(*requirement);
    if (NeedSubsystem<PlayerSystem>().Gold().Value() < price)
        return HandleBuildRequestResult::HandleResult(BuildRequestResult::GoldNotEnough);
    // The window may have turned to another space or level while the question was open, so space
    // id and requirement are compared again. If 200 was agreed and the price is now 230, the whole
    // check starts anew and asks for 230; at 200 or less the request goes out.
    MessageBoxManager::Instance()->ShowPurchaseCheck(
        price, {this, [this, requirement, price, spaceId = _spaceInfo->SpaceId] {
                    // The price was for this level of this space, and may have risen.
                    if (HasSubject() && _spaceInfo->SpaceId == spaceId && PendingRequirement() == requirement)
                        GoldFor(*requirement) > price ? OnRightNowClick() : FinishAtOnce(false);
                }});
}

// A click counts only while something is on offer: with work running here or at the highest level
// there is nothing to finish at once.
void CommonBuildingUi::OnFreeFinish() {
    HOTFIX(OnFreeFinish);
    if (HasSubject() && !IsWorkingHere() && !IsAtHighestLevel()) FinishAtOnce(true);
}

// Shared by the gold and the free way, which differ only in isVipFree. Callers must have checked
// HasSubject. An empty space also sends the building's id; an upgrade is known by its space alone.
void CommonBuildingUi::FinishAtOnce(bool isVipFree) {
    HOTFIX(FinishAtOnce, isVipFree);
    BuildingSystem& buildings = NeedSubsystem<BuildingSystem>();
    const int spaceId = _spaceInfo->SpaceId;
    BuildRequestResult result{};
    const bool isSent =
        IsEmpty() ? buildings.SendConstructBuildingFinishAtOnce(spaceId, Subject()->BuildingID, isVipFree, result)
                  : buildings.SendLevelUpBuildingFinishAtOnce(spaceId, isVipFree, result);
    if (!isSent) HandleBuildRequestResult::HandleResult(result);
}

void CommonBuildingUi::OnSpeedUpClick() {
    HOTFIX(OnSpeedUpClick);
    if (const auto job = RunningJob()) SpeedUpRequester::Open(*job);
}

// The remaining time is compared again at the click, since the request itself names neither job
// nor time. With 300 s of free time, a job with 250 s left is sent and one with 400 s is not.
void CommonBuildingUi::OnFreeClick() {
    HOTFIX(OnFreeClick);
    if (const auto job = RunningJob(); job && job->RemainingTime() <= FreeTime())
        NeedSubsystem<BuildingSystem>().SendFreeFinish();
}

// Does nothing without a running job or a GuildSystem.
void CommonBuildingUi::OnHelpClick() {
    HOTFIX(OnHelpClick);
    auto* const alliance = GetSubsystem<GuildSystem>();
    if (const auto job = RunningJob(); job && alliance) alliance->RequestRegisterGuildHelp(job->UId);
}

// The callback keeps the job's id and looks the job up again on yes. The name of the question lets
// Refresh withdraw it once no work is left on this space.
void CommonBuildingUi::OnCancelClick() {
    HOTFIX(OnCancelClick);
    const auto job = RunningJob();
    if (!job) return;
    const bool isDemolition = WorkingInfo().Type == Wire::PlayerCityWorkingType::REMOVE;
    const auto cancel = [this, jobId = job->UId] {
        // The request names no job, and another may have begun by now.
        if (const auto running = RunningJob(); running && running->UId == jobId) DoCancel();
    };
    MessageBoxManager::Ask({.name = CancelQuestion,
                            .title = isDemolition ? demolishCancelMsgBoxTitle : cancelMsgBoxTitle,
                            .content = isDemolition ? demolishCancelMsgBoxContent : cancelMsgBoxContent,
                            .onYes = {this, cancel},
                            .closesByTouchOutside = false});
}

void CommonBuildingUi::DoCancel() {
    HOTFIX(DoCancel);
    NeedSubsystem<BuildingSystem>().SendCancelWork();
}

// Opens the panel and fills in time and price. Refresh and OnDemolishUseGoldClick call it again to
// renew the figures, so it must remain repeatable.
void CommonBuildingUi::OnDemolishClick() {
    HOTFIX(OnDemolishClick);
    if (!HasSubject()) return;
    demolishPanel->SetActive(true);
    const auto* const level = Building().BuildingLevelUpSetting;
    if (!level) return;
    // Demolition is measured by what the present level took to build. For level 1 that stands in
    // the building setting, for level 4 in the row of level 4.
    const auto* const built = level->Level == 1 ? Subject()->RequirementSetting() : level->RequirementSetting();
    if (!built) return;
    // The building time is first turned into a removal time and then adjusted by the builders'
    // bonus. The gold is worked out from the result, so the bonus counts in the price too.
    const std::int64_t seconds = WorkingFormula::RemainingWorkTime(
        AttributeType::WorkBonusBuilding, Formula::BuildingRemoveRequirementTime(built->RequirementTime));
    _demolishGold = Formula::WorkTimeToGold(seconds);
    demolishTimeText->SetSeconds(seconds);
    demolishGoldAmountText->SetAmount(_demolishGold);
}

void CommonBuildingUi::OnDemolishUseGoldClick() {
    HOTFIX(OnDemolishUseGoldClick);
    // The shown price must be saved first, because OnDemolishClick overwrites _demolishGold. If
    // 120 was shown and it is now 130, the panel stays open with the new price and nothing is
    // sent; at 110 the demolition goes ahead.
    const int price = _demolishGold;
    OnDemolishClick();
    if (_demolishGold > price) return;  // he has not seen this one
    demolishPanel->SetActive(false);
    if (NeedSubsystem<PlayerSystem>().Gold().Value() < _demolishGold)
        return HandleBuildRequestResult::HandleResult(BuildRequestResult::GoldNotEnough);
    if (HasSubject()) NeedSubsystem<BuildingSystem>().SendRemoveBuildingFinishAtOnce(_spaceInfo->SpaceId, false);
}

// Demolishing over time needs the builders, so it is sent only while they have no work on any
// space. Otherwise the panel stays open and a notice says that the sequence is full.
void CommonBuildingUi::OnDemolishUseTimeClick() {
    HOTFIX(OnDemolishUseTimeClick);
    if (WorkingInfo().Type == Wire::PlayerCityWorkingType::NONE) {
        demolishPanel->SetActive(false);
        if (HasSubject()) NeedSubsystem<BuildingSystem>().SendDemolishBuilding(_spaceInfo->SpaceId);
        return;
    }
    auto notice = MessageBoxRequest::CreateDefault();
    notice.ContentText = "{Building_SequenceFull}";
    notice.HasPositiveButton = true;
    // Leaves the positive button as the one way offered to close the notice.
    notice.HasCancelButton = notice.HasNegativeButton = notice.IsTouchOutsideCancelable = false;
    MessageBoxManager::Instance()->Show(notice);
}

// An empty space is passed as level 0, an occupied one with its present level.
void CommonBuildingUi::OnHintClick() {
    HOTFIX(OnHintClick);
    if (!HasSubject()) return;
    UIManager::Instance()->Show(
        UIName::FormUI, FormUiInitData::GetBuildingInitData(*Subject(), IsEmpty() ? 0 : Building().AdditionalInfo));
}

// Unlike Leave, this clears the windows to go back to and returns the camera without asking for
// the focus window.
void CommonBuildingUi::OnGoBackMainScene() {
    HOTFIX(OnGoBackMainScene);
    UIManager::Instance()->DestroyAllBacktrack();
    DestroyUI();
    ReturnCamera();
}
