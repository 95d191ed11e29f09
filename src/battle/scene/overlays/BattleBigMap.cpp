#include "battle/scene/overlays/BattleBigMap.h"

#include <algorithm>
#include <array>

#include "battle/scene/overlays/BaseMapUnit.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/switches/ColorSwitcher.h"

ENGINE_COMPONENT(BattleBigMap);

using GameLogic::CampType;
using GameLogic::UnitType;

void BattleBigMap::ShowSides(CampType mainCampType) {
    HOTFIX(ShowSides, mainCampType);
    const bool isAttacker = mainCampType == CampType::Attacker;
    constexpr const char *Friends = "{UI_Battle_Alliance_6}", *Enemies = "{UI_Battle_Enemy_7}";
    attackerAllyObj->SetActive(isAttacker);
    defenderAllyObj->SetActive(!isAttacker);
    attackerText->SetStringKey(isAttacker ? Friends : Enemies);
    defenderText->SetStringKey(isAttacker ? Enemies : Friends);
}

BaseMapUnit& BattleBigMap::CreateUnit(bool isMainPlayer, CampType campType, UnitType type) {
    HOTFIX(CreateUnit, isMainPlayer, campType, type);
    constexpr std::array Ships{UnitType::Submarine, UnitType::Destroyer, UnitType::AircraftCarrier,
                               UnitType::Battleship};
    BaseMapUnit& dot = CopyDot(*baseMapUnit);
    dot.campColor->Switch(int(campType));
    dot.playerSprite->Switch(isMainPlayer ? 0 : 1);
    const auto ship = std::ranges::find(Ships, type);
    if (ship != Ships.end()) dot.shipSprite->Switch(int(ship - Ships.begin()));
    return dot;
}
