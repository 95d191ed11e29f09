#pragma once

#include <cstdint>

#include "battle/BattleTypes.h"
#include "battle/maths/Vector3.h"
#include "battle/memory/Pooled.h"
#include "battle/units/records/BattleEventInfo.h"

namespace GameLogic {

/// What a unit is and where it belongs. Made with `context.Make<ShipInfo>()`, filled, and handed to the factories; the
/// unit holds it from then on. Declare the classes of the kinds final, so that As finds them at once.
class BaseUnitInfo : public Pooled {
public:
    static constexpr bool BattleSwitches::*PoolSwitch = &BattleSwitches::USE_INFO_POOL;

    int TableId = 0;
    int Id = 0;  ///< within the battle; for projectiles and planes the row of their weapon
    GameLogic::UnitType UnitType = GameLogic::UnitType::TargetableBuilding;
    int TeamId = 0;
    std::uint64_t PlayerId = 0;
    BattleString PlayerName{Memory()};
    GameLogic::CampType CampType = GameLogic::CampType::Attacker;
    bool IsAppear = false;  ///< false while the unit waits to arrive
    BattleList<BattleEventInfo> EventInfo{Memory()};

    bool IsEnemy(GameLogic::CampType other) const { return other != CampType; }

    /// The hit points, for the infos that have any.
    virtual IUnitHpInfo* HpInfo() { return nullptr; }
};

/// The part of an info that says where its unit begins.
class IPlacementInfo {
public:
    BattleField::Utility::Vector3 PlacementPosition;
    BattleField::Utility::Vector3 PlacementRotation;  ///< Euler angles in degrees
};

/// The part of an info that ships and buildings have. They answer HpInfo() with it.
class IUnitHpInfo {
public:
    double NowHp = 0;
    double MaxHp = 0;
    double NowShield = 0;
    double MaxShield = 0;
    bool DisplayCriticle = false;  ///< a critical hit is to be shown
    // The effect resources that the view shows now, for a view that is built later.
    BattleList<int> effectIds;
    BattleList<int> continuousEffectIds;

    /// Whether the view has to draw the hit points again.
    bool NeedUpdateHp() const { return _needUpdateHp; }
    virtual void SetNeedUpdateHp(bool need) { _needUpdateHp = need; }

    // What the bar shows, and what the unit adds to the force of its side.
    virtual int UIDisplayValue() const = 0;
    virtual int UIDisplayMaxValue() const = 0;

    virtual void CauseDamage(int damage, bool ignoreShield, bool isLowBound) = 0;

protected:
    explicit IUnitHpInfo(MemorySource memory) : effectIds(memory), continuousEffectIds(memory) {}
    ~IUnitHpInfo() = default;

private:
    bool _needUpdateHp = false;
};

}  // namespace GameLogic
