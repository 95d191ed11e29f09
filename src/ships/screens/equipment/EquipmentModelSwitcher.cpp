/*
 * Swaps between two ship models, so that the next one is built on the side that was not on show.
 * ChangeAvatar tears down the current model, flips _isFirst and builds the new one through
 * InitModel. The texture and the processor are both picked by _isFirst, so they stay a pair, and
 * ChangeAvatarPart works on whichever side the last flip left.
 */
#include "ships/screens/equipment/EquipmentModelSwitcher.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "battle/BattleTypes.h"
#include "core/collections/EnumExtensionMethods.h"
#include "engine/script/Hotfix.h"
#include "ships/ShipSystem.h"
#include "ships/scene/models/AvatarProcessorInterface.h"

ENGINE_COMPONENT(EquipmentModelSwitcher);

void EquipmentModelSwitcher::ChangeAvatar(Engine::RawImage* image, EShipType type, int level) {
    HOTFIX(ChangeAvatar, image, type, level);
    // Must come before the flip: afterwards GetCurrentProcessor gives the other side, and the old
    // model would stay.
    GetCurrentProcessor()->DestroyAvatar();
    _isFirst = !_isFirst;
    if (image) image->SetTexture(GetCurrentTexture());
    InitModel(type, level);
}

void EquipmentModelSwitcher::InitModel(EShipType type, int level) {
    HOTFIX(InitModel, type, level);
    AvatarConfig basicParts;
    GetCurrentProcessor()->InitAvatarData(GetUnitType(type), level, basicParts, {});
}

void EquipmentModelSwitcher::ChangeAvatarPart(EShipType type) {
    HOTFIX(ChangeAvatarPart, type);
    const auto* const ships = GetSubsystem<ShipSystem>();
    if (!ships || !ships->ShipEquipment().GetShipEquipmentInfo(type)) return;
    using enum GameLogic::PartType;
    for (const auto part : {Weapon, Armor, Other, Engine}) GetCurrentProcessor()->ChangeAvatarData(part, 0, 1);
}

std::shared_ptr<Engine::Texture> EquipmentModelSwitcher::GetCurrentTexture() const {
    HOTFIX(GetCurrentTexture);
    return _isFirst ? FirstTexture : SecondTexture;
}

AvatarProcessorInterface* EquipmentModelSwitcher::GetCurrentProcessor() const {
    HOTFIX(GetCurrentProcessor);
    return _isFirst ? FirstAvatar : SecondAvatar;
}

GameLogic::UnitType EquipmentModelSwitcher::GetUnitType(EShipType type) {
    HOTFIX_STATIC(EquipmentModelSwitcher, GetUnitType, type);
    // Relies on the warship values lying in one run from ESubmarine to EBattleShip; a value
    // outside it gets a Battleship model.
    const bool isWarship = type >= EShipType::ESubmarine && type <= EShipType::EBattleShip;
    return isWarship ? EnumExtensionMethods::ToUnitType(type) : GameLogic::UnitType::Battleship;
}
