/*
 * Joins the shipyard's views to the ship system. Initialize settles the place and the kind of
 * work, on which the stored key, the schedule type and the requests all depend. Game events lead
 * to OnRefreshRequest, which looks everything up again and hands it to the view containers. What
 * the player asks for goes to the ship system and comes back to the views by way of those events.
 */
#include "ships/screens/shipyard/ShipyardController.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/device/StoredSettings.h"
#include "engine/template/Operations.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/ScheduleEvents.h"
#include "events/catalogue/ShipEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "events/catalogue/TechEvents.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "ships/ShipProgressInfo.h"
#include "ships/ShipSystem.h"
#include "ships/ShipyardInitInfo.h"
#include "ships/screens/shipyard/ShipTypeToggle.h"
#include "ships/screens/shipyard/ShipTypeToggleGroup.h"
#include "tables/ships/ShipSettings.h"
#include "ui/messages/MessageBoxManager.h"

ENGINE_COMPONENT(ShipyardController);
ENGINE_OPERATION(ShipyardController, ShowShipType);
ENGINE_OPERATION(ShipyardController, ShowShip);
ENGINE_OPERATION(ShipyardController, Return);
ENGINE_OPERATION(ShipyardController, RequestCancelSchedule);
ENGINE_OPERATION(ShipyardController, RefreshAllToggles);

namespace {

constexpr const char* CancelQuestion = "CancelShipyardWork";

}  // namespace

void ShipyardController::OnEnabled() {
    // All these events lead to the same complete refresh, so it doesn't matter in which order they
    // arrive or whether one is followed by another.
    RegisterListener<NotifyShipRefreshEvent>([this] { OnRefreshRequest(); });
    RegisterListener<NotifyShipDueScheduleEvent>([this] { OnRefreshRequest(); });
    RegisterListener<NotifyDueScheduleEvent>([this] { OnRefreshRequest(); });
    RegisterListener<RequestProduceShipEvent>([this] { OnRefreshRequest(); });
    RegisterListener<RequestUpgradeShipEvent>([this] { OnRefreshRequest(); });
    RegisterListener<RequestCancelScheduleEvent>([this] { OnRefreshRequest(); });
    RegisterListener<NotifyTechRefresh>([this] { OnRefreshRequest(); });
    RegisterListener<OnSpaceInfoChanged>([this] { OnRefreshRequest(); });
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>([this] { OnRefreshRequest(); });
    OnRefreshRequest();  // much may have happened while it did not listen
}

// The space and the kind of work come first, because the later steps use them to find the running
// job and the stored type.
void ShipyardController::Initialize(const ShipyardInitInfo& initInfo) {
    _spaceId = initInfo.SpaceId;
    _manufactureType = initInfo.ManufactureType;
    SetState(ShipyardState::List);
    _onManufactureType.Raise(std::string(Core::EnumName(_manufactureType)));
    // Has to run before ShowProgressShipType, which reads the running job from the container that
    // is filled here.
    RefreshProgressInfo();
    ShowProgressShipType(initInfo.ShipType);
    OnRefreshRequest();
}

EScheduleType ShipyardController::GetScheduleType() const {
    switch (_manufactureType) {
        case ShipManufactureType::Produce:
            return EScheduleType::eProduce_Ship;
        case ShipManufactureType::Upgrade:
            return EScheduleType::eUpgrade_Ship;
    }
    return EScheduleType::eUnknown;
}

// What is shown.

void ShipyardController::SetState(ShipyardState state) {
    _curState = state;
    _shipyardState.Raise(int(state));
}

void ShipyardController::ShowShipType(EShipType shipType) {
    _shipTypeViewContainer.RefreshAll(shipType);
}

// Remembers only the id, so that OnRefreshRequest can later look up the current stack of the same
// kind. Null is ignored.
void ShipyardController::ShowShip(std::shared_ptr<ShipSetInfo> ship) {
    if (!ship) return;
    _shipId = ship->ShipId;
    // Set ahead of the event, so that a view which asks for CurrentState during RefreshAll already
    // gets Detail.
    _curState = ShipyardState::Detail;
    // The views that come out with the new state begin with what is here.
    _shipInfoContainer.RefreshAll(std::move(ship));
    SetState(_curState);
}

// Leaves _shipId as it is, so refreshes go on supplying the last shown ship while the list is
// open.
void ShipyardController::Return() {
    if (_curState == ShipyardState::Detail)
        SetState(ShipyardState::List);
    else
        _onClose.Raise();
}

void ShipyardController::RefreshAllToggles() {
    // Latches of another kind may be in the group; the cast skips them.
    for (const auto& latch : _toggleGroup->Latches())
        if (auto* const tab = dynamic_cast<ShipTypeToggle*>(latch.Get())) tab->RefreshView();
}

void ShipyardController::OnRefreshRequest() {
    const auto* const ships = GetSubsystem<ShipSystem>();
    if (!ships) return;
    if (_shipId) {
        auto stack = ships->ShipSet().GetShipSetInfo(*_shipId);
        // When there is no stack of this ship, one with a count of 0 takes its place. The views
        // then show that none are there instead of keeping the old number.
        if (!stack) stack = std::make_shared<ShipSetInfo>(*_shipId, 0);
        // The condition depends on the kind of work, so it is worked out here and travels with the
        // stack. Without a table row the stack goes out with the condition it has.
        if (const auto* const ship = TableManager::ShipSettings::Get(*_shipId)) {
            if (_manufactureType == ShipManufactureType::Upgrade)
                ship->TryGetUpgradeCondition(stack->UnlockCondition);
            else
                stack->UnlockCondition = ship->GetProduceCondition();
        }
        _shipInfoContainer.RefreshAll(std::move(stack));
    }
    RefreshProgressInfo();
}

void ShipyardController::RefreshProgressInfo() {
    std::shared_ptr<ScheduleInfoBind> schedule;
    ShipSystem::Work work;
    // Without a ship system both stay empty, which counts as idle.
    if (auto* const ships = GetSubsystem<ShipSystem>()) ships->GetShipYardWorkQueue(_spaceId, schedule, work);
    if (schedule && work)
        return _progressViewContainer.RefreshAll(std::make_shared<ShipProgressInfo>(work->ShipInfo, schedule));
    _progressViewContainer.RefreshAll(nullptr);
    // There is nothing left to cancel.
    MessageBoxManager::Withdraw(CancelQuestion);
}

// Player 7 in space 3 gets "7_Shipyard_3_Produce", so each player, place and kind of work has a
// memory of its own. Without a player system the number is 0. Types stored under the old keys are
// no longer found if the pattern changes.
std::string ShipyardController::LastShipTypeKey() const {
    const auto* const player = GetSubsystem<PlayerSystem>();
    return Core::Format("{2}_Shipyard_{0}_{1}", _spaceId, Core::EnumName(_manufactureType),
                        player ? player->PlayerId().Value() : 0);
}

void ShipyardController::ShowProgressShipType(EShipType shipType) {
    // A running job decides the tab only if it is of this screen's kind; an upgrade doesn't choose
    // the tab for production. Otherwise the stored type counts, and the given one if nothing is
    // stored.
    const auto& work = _progressViewContainer.value();
    if (work && work->scheduleInfo->Type == GetScheduleType()) return _toggleGroup->SetShipTypeOn(work->ShipType());
    const auto& stored = Engine::Service<Engine::StoredSettings>();
    _toggleGroup->SetShipTypeOn(EShipType(stored.Integer(LastShipTypeKey(), int(shipType))));
}

// What the player asks for.

void ShipyardController::RequestManufacture(int shipId, int count, bool immediately, int gold) {
    constexpr double LeastInterval = 0.6;
    // Comes before the time is noted, so an empty request doesn't hold up a real one.
    if (count == 0) return;
    const double now = GetRuntime().Time().fixedNow;
    // After a request at 10.0 seconds one at 10.5 is dropped and one at 10.7 goes through. A
    // dropped request doesn't prolong the wait. The first one passes because the last time starts
    // at minus infinity.
    if (_lastManufactureTime + LeastInterval > now) return;
    _lastManufactureTime = now;

    auto* const ships = GetSubsystem<ShipSystem>();
    const auto* const ship = TableManager::ShipSettings::Get(shipId);
    if (!ships || !ship) return;
    // Remembered for ShowProgressShipType, which opens this tab again when no fitting job is
    // running.
    auto& stored = Engine::Service<Engine::StoredSettings>();
    stored.Set(LastShipTypeKey(), std::int32_t(ship->Type));
    stored.Save();

    if (_manufactureType == ShipManufactureType::Upgrade) {
        const auto stack = ships->ShipSet().GetShipSetInfo(shipId);
        // Compared before the request goes out, as that may change the stack. With 10 ships,
        // upgrading 4 at once stays in the detail because 6 are left to upgrade, while upgrading
        // all 10 goes back to the list.
        const bool isPart = stack && stack->Count() != count;
        ships->RequestUpgradeShip(_spaceId, shipId, count, immediately, gold);
        if (!immediately || !isPart) SetState(ShipyardState::List);
    } else {
        ships->RequestProduceShip(_spaceId, shipId, count, immediately, gold);
        // Ships built at once leave the detail open, so that more can be ordered.
        if (!immediately) SetState(ShipyardState::List);
    }
}

void ShipyardController::RequestCancelSchedule() {
    const bool isUpgrade = _manufactureType == ShipManufactureType::Upgrade;
    // Runs only after a yes, so the ship system is looked up then and not when the question
    // appears. The name of the question lets RefreshProgressInfo withdraw it when the job ends
    // first.
    const auto cancel = [this] {
        if (auto* const ships = GetSubsystem<ShipSystem>()) ships->RequestCancelSchedule(_spaceId);
    };
    MessageBoxManager::Ask(
        {.name = CancelQuestion,
         .title = "{Message_100011}",
         .content = isUpgrade ? "{UI_Shipyard_CancelShipsUpgradeInfo_70}" : "{UI_Shipyard_CancelShipsBuildingInfo_63}",
         .yes = isUpgrade ? "{UI_Shipyard_CancelUpgrade_59}" : "{UI_Shipyard_CancelShipsBuilding_58}",
         .onYes = {this, cancel}});
}

// Sends the request without a question of its own and leaves the state as it is. A count of 0 is
// not sent.
void ShipyardController::RequestDismissShip(int shipId, int count) {
    if (count == 0) return;
    if (auto* const ships = GetSubsystem<ShipSystem>()) ships->RequestDestroyShip(_spaceId, shipId, count);
}
