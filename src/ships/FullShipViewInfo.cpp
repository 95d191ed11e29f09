/*
 * Gathers what a stack of ships can do and rates it as one power number. Abilities stay in three
 * separate sums, for the ship, its parts and its captains, so either of the latter can be replaced
 * without touching the rest. The getters add the sums on demand, and GetPower chooses among them
 * by PowerType.
 */
#include "ships/FullShipViewInfo.h"

#include <array>
#include <cmath>

#include "app/CommonNames.h"
#include "battle/formulas/GetFrag.h"
#include "captains/Captain.h"
#include "core/log/Debug.h"
#include "core/types/ToInteger.h"
#include "ships/BattleParameter.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/ships/ShipSettings.h"

FullShipViewInfo FullShipViewInfo::Create(int shipId, int count, const Parts& parts, const Captains& captains) {
    FullShipViewInfo info;
    info.ShipId = shipId;
    info.Count = count;
    if (const auto* const ship = TableManager::ShipSettings::Get(shipId)) {
        using namespace EAbilityType;
        // The ship table gives no anti-critical, added damage, critical damage or penetration
        // here, so these come from parts and captains alone.
        ShipAbilities& own = info._dicAbility;
        own.Add(eMaxHP, float(ship->MaxHP));
        own.Add(eAttack, float(ship->Attack));
        own.Add(eDefense, float(ship->Defense));
        own.Add(eAccuracy, float(ship->Accuracy));
        own.Add(eDodge, float(ship->Dodge));
        own.Add(eCritical, ship->CriticalRate);
        own.Add(eDamageReduceRate, ship->DamageReduceRate);
        own.Add(eDetect, ship->Detect);
        own.Add(eAntidetect, ship->Antidetect);
    } else {
        Debug::LogErrorFormat("The ship table lacks the ship {0}", shipId);
    }
    info.UpdateParts(parts);
    info.UpdateCaptains(captains);
    return info;
}

void FullShipViewInfo::UpdateParts(const Parts& parts) {
    BattleParameter::UpdateParts(parts, _dicPartsAbility);
}

void FullShipViewInfo::UpdateCaptains(const Captains& captains) {
    // Both totals start again, so a repeated call replaces the former captains instead of adding
    // to them.
    ExtraCount = 0;
    _dicCaptainsAbility = {};
    for (const auto& captain : captains) {
        for (const int abilityId : captain->GetSkillAbilityList(true)) _dicCaptainsAbility.AddAbility(abilityId);
        ExtraCount += captain->GetMaxFleetSize();
    }
}

int FullShipViewInfo::GetPower(PowerType powerType, bool resizeAmount) const {
    // The order must match the numbers of PowerType, which serve as the index.
    constexpr std::array getters{&FullShipViewInfo::GetFullAbility, &FullShipViewInfo::GetOrginalAbility,
                                 &FullShipViewInfo::GetExtraAbility, &FullShipViewInfo::GetAbilityWithParts};
    // A negative value turns into a huge index and gives 0 as well.
    if (std::size_t(powerType) >= getters.size()) return 0;
    const auto of = [&](int type) { return (this->*getters[std::size_t(powerType)])(type); };

    using namespace EAbilityType;
    const auto& P = TableManager::ParameterSettings::SingleSetting();
    // The leading 1 gives a ship without any abilities some power still. Detection values are
    // multiplied by 100 before their weights apply.
    const float ofOneShip =
        1 + of(eMaxHP) * P.MaxHPBasePower + of(eAttack) * P.AttackBasePower + of(eDefense) * P.DefenseBasePower +
        of(eAccuracy) * P.AccuracyBasePower + of(eDodge) * P.DodgeBasePower + of(eCritical) * P.CriticalBasePower +
        of(eAntiCritical) * P.AntiCriticalBasePower + of(eDamageAddRate) * P.DARateBasePower +
        of(eDamageReduceRate) * P.DRRateBasePower + of(eDetect) * 100 * P.DetectBasePower +
        of(eAntidetect) * 100 * P.AntidetectBasePower + of(eCriticalDamageRate) * P.CriticalDamageRateBasePower +
        of(ePenetrationRate) * P.PenetrationRateBasePower;

    double ships = Count;
    // The captains' ships count for every PowerType, while the abilities follow the chosen one.
    // With 100 ships, 20 extra and 5.7 from abilities, the stack is 125.
    if (resizeAmount) ships += double(ExtraCount) + Core::Truncate(of(eMaxFleetSize) + of(eMaxPVEFleetCountAdd));
    const double exponent = TableManager::BattleParameterSettings::SingleSetting().PVEFormulaDamage_3;
    // The count enters as a power with an exponent from the table, so strength need not grow in
    // step with it.
    const float ofCount = GameLogic::BattleFormula::GetFrag(float(std::pow(ships, exponent)), 2);
    // Rounding comes last, after the scale, so fractions of single ships are not lost before they
    // are multiplied.
    return Core::RoundUp(ofOneShip * ofCount * P.PVEFleetPower_scale);
}
