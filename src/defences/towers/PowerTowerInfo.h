#pragma once

#include <cstdint>

#include "protocol/messages/Forward.h"

enum class EPowerTowerStatus : std::int32_t;

namespace TableManager {
class PowerTowerEffectSetting;
class PowerTowerSetting;
}  // namespace TableManager

/// One power tower of the player, with the effect that the server rolled for it.
class PowerTowerInfo {
public:
    explicit PowerTowerInfo(const Wire::PowerTowerInfo& info);
    PowerTowerInfo(int id, int tableId, int effectId, float effectValue, EPowerTowerStatus status);

    /// Takes the fields that are present.
    void Update(const Wire::PowerTowerInfo& info);

    int Id() const { return _id; }
    int TableId() const { return _tableId; }
    int EffectId() const { return _effectId; }
    // Null when the tables lack it.
    const TableManager::PowerTowerSetting* Setting() const;
    const TableManager::PowerTowerEffectSetting* EffectSetting() const;
    EPowerTowerStatus Status() const { return _status; }
    void SetStatus(EPowerTowerStatus status) { _status = status; }
    /// Where it stands, while it is placed.
    int SpaceId() const { return _spaceId; }
    /// The player has not seen it yet.
    bool IsNew() const { return _isNew; }
    void SetIsNew(bool isNew) { _isNew = isNew; }

    // Both are higher while it is charged.
    float EffectValue() const;
    int Power() const;

    // The charge.
    /// As of the last check or update.
    bool IsBuffUp() const { return _isBuffUp; }
    /// In Unix seconds.
    std::int64_t StartTime() const;
    /// In seconds; 0 without a charge.
    int Duration() const { return _duration; }
    int RestBuffUpTime() const;
    /// Looks at the clock, once a frame unless forced, and says whether the charge began or ended. Forced it never
    /// does.
    bool CheckBuffUpState(bool force);

private:
    int _id = 0, _tableId = 0, _effectId = 0;
    float _effectValue = 0;  ///< without a charge
    EPowerTowerStatus _status{};
    int _spaceId = 0;
    int _startTimeOffset = 0, _duration = 0;
    bool _isNew = false;
    std::uint64_t _updateFrameCount = 0;  ///< the frame of the last check
    bool _isBuffUp = false, _isBuffUpLastFrame = false;
};
