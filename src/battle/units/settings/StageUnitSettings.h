#pragma once

#include <optional>

#include "battle/units/base/BaseUnit.h"

// The settings of what skills and stages put on the water. An info of the wrong class leaves them empty.
namespace GameLogic {

class EventUnitSetting final : public BaseSetting {
public:
    static constexpr float Endless = -1;

    /// Throws when the skill has no row, and on the client when it has no effects.
    void Initialize(ISettingFactory& factory, IUnitInfo& info);

    float duration = 0;  ///< seconds, of the skill's longest effect
    // Only on the client. The effects are EffectResources rows; 0 is none.
    int castEffectId = 0;
    int hitEffectId = 0;
    Handle<BaseUnit> hitUnit;
    BattleList<int> channelEffectId{Memory()};  ///< they last as long as the unit
    int showDuration = 0;                       ///< the colour of the gauge of its life; 0 for no gauge
};
using EventUnitServerSetting = EventUnitSetting;
using EventUnitClientSetting = EventUnitSetting;

class OnceUnitSetting final : public BaseSetting {
public:
    void Initialize(ISettingFactory& factory, IUnitInfo& info);

    float effectRadius = 0;
};
using OnceUnitServerSetting = OnceUnitSetting;
using OnceUnitClientSetting = OnceUnitSetting;

class AuraUnitSetting final : public BaseSetting {
public:
    /// Whom a skill of this Target is meant for; nothing for both camps.
    static std::optional<CampType> GetEffectCamp(int target);

    void Initialize(ISettingFactory& factory, IUnitInfo& info);

    int effectId = 0;
    std::optional<CampType> effectCamp;
    float effectRadius = 0;
    float effectTerm = 0;  ///< seconds between two rounds of the effect
};
using AuraUnitServerSetting = AuraUnitSetting;
using AuraUnitClientSetting = AuraUnitSetting;

}  // namespace GameLogic
