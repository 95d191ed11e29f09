/*
 * Shows one ship of each type at its berth, at the highest level that research has unlocked and
 * with the parts fitted to that type. Each refresh first picks the ships into
 * _shipTypeToSettingDic, then compares level and parts with what _built remembers, and builds only
 * the berths that differ. It runs when the component is enabled and whenever research or fitted
 * parts change. Starting the component also makes the berths rock and plays the effects.
 */
#include "base/screens/hud/CommandCenterShipDisplayController.h"

#include <algorithm>
#include <tuple>

#include "app/subsystems/SystemManagerExtension.h"
#include "base/scene/ambience/PerlinMovement.h"
#include "core/collections/EnumExtensionMethods.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/DetailGroup.h"
#include "events/catalogue/ShipEvents.h"
#include "events/catalogue/TechEvents.h"
#include "render/effects/EffectPlayer.h"
#include "research/tech/TechSystem.h"
#include "ships/ShipSystem.h"
#include "ships/scene/models/AvatarProcessorInterface.h"
#include "tables/RowGroups.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/ships/ShipSettings.h"

ENGINE_COMPONENT(CommandCenterShipDisplayController);

namespace {

// Limits only the choice of the starting ships; a ship that comes from an unlock may have a higher
// id.
constexpr int LastBaseShipId = 500;
/// Of the unlocks whose value is a ship's id: its type times 100, plus its level.
constexpr int ShipUnlockType = 2;
constexpr float ParkedAircraftScale = 1.2f;

void KeepFinestDetail(Engine::SceneObject& model) {
    for (Engine::DetailGroup* const group : model.GetAllInChildren<Engine::DetailGroup>()) {
        // Starts anew for each group and is squared for each level: the first gets 0.01, the next
        // 0.0001, then 0.00000001. The thresholds fall so fast that the first level stays in use
        // even when the model is small on screen.
        float height = 0.1f;
        for (auto& level : group->levels) level->screenHeight = height *= height;
    }
}

}  // namespace

void CommandCenterShipDisplayController::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener<NotifyTechRefresh>(&CommandCenterShipDisplayController::OnRecvNotifyTechRefresh);
    RegisterListener<RefreshEquipPartEvent>(&CommandCenterShipDisplayController::OnRecvNotifyEquipPartRefresh);
    // Listeners are dropped while the component is disabled, so this catches up with changes that
    // came in the meantime.
    RefreshShip();
}

void CommandCenterShipDisplayController::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
}

void CommandCenterShipDisplayController::OnStart() {
    HOTFIX(OnStart);
    InitialPerlinMove();
    if (effectPlayer) effectPlayer->PlayEffectAll();
}

void CommandCenterShipDisplayController::RefreshShip() {
    HOTFIX(RefreshShip);
    ChooseShips();
    // CheckUpdateAvatar already records the new state when it answers true, so Build has to follow
    // at once; a skipped build would not be tried again until something else changes.
    for (const auto& [type, ship] : _shipTypeToSettingDic)
        if (const AvatarConfig config = FittedParts(type); CheckUpdateAvatar(type, ship->Level, config))
            Build(*ship, config);
}

void CommandCenterShipDisplayController::ChooseShips() {
    HOTFIX(ChooseShips);
    using TableManager::ShipSettings;
    _shipTypeToSettingDic.clear();
    for (const auto& ship : ShipSettings::GetAll()) {
        if (ship.ShipID > LastBaseShipId) continue;
        // Creates a null entry for a new type, which the next line fills at once. The map
        // therefore holds no null ships when RefreshShip reads it.
        auto& chosen = _shipTypeToSettingDic[EShipType(ship.Type)];
        if (!chosen || ship.Level < chosen->Level) chosen = &ship;
    }
    const auto* const research = GetSubsystem<TechSystem>();
    // Without research the lowest level of each type stays chosen.
    if (!research) return;
    for (const auto* const unlock : TableManager::UnlockSettings::GetUnlockSettingByType(ShipUnlockType)) {
        if (std::ranges::count(research->UnlockList(), unlock->UnlockID) == 0) continue;
        const auto* const ship = ShipSettings::Get(unlock->Value1);
        if (!ship) continue;
        auto& chosen = _shipTypeToSettingDic[EShipType(TableManager::OwnerOf(unlock->Value1))];
        // Keeps the highest unlocked level, in whatever order the unlocks come. With ids 201, 204
        // and 203, type 2 goes to level 4 and 203 no longer changes it.
        if (!chosen || chosen->Level < TableManager::LevelOf(unlock->Value1)) chosen = ship;
    }
}

AvatarConfig CommandCenterShipDisplayController::FittedParts(EShipType shipType) {
    HOTFIX_STATIC(CommandCenterShipDisplayController, FittedParts, shipType);
    auto* const ships = GetSubsystem<ShipSystem>();
    // Without a ShipSystem the ship is shown with a default config.
    AvatarConfig config = ships ? AvatarConfig(ships->GetFittedParts(shipType)) : AvatarConfig();
    config.useHighPoly = false;
    return config;
}

bool CommandCenterShipDisplayController::CheckUpdateAvatar(EShipType shipType, int level, const AvatarConfig& config) {
    HOTFIX(CheckUpdateAvatar, shipType, level, config);
    // A type without a berth leaves no record; Build returns for it without doing anything.
    if (!BerthOf(shipType)) return true;
    // A type seen for the first time gets an entry with a null config, which counts as different,
    // so its first build takes place whatever its level.
    Built& built = _built[shipType];
    if (level == built.level && !CheckAvatarConfigDiff(built.config.get(), &config)) return false;
    // Stores a copy, so later changes to the caller's config cannot alter what the next comparison
    // sees.
    built = {level, std::make_shared<AvatarConfig>(config)};
    return true;
}

bool CommandCenterShipDisplayController::CheckAvatarConfigDiff(const AvatarConfig* one, const AvatarConfig* other) {
    HOTFIX_STATIC(CommandCenterShipDisplayController, CheckAvatarConfigDiff, one, other);
    // Ties references to the eight part fields, so nothing is copied. useHighPoly is left out, and
    // a difference there alone causes no rebuild.
    const auto partsOf = [](const AvatarConfig& config) {
        return std::tie(config.weaponPartID, config.weaponPartQuality, config.armorPartID, config.armorPartQuality,
                        config.otherPartID, config.otherPartQuality, config.enginePartID, config.enginePartQuality);
    };
    return !one || !other || partsOf(*one) != partsOf(*other);
}

void CommandCenterShipDisplayController::Build(const TableManager::ShipSetting& ship, AvatarConfig config) {
    HOTFIX(Build, ship, config);
    const auto type = EShipType(ship.Type);
    AvatarProcessorInterface* const berth = BerthOf(type);
    if (!berth) return;
    AvatarProcessorInterface::BuildOptions options;
    options.changeToHighMaterial = true;
    options.bakeAllPart = type != EShipType::EAircraftCarrier;
    options.onInitDone = {this, [](Engine::SceneObject& model) { KeepFinestDetail(model); }};
    // The apron is captured by value, so the callback does not depend on the ship's row or on this
    // method still running.
    const auto park = [apron = Engine::Vector3{ship.ApronX, _airplaneHeightOffset, ship.ApronZ}](
                          std::span<Engine::Transform* const> aircraft) {
        for (Engine::Transform* const one : aircraft) {
            if (!one) continue;
            one->SetLocalPosition(apron);
            // Sets the scale instead of multiplying it, so parking the same aircraft twice gives
            // the same size.
            one->SetLocalScale(Engine::Vector3::One() * ParkedAircraftScale);
        }
    };
    if (type == EShipType::EAircraftCarrier) options.onCreateWeaponDone = {this, park};
    berth->InitAvatarData(EnumExtensionMethods::ToUnitType(type), ship.Level, config, std::move(options));
}

AvatarProcessorInterface* CommandCenterShipDisplayController::BerthOf(EShipType shipType) const {
    HOTFIX(BerthOf, shipType);
    switch (shipType) {
        case EShipType::ESubmarine:
            return smAvatarProcessor;
        case EShipType::EDestroyer:
            return dsAvatarProcessor;
        case EShipType::EAircraftCarrier:
            return acAvatarProcessor;
        case EShipType::EBattleShip:
            return btAvatarProcessor;
        // Other types have no berth here. The callers check for null.
        default:
            return nullptr;
    }
}

void CommandCenterShipDisplayController::InitialPerlinMove() {
    HOTFIX(InitialPerlinMove);
    const auto rock = [this](AvatarProcessorInterface* berth, float heading) {
        if (!berth) return;
        // Reuses a movement that is already there, so a berth does not get a second one.
        auto& movement = berth->GetObject().GetOrAdd<PerlinMovement>();
        movement.SetOceanMaterial(_oceanMaterial.Get());
        movement.SetAngle(heading);
    };
    rock(acAvatarProcessor, 85);
    rock(dsAvatarProcessor, 85);
    rock(btAvatarProcessor, 140);
    rock(smAvatarProcessor, 140);
}

void CommandCenterShipDisplayController::OnRecvNotifyTechRefresh() {
    HOTFIX(OnRecvNotifyTechRefresh);
    RefreshShip();
}

void CommandCenterShipDisplayController::OnRecvNotifyEquipPartRefresh() {
    HOTFIX(OnRecvNotifyEquipPartRefresh);
    // Fitting a part leaves the levels as they are, so only the berths of types whose parts differ
    // are rebuilt.
    RefreshShip();
}
