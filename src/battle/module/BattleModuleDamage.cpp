/*
 * Works out how much a hit takes away and books it on the target. CalculateDamage picks one of
 * three paths by whether attacker and target are ships. Each path copies both sides' abilities
 * into a HitValues, lets skills and effects change that copy, and passes it with one random number
 * to a formula. Afterwards the side effects get an update of zero time, which must not come before
 * the values are read. CauseDamage is the separate step that lowers the hit points, and the player
 * abilities at the end supply units with their bonuses.
 */
#include <stdexcept>

#include "battle/formulas/BattleFormula.h"
#include "battle/formulas/FleetBind.h"
#include "battle/formulas/PlayerAbility.h"
#include "battle/module/BattleModule.h"
#include "battle/module/UnitKinds.h"
#include "battle/units/records/UnitEvents.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/ships/BaseShip.h"
#include "core/log/Debug.h"
#include "core/types/ToInteger.h"
#include "tables/base/TowerSettings.h"

namespace GameLogic {

using CommonUtility::Debug;

namespace {

// Fleet size, suppression and ammunition are not set here; the callers add those that their
// formula needs.
HitValues ValuesOfHit(const BaseBattleAbility& from, const BaseBattleAbility& to, bool isPVE) {
    return {.fromAttack = from.Attack,
            .fromAccuracy = from.Accuracy,
            .fromCritical = from.Critical,
            .fromCriticalDamageRate = from.CriticalDamageRate,
            .fromPenetrationRate = from.PenetrationRate,
            .fromDARate = from.DamageAddRate,
            .toDefense = to.Defense,
            .toDodge = to.Dodge,
            .toAntiCritical = to.AntiCritical,
            .toDRRate = to.DamageReduceRate,
            .isPVE = isPVE};
}

/// In a stage a fleet hits as hard as at its start, however many ships it has lost.
HitValues ValuesOfHit(const ShipInfo& from, const BaseBattleAbility& to, bool isPVE) {
    HitValues hit = ValuesOfHit(*from.ShipBattleAbility, to, isPVE);
    // A fleet that began with 100 ships and has 40 left counts as 100 in a stage and as 40 between
    // players.
    hit.fromFleetSize = isPVE ? from.OriFleetSize : from.FleetSize;
    return hit;
}

/// Both sides use their skills, and then their effects change the values.
void HandleBattleEffect(IUnit& from, IUnit& to, HitValues& hit) {
    // Both skills run before any value is read, so that effects they attach already count for this
    // hit. The target goes first and is given no opponent.
    to.UseBattleSkill(nullptr);
    from.UseBattleSkill(&to);

    using enum BattleEffectAffectedAbility;
    // The attacker's effects change the attacking values and the target's effects the defending
    // ones. Only the hit is changed, so the result does not build up in the units' abilities from
    // one hit to the next.
    IBattleModule::HandleValue(Attack, hit.fromAttack, from.Effects());
    IBattleModule::HandleValue(Accuracy, hit.fromAccuracy, from.Effects());
    IBattleModule::HandleValue(Critical, hit.fromCritical, from.Effects());
    IBattleModule::HandleValue(DamageAddRate, hit.fromDARate, from.Effects());
    IBattleModule::HandleValue(CriticalDamageRate, hit.fromCriticalDamageRate, from.Effects());
    IBattleModule::HandleValue(PenetrationRate, hit.fromPenetrationRate, from.Effects());
    IBattleModule::HandleValue(Defense, hit.toDefense, to.Effects());
    IBattleModule::HandleValue(Dodge, hit.toDodge, to.Effects());
    IBattleModule::HandleValue(DamageReduceRate, hit.toDRRate, to.Effects());
    IBattleModule::HandleValue(AntiCritical, hit.toAntiCritical, to.Effects());
}

float GetSuppressRate(int attackerType, const BaseBattleAbility& attacker, const ShipInfo& target) {
    return BattleFormula::GetSuppressRate(attackerType, attacker.BattleSuppressRate, int(target.eShipType()),
                                          target.ShipBattleAbility->BattleSuppressRate);
}

// A submarine that is seen goes by a formula of its own. An unseen one is rated by its ship type
// like any other ship.
float GetSuppressRate(const BaseShip& attacker, const ShipInfo& target) {
    const ShipInfo& info = *attacker.UnitInfo();
    if (info.eShipType() != EShipType::ESubmarine || !attacker.IsSeen())
        return GetSuppressRate(int(info.eShipType()), *info.ShipBattleAbility, target);
    return BattleFormula::GetShownSubmarinSuppressRate(info.ShipBattleAbility->BattleSuppressRate,
                                                       int(target.eShipType()),
                                                       target.ShipBattleAbility->BattleSuppressRate);
}

}  // namespace

// The decrease rate has no influence on shots from buildings.
int BattleModule::CalculateDamage(IAttackableUnit& attacker, ITargetableUnit& target, float decreaseRate) {
    BaseShip* const ship = attacker.AsShip();
    const int damage = !ship             ? CalculateDamageBuildingToShip(attacker, target.AsShip())
                       : target.AsShip() ? CalculateDamageShipToShip(*ship, *target.AsShip(), decreaseRate)
                                         : CalculateDamageShipToBuilding(*ship, target, 1, decreaseRate);
    // The switch is checked after the calculation, so skills, effects and random draws run their
    // course even when no damage is dealt.
    if (damage >= 0) return Context().switches.NO_DAMAGE_FLAG ? 0 : damage;
    Debug::LogErrorFormat("CaculateDamage < 0 {0} , {1} , {2}", damage, attacker.ProfilerTag(), target.ProfilerTag());
    return 0;
}

// The fraction is cut off, not rounded: 101 at a rate of 0.5 gives 50.
int BattleModule::Decrease(int damage, float decreaseRate) const {
    return Context().switches.NO_DAMAGE_FLAG ? 0 : Core::Truncate(float(damage) * decreaseRate);
}

int BattleModule::CalculateDamageShipToShip(BaseShip& attacker, BaseShip& target, float decreaseRate) {
    HitValues hit = ValuesOfHit(*attacker.UnitInfo(), *target.UnitInfo()->ShipBattleAbility, _isPVE);
    // Read before the skills run, so it reflects whether the attacker was seen when the hit began.
    hit.formulaSuppressRate = GetSuppressRate(attacker, *target.UnitInfo());
    HandleBattleEffect(attacker, target, hit);
    const int damage =
        Decrease(BattleFormula::FormulaDamageResult(_Random.NextFloat(), hit, Context().formulaHooks), decreaseRate);

    // The bounce is given the reduced damage, which is 0 while damage is switched off, and it
    // comes before the effects of this hit are updated.
    target.CheckBounce(attacker, damage);
    attacker.OnSideEffectsUpdate(0);
    target.OnSideEffectsUpdate(0);
    return damage;
}

int BattleModule::CalculateDamageShipToBuilding(BaseShip& attacker, ITargetableUnit& target, int repeatedCruise,
                                                float decreaseRate) {
    const auto* const building = target.GetUnitInfo<BaseBuildingInfo>();
    // A target without building data takes nothing, and no skill is used on it.
    if (!building) return 0;
    if (!building->BuildingBattleAbility) {
        Debug::LogWarning("CaculateDamageShipToBuilding target do not have ability");
        // The plain attack value, without effects, random draw or decrease rate.
        return attacker.UnitInfo()->ShipBattleAbility->Attack;
    }

    HitValues hit = ValuesOfHit(*attacker.UnitInfo(), *building->BuildingBattleAbility, _isPVE);
    HandleBattleEffect(attacker, target, hit);
    const int damage =
        BattleFormula::VsBuildingDamageResult(_Random.NextFloat(), hit, repeatedCruise, Context().formulaHooks);

    attacker.OnSideEffectsUpdate(0);
    // The main target is left out of this update, although its skill and effects took part in the
    // hit.
    if (!target.AsMainTarget()) target.OnSideEffectsUpdate(0);
    return Decrease(damage, decreaseRate);
}

int BattleModule::CalculateDamageBuildingToShip(IAttackableUnit& attacker, BaseShip* target) {
    const UnitType type = attacker.UnitInfo()->UnitType;
    // Other attackers that are not ships do no damage; this check comes before the building data
    // and its ability are needed.
    if (type != UnitType::AttackableBuilding && type != UnitType::BattleBuilding) return 0;
    if (!target) {
        Debug::LogWarning("CaculateDamageBuildingToShip target is not Ship");
        return 0;
    }
    const BaseBuildingInfo& building = *attacker.GetUnitInfo<BaseBuildingInfo>();
    // Throws if the building has no ability, unlike the ship's attack on a building, which has a
    // fallback.
    const BuildingAbility& ability = building.BuildingBattleAbility.value();
    const ShipInfo& ship = *target->UnitInfo();

    HitValues hit = ValuesOfHit(ability, *ship.ShipBattleAbility, _isPVE);
    // This is the starting size of the ship that is hit, in battles of players as well as in
    // stages.
    hit.fromFleetSize = ship.OriFleetSize;
    hit.formulaSuppressRate = GetSuppressRate(int(building.eTowerSuppressType), ability, ship);
    HandleBattleEffect(attacker, *target, hit);
    const auto* const tower = TableManager::TowerSettings::Get(building.TableId);
    // The bonus applies only to towers with a row in the table; the fallback count is used as it
    // stands.
    hit.fromAmmoCount = tower ? BattleFormula::FormulaGateAmmoSize(tower->Count, ability_1090) : oriAmmoCount;
    const int damage = BattleFormula::BuildingDamageResult(_Random.NextFloat(), hit, Context().formulaHooks);

    attacker.OnSideEffectsUpdate(0);
    // The second pass of a tower ends what the first one's triggers attached with no duration.
    if (type == UnitType::BattleBuilding) attacker.OnSideEffectsUpdate(0);
    target->OnSideEffectsUpdate(0);
    return damage;
}

// Damage below 1 is ignored for any type of unit. Buildings do not get the caller's shield and
// lower bound flags: both are passed on as false. A type that is neither building, warship nor
// worker throws.
void BattleModule::CauseDamage(ITargetableUnit& target, int damage, bool ignoreShield, bool isLowBound) {
    if (damage < 1) return;
    IUnitInfo& info = *target.UnitInfo();
    if (IsTargetBuilding(info.UnitType))
        info.HpInfo()->CauseDamage(damage, false, false);
    else if (IsWarship(info.UnitType) || info.UnitType == UnitType::Worker)
        info.HpInfo()->CauseDamage(damage, ignoreShield, isLowBound);
    else
        throw std::out_of_range(Core::Format("A unit of the type {0} takes no damage", info.UnitType));
}

void BattleModule::OnCauseDamage(const CauseDamageEvent& event) {
    // The amount comes ready with the event, so nothing is calculated or drawn here.
    event.defender->ApplyDamage(event.damage, event.attacker.Get(), false, event.isLowBound);
}

void BattleModule::AddPlayerAbility(std::shared_ptr<PlayerAbility> ability) {
    // Read before the pointer is moved into the map. The ability must not be null.
    const int playerId = ability->PlayerId;
    _playerAbilities.insert_or_assign(playerId, std::move(ability));
}

// Looks the bonuses up by the unit's team id, which has to equal the player id they were added
// under. Without an entry the result is null, so callers must allow for that; otherwise they own a
// new ability that the player's bonuses have filled in.
std::unique_ptr<BattleAbility> BattleModule::CreateBattleAbility(IUnit& unit) {
    const auto bonuses = _playerAbilities.find(unit.UnitInfo()->TeamId);
    if (bonuses == _playerAbilities.end()) return nullptr;
    auto ability = std::make_unique<BattleAbility>(unit);
    bonuses->second->GetFinalBattleAbility(*ability);
    return ability;
}

}  // namespace GameLogic
