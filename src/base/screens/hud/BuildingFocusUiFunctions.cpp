// Where the buttons of the ring lead.

#include "alliance/GuildInitData.h"
#include "alliance/model/DetailGuildInfo.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "base/scene/buildings/CurrentFocusSpace.h"
#include "base/screens/hud/BuildingFocusUi.h"
#include "base/screens/hud/HudWindows.h"
#include "captains/CaptainInitData.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "research/tech/TechSystem.h"
#include "resources/patch/PatchManager.h"
#include "ships/ShipyardInitInfo.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"
#include "world/fleets/FleetInitData.h"
#include "world/screens/fleets/FleetTeamButtonUI.h"

// Builds the table that OnBuildingFunctionClick searches by button id. The small lambdas below are
// makers of handlers: they return a closure that copies its arguments, since the locals here are
// gone when a button is pressed. Capturing this is fine because the table is a member of the same
// object.
void BuildingFocusUi::RegisterFunctions() {
    HOTFIX(RegisterFunctions);
    using Id = BuildingButtonId;
    const auto window = [](UIName name) { return [name] { HudWindows::Open(name); }; };
    const auto withSpace = [this](UIName name) {
        // FocusedSpace() is asked at the press and not here, so one table serves whichever space
        // the ring was opened for.
        return [this, name] { UIManager::Instance()->Show(name, Engine::MakeData(Engine::Ref(FocusedSpace()))); };
    };
    const auto shipyard = [this](UIName name, ShipManufactureType work) {
        return [this, name, work] {
            // SpaceId() is also read at the press; while the table is being built it is still 0.
            UIManager::Instance()->Show(name, ShipyardInitInfo::Allocate(SpaceId(), work, EShipType::EBattleShip));
        };
    };
    const auto factory = [](EFactoryType type) {
        return [type] { UIManager::Instance()->Show(UIName::FactoryUI, std::make_shared<FactoryInitData>(type)); };
    };
    const auto equipment = [this] {
        Utility::Resource::PatchManager::Instance()->PatchShow(UIName::ShipyardEquipUI, Engine::MakeData(SpaceId()));
    };
    // The assignment replaces the whole table, so the entries of the loop below have to be added
    // after it.
    _buttonIdToFunction = {
        {Id::Upgrade, [this] { OnUpgradeClick(); }},
        {Id::Captains, &HudWindows::OpenCaptains},
        {Id::PortReport, [] { UIManager::Instance()->Show(UIName::BaseInformationUI); }},
        {Id::Fleets, [this] { ShowFleets(); }},
        {Id::BuildTower, window(UIName::PowerTowerProduceUI)},
        {Id::Towers, window(UIName::PowerTowerStorageUI)},
        {Id::RepairGate, window(UIName::CityWallRepair)},
        {Id::Defence, window(UIName::CityWallDefenceSetting)},
        {Id::Ammunition, window(UIName::CityWallEmmoUI)},
        {Id::Alerts, window(UIName::RedAlertUI)},
        {Id::Troops, [this] { focusTroopListGo->SetActive(true); }},
        {Id::Research, window(UIName::TechUI)},
        {Id::Equipment, equipment},
        {Id::BuildShips, shipyard(UIName::ShipProduceUI, ShipManufactureType::Produce)},
        {Id::UpgradeShips, shipyard(UIName::ShipUpgradeUI, ShipManufactureType::Upgrade)},
        {Id::RepairShips, window(UIName::MaintenancePlantUI)},
        {Id::CraftParts, factory(EFactoryType::CraftOrUpgrade)},
        {Id::EnhanceParts, factory(EFactoryType::EnHance)},
        {Id::Reinforcements, window(UIName::ReinforceUI)},
        {Id::ReinforceAlly, [this] { ShowGuildReinforcement(); }},
        {Id::Trade, window(UIName::PortUI)},
        {Id::HideFleet, withSpace(UIName::ShelterUI)},
        {Id::Storage, window(UIName::StorageUI)},
        {Id::Workers, withSpace(UIName::WorksBureauUI)},
        {Id::Orders, window(UIName::GovermentUI)},
    };
    // These ids have no window. Each gets a handler that shows a hint with the number of the
    // button, so a press is still answered.
    for (const Id id : {Id::Commander, Id::Laboratory, Id::TradeRoutes, Id::Laws, Id::Ministers})
        _buttonIdToFunction[id] = [id] {
            HintManager::PushHintMessage(Core::Format("{0} {1}", HudWindows::NoFeature, int(id)));
        };
}

// Called with 0 by the upgrade button and with the id of the chosen building by an offer. After
// the ring was closed there is no data, and the call does nothing.
void BuildingFocusUi::ShowBuildingScreen(int buildingId) {
    HOTFIX(ShowBuildingScreen, buildingId);
    if (_uiInitData)
        UIManager::Instance()->Show(UIName::CommonBuildingUI,
                                    std::make_shared<CommonBuildingUiData>(_uiInitData->focusSpace, buildingId));
}

void BuildingFocusUi::ShowFleets() {
    HOTFIX(ShowFleets);
    if (const auto* const research = GetSubsystem<TechSystem>();
        research && research->GetNowTechLevel(ConstantDefine::PreEditFleetTechId))
        return UIManager::Instance()->Show(UIName::FleetUI, std::make_shared<Utility::UI::FleetPreEditInitData>());
    FleetTeamButtonUI::OfferResearch();
}

// Without a GuildSystem it only logs, and for a player without a guild it only shows a hint.
// Otherwise it opens the member list of the player's own guild in its reinforcement mode.
void BuildingFocusUi::ShowGuildReinforcement() {
    HOTFIX(ShowGuildReinforcement);
    const auto* const guild = GetSubsystem<GuildSystem>();
    if (!guild) return Debug::LogError("guildSystem == null", LogTag::Designer);
    if (!guild->GuildInfo()) return HintManager::PushHintMessage("UI_Guild_GuildAuthorityPanel_5");
    const auto data = std::make_shared<GuildMemberUIInitData>();
    // Mode and guild are filled in before Show receives the data.
    data->listType = GuildMemberUIInitData::OpenListType::Reinforcement;
    data->guildId = guild->GuildInfo()->GuildId;
    UIManager::Instance()->Show(UIName::GuildMemberUI, data);
}
