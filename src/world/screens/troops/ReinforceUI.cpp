/*
 * Shows the reinforcements that RallySystem holds and asks for them to be sent home. OnShow and
 * both rally events lead to InitData, which copies the list and fills the limit, the total, the
 * rows and the counts by ship type and level from that copy. Sending home goes through a message
 * box, and the request leaves when the player confirms. Nothing is taken off the list here: the
 * view changes when InitData runs again.
 */
#include "world/screens/troops/ReinforceUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/AsWritten.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/RallyEvents.h"
#include "player/abilities/AbilityFormula.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Records.h"
#include "tables/ships/ShipTypes.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/UIRootHandler.h"
#include "world/rallies/RallySystem.h"
#include "world/screens/troops/ReinforceUnitList.h"

ENGINE_COMPONENT(ReinforceUI);

namespace {

// Turns off the filter in CountReinforcements. The ids that ShowShips builds end in a level of at
// least 1, so they do not collide with it.
constexpr int AnyShip = 0;

/// A ship's id is its type times 100 and its level.
std::int64_t CountReinforcements(const std::vector<std::shared_ptr<Wire::ReinforcementPacket>>& troops, int shipId) {
    std::int64_t count = 0;
    // A packet without an army adds nothing.
    for (const auto& troop : troops)
        if (troop->army)
            for (const auto& ships : troop->army->fleets)
                if (shipId == AnyShip || ships->shipId == shipId) count += ships->fleetSize;
    return count;
}

void AskBeforeSendingHome(std::string text, MessageBoxRequest::Parameters parameters,
                          MessageBoxRequest::Callback onConfirm) {
    auto request = MessageBoxRequest::CreateDefault();
    request.TitleText = MessageBoxRequest::GetMessageBoxText(MessageBoxText::Notify);
    request.SetContentText(std::move(text), std::move(parameters));
    request.PositiveText = MessageBoxRequest::GetMessageBoxText(MessageBoxText::Confirm);
    // The callback is bound to the confirm button alone; cancelling sends no request.
    request.SetOnPositiveClick(std::move(onConfirm));
    request.HasNegativeButton = false;
    request.HasCancelButton = true;
    MessageBoxManager::Instance()->Show(request, true);
}

}  // namespace

void ReinforceUI::OnShow() {
    HOTFIX(OnShow);
    // Clearing first keeps the two events from being registered twice if the window is shown again
    // without being hidden.
    UnregisterAllEvent();
    RegisterListener<ReinforceInitEvent>(&ReinforceUI::InitData);
    RegisterListener<ReinforceNotifyEvent>(&ReinforceUI::InitData);
    // Row taps come here through ReinforceUnitList with the sender's name.
    usedList->onClick = {this, &ReinforceUI::OnSendBackClick};
    InitData();
}

void ReinforceUI::OnHide() {
    HOTFIX(OnHide);
    UnregisterAllEvent();
}

void ReinforceUI::OnBack() {
    HOTFIX(OnBack);
    root->DestroyUI();
}

void ReinforceUI::InitData() {
    HOTFIX(InitData);
    constexpr int MaxProtectArmySizeAdd = 43;
    // Without the player system the limit keeps its former text, and the rest is still filled.
    if (const auto* const player = GetSubsystem<PlayerSystem>())
        limitReinforce->SetAmount(
            AbilityFormula::MaxProtectArmySize(player->GetAbilityIntValue(MaxProtectArmySizeAdd, 0)));
    _nowReinforceData = NeedSubsystem<RallySystem>().reinforceInfos;
    const bool hasAny = !_nowReinforceData.empty();
    // These three fields may stay unset, hence the checks; the other fields are used without one.
    if (AmountView) AmountView->SetActive(hasAny);
    if (NothingObj) NothingObj->SetActive(!hasAny);
    if (buttonSwither) buttonSwither->Switch(hasAny ? 1 : 0);
    usedList->InitView(_nowReinforceData);
    nowReinforce->SetAmount(CountReinforcements(_nowReinforceData, AnyShip));
    ShowShips(displaySubContent, int(EShipType::ESubmarine));
    ShowShips(displayBtContent, int(EShipType::EBattleShip));
    ShowShips(displayArContent, int(EShipType::EAircraftCarrier));
    ShowShips(displayDsContent, int(EShipType::EDestroyer));
}

void ReinforceUI::ShowShips(const Amounts& texts, int type) const {
    // Index 0 stands for level 1: for type 3, the text at index 2 counts the ship id 3 * 100 + 2 +
    // 1 = 303.
    for (std::size_t index = 0; index < texts.Size(); ++index)
        if (texts[index]) texts[index]->SetAmount(CountReinforcements(_nowReinforceData, type * 100 + int(index) + 1));
}

void ReinforceUI::OnSendBackClick(const std::string& playerName) {
    HOTFIX(OnSendBackClick, playerName);
    // The lambda copies the name, because the player answers after this call has returned and the
    // reference may no longer be valid by then.
    AskBeforeSendingHome("{UI_Embassy_message2}", {Core::AsWritten(playerName)},
                         {this, [playerName](const MessageBoxRequest&) {
                              NeedSubsystem<RallySystem>().RequestRepatriateReinforcement(playerName);
                          }});
}

void ReinforceUI::OnSendBackAllClick() {
    HOTFIX(OnSendBackAllClick);
    AskBeforeSendingHome(
        "{UI_Embassy_message1}", {},
        {this, [](const MessageBoxRequest&) { NeedSubsystem<RallySystem>().RequestRepatriateAllReinforcement(); }});
}
