#pragma once

#include <string>
#include <vector>

#include "protocol/messages/Forward.h"
#include "tables/ships/ShipTypes.h"

namespace TableManager {
class AbilitySetting;
class PartBaseSetting;
}  // namespace TableManager

/// A ship part: one of the player, of another player's ship, or a preview.
class PartInfoBind {
public:
    /// Quality 0 for a part that is not crafted yet.
    PartInfoBind(const TableManager::PartBaseSetting& setting, int quality, int level);
    /// One that the tables lack is logged and has no types.
    explicit PartInfoBind(const Wire::PartInfo& info);

    int Id;  ///< of its row; a player has one part of each at most
    EPartType Type = EPartType::eUnknown;
    EShipType ShipType = EShipType::EAll;
    bool Read = false;  ///< the player has seen it

    /// An ItemQualityLevel, which upgrading raises.
    int Quality() const { return _quality; }
    void SetQuality(int quality);
    /// From 0 on; enhancing raises it.
    int Level() const { return _level; }
    void SetLevel(int level);

    int Power() const;
    static int GetPower(int level, int quality);
    // Its two factors; each is worked out once for a value, with the constants of that moment.
    static double GetLevelPowerBase(int level);
    static double GetQualityPowerBase(int quality);

    /// Null when the tables lack it.
    const TableManager::PartBaseSetting* GetItemSetting() const;
    // Its main ability, which is the first; 0 and empty without any.
    void GetSettingAbilityData(int& type, float& value) const;
    void GetSettingAbilityData(std::string& name, float& value) const;
    // These append ids.
    void GetAbilityList(std::vector<int>& list) const;
    void GetSkillList(std::vector<int>& list) const;

private:
    const TableManager::AbilitySetting* MainAbility() const;

    int _quality;
    int _level;
    mutable int _power = 0;  ///< 0 until it is worked out
};
