/*
 * Runs the window in which a fleet is put together for an order or stored as a preset.
 * TakeInitData reads the order into _type and _fleet, the editors then work on that same fleet,
 * and RefreshFleet redraws the page from it. Fleets from presets or earlier battles pass through
 * SetFleetAndCheck, which cuts them down to the captains and ships that can be used. _maxFleetSize
 * is a stored result, so GetMaxFleetSize has to run after a change of captains and before the
 * redraw. While a travel time is known, OnFrame keeps the arrival time current.
 */
#include "world/screens/fleets/FleetUI.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/CaptainSystem.h"
#include "core/config/ConstantDefine.h"
#include "core/text/ORVUtility.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "events/catalogue/ShipEvents.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "research/tech/TechSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/TimeManager.h"
#include "ships/ShipAbilities.h"
#include "ships/ShipAbilityFormula.h"
#include "ships/ShipSystem.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/text/UITextHandler.h"
#include "world/WorldSceneUtility.h"
#include "world/fleets/FleetEvents.h"
#include "world/fleets/TravelFormula.h"
#include "world/rallies/RallySystem.h"
#include "world/screens/fleets/FleetCaptainIcon.h"
#include "world/screens/fleets/FleetEditCaptainUI.h"
#include "world/screens/fleets/FleetEditShipUI.h"
#include "world/screens/fleets/FleetShipIcon.h"
#include "world/screens/fleets/FleetShipSelectSettingUI.h"
#include "world/screens/fleets/FleetTeamButtonUI.h"

ENGINE_COMPONENT(FleetUI);

using Utility::UI::FleetAlienInitData;
using Utility::UI::FleetBattleInitData;
using Utility::UI::FleetCreateRallyInitData;
using Utility::UI::FleetGatheringInitData;
using Utility::UI::FleetInitData;
using Utility::UI::FleetJoinRallyInitData;
using Utility::UI::FleetPVEInitData;

namespace {

// Gives 0 without a player system, so that the formulas count no bonus.
float PlayersAbility(int abilityType) {
    const auto* const player = GetSubsystem<PlayerSystem>();
    return player ? player->GetAbilityValue(abilityType, 0) : 0;
}

}  // namespace

void FleetUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // Left over from an earlier showing, _waiting would make OnShipsChanged ignore every change.
    _waiting = _resetUI = false;
    _vfxEnd = _responseEnd = true;
    _duration = 0;
    for (const auto& light : {ConfirmVFX.Get(), ConfirmClickVFX.Get()}) light->SetActive(false);
    // Must come before the rest, which depends on the type, the fleet and the selection it sets.
    TakeInitData();
    SetShipSelectSetting(_type == UIType::Gathering ? SortSetting::CapacityHigh : SortSetting::PowerHigh);
    InitFleetButtons();
    // RefreshFleet hands this limit to the icons, and for a new fleet or one brought by the order
    // nothing has worked it out yet.
    GetMaxFleetSize();
    RefreshFleet();
    ShowMainPage();
    // Registered once the page is complete, so that no handler meets a half-filled one; OnHide
    // removes them all again.
    RegisterListener(&FleetUI::OnRecvFleetEvent);
    RegisterListener(&FleetUI::OnRecvShipSettingEvent);
    RegisterListener<FleetsStoredEvent>(&FleetUI::RefreshFleet);
    RegisterListener<NotifyShipRefreshEvent>(&FleetUI::OnShipsChanged);
}

void FleetUI::OnReloaded() {
    HOTFIX(OnReloaded);
    InitFleetButtons();
    if (!FleetEditCaptainUI->GetObject().IsActiveSelf()) GetMaxFleetSize();  // else it is judged when he is done
    OnShipsChanged();
    // The answer may have been lost, but not the fleet that has joined.
    const auto* const order = OpenedFor<FleetJoinRallyInitData>();
    const auto* const rallies = GetSubsystem<RallySystem>();
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Stays null when the order, the rally system or the player is missing, so isOwn is never run
    // with a null player.
    const auto rally = order && rallies && player ? rallies->RallySet().GetRallyData(order->RallyID) : nullptr;
    const auto isOwn = [player](const auto& troop) { return troop->u64PlayerId == player->PlayerId().Value(); };
    if (rally && std::ranges::any_of(rally->oursideTroop, isOwn)) CloseAll();
}

void FleetUI::OnHide() {
    HOTFIX(OnHide);
    UnregisterAllEvent();
    // The key is put back to -1 in the same step, so a later call cannot cancel by an outdated
    // key.
    Unschedule(std::exchange(_waitKey, -1));
    // An editor that is still open gets its OnEnd here too, as it does when the player goes back.
    if (FleetEditCaptainUI->GetObject().IsActiveSelf()) FleetEditCaptainUI->OnEnd();
    if (FleetEditShipUI->GetObject().IsActiveSelf()) FleetEditShipUI->OnEnd();
    FleetShipSelectSettingUI->GetObject().SetActive(false);
}

void FleetUI::TakeInitData() {
    HOTFIX(TakeInitData);
    _order = InitData();
    _type = Engine::TakeData<FleetInitData>(_order).Type;
    _fleet = std::make_shared<Fleet>();
    _selectID = NoPreset;
    _limitShipSize = FleetSystem::NoShipLimit;
    ConfirmText->SetStringKey("{UI_CommandCenter_Info_34}");
    // Has to follow the default text above, because SelectFleet puts its own text on the confirm
    // button.
    if (_type == UIType::PreEdit) SelectFleet(1);
    // The order's fleet is shared and not copied, so what the player changes here changes that
    // fleet as well.
    if (const auto* const own = OpenedFor<FleetPVEInitData>(); own && own->FleetInst) _fleet = own->FleetInst;
    if (const auto* const rally = OpenedFor<FleetJoinRallyInitData>()) {
        _limitShipSize = rally->MaxJoinRallySize;
        RegisterListener<CreateTroopFinishedEvent>(&FleetUI::OnRecvCreateTroopFinishedEvent);
        RegisterListener(&FleetUI::OnRecvTroopMaxUnionArmySizeEvent);
    }
    // The fleet last used on this alien is copied in through the check, since its ships or
    // captains may be gone or busy by now.
    if (const auto* const alien = OpenedFor<FleetAlienInitData>())
        if (const auto* const fleets = GetSubsystem<FleetSystem>())
            if (const auto last = fleets->GetAlienFleet(alien->AlienID)) SetFleetAndCheck(*last);
}

void FleetUI::ShowMainPage() {
    HOTFIX(ShowMainPage);
    MainObj->SetActive(true);
    PresetObj->SetActive(true);
    TitleText->SetStringKey(_type == UIType::PreEdit ? "{UI_CommandCenter_TopTitle_EditBattalion}"
                                                     : "{UI_CommandCenter_TopTitle_arrange}");
}

void FleetUI::HideMainPage(const char* title) {
    HOTFIX(HideMainPage, title);
    MainObj->SetActive(false);
    PresetObj->SetActive(false);
    TitleText->SetStringKey(title);
}

// The stored fleets.

void FleetUI::InitFleetButtons() {
    HOTFIX(InitFleetButtons);
    const auto* const research = GetSubsystem<TechSystem>();
    const auto* const level = research ? research->GetNowTechLevel(ConstantDefine::PreEditFleetTechId) : nullptr;
    for (int i = 0; i < int(FleetTeamIDUIs.Size()); ++i) {
        FleetTeamButtonUI& button = *FleetTeamIDUIs[std::size_t(i)];
        button.OnClickEvent = {this, &FleetUI::OnClickFleetID};
        // Locks apply only when presets are edited. At research level 2 the buttons 1 and 2 are
        // open and those from 3 on are locked; without a level all are locked.
        button.Init(i + 1, _type == UIType::PreEdit && i >= (level ? level->Level : 0));
        // Under other orders a button appears only if a fleet is stored under its number.
        button.GetObject().SetActive(_type == UIType::PreEdit || Preset(i + 1));
    }
    // Init has just cleared the mark on each button, so the selection is put back.
    SetSelectFleetID(_selectID);
}

// Null means either that nothing is stored under the id or that there is no FleetSystem; callers
// treat both alike.
std::shared_ptr<Fleet> FleetUI::Preset(int fleetID) const {
    HOTFIX(Preset, fleetID);
    auto* const fleets = GetSubsystem<FleetSystem>();
    if (!fleets) return nullptr;
    const auto found = fleets->FleetGroupInst().FleetDict.find(fleetID);
    return found == fleets->FleetGroupInst().FleetDict.end() ? nullptr : found->second;
}

bool FleetUI::IsPresetChanged() const {
    HOTFIX(IsPresetChanged);
    const auto preset = Preset(_fleetID);
    // A number under which nothing is stored counts as changed, which lets RefreshFleet enable the
    // confirm button for it.
    return !preset || !preset->Compare(*_fleet);
}

void FleetUI::SelectFleet(int fleetID) {
    HOTFIX(SelectFleet, fleetID);
    _fleetID = fleetID;
    // A new object drops the edits made for the former number and keeps later ones out of the
    // stored preset, which is copied in below.
    _fleet = std::make_shared<Fleet>();
    // Sets the limit for the empty fleet; if a preset exists, SetFleetAndCheck works it out again
    // with its captains.
    GetMaxFleetSize();
    if (const auto preset = Preset(fleetID)) SetFleetAndCheck(*preset);
    SetSelectFleetID(fleetID);
    ConfirmText->SetStringKey("{UI_CommandCenter_Info_17}", {fleetID});
}

void FleetUI::OnClickFleetID(int fleetID) {
    HOTFIX(OnClickFleetID, fleetID);
    if (_type == UIType::PreEdit) {
        SelectFleet(fleetID);
    } else {
        // Here the preset is only a template: its contents are copied over the fleet being
        // prepared, and an unused number changes nothing.
        const auto preset = Preset(fleetID);
        if (!preset) return;
        SetFleetAndCheck(*preset);
        SetSelectFleetID(fleetID);
    }
    RefreshFleet();
}

void FleetUI::SetSelectFleetID(int selectID) {
    HOTFIX(SetSelectFleetID, selectID);
    if (selectID == NoPreset && _type == UIType::PreEdit) return;  // one is always edited
    for (int i = 0; i < int(FleetTeamIDUIs.Size()); ++i) FleetTeamIDUIs[std::size_t(i)]->SetSelect(i + 1 == selectID);
    _selectID = selectID;
}

// Fills _fleet with what can be used of the given fleet. The argument must not be *_fleet itself,
// as its ship list is emptied before the argument's is read; OnShipsChanged passes a copy for this
// reason.
void FleetUI::SetFleetAndCheck(const Fleet& fleet) {
    HOTFIX(SetFleetAndCheck, fleet);
    // A captain who is busy leaves a 0 in his place, so the others keep their positions.
    std::ranges::transform(fleet.CaptainList, _fleet->CaptainList.begin(),
                           [this](int captainID) { return IsCaptainUsing(captainID) ? 0 : captainID; });
    // Worked out only now because it depends on the fleet, whose captains have just been replaced.
    const int maxStack = GetMaxFleetSize();
    const ::ShipSet& ships = CurShipSet();
    std::map<int, int> free;
    _fleet->ShipList = {};
    // Stacks are packed to the front, so one that is dropped leaves no gap. At most one slot is
    // written for each one read, which keeps this within the list.
    auto slot = _fleet->ShipList.begin();
    for (const auto& [shipID, wanted] : fleet.ShipList) {
        if (shipID == 0) continue;
        const auto owned = ships.GetShipSetInfo(shipID);
        // Stacks of the same kind draw on one stock, which is entered at the first of them. With
        // 100 owned and a limit of 90 a stack, wishes for 80 and 50 become 80 and 20.
        int& left = free.try_emplace(shipID, owned ? owned->Count() : 0).first->second;
        const int count = std::min({wanted, left, maxStack});
        if (count < 1) continue;
        left -= count;
        *slot++ = {shipID, count};
    }
}

// The page.

void FleetUI::OnShipsChanged() {
    HOTFIX(OnShipsChanged);
    if (_waiting) return;                                     // the fleet that was sent is leaving the port
    if (FleetEditShipUI->GetObject().IsActiveSelf()) return;  // which looks after its slots
    // A preset is left as it is when ships are lost, whereas a fleet about to leave is cut to what
    // is in port.
    if (_type != UIType::PreEdit) SetFleetAndCheck(Fleet(*_fleet));
    RefreshFleet();
}

void FleetUI::RefreshFleet() {
    HOTFIX(RefreshFleet);
    for (std::size_t i = 0; i < CaptainIcons.Size(); ++i) {
        using Type = FleetCaptainIcon::Type;
        const auto captain = GetCaptain(_fleet->CaptainList.at(i));
        CaptainIcons[i]->Init(captain, captain ? Type::Normal : Type::Empty);
        CaptainIcons[i]->OnClickEvent = {this, &FleetUI::OnClickCaptain};
    }
    const ::ShipSet& ships = CurShipSet();
    const float bonus = PlayersAbility(EAbilityType::eArmyCapacityBonus);
    float capacity = 0;
    int shipCount = 0;
    for (std::size_t i = 0; i < ShipIcons.Size(); ++i) {
        using Type = FleetShipIcon::Type;
        const auto& [shipID, count] = _fleet->ShipList.at(i);
        if (const auto* const row = TableManager::ShipSettings::Get(shipID))
            capacity += TravelFormula::ArmyCapacity(count, row->Capacity, bonus);
        const bool isKnown = ships.GetShipSetInfo(shipID) != nullptr;
        // A kind that the current ship set lacks is drawn as an empty slot with id 0.
        ShipIcons[i]->Init(isKnown ? shipID : 0, count, _maxFleetSize, isKnown ? Type::Normal : Type::Empty);
        ShipIcons[i]->OnClickEvent = {this, &FleetUI::OnClickShip};
        shipCount += count;
    }
    // Rounded up once for the whole fleet and not for each stack: 10.4 and 10.4 make 21, not 22.
    SetFleetInformation(shipCount, Core::RoundUp(capacity));
    // A preset can be confirmed once it differs from the stored one, even with no ships; any other
    // order needs at least one ship.
    const bool isReady = _type == UIType::PreEdit ? IsPresetChanged() : IsAnyShip();
    SwitchMainButton(isReady, _type != UIType::PreEdit);
    if (ConfirmButton) ConfirmButton->SetInteractable(isReady);
    SetWalkDuration();
    // The choice of which ships go first is offered only for gathering, and only until the fleet
    // has ships.
    ShipSortSelectSettingButton->SetActive(_type == UIType::Gathering && !IsAnyShip());
    CaptainButtonText->SetStringKey(IsAnyCaptain() ? "{UI_CommandCenter_Info_46}" : "{UI_CommandCenter_Info_13}");
    ShipButtonText->SetStringKey(IsAnyShip() ? "{UI_CommandCenter_Info_47}" : "{UI_CommandCenter_Info_15}");
}

void FleetUI::SetFleetInformation(int shipCount, int capacity) {
    HOTFIX(SetFleetInformation, shipCount, capacity);
    const auto text = [](int number) { return ORVUtility::ConvertIntToStringWithCommas(number); };
    const bool isRally = _type == UIType::CreateRally || _type == UIType::JoinRally;
    FleetInfoTitle->SetStringKey(isRally ? "{UI_CommandCenter_Info_26}" : "{UI_CommandCenter_Info_12}");
    FleetInfoMaxValue->GetObject().SetActive(_type == UIType::JoinRally);
    // Set for every type but visible only when joining a rally, where TakeInitData has replaced
    // NoShipLimit by the rally's limit.
    FleetInfoMaxValue->SetText(" / " + text(_limitShipSize));
    std::string second = text(capacity);
    // The second value depends on the order: the ships of this fleet plus the rally's size when
    // creating a rally, the rally's size when joining one, and otherwise the capacity. On a field
    // of 5,000 a capacity of 1,200 reads "1,200 / 5,000".
    if (const auto* const rally = OpenedFor<FleetCreateRallyInitData>()) second = text(shipCount + rally->MaxRallySize);
    if (const auto* const rally = OpenedFor<FleetJoinRallyInitData>()) second = text(rally->MaxRallySize);
    if (const auto* const field = OpenedFor<FleetGatheringInitData>()) second += " / " + text(field->MaxResourceSize);
    const std::array values{text(shipCount), std::move(second), text(_maxFleetSize)};
    for (std::size_t i = 0; i < std::min(FleetInfoValues.Size(), values.size()); ++i)
        FleetInfoValues[i]->SetText(values[i]);
}

void FleetUI::SwitchMainButton(bool enable, bool includeVFX) {
    HOTFIX(SwitchMainButton, enable, includeVFX);
    ConfirmVFX->SetActive(enable && includeVFX);
}

int FleetUI::GetMaxFleetSize() {
    HOTFIX(GetMaxFleetSize);
    auto* const fleets = GetSubsystem<FleetSystem>();
    // Stores the limit as well as returning it, which is why several callers ignore the result.
    return _maxFleetSize = fleets ? fleets->GetMaxFleetSize(*_fleet) : 0;
}

bool FleetUI::IsAnyCaptain() const {
    HOTFIX(IsAnyCaptain);
    return std::ranges::any_of(_fleet->CaptainList, [](int id) { return id > 0; });
}

bool FleetUI::IsAnyShip() const {
    HOTFIX(IsAnyShip);
    return std::ranges::any_of(_fleet->ShipList, [](const FleetShip& slot) { return slot.ShipCount > 0; });
}

std::shared_ptr<Captain> FleetUI::GetCaptain(int id) const {
    HOTFIX(GetCaptain, id);
    const auto* const captains = GetSubsystem<CaptainSystem>();
    return captains ? captains->GetCaptain(id) : nullptr;
}

bool FleetUI::IsCaptainUsing(int id) const {
    HOTFIX(IsCaptainUsing, id);
    const auto* const captains = GetSubsystem<CaptainSystem>();
    // In a preset no captain counts as busy, since it is only stored and does not leave now.
    return _type != UIType::PreEdit && captains && captains->IsCaptainUsing(id);
}

// For presets the ships outside are counted along with those in port. That result lives in
// _shipSet and is built anew by each such call, so the reference should not be kept beyond the
// next one.
const ::ShipSet& FleetUI::CurShipSet() {
    const auto* const ships = GetSubsystem<ShipSystem>();
    if (ships && _type != UIType::PreEdit) return ships->ShipSet();
    return _shipSet = ships ? ::ShipSet(ships->ShipSet(), ships->ShipOutside()) : ::ShipSet();
}

// The editors.

void FleetUI::OnClickCaptain() {
    HOTFIX(OnClickCaptain);
    // The editor gets the fleet's own captain list and not a copy, so its choices land directly in
    // _fleet.
    FleetEditCaptainUI->Init({_fleet, &_fleet->CaptainList}, _type != UIType::PreEdit);
    FleetEditCaptainUI->GetObject().SetActive(true);
    HideMainPage("{UI_CommandCenter_Info_18}");
}

void FleetUI::OnClickShip() {
    HOTFIX(OnClickShip);
    FleetEditShipUI->Init(_fleet, _limitShipSize, _type != UIType::PreEdit);
    FleetEditShipUI->GetObject().SetActive(true);
    HideMainPage("{UI_CommandCenter_Info_19}");
}

void FleetUI::OnClickBack() {
    HOTFIX(OnClickBack);
    // Closes one layer at a time, the innermost first: the settings panel, then an open editor,
    // and the window itself only from the main page.
    if (FleetShipSelectSettingUI->GetObject().IsActiveSelf())
        return FleetShipSelectSettingUI->GetObject().SetActive(false);
    if (FleetEditCaptainUI->GetObject().IsActiveSelf()) {
        FleetEditCaptainUI->OnEnd();
        if (FleetEditCaptainUI->IsModify()) OnCaptainChange();
    } else if (FleetEditShipUI->GetObject().IsActiveSelf()) {
        FleetEditShipUI->OnEnd();
    } else {
        return DestroyUI();
    }
    ShowMainPage();
}

void FleetUI::OnRecvFleetEvent(const EditFleetEvent& event) {
    HOTFIX(OnRecvFleetEvent, event);
    // Asks whether the event concerns another fleet object than the selected preset, not whether
    // their contents differ. If so, the fleet no longer stands for that preset and the mark is
    // removed.
    if (const auto preset = Preset(_selectID); preset && preset != event.FleetRef) {
        SetSelectFleetID(NoPreset);
        OnCaptainChange();
    }
    RefreshFleet();
}

// The way there.

void FleetUI::OnFrame() {
    HOTFIX(OnFrame);
    // No travel time is running, or a rally's fixed text is shown, which must not be overwritten.
    if (_duration < 1) return;
    _timer += GetRuntime().Time().delta;
    if (_timer < 1) return;
    // Keeps the fraction and drops whole seconds: 2.3 becomes 0.3, so a long frame causes one
    // update instead of several in a row.
    _timer -= std::floor(_timer);
    SetWalkArrival();
}

void FleetUI::SetWalkDuration() {
    HOTFIX(SetWalkDuration);
    const std::optional<int> seconds = GetDuration();
    const auto* const rally = OpenedFor<FleetCreateRallyInitData>();
    WalkObj->SetActive(seconds || rally);
    WalkTimeText->GetObject().SetActive(seconds.has_value());
    if (seconds) WalkTimeText->SetText(ORVUtility::SecondsToRemainingTimeString(*seconds));
    // Who joins a rally sees how long the way takes, but no time of arrival.
    ArrivalTimeText->GetObject().SetActive(rally || (seconds && _type != UIType::JoinRally));
    // With 0 for a new rally, OnFrame leaves the text below alone.
    _duration = rally ? 0 : seconds.value_or(0);
    if (rally) {
        // From one hour on the time is given in whole hours, below that in whole minutes: 7200
        // seconds give 2 and 300 give 5.
        const bool isLong = rally->RallySeconds >= 3600;
        const std::string time =
            LocalizationManager::GetTextValue(isLong ? "{UI_CommandCenter_Info_41}" : "{UI_CommandCenter_Info_40}",
                                              {std::to_string(rally->RallySeconds / (isLong ? 3600 : 60))});
        ArrivalTimeText->SetStringKey("{UI_CommandCenter_Info_42}", {time});
    } else if (seconds) {
        SetWalkArrival();
    }
}

void FleetUI::SetWalkArrival() {
    HOTFIX(SetWalkArrival);
    // Counted from the present server time, so the arrival moves on for as long as the player
    // waits, which is why OnFrame repeats this.
    const auto arrival = TimeManager::Instance()->ServerDateTime().AddSeconds(_duration);
    ArrivalTimeText->SetText(LocalizationManager::UTCPrefix(
        ORVUtility::DateTimeToTimeString(arrival) + LocalizationManager::GetTextValue("{UI_CommandCenter_Info_35}")));
}

// Seconds to the target at the pace of the slowest ship, or nothing if the order has no target,
// the fleet has no known ship or the speed is not positive.
std::optional<int> FleetUI::GetDuration() const {
    HOTFIX(GetDuration);
    const auto* const target = OpenedFor<FleetBattleInitData>();
    std::optional<float> slowest;
    for (const FleetShip& slot : _fleet->ShipList)
        if (const auto* const row = TableManager::ShipSettings::Get(slot.ShipID)) {
            const float speed = ShipAbilityFormula::GetBattleSpeed(row->Speed, 0, 0);
            // The first ship found sets the value, since value_or then compares its speed with
            // itself; later ones can only lower it.
            slowest = std::min(slowest.value_or(speed), speed);
        }
    if (!target || !slowest) return {};
    // The bonus depends on the order: cruise speed against aliens, engineer speed for gathering
    // and the general travel speed for the rest.
    const float speed =
        _type == UIType::Alien
            ? TravelFormula::FormulaCruiseTravelSpeed(*slowest, PlayersAbility(EAbilityType::eCruiseTravelSpeedBonus))
            : TravelFormula::FormulaTravelSpeed(
                  *slowest, PlayersAbility(_type == UIType::Gathering ? EAbilityType::eEngineerTravelSpeedBonus
                                                                      : EAbilityType::eTravelSpeedBonus));
    // Keeps the division below from a zero or negative speed.
    if (speed <= 0) return {};
    const auto way =
        WorldSceneUtility::WorldMapIndexToVector2(target->X, target->Y, target->Size) - GetPlayerPosition();
    // A way of length 3 at speed 200 takes 3 * 1000 / 200 = 15 seconds; fractions are dropped.
    return Core::RoundDown(Engine::Length(way) * 1000 / speed);
}

Engine::Vector2 FleetUI::GetPlayerPosition() {
    HOTFIX_STATIC(FleetUI, GetPlayerPosition);
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto* const port = TableManager::WorldBuildingSettings::CapitalSetting();
    if (!player || !port) return {};
    const WorldMapPosition home = player->PlayerPosition().Value();
    // Converted with the port's size just as the target is with its own, so that both ends of the
    // way are measured alike.
    return WorldSceneUtility::WorldMapIndexToVector2(home.x, home.y, port->Size);
}
