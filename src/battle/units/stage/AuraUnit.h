#pragma once

#include "battle/units/settings/AuraInfo.h"
#include "battle/units/settings/StageUnitSettings.h"

namespace GameLogic {

/// Rides on its parent and attaches one effect to the targets around it, again and again.
///
/// Its period counts the steps that it gets. The aura of a cast is stepped by the module and by its parent, so its time
/// runs twice as fast as the battle's.
class AuraUnit : public virtual BaseUnit {
public:
    /// Throws std::invalid_argument unless info and setting are an aura's.
    void ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info, Handle<IUnitSetting> setting,
                  bool createEmptyVisibleUnit) override;
    void OnUpdate(float deltaTime) override;

    AuraInfo* UnitInfo() const { return static_cast<AuraInfo*>(BaseUnit::UnitInfo()); }
    AuraUnitSetting* UnitSetting() const { return static_cast<AuraUnitSetting*>(BaseUnit::UnitSetting()); }

protected:
    void OnCreate() override {}
    void OnDestroy() override {}

private:
    void Spread();

    float _lastEffectTime = 0;  ///< seconds since it last spread its effect
};

}  // namespace GameLogic
