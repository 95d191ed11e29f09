#pragma once

#include <map>
#include <string>
#include <vector>

#include "player/screens/abilities/PlayerAbilityDetailUI.h"

class PlayerMiniInfo;
class ShipEquipment;

/// The profile's page of abilities. Every figure is read when the page is built; it follows no later change.
class PlayerAbilityListUI : public Engine::Component {
public:
    /// The record of the profile, and all that the subsystems know of the player.
    void ShowSelfDetail(const PlayerMiniInfo& info);
    /// The record alone.
    void ShowOtherDetail(const PlayerMiniInfo& info);
    void RefreshContent();
    const std::vector<AbilityDetail>& Details() const { return _abilityDetailList; }

    // What the fitted parts add, by ship type (EAbilityTarget) and type of ability.
    void InitEquipmentAbility(const ShipEquipment& equipment);
    void ClearEquipmentAbilityDict();
    void AddEquipmentAbility(int shipType, int abilityType, float value);
    float GetEquipmentAbility(int shipType, int abilityType) const;

    // An attribute of the player as a text. `addTargetTypeZero` adds what holds for all targets.
    static std::string playerAbilityString(int type, int target, bool addTargetTypeZero);
    static std::string playerAbilityIntString(int type, int target, bool addTargetTypeZero);
    static std::string playerAbilityLongString(int type, int target, bool addTargetTypeZero);
    /// The sum of two that hold for all targets.
    static std::string playerAbilityString(int type, int type2);
    // With the fitted parts.
    std::string ShipAbilityString(int type, int shipType, bool addTargetTypeZero) const;
    std::string ShipAbilityIntString(int type, int shipType, bool addTargetTypeZero) const;

private:
    void AddBattleDetail(const PlayerMiniInfo& info);
    void AddShipDetail();
    void AddOtherDetail(const PlayerMiniInfo& info);

    Engine::Field<PlayerAbilityDetailUI> ListItemTemplate{this, "ListItemTemplate"};

    std::map<int, std::map<int, float>> _equipmentAbilityDict;
    std::vector<AbilityDetail> _abilityDetailList;
    RecordRows _groups;
};
