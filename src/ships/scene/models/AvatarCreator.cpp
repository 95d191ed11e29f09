/*
 * Turns the component's fields into a ship model. Validate corrects the fields whenever they are
 * loaded or set; OnFrame then looks at two flags, of which refreshShip fetches the model data and
 * builds everything through Build, while updateShip only exchanges the four parts through
 * SwapParts. Both need the builder that OnStart finds, and both pass callbacks from ShowingQuality
 * that dress the finished parts.
 */
#include "ships/scene/models/AvatarCreator.h"

#include "battle/BattleTypes.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "ships/scene/models/AvatarQualityController.h"
#include "ships/scene/models/AvatarResourceManager.h"

ENGINE_COMPONENT(AvatarCreator);

void AvatarCreator::Validate() {
    HOTFIX(Validate);
    using enum GameLogic::UnitType;
    // The check goes by the enum's numbers, with Submarine as the lowest accepted and
    // AircraftCarrier as the highest; anything outside becomes a Battleship.
    if (shipType.Get() < Submarine || shipType.Get() > AircraftCarrier) shipType = Battleship;
    // Baking wins over high detail, because high-detail models cannot be merged.
    if (bakeAllPart && useHighPoly.Change(false))
        GetRuntime().GetLog().Write(Engine::LogLevel::Warning, "[警告] 高模無法合併");
    for (auto* quality : {&weaponQuality, &armorQuality, &otherQuality, &engineQuality})
        if (quality->Get() == ItemQualityLevel::NoQuality) *quality = ItemQualityLevel::Common;
}

void AvatarCreator::OnStart() {
    HOTFIX(OnStart);
    AvatarResourceManager::Instance()->Initialize();
    _builder = GetObject().GetInChildren<AvatarProcessorInterface>();
}

void AvatarCreator::OnFrame() {
    HOTFIX(OnFrame);
    // Reading the flag also resets it, so setting it once leads to one request and not to one in
    // every frame.
    if (refreshShip.Change(false)) {
        AvatarConfig config = Config();
        // The lambda holds its own copy of config, since the answer may come after this local is
        // gone.
        AvatarResourceManager::Instance()->GetAvatarData(shipType, shipLevel,
                                                         {this, [this, config](auto&&...) { Build(config); }}, &config);
    }
    if (updateShip.Change(false)) SwapParts();
}

AvatarConfig AvatarCreator::Config() const {
    HOTFIX(Config);
    AvatarConfig config;
    config.useHighPoly = useHighPoly;
    config.weaponPartID = weaponPartID;
    config.weaponPartQuality = int(weaponQuality.Get());
    config.armorPartID = armorPartID;
    config.armorPartQuality = int(armorQuality.Get());
    config.otherPartID = otherPartID;
    config.otherPartQuality = int(otherQuality.Get());
    config.enginePartID = enginePartID;
    config.enginePartQuality = int(engineQuality.Get());
    return config;
}

void AvatarCreator::Build(AvatarConfig config) {
    HOTFIX(Build, config);
    // Without a builder on or below the object there is nothing to build with, and the request
    // ends here quietly.
    if (!_builder) return;
    _builder->useHighPoly = useHighPoly.Get();
    _builder->InitAvatarData(shipType, shipLevel, config,
                             {.setBlack = setBlack,
                              .onCreateWeaponDone = ShowingQuality(weaponQuality),
                              .onCreateArmorDone = ShowingQuality(armorQuality),
                              .onCreateOtherDone = ShowingQuality(otherQuality),
                              .onCreateEngineDone = ShowingQuality(engineQuality),
                              .bakeAllPart = bakeAllPart});
}

void AvatarCreator::SwapParts() {
    HOTFIX(SwapParts);
    if (!_builder) return;
    const auto swap = [this](GameLogic::PartType type, int partID, ItemQualityLevel quality) {
        _builder->ChangeAvatarData(type, partID, int(quality), ShowingQuality(quality));
    };
    swap(GameLogic::PartType::Weapon, weaponPartID, weaponQuality);
    swap(GameLogic::PartType::Armor, armorPartID, armorQuality);
    swap(GameLogic::PartType::Other, otherPartID, otherQuality);
    swap(GameLogic::PartType::Engine, enginePartID, engineQuality);
}

AvatarProcessorInterface::PartsCallback AvatarCreator::ShowingQuality(ItemQualityLevel quality) {
    HOTFIX(ShowingQuality, quality);
    // The quality is captured by value, so a field changed while the part is still being created
    // does not alter this callback. Null entries among the parts are skipped.
    return {this, [quality](std::span<Engine::Transform* const> parts) {
                for (const Engine::Transform* part : parts)
                    if (part) AvatarQualityController::ChangePartQuality(part->GetObject(), quality);
            }};
}
