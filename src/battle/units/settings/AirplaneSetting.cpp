/*
 * Turns a weapon row into the setting of a carrier's planes. The Id of the info picks the row, and
 * the same index then goes to the factory, which supplies the weapon setting that the planes fire
 * with. Only a client looks up the template path, and a missing resource row is logged there
 * without stopping the rest.
 */
#include "battle/units/settings/AirplaneSetting.h"

#include <algorithm>

#include "battle/units/base/ISettingFactory.h"
#include "battle/units/settings/SettingErrors.h"
#include "tables/world/WeaponSettings.h"

namespace GameLogic {

void AirplaneSetting::Initialize(ISettingFactory& factory, IUnitInfo& info) {
    if (IsClient && !TableManager::WeaponIndexSettings::Get(info.Id))
        LogAndFail(Core::Format("if(weaponSetting == null) {0}", info.Id));
    const TableManager::WeaponIndexSetting& row = RequiredRow<TableManager::WeaponIndexSettings>(info.Id);

    Id = row.WeaponIndexID;
    SteeringAngle = row.SteeringAngle;
    BodySize = row.BodySize;
    RisingSpeed = row.RisingSpeed;
    Altitude = row.Altitude;
    AttackDistance = row.AttackDistance;
    DivingDistance = row.DivingDistance;
    Speed = row.BattleSpeed;
    // A BulletCount of 0 or 1 still gives 2 planes; 5 gives 5.
    PlaneCount = std::max(row.BulletCount, 2);
    if (IsClient) {
        if (const auto* const resources = TableManager::WeaponResourcesSettings::Get(row.PlaneResources))
            TemplatePath = resources->Path;
        else
            CommonUtility::Debug::LogErrorFormat("WeaponResourcesSettings Null {0} , info id : {1}", row.PlaneResources,
                                                 info.Id);
    }
    WeaponSetting = factory.CreateWeaponSetting(Id, info);
}

}  // namespace GameLogic
