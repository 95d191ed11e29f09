/*
 * Carries out the skill and kill orders that reach a running battle as events. OnIssueUseSkill
 * looks up the skill and picks a target; UseSkill then places an event unit for it and walks
 * through the effects, which summon a ship, attach an aura, lure ships or reach the units in an
 * area. The lure and area helpers refill the shared _cachedRemainUnits before reading it, and
 * append to one list of affected units that UseSkill clears first. Once the effects have run, each
 * entry of that list gets the trigger event.
 */
#include "battle/driver/BattleModuleDriver.h"
#include "battle/formulas/Wrapping.h"
#include "battle/units/records/UnitEvents.h"
#include "battle/units/settings/AuraInfo.h"
#include "battle/units/settings/EventInfo.h"
#include "battle/units/settings/ShipInfo.h"
#include "battle/units/ships/BaseShip.h"
#include "core/log/Debug.h"
#include "engine/loop/Log.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/SkillSettings.h"

namespace GameLogic {

namespace {

// Goes to GetPVEShipInfo as the slot, which must not be 0. JoinTeam later replaces it in TeamId
// and u64PlayerId, while PlayerId keeps it.
constexpr int SlotOfSummonedShips = 9999;

/// Whom an effect in an area reaches. The player's side is always the attacker, whoever casts the skill.
struct AreaFilter {
    // Without a value, units pass whatever their camp.
    std::optional<CampType> camp;
    bool firstOnly = false;
};

// For TerrainOrEnemyTarget the area effect goes to the attacker's units; the unit that
// OnIssueUseSkill picks for this kind only decides what the skill follows. Terrain sets no camp. A
// table number that matches no case ends in the exception.
AreaFilter FilterOfTarget(int target) {
    switch (SkillTargetType(target)) {
        case SkillTargetType::SelfOnly:
            return {CampType::Attacker, true};
        case SkillTargetType::OwnUnits:
        case SkillTargetType::OwnUnitsInRange:
        case SkillTargetType::TerrainOrEnemyTarget:
            return {CampType::Attacker};
        case SkillTargetType::TargetOnly:
            return {CampType::Defender, true};
        case SkillTargetType::EnemyUnits:
        case SkillTargetType::EnemyUnitsInRange:
            return {CampType::Defender};
        case SkillTargetType::Terrain:
            return {};
    }
    throw std::invalid_argument(Core::Format("[SkillSetting]錯誤的TargetType: {0}", target));
}

bool IsHiddenSubmarine(const IUnit& unit) {
    const BaseShip* const ship = unit.AsShip();
    return ship && ship->IsSubmarine() && !ship->IsSeen();
}

/// A value of the unit's info for the log; empty without a unit.
std::string TextOf(const IUnit* unit, auto field) {
    return unit ? Core::Format("{0}", unit->UnitInfo()->*field) : std::string();
}

}  // namespace

void BattleModuleDriver::UseSkill(const TableManager::SkillSetting& skill, const Vector3& triggerPoint,
                                  IUnit* targetUnit) {
    // A submarine that is still unseen is not followed; the skill stays at the triggered point as
    // if there were no target.
    IUnit* const followed = targetUnit && !IsHiddenSubmarine(*targetUnit) ? targetUnit : nullptr;
    Vector3 anchor = followed ? followed->unitPosition() : triggerPoint;
    anchor.SetY(0);
    // Added before the effects are looked at, so a skill without effects still puts its unit into
    // the battle.
    IUnit& skillUnit = AddSkillUnit(skill.SkillID, anchor, followed);

    const auto effects = skill.BattleEffects();
    if (!effects) return;
    // A reused member, hence the clear. Entries are not kept unique: a unit reached by two area
    // effects is listed twice and receives the trigger event twice.
    UnitList& affected = _tempUseBaseUnitList;
    affected.clear();
    for (const TableManager::BattleEffectSetting* const effect : *effects) {
        const auto type = BattleEffectType(effect->Type);
        if (type == BattleEffectType::CreateUnit) {
            SummonShip(*effect, anchor);
        } else if (type == BattleEffectType::CreateAuraUnit) {
            AttachAura(skill.SkillID, effect->TriggerID, skillUnit);
        } else if (type == BattleEffectType::Attatch && effect->CheckType == int(BattleEffectStateType::Follow)) {
            DestroyOlderLures(skill.SkillID, skillUnit);
            TargetGuide(skillUnit, affected);
        } else {
            // Around the point that was touched, also when the skill follows a unit.
            AttatchEffectInsideArea(skill.Target, skill.Radius, *effect, triggerPoint, affected);
        }
    }
    for (const Handle<IUnit>& unit : affected) unit->OnReceieveEvent(UnitTriggerSkill(skill.SkillID));
}

IUnit& BattleModuleDriver::AddSkillUnit(int skillId, const Vector3& anchor, IUnit* followed) {
    const Handle<EventInfo> info = _battleModule.Context().Make<EventInfo>();
    info->Id = TakeUnitId();
    info->CampType = CampType::Attacker;
    info->EventIdx = skillId;
    info->PlacementPosition = anchor;
    info->FollowParent = followed != nullptr;
    info->FollowTarget = Handle<IUnit>(followed);
    return AddUnit(info, CreateSetting(*info));
}

/// On a ring around the anchor, a third of a half turn further with each ship.
void BattleModuleDriver::SummonShip(const TableManager::BattleEffectSetting& effect, const Vector3& anchor) {
    using BattleField::Utility::Fixed;
    // Taken straight from the shared counter and not through TakeUnitId, so the id is not entered
    // in _usedInfoIds. If a unit already has it, AddUnit throws.
    _unitsSerialId = WrappingSum(_unitsSerialId, 1);
    const Handle<ShipInfo> info = GetPVEShipInfo(Core::Truncate(effect.Value1), SlotOfSummonedShips, _unitsSerialId);
    // GetPVEShipInfo has set the defender's camp. The effect's camp has to replace it before
    // JoinTeam, which looks the team up by camp.
    info->CampType = CampType(Core::Truncate(effect.Value2));
    JoinTeam(*info, 0);

    // With _rangeUse at 0 the ship stands at z + 1.2; at 0.33 the angle is about 59 degrees, which
    // gives roughly x + 1.03 and z + 0.61. Six steps make 1.98 half turns, so the seventh ship
    // stands almost on the first. _rangeUse carries on from one skill to the next.
    constexpr Fixed radius(1.2), step(0.33);
    const Fixed angle = Fixed::Pi() * _rangeUse;
    info->PlacementPosition = {anchor.FixedX() + Sin(angle) * radius, 0, anchor.FixedZ() + Cos(angle) * radius};
    _rangeUse = _rangeUse + step;

    AddUnit(info, CreateSetting(*info));
    RefreshSearchCachedFrame();
}

void BattleModuleDriver::AttachAura(int skillId, int effectId, IUnit& skillUnit) {
    const Handle<AuraInfo> info = _battleModule.Context().Make<AuraInfo>();
    info->TableId = skillId;
    info->auraEffectId = effectId;
    info->Id = TakeUnitId();
    info->CampType = CampType::Attacker;
    // It stays among the module's units too, and so is stepped twice a frame.
    IUnit& aura = AddUnit(info, CreateSetting(*info));
    aura.SetEnabled(false);
    skillUnit.Add(&aura);
}

void BattleModuleDriver::DestroyOlderLures(int skillId, const IUnit& lure) {
    const auto live = _battleModule.GetAllEventUnit();
    // Destroy is called on the units of this copy, so the loop does not walk the module's own
    // collection meanwhile, and the handles keep the units alive.
    const BattleList<Handle<IUnit>> eventUnits(live.begin(), live.end(), _battleModule.Context().Memory());
    for (const Handle<IUnit>& unit : eventUnits)
        if (unit.Get() != &lure && unit->GetUnitInfo<EventInfo>()->EventIdx == skillId) unit->Destroy(true);
}

// Sends the enabled, living ships of the attacker after the lure by an event, except those that
// ignore it. They join the affected list and so get the trigger event as well.
void BattleModuleDriver::TargetGuide(IUnit& eachUnit, UnitList& affected) {
    GetAllUnits(_cachedRemainUnits);
    for (const Handle<IUnit>& unit : _cachedRemainUnits) {
        const BaseShip* const ship = unit->AsShip();
        if (!ship || !ship->Enabled() || ship->IsDead() || ship->IgnoreTargetGuide()) continue;
        if (unit->UnitInfo()->CampType != CampType::Attacker) continue;
        unit->OnReceieveEvent(UnitChangeTargetEvent(eachUnit.AsTarget()));
        affected.push_back(unit);
    }
}

void BattleModuleDriver::AttatchEffectInsideArea(int target, int radius,
                                                 const TableManager::BattleEffectSetting& effect, const Vector3& point,
                                                 UnitList& affected) {
    const AreaFilter filter = FilterOfTarget(target);
    const auto sqrRadius = float(WrappingProduct(radius, radius));
    GetAllUnits(_cachedRemainUnits);
    for (const Handle<IUnit>& unit : _cachedRemainUnits) {
        if (!unit->Enabled() || (filter.camp && filter.camp != unit->UnitInfo()->CampType)) continue;
        // A radius of 0 means no limit. The edge counts as inside: with radius 5 the square is 25,
        // and a unit 3 and 4 away on the two axes gives exactly 25 and is reached. Height plays no
        // part.
        if (sqrRadius != 0 && Vector3::HorizontalDistanceSqr(unit->unitPosition(), point) > sqrRadius) continue;
        unit->AttatchBattleEffect(effect.BattleEffectID);
        affected.push_back(unit);
        // This is the first match in the order of GetAllUnits, not the nearest to the point.
        if (filter.firstOnly) return;
    }
}

void BattleModuleDriver::OnIssueUseSkill(const IssueUseSkill& event) {
    const TableManager::SkillSetting* const skill = TableManager::SkillSettings::Get(event.SkillId);
    if (!skill) return;

    IUnit* const caster = event.Unit.Get();
    IUnit* target = nullptr;
    const auto kind = SkillTargetType(skill->Target);
    if (kind == SkillTargetType::SelfOnly) target = caster;
    // Both kinds take the first unit in range of the caster. Without a caster there is no search
    // and the target stays null.
    if (caster && (kind == SkillTargetType::TargetOnly || kind == SkillTargetType::TerrainOrEnemyTarget)) {
        const TargetList inRange = _battleModule.GetTargetableUnitsByCampInRange(*caster, float(skill->Radius));
        if (!inRange.empty()) target = inRange.front();
    }
    // TerrainOrEnemyTarget goes on without a target and uses the event's position; TargetOnly has
    // nothing to act on and is dropped silently.
    if (kind == SkillTargetType::TargetOnly && !target) return;

    // A failing skill is logged and the battle goes on. Whatever was done before the exception,
    // such as the added skill unit, is not rolled back.
    try {
        UseSkill(*skill, event.Position, target);
        if (!_battleModule.IsLogging()) return;
        LogInfo({{"CastUnitID", TextOf(caster, &IUnitInfo::Id)},
                 {"CastCampType", TextOf(caster, &IUnitInfo::CampType)},
                 {"CastUnitType", TextOf(caster, &IUnitInfo::UnitType)},
                 {"CastSkillId", event.SkillId},
                 {"TargetPosition", event.Position},
                 {"TargetUnitID", TextOf(target, &IUnitInfo::Id)},
                 {"TargetCampType", TextOf(target, &IUnitInfo::CampType)},
                 {"TargetUnitType", TextOf(target, &IUnitInfo::UnitType)}});
    } catch (const std::exception&) {
        CommonUtility::Debug::LogError("IssueUseSkill " + Engine::ExceptionText());
    }
}

void BattleModuleDriver::OnIssueKillUnit(const IssueKillUnit& event) {
    ITargetableUnit* const target = event.Unit->AsTarget();
    // A unit that cannot be targeted has no damage to take and is destroyed directly. Others get
    // the largest possible damage, and CheckDead follows at once.
    if (!target) return event.Unit->Destroy(false);
    target->ApplyDamage(std::numeric_limits<int>::max(), nullptr, false, false);
    target->CheckDead();
}

}  // namespace GameLogic
