/*
 * Writes the numbers of a ship into the box and marks the ship with an effect as wide as its
 * search range. The id of the running effect is the only state: a new effect first ends the old
 * one, and so does disabling the box.
 */
#include "battle/screens/setup/BattleShipStatus.h"

#include "app/CommonNames.h"
#include "battle/formulas/FleetBind.h"
#include "battle/units/base/BaseUnit.h"
#include "battle/units/settings/BaseShipSetting.h"
#include "battle/units/settings/ShipInfo.h"
#include "core/types/Format.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "render/effects/EffectManager.h"

ENGINE_COMPONENT(BattleShipStatus);

using Utility::Effect::EffectManager;

void BattleShipStatus::RefreshView(const Engine::Transform& trans, const GameLogic::IUnit& unit) {
    HOTFIX(RefreshView, trans, unit);
    const auto* const setting = unit.GetUnitSetting<GameLogic::BaseShipSetting>();
    const auto* const ship = unit.GetUnitInfo<GameLogic::ShipInfo>();
    // If anything is missing, the box keeps its former texts and effect.
    if (!setting || !ship || !ship->ShipBattleAbility) return;
    _name->SetText(std::string(setting->Name));
    _amount->SetText(Core::Format("{0:#,0}", ship->FleetSize));
    _hp->SetText(Core::Format("{0:#,0}", ship->OriFleetSize));
    _atk->SetText(Core::Format("{0:#,0}", ship->ShipBattleAbility->Attack));
    _def->SetText(Core::Format("{0:#,0}", ship->ShipBattleAbility->Defense));
    // Up to two decimals are shown, as in 1,234.5, while the other numbers are whole.
    _anti->SetText(Core::Format("{0:#,0.##}", ship->ShipBattleAbility->Antidetect));
    PlaySelectEffect(trans, setting->SearchRange);
}

void BattleShipStatus::PlaySelectEffect(const Engine::Transform& target, float scale) {
    HOTFIX(PlaySelectEffect, target, scale);
    // The old effect goes first, because its id is about to be overwritten and it could not be
    // recycled afterwards.
    OnDisabled();
    if (auto* const effects = EffectManager::Instance())
        _selectedEffect = effects->PlayEffect(
            {.path = "Battle/Splash", .scale = Engine::Vector3::One() * scale, .target = &target.GetObject()});
}

void BattleShipStatus::OnDisabled() {
    HOTFIX(OnDisabled);
    auto* const effects = EffectManager::Instance();
    // The id is reset before the effect is recycled, so a repeated call does nothing. An id of 0
    // means that no effect is running.
    if (const int effect = std::exchange(_selectedEffect, 0); effects && effect > 0)
        effects->RecycleEffect(effect, true);
}
