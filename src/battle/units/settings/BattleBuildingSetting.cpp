/*
 * Fills a building's setting from the tower row that the info's TableId names, and has the factory
 * make its weapon setting if the row has a weapon. Client and server part ways on missing data: a
 * client fails without the tower row, while a server logs it and goes on.
 */
#include "battle/units/settings/BattleBuildingSetting.h"

#include "battle/units/base/ISettingFactory.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/settings/SettingErrors.h"
#include "core/types/ToInteger.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/base/TowerSettings.h"

namespace GameLogic {

void BattleBuildingSetting::Initialize(ISettingFactory& factory, IUnitInfo& info) {
    if (!As<BaseBuildingInfo>(&info)) LogAndFail("info is not BaseBuildingInfo !!!!");
    TowerID = info.TableId;
    const TableManager::TowerSetting* const row = TableManager::TowerSettings::Get(TowerID);
    if (!row) {
        const std::string message = Core::Format("{0}cant read TowerSetting !!!!", TowerID);
        if (IsClient) LogAndFail(message);
        CommonUtility::Debug::LogError(message);
        // On this path TowerID is set, but the other values stay as they were and no weapon
        // setting is made.
        return;
    }
    if (IsClient) {
        if (const auto* const resources = TableManager::BuildingResourcesSettings::Get(row->ResourceLink))
            TemplatePath = resources->Path;
        else
            CommonUtility::Debug::LogErrorFormat("{0} , {1} cant read BuildingResourcesSetting !!!!", TowerID,
                                                 row->ResourceLink);
    }

    Name = row->Name;
    Type = row->Type;
    Suppress = row->Suppress;
    Level = row->Level;
    // Whole seconds only, unlike the cooldown of ships: 2500 gives 2, and 900 gives 0.
    Cooldown = Core::Truncate(float(row->Cooldown) / 1000);
    StartAngle = row->StartAngle;
    AttackAngle = row->AttackAngle;
    SearchRange = row->SearchRange;
    Detect = row->Detect;
    AttackRange = row->AttackRange;
    SkillEffectID = row->BattleEffect;
    UltOrbEffectID = row->Ultorb;
    if (row->WeaponIndex != 0) WeaponSetting = factory.CreateWeaponSetting(row->WeaponIndex, info);
}

}  // namespace GameLogic
