/*
 * Prepares a stage battle: it loads the stage setting, restores the captains that this player last
 * chose, and feeds the ship cards, the captain hint and the panel about a tapped enemy. Initialize
 * has to succeed first, since the captain window, the ship values and the start of the battle read
 * the setting or the save that it stores. A new choice of captains comes back through OnCompleted,
 * which replaces the save and announces it. StartBattle then sends the ships and those captains to
 * the battle subsystem.
 */
#include "battle/screens/setup/AerialViewController.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/screens/hud/BattleShipController.h"
#include "battle/screens/setup/StageFleetSave.h"
#include "battle/screens/setup/StageFleetUI.h"
#include "battle/stage/BattleSystem.h"
#include "battle/units/base/BaseUnit.h"
#include "captains/CaptainSystem.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/device/StoredSettings.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Cameras.h"
#include "events/catalogue/StageEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Records.h"
#include "ships/FullShipViewInfo.h"
#include "ships/screens/shipyard/ShipyardTools.h"
#include "tables/world/StageSettings.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(AerialViewController);

void AerialViewController::OnCreated() {
    HOTFIX(OnCreated);
    // Inactive children are included because a view may be hidden at this moment and still has to
    // receive later taps.
    for (IVisibleUnitView* const view : _unitScout->GetAllInChildren<IVisibleUnitView>(Engine::Inactive::Include))
        _visibleUnitViews.emplace_back(view);
    _unitScout->SetActive(false);
    RegisterListener(&AerialViewController::OnAerialViewClicked);
    // The save depends on the player and captain subsystems, so a stage that was set up before
    // they were ready is set up again. Nothing happens if no stage was found yet or the view is
    // not active.
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>([this] {
        if (_setting && IsActiveAndEnabled()) Initialize(_setting->StageId);
    });
}

void AerialViewController::OnEnabled() {
    HOTFIX(OnEnabled);
    const auto* const camera = Engine::Service<Engine::Cameras>().Main();
    const auto effect = _detectEffect.Get();
    if (!camera || !effect) return;
    // The effect is a child of the main camera and so moves with it. It is made at each enabling
    // and destroyed at each disabling, because it does not belong to this object's own tree.
    _effectGo = effect->Instantiate(&camera->GetObject());
    _effectGo->GetTransform().SetLocalPosition({0, 0, EffectDistance});
}

void AerialViewController::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    if (_effectGo) _effectGo->DestroyNow();
    // The captain window holds a callback into this controller, so it must not stay open after the
    // view is disabled.
    if (auto* const windows = UIManager::Instance(); windows && windows->IsShow(UIName::StageFleetUI))
        windows->DestroyUI(UIName::StageFleetUI);
}

void AerialViewController::Initialize(int stageId) {
    HOTFIX(Initialize, stageId);
    _setting = TableManager::PVEStageSettings::Get(stageId);
    if (!_setting) return Debug::LogError(Core::Format("There is no stage {0}.", stageId));
    _maxFleetCount.Raise(std::to_string(_setting->MaxFleetCount));
    _shipController->Refresh(*_setting, GetFleetShipIds());
    // The save must be in place before the next call, which counts its captains.
    _fleetSave = GetFleetSave();
    UpdateHasCaptainSpace();
    // A card that the player holds is filled later.
    _shipController->WhenShown([this] { SendEvent(OnStageFleetChanged::Allocate(_fleetSave)); });
}

// The fleet.

int AerialViewController::GetShipId(EShipType shipType) {
    HOTFIX_STATIC(AerialViewController, GetShipId, shipType);
    return ShipyardTools::GetMaxProducibleShipId(shipType, true);
}

std::array<int, 4> AerialViewController::GetFleetShipIds() {
    HOTFIX_STATIC(AerialViewController, GetFleetShipIds);
    return {GetShipId(EShipType::EBattleShip), GetShipId(EShipType::EDestroyer), GetShipId(EShipType::ESubmarine),
            GetShipId(EShipType::EAircraftCarrier)};
}

FullShipViewInfo AerialViewController::GetShipViewInfo(EShipType shipType) const {
    HOTFIX(GetShipViewInfo, shipType);
    // Both the save and the setting are dereferenced, so a stage must have been initialized.
    return _fleetSave->GetViewInfo(GetShipId(shipType), _setting->ArmySizeBase);
}

void AerialViewController::StartBattle() {
    HOTFIX(StartBattle);
    std::vector<std::shared_ptr<Wire::ShipInfo>> ships;
    for (const int shipId : GetFleetShipIds()) {
        // The ship ids are worked out anew here, so the request uses what the player can build at
        // this moment.
        const auto& ship = ships.emplace_back(std::make_shared<Wire::ShipInfo>());
        ship->nShipId = shipId;
        ship->nCount = 1;
    }
    // Every captain slot is copied in order, including the empty ones, which hold 0.
    if (auto* const battles = GetSubsystem<BattleSystem>())
        battles->RequestPrepareStage(ships, {_fleetSave->captains.begin(), _fleetSave->captains.end()});
}

// Its captains.

AerialViewController::FleetPtr AerialViewController::GetFleetSave() {
    HOTFIX_STATIC(AerialViewController, GetFleetSave);
    const auto* const player = GetSubsystem<PlayerSystem>();
    const std::uint64_t playerId = player ? player->PlayerId().Value() : 0;
    FleetPtr save =
        StageFleetSave::FromJson(Engine::Service<Engine::StoredSettings>().Text(StageFleetSave::SettingKey));
    // The device has one setting for all accounts, so a save of another player is replaced by an
    // empty one. A save that is kept has its captains checked before use.
    if (save && save->playerId == playerId) {
        save->CheckCaptains();
    } else {
        save = std::make_shared<StageFleetSave>();
        save->playerId = playerId;
    }
    return save;
}

void AerialViewController::SetCaptain() {
    HOTFIX(SetCaptain);
    const auto data = std::make_shared<StageFleetUIData>();
    data->stageId = _setting->StageId;
    // The window gets this same save object, not a copy.
    data->save = _fleetSave;
    data->onCompleted = {this, &AerialViewController::OnCompleted};
    UIManager::Instance()->Show(UIName::StageFleetUI, data);
}

void AerialViewController::OnCompleted(const FleetPtr& fleetSave) {
    HOTFIX(OnCompleted, fleetSave);
    _fleetSave = fleetSave;
    UpdateHasCaptainSpace();
    SendEvent(OnStageFleetChanged::Allocate(_fleetSave));
}

void AerialViewController::UpdateHasCaptainSpace() {
    HOTFIX(UpdateHasCaptainSpace);
    const auto* const system = GetSubsystem<CaptainSystem>();
    const auto& captains = _fleetSave->captains;
    // Captains beyond the number of slots cannot be placed, so they do not count. With four slots,
    // two captains owned and one chosen, owned is min(2, 4) = 2, chosen is 4 - 3 = 1, and the hint
    // shows 1.
    const auto owned = system ? std::min(system->CaptainGroupInst().CaptainDict.size(), captains.size()) : 0;
    const auto chosen = std::ssize(captains) - std::ranges::count(captains, 0);
    const int free = int(owned) - int(chosen);
    _redHintGo->SetActive(free != 0);
    if (free != 0) _idleCaptainSpace.Raise(std::to_string(free));
}

// The enemy.

void AerialViewController::OnAerialViewClicked(const OnAerialViewUnitClicked& eventArgs) {
    HOTFIX(OnAerialViewClicked, eventArgs);
    if (!GetObject().IsActive()) return;  // the battle has begun
    GameLogic::IVisibleUnit* const unit = eventArgs.ClickedUnit;
    // A tap that hits no unit closes the panel.
    const bool isUnit = unit && unit->Unit();
    _unitScout->SetActive(isUnit);
    if (!isUnit) return;
    Debug::Log(Core::Format("選取部隊[{0}]", unit->Unit()->Name()));
    for (const auto& view : _visibleUnitViews)
        if (view) view->SetVisibleUnit(*this, *unit);
}
