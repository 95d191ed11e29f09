/*
 * Shows how full a destination is before a fleet is sent there. OnShow picks one of two sources
 * from its init data: a guild member's record, read at once and again at each
 * MemberDataModifyEvent, or a function that OnFrame asks every frame. Both end in ShowFill.
 */
#include "world/screens/troops/ReinforcementAmountUI.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "ui/windows/UIManager.h"
#include "world/fleets/FleetInitData.h"

ENGINE_COMPONENT(ReinforcementAmountUI);

void ReinforcementAmountUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // Must come before the new data is read: a function left from the last opening would keep
    // OnFrame drawing over a member's amounts.
    Forget();
    // Differs from a count of 0, so that OnFrame draws an empty building too.
    _amount = -1;
    Bar->SetFillAmount(0);
    AmountText->Clear();
    MaxAmountText->Clear();
    const auto data = std::dynamic_pointer_cast<ReinforceInitData>(InitData());
    // Without fitting init data the bar and both amounts stay cleared.
    if (!data) return;
    _pos = data->WorldPos;
    _destinationAreaObjID = data->DestinationObjID;
    _destinationSize = data->DestinationSize;
    _targetName = data->TargetName;
    _onGetAmount = data->OnGetAmount;
    _maxAmount = data->MaxReinforce;
    Coordinate->Init(_pos, 1);
    // The maximum is fixed here, and OnFrame supplies the amount.
    if (data->UpdateType == ReinforceUpdateType::Function) return MaxAmountText->SetAmount(_maxAmount);
    RegisterListener<MemberDataModifyEvent>(&ReinforcementAmountUI::UpdateAmount);
    UpdateAmount();
}

void ReinforcementAmountUI::OnHide() {
    HOTFIX(OnHide);
    Forget();
}

/// Whoever opened the window last is not followed any longer.
void ReinforcementAmountUI::Forget() {
    HOTFIX(Forget);
    UnregisterAllEvent();
    _onGetAmount = nullptr;
    _targetName.clear();
}

void ReinforcementAmountUI::UpdateAmount() {
    HOTFIX(UpdateAmount);
    auto* const alliances = GetSubsystem<GuildSystem>();
    const DetailGuildInfo* const alliance = alliances ? alliances->GuildInfo() : nullptr;
    const auto member = alliance ? alliance->MembersInfo().GetMemberInfo(_targetName) : nullptr;
    // The window closes itself when the guild or the member can no longer be found.
    if (!member) return DestroyUI();
    ShowFill(member->garrisonArmySize, member->maxGarrisonArmySize);
    MaxAmountText->SetAmount(member->maxGarrisonArmySize.Value());
}

void ReinforcementAmountUI::OnFrame() {
    HOTFIX(OnFrame);
    if (!_onGetAmount) return;
    const int amount = _onGetAmount();
    // The exchange stores the new amount and returns the old one, so the readings 20, 20, 25 draw
    // twice.
    if (std::exchange(_amount, amount) != amount) ShowFill(amount, _maxAmount);
}

void ReinforcementAmountUI::ShowFill(int amount, int most) {
    HOTFIX(ShowFill, amount, most);
    AmountText->SetAmount(amount);
    // 30 of 120 fills 0.25 of the bar; a maximum of 0 gives an empty bar instead of a division by
    // zero.
    Bar->SetFillAmount(most > 0 ? float(amount) / float(most) : 0);
}

void ReinforcementAmountUI::OnClickReinforce() {
    HOTFIX(OnClickReinforce);
    UIManager::Instance()->Hide(uiName());
    UIManager::Instance()->Show(UIName::FleetUI, std::make_shared<Utility::UI::FleetReinforcementsInitData>(
                                                     _destinationAreaObjID, _pos.x, _pos.y, _destinationSize));
}
