#pragma once

#include <cstdint>
#include <vector>

namespace ProtocolDefine {
struct WeaponEffectInfo;
struct WeaponEffectList;
}  // namespace ProtocolDefine
namespace TableManager {
class WeaponEffectSetting;
}

/// What a war weapon has left on an object of the map, for a while.
class WeaponEffectClientInfo {
public:
    explicit WeaponEffectClientInfo(const ProtocolDefine::WeaponEffectInfo& info);
    /// All of a list in the order of SorFunc; none of a missing list.
    static std::vector<WeaponEffectClientInfo> Sorted(const ProtocolDefine::WeaponEffectList* list);

    /// Takes the fields that are present.
    void Update(const ProtocolDefine::WeaponEffectInfo& info);
    /// Null when the table lacks it.
    const TableManager::WeaponEffectSetting* EffectSetting() const { return _effectSetting; }
    float Value() const { return _value; }
    /// In seconds, the same throughout a frame; 0 for one without an end.
    std::int64_t RemainingTime() const;

    /// Below 0 when the first comes first: what helps before what harms, then the one that lasts longer.
    static int SorFunc(const WeaponEffectClientInfo& first, const WeaponEffectClientInfo& second);

private:
    void UpdateRemainingTime() const;

    std::int32_t _weaponEffectId = 0;
    const TableManager::WeaponEffectSetting* _effectSetting = nullptr;
    std::int64_t _endTime = 0;  ///< in Unix seconds
    float _value = 0;
    mutable std::uint64_t _updateFrameCount = 0;
    mutable std::int64_t _remainingTime = 0;
};
