#pragma once

#include <string_view>

#include "battle/units/base/Weapon.h"

namespace GameLogic {

/// What any building takes from its tower row.
class BattleBuildingSetting final : public BaseSetting {
public:
    /// Throws when the info is no building's. Without a row the client throws too, and the server only sets TowerID.
    void Initialize(ISettingFactory& factory, IUnitInfo& info);

    int TowerID = 0;
    std::string_view Name;
    int Type = 0;      ///< a TowerType
    int Suppress = 0;  ///< an ETowerSuppressType
    int Level = 0;
    int Cooldown = 0;  ///< whole seconds
    int StartAngle = 0, AttackAngle = 0;
    float SearchRange = 0, Detect = 0, AttackRange = 0;
    int SkillEffectID = 0;                           ///< a skill that a building without a weapon uses on itself
    int UltOrbEffectID = 0;                          ///< a skill that is used on whatever a shot reaches
    Handle<GameLogic::WeaponSetting> WeaponSetting;  ///< may be null
};
using BattleBuildingServerSetting = BattleBuildingSetting;
using BattleBuildingClientSetting = BattleBuildingSetting;

/// The templates that carry the views of buildings; the model of the setting goes below them.
namespace rootObjPath {
inline constexpr std::string_view Attackable = "Assets/PublicAssets/Prefabs/BattleUnit/AttackableUnit.prefab";
inline constexpr std::string_view Targetable = "Assets/PublicAssets/Prefabs/BattleUnit/TargetableUnit.prefab";
inline constexpr std::string_view MainTarget = "Assets/PublicAssets/Prefabs/BattleUnit/MainTargetUnit.prefab";
inline constexpr std::string_view BattleBuilding = "Assets/PublicAssets/Prefabs/BattleUnit/BattleBuilding.prefab";
}  // namespace rootObjPath

}  // namespace GameLogic
