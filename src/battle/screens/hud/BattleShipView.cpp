/*
 * Shows one fleet as a card and keeps its number of ships afloat current. InitView resets the card
 * and requests its pictures, EnterBattleState collects handles to the ships put on the water, and
 * OnFrame counts those with hit points left. The power is worked out when a fleet event brings a
 * save, from the ship id and count that InitView stored.
 */
#include "battle/screens/hud/BattleShipView.h"

#include <algorithm>

#include "battle/screens/hud/BattleShipController.h"
#include "battle/screens/setup/StageFleetSave.h"
#include "battle/units/settings/ShipInfo.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/StageEvents.h"
#include "ships/FullShipViewInfo.h"
#include "tables/ships/ShipSettings.h"

ENGINE_COMPONENT(BattleShipView);

void BattleShipView::InitView(BattleShipController& controller, int shipId, int count, bool isLocked) {
    HOTFIX(InitView, controller, shipId, count, isLocked);
    _controller = controller;
    _shipId = shipId;
    _count = count;
    _isLocked = isLocked;
    // Drops what an earlier fleet left on the card. The zero must match the "0" raised below,
    // since OnFrame raises the amount only when it differs from _amount.
    _amount = 0;
    _shipInfos.clear();
    RefreshGraphic(true);
    if (const auto* const ship = TableManager::ShipSettings::Get(shipId)) {
        // Makes the callback for either picture. If the load yields no sprite, nothing is raised
        // and the image is left as it is.
        const auto show = [this](SpriteInvokeEvent& picture) {
            return ImageLoader::SpriteCallback(this, [&picture](std::shared_ptr<Engine::Sprite> sprite) {
                if (sprite) picture.Raise(std::move(sprite));
            });
        };
        _shipPicture.Load(ship->IconPath(), show(_onShipIcon));
        _typePicture.Load(ship->Icon2Path(), show(_onTypeIcon));
        _onLevel.Raise(std::to_string(ship->Level));
    }
    _onAmount.Raise("0");
    SetShipState(isLocked ? eBattleShipState::Locked : eBattleShipState::Idle);
}

void BattleShipView::SetShipIndex(int index) {
    HOTFIX(SetShipIndex, index);
    _shipIndex = index;
    SetPluginName(Core::Format("SpawnShip_{0}", index));
}

void BattleShipView::SetShipState(eBattleShipState state) {
    HOTFIX(SetShipState, state);
    // The name of the enum value is itself the message, such as "Locked", so renaming a value
    // changes what the listeners receive.
    _onStateChanged.Raise(std::string(Core::EnumName(state)));
}

void BattleShipView::EnterBattleState(GameLogic::Handle<GameLogic::ShipInfo> shipInfo) {
    HOTFIX(EnterBattleState, shipInfo);
    // Sunken ships stay in the list; OnFrame leaves them out by their hit points.
    _shipInfos.push_back(std::move(shipInfo));
}

bool BattleShipView::CanSelect() const {
    HOTFIX(CanSelect);
    // The controller's permission starts out false and comes with the army, so cards shown before
    // the battle cannot be chosen.
    return !_isLocked && _controller && _controller->CanSpawn();
}

void BattleShipView::OnFrame() {
    HOTFIX(OnFrame);
    const int afloat = int(std::ranges::count_if(_shipInfos, [](const auto& ship) { return ship->NowHp > 0; }));
    // With three ships out and one sunk, 2 is raised once and not again each frame.
    if (afloat == _amount) return;
    _amount = afloat;
    _onAmount.Raise(std::to_string(afloat));
}

void BattleShipView::OnRegistered() {
    HOTFIX(OnRegistered);
    RegisterListener(&BattleShipView::OnFleetChanged);
}

void BattleShipView::OnUnregistered() {
    HOTFIX(OnUnregistered);
    UnregisterAllEvent();
    SetPluginName({});
}

void BattleShipView::OnFleetChanged(const OnStageFleetChanged& event) {
    HOTFIX(OnFleetChanged, event);
    if (!event.fleetSave) return;
    const FullShipViewInfo fleet = event.fleetSave->GetViewInfo(_shipId, _count);
    _onPower.Raise(ORVUtility::ConvertIntToStringWithCommas(fleet.GetPower(FullShipViewInfo::PowerType::Full, true)));
}
