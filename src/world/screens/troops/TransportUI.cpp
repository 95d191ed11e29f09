/*
 * Shows what a transport to one receiver would cost and bring, and sends it. OnShow resets the
 * window, listens to the player's tax rate and maximum load, and hands the receiver to Init, which
 * fills in the name and the travel time. SetResourceAmountText keeps the latest total and decides
 * whether the send button works. SendFleet takes the load from the ration group and passes it to
 * the fleet system if the receiver, the alliance and the travel queue allow it.
 */
#include "world/screens/troops/TransportUI.h"

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "player/screens/profile/PlayerPositionInfo.h"
#include "player/system/PlayerSystem.h"
#include "ships/ShipAbilities.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"
#include "world/fleets/FleetSystem.h"
#include "world/fleets/TravelFormula.h"
#include "world/screens/troops/TransportRationGroup.h"

using ORVUtility::ConvertIntToStringWithCommas;

ENGINE_COMPONENT(TransportUI);

namespace {

float TransportSpeedBonus() {
    const auto* const player = GetSubsystem<PlayerSystem>();
    return player ? player->GetAbilityValue(EAbilityType::eSupplyTravelSpeedBonus, 0) : 0;
}

}  // namespace

void TransportUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // OnShow may run again without an OnHide between, and the old listeners would then stay
    // registered beside the new ones.
    StopListening();
    // Without init data the id stays 0, and SendFleet refuses to send to the receiver of an
    // earlier visit.
    _targetAreaId = 0;
    // Stays off when there is no player, because SetResourceAmountText then returns before it sets
    // the button.
    _doTransport->SetInteractable(false);
    SetTaxRateText();
    SetResourceAmountText(_transportValue);
    if (const auto* const player = GetSubsystem<PlayerSystem>()) {
        _taxRateListener = player->TransportTaxRate().AddValueChangeListener(&TransportUI::SetTaxRateText, this);
        _maxTransportListener =
            player->MaxTransport().AddValueChangeListener([this] { SetResourceAmountText(_transportValue); }, this);
    }
    // The bonus comes on top of the normal speed, so 0.2 shows as 120 percent.
    _speedRateText->SetText(Core::Format("{0:p}", TransportSpeedBonus() + 1));
    if (auto data = std::dynamic_pointer_cast<TransportUIInitData>(InitData())) Init(std::move(data));
    _transportRationGroup->Clear();
}

void TransportUI::OnHide() {
    HOTFIX(OnHide);
    StopListening();
}

void TransportUI::StopListening() {
    HOTFIX(StopListening);
    // Each listener is set to null as it is unregistered, so a second call does nothing.
    for (auto* const listener : {&_taxRateListener, &_maxTransportListener})
        if (*listener) std::exchange(*listener, nullptr)->Unregister();
}

void TransportUI::Init(std::shared_ptr<TransportUIInitData> data) {
    HOTFIX(Init, data);
    _transportData = std::move(data);
    _targetAreaId = _transportData->AreaObjID;
    _playerInfo->SetData(_transportData->Name);
    const Engine::Vector2 receiver = WorldSceneUtility::WorldMapIndexToVector2(
        _transportData->X, _transportData->Y, TableManager::WorldBuildingSettings::CapitalSize());
    // A distance of 12 at a speed of 500 gives 12 * 1000 / 500 = 24 seconds. The speed is tested
    // first, as it is the divisor.
    const float distance = Distance(receiver, GetPlayerPosition()),
                speed = TravelFormula::TransportSpeed(TransportSpeedBonus());
    // A negative time reads as none.
    _durationText->SetText(
        ORVUtility::SecondsToRemainingTimeString(speed > 0 ? Core::RoundDown(distance * 1000 / speed) : -1));
}

Engine::Vector2 TransportUI::GetPlayerPosition() {
    HOTFIX_STATIC(TransportUI, GetPlayerPosition);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return {};
    const WorldMapPosition& port = player->PlayerPosition().Value();
    return WorldSceneUtility::WorldMapIndexToVector2(port.x, port.y,
                                                     TableManager::WorldBuildingSettings::CapitalSize());
}

void TransportUI::SetTaxRateText() {
    HOTFIX(SetTaxRateText);
    const auto* const player = GetSubsystem<PlayerSystem>();
    _taxText->SetText(Core::Format("{0:p}", player ? player->TransportTaxRate().Value() : 0.f));
}

void TransportUI::SetResourceAmountText(int total) {
    HOTFIX(SetResourceAmountText, total);
    // Stored before the player is looked up, since the listener for the maximum load redraws with
    // this value.
    _transportValue = total;
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    // Rounded down after the tax: at a rate of 0.25, 1000 arrive as 750, but a total of 1 arrives
    // as 0 and turns the button off.
    const int arriving = Core::RoundDown(float(total) * (1 - player->TransportTaxRate().Value()));
    _transportAmountText->SetText(Core::Format("{0} / {1}", ConvertIntToStringWithCommas(arriving),
                                               ConvertIntToStringWithCommas(player->MaxTransport().Value())));
    _doTransport->SetInteractable(arriving > 0);
}

void TransportUI::SendFleet() {
    HOTFIX(SendFleet);
    if (_targetAreaId == 0) return;
    const auto load = _transportRationGroup->GetResouceBundle();
    if (load.empty()) return;
    const auto* const alliances = GetSubsystem<GuildSystem>();
    // Outside an alliance the window closes after the hint, while a full travel queue leaves it
    // open with the load as chosen.
    if (!alliances || !alliances->IsJoinGuild()) {
        HintManager::PushHintMessage("{UI_Guild_ManagerMemberPanel_7}");
        return DestroyUI();
    }
    auto& fleets = NeedSubsystem<FleetSystem>();
    // Reaching the limit is enough to refuse: with a count of 3, a fourth troop can't leave.
    if (int(fleets.TroopGroupInst().TroopDict.size()) >= NeedSubsystem<PlayerSystem>().TravelQueueCount().Value())
        return HintManager::PushHintMessage("{Message_100073}");
    // Init sets _transportData together with _targetAreaId, so an id other than 0 means that there
    // is data to read. The load is a copy, which the Clear below doesn't touch.
    fleets.CreateTransport(_targetAreaId, _transportData->X, _transportData->Y, load);
    _transportRationGroup->Clear();
    UIManager::Instance()->DestroyAllBacktrack();
}
