/*
 * Adds ship types, names of the sides and a mark over a contested unit to the base map. Init sets
 * the names after the base has made the dots through CreateUnit. A cutscene event selects the
 * contested dot, and OnFrame keeps the mark on it until another event replaces it, the dot is gone
 * or DisableMap clears it.
 */
#include "battle/scene/overlays/BattleBigMap.h"

#include <algorithm>
#include <array>

#include "battle/scene/overlays/BaseMapUnit.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/RectTransform.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/switches/ColorSwitcher.h"

ENGINE_COMPONENT(BattleBigMap);

using GameLogic::CampType;
using GameLogic::UnitType;

void BattleBigMap::OnStart() {
    HOTFIX(OnStart);
    // The base starts the refreshes here; without this call the dots would not move.
    BaseBattleMap::OnStart();
    RegisterListener(&BattleBigMap::InvokeCutscene);
}

void BattleBigMap::Init(std::uint64_t mainPlayerID, CampType mainCampType, const Units& unitList) {
    HOTFIX(Init, mainPlayerID, mainCampType, unitList);
    BaseBattleMap::Init(mainPlayerID, mainCampType, unitList);
    const bool isAttacker = mainCampType == CampType::Attacker;
    constexpr const char *Friends = "{UI_Battle_Alliance_6}", *Enemies = "{UI_Battle_Enemy_7}";
    attackerAllyObj->SetActive(isAttacker);
    defenderAllyObj->SetActive(!isAttacker);
    attackerText->SetStringKey(isAttacker ? Friends : Enemies);
    defenderText->SetStringKey(isAttacker ? Enemies : Friends);
}

BaseMapUnit& BattleBigMap::CreateUnit(bool isMainPlayer, CampType campType, UnitType type) {
    HOTFIX(CreateUnit, isMainPlayer, campType, type);
    // The position in this list is the index of the ship's sprite, so Destroyer gives 1 and
    // Battleship 3. Other types keep the sprite state of the template.
    constexpr std::array Ships{UnitType::Submarine, UnitType::Destroyer, UnitType::AircraftCarrier,
                               UnitType::Battleship};
    BaseMapUnit& dot = CopyDot(*baseMapUnit);
    dot.campColor->Switch(int(campType));
    dot.playerSprite->Switch(isMainPlayer ? 0 : 1);
    const auto ship = std::ranges::find(Ships, type);
    if (ship != Ships.end()) dot.shipSprite->Switch(int(ship - Ships.begin()));
    return dot;
}

float BattleBigMap::ScaleRatio() {
    HOTFIX(ScaleRatio);
    return MeasureScale();
}

/// While the map is open the close-up itself is not shown.
void BattleBigMap::InvokeCutscene(const BattleField::CutsceneInvokeEvent& event) {
    HOTFIX(InvokeCutscene, event);
    // A unit without a dot gives null, which hides the mark on the next frame.
    _contested = GetMapDot(event.unitID);
}

void BattleBigMap::OnFrame() {
    HOTFIX(OnFrame);
    conflict->GetObject().SetActive(bool(_contested));
    // The position is copied unchanged, so mark and dot need the same anchors and parent space.
    if (_contested) conflict->SetAnchoredPosition(_contested->GetTransform().AsRect()->AnchoredPosition());
}

void BattleBigMap::DisableMap() {
    HOTFIX(DisableMap);
    BaseBattleMap::DisableMap();
    // Forgotten here so that a reopened map does not mark an old conflict.
    _contested = nullptr;
    conflict->GetObject().SetActive(false);
}
